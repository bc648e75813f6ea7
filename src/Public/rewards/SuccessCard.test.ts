/*
 * Lets the card's entrance finish, changes the screen size and then samples a pixel near each
 * corner, where black would mean that a curtain leaves the scene uncovered.
 */
import { expect, test } from 'vitest';
import { colorAt, pass, resize, showWith } from '../../../test/stage.ts';
import { visibleSize } from '../../engine/index.ts';
import { SuccessCard, successCardPrefab } from './SuccessCard.ts';

test.each([
  [2400, 640],
  [640, 860],
])('the curtains close over a screen of %i × %i', async (w, h) => {
  const card = (await showWith(['common', 'rewards'], successCardPrefab)).need(SuccessCard);
  card.show(undefined, 'x1');
  // Longer than the whole entrance, which takes 0.3 + 0.4 seconds.
  pass(1);
  resize(w, h);
  const corners = [1, visibleSize.width - 2].flatMap((x) => [3, visibleSize.height - 2].map((y) => colorAt({ x, y })));
  resize();
  expect(corners).not.toContain('#000000');
});
