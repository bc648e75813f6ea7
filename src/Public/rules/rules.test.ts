/*
 * Opens the lobby's rules panel on a started client whose room list and rooms are set by hand,
 * then looks at what the stage shows. The cases cover which games get a button, what a step back
 * closes, and how a text fills a screen that grows. Each lets time pass before it looks, so that
 * slides and layout can go on.
 */
import { expect, onTestFinished, test } from 'vitest';
import { startClient } from '../../../test/fixtures/freshClient.ts';
import { isShown, pass, resize, showWith, tap, texts } from '../../../test/stage.ts';
import { state } from '../../base/global/state.ts';
import { struct_room_data } from '../../base/lobby_define.ts';
import { GameRuleLayer, lobbyRulesPrefab } from './RuleLayers.ts';
import { RULE_TEXTS } from './texts.ts';

/**
 * Gives every kind in `order` one room at `station`. The order alone lists nothing: with station 5
 * the same games stay off.
 */
async function opened(order: string, station: number) {
  await startClient();
  state._str_room_list = order;
  state._vector_room_data = order
    .split(',')
    .map((kind) => Object.assign(new struct_room_data(), { _int_game_id: Number(kind), _int_station: station }));
  (await showWith(['common'], lobbyRulesPrefab)).need(GameRuleLayer).Show();
  pass(0.3);
}

// In the last row 298 stands eleventh, past the limit of ten, and the kinds before it have no
// button either.
test.each([
  ['298,106', 1, true],
  ['298,106', 5, false],
  ['1,2,3,4,5,6,7,8,9,10,298', 1, false],
])('with the games %s and rooms of station %i the lobby lists mahjong: %s', async (order, station, isListed) => {
  await opened(order, station);
  expect({ hasGame: isShown('Game298'), saysNone: texts().includes('暂无游戏规则') }).toEqual({
    hasGame: isListed,
    saysNone: !isListed,
  });
});

test('one step back closes the text, and a second the panel', async () => {
  await opened('298', 1);
  tap('Game298');
  pass(0.2);
  expect(texts('Rule298')[0]).toBe('★ 基本规则');
  const back = () => {
    tap('Return');
    pass(0.3);
    return ['Rule298', 'Game298'].filter(isShown);
  };
  // The calls run from left to right: the first leaves the list, the second nothing.
  expect([back(), back()]).toEqual([['Game298'], []]);
});

test('a text goes on when the screen grows past what has been set of it', async () => {
  // Registered before the resize, so the size is restored even if the test fails.
  onTestFinished(() => resize());
  await opened('298', 1);
  tap('Game298');
  pass(1);
  resize(960, 3000);
  pass(1);
  const headings = RULE_TEXTS.mahjong.map(([heading]) => heading);
  expect(texts('Rule298')).toEqual(expect.arrayContaining(headings));
});
