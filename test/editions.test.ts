/** The other two editions, from their logon to their own games. */
import { expect, test } from 'vitest';
import { sceneName } from '../src/engine/index.ts';
import { pieces } from './fixtures/lobbyVisit.ts';
import { boxText } from './fixtures/messageBox.ts';
import { useSteadyVisit } from './fixtures/steadyVisit.ts';
import { drag, isShown, texts } from './stage.ts';

const SOON = '敬请期待';
const NO_TABLE = '该游戏暂未开放，敬请期待';
const EDITIONS = [
  {
    edition: 205,
    lacking: 205,
    playing: [315, 'GameScene315'],
    tiles: [
      ...['Drumlow麻将', 'Drumlow关牌', 'Drumlow双剑'].map((name) => [name, SOON]),
      ['捕鱼'],
      ...['Drumlow打十', '广东麻将', 'Drumlow过炸'].map((name) => [name, SOON]),
      ['二人斗地主'],
      ['动物世界'],
    ],
  },
  {
    edition: 299,
    lacking: 197,
    playing: [299, 'GameScene'],
    tiles: [['Elmsby麻将'], ['花牌斗地主', SOON], ['捕鱼'], ['三人斗地主'], ['干瞪眼']],
  },
];
const HOSTS = ['web', 'android', 'ios', 'minigame'] as const;

test.for(EDITIONS.flatMap((edition) => HOSTS.map((host) => ({ ...edition, host }))))(
  'edition $edition on $host lists its own games, says which have no table, and plays the others',
  async ({ edition, tiles, lacking, playing: [kind, scene], host }) => {
    const visit = useSteadyVisit(host, { edition, signed: true });
    await visit.launch('player1');
    expect(pieces().map((tile) => texts(tile))).toEqual(tiles);

    await visit.go(`Game${lacking}`, `Room${lacking}_1`);
    const { screen } = visit.device;
    expect([screen.dialog?.text ?? boxText(), isShown('LoadingLayer')]).toEqual([NO_TABLE, false]);
    if (screen.dialog) screen.press('确定');
    else await visit.go('btn_sure');
    await visit.go('ButtonReturn');
    drag({ x: 800, y: 320 }, { x: -700 });
    await visit.wait(1);
    await visit.go(`Game${kind}`, `Room${kind}_1`);
    await visit.until(() => sceneName() === scene);
    expect(visit.faults).toEqual([]);
  },
);

test('a friend room of a game without a table is not opened', async () => {
  const visit = useSteadyVisit('web', { edition: 205, signed: true });
  await visit.launch('player1');
  await visit.go('CheckBoxDiamond', 'ButtonFCreate', 'Tab212', 'Sure');
  expect([boxText(), isShown('LoadingLayer')]).toEqual([NO_TABLE, false]);
});
