import { expect, test } from 'vitest';
import { observe, startClient } from '../../../test/fixtures/freshClient.ts';
import { broadcast } from '../../../test/fixtures/tablePanels.ts';
import { pass, showWith, tap, texts } from '../../../test/stage.ts';
import { MSG_REVIEW_USER_INFORMATION } from '../../base/vocabulary/index.ts';
import { times } from '../../engine/index.ts';
import { BroadcastLayer, broadcastListPrefab } from './BroadcastLayer.ts';

test('the list holds the last fifty lines, the newest on top, also those that came while it was closed', async () => {
  await startClient();
  const review = observe(MSG_REVIEW_USER_INFORMATION);
  const layer = (await showWith(['common', 'heads'], broadcastListPrefab)).need(BroadcastLayer);
  times(52, (n) => broadcast(`${n}`));
  layer.ShowLayer(true);
  broadcast('52');
  pass(1);
  layer.ShowLayer(false);
  broadcast('53', '小满');
  layer.ShowLayer(true);
  pass(1);
  expect(texts('List')).toEqual(times(50, (n) => [n ? '[系统消息]' : '小满', `${53 - n}`]).flat());
  tap(layer.content.children[0]);
  expect(review.mock.lastCall?.[0].GetData()).toBe(900_001);
});
