/*
 * Checks the broadcast list and the table's banner through a started client, with broadcasts sent
 * in as fixtures. The list is tested for its order and its limit of rows, the banner for its place
 * on several tables and for which waiting lines it gives up.
 */
import { expect, test } from 'vitest';
import { boxOf, isOver } from '../../../test/fixtures/boxes.ts';
import { observe, startClient } from '../../../test/fixtures/freshClient.ts';
import { SittingAt } from '../../../test/fixtures/sitting.ts';
import { broadcast } from '../../../test/fixtures/tablePanels.ts';
import { pass, shown, showWith, tap, texts } from '../../../test/stage.ts';
import { MSG_REVIEW_USER_INFORMATION } from '../../base/vocabulary/index.ts';
import { times } from '../../engine/index.ts';
import { sceneRoot } from '../../engine/scenes.ts';
import { TableScene } from '../table/index.ts';
import { BroadcastLayer, broadcastListPrefab } from './BroadcastLayer.ts';

test('the list holds the last fifty lines, the newest on top, also those that came while it was closed', async () => {
  await startClient();
  const review = observe(MSG_REVIEW_USER_INFORMATION);
  const layer = (await showWith(['common', 'heads'], broadcastListPrefab)).need(BroadcastLayer);
  times(52, (n) => broadcast(`${n}`));
  layer.ShowLayer(true);
  broadcast('52');
  // Rows from the backlog come one per update, so the list needs time to fill.
  pass(1);
  layer.ShowLayer(false);
  broadcast('53', '小满');
  layer.ShowLayer(true);
  pass(1);
  expect(texts('List')).toEqual(times(50, (n) => [n ? '[系统消息]' : '小满', `${53 - n}`]).flat());
  tap(layer.content.children[0]);
  expect(review.mock.lastCall?.[0].GetData()).toBe(900_001);
});

test.each([
  ['GameScene106', 106, /RuleBack$/],
  ['GameScene110', 110, /RuleBack$|otherHand.card/],
  ['GameScene107', 107, /Portrait$|outCard0.card/],
  ['GameScene', 298, /HandMah0_\d+$|PlayingMah$/],
])('at %s the running banner covers nothing that is read during a hand', async (scene, kind, read) => {
  await new SittingAt(scene, kind).enter();
  broadcast('恭喜晚风轻轻');
  // Long enough for the bar's slide of 0.3 seconds, and too short for the line to cross the strip,
  // so the banner is measured at rest.
  pass(1);
  const nodes = shown('Canvas')
    .subtree()
    .filter(({ path }) => read.test(path));
  const banner = boxOf(shown('GameBroadcast'));
  const covered = nodes.map(boxOf).filter((box) => isOver(box, banner));
  // `hasAny` guards against a pattern that matches no node, with which `covered` would be empty
  // for nothing.
  expect({ hasAny: nodes.length > 0, covered }).toEqual({ hasAny: true, covered: [] });
});

test('of more than ten waiting lines the oldest of a player gives way, and never a notice of the room', async () => {
  await new SittingAt('GameScene106', 106).enter();
  const table = sceneRoot().getComponentsBelow(TableScene)[0];
  const say = (words: string) => broadcast(words, '小满');
  // The first child of the strip is the hidden pattern, not a line.
  const lines = () => shown('GameBroadcast/Bar/Strip').children.slice(1);
  say('running');
  table.showBroadcast('notice');
  times(600, (n) => say(`${n}`));
  // The running line does not count as waiting. Of the ten that may wait the notice is one, which
  // leaves nine places for the newest player lines, 591 to 599.
  const heard = ['running', ...times(9, (n) => `${591 + n}`)].map((words) => `小满 说：${words}`);
  expect(texts('GameBroadcast')).toEqual(heard.toSpliced(1, 0, 'notice'));
  pass(1);
  const gaps = lines()
    .slice(1)
    .map(({ x }, i) => Math.round(x - lines()[i].x - lines()[i].width));
  expect(gaps).toEqual(times(10, () => 30));
  // The first nine of these push out the nine waiting player lines. For the last two nothing can
  // give way, so twelve notices wait, more than the usual ten.
  times(11, () => table.showBroadcast('notice'));
  expect(texts('GameBroadcast').filter((words) => words === 'notice')).toHaveLength(12);
});
