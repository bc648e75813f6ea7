/** The other two editions, from their logon to their own games. */
import { expect, test } from 'vitest';
import { NotificationCenter } from '../src/base/events/NotificationCenter.ts';
import { MSG_KEY_BACK_PRESS } from '../src/base/global/class_global_data.ts';
import { quickChat } from '../src/base/vocabulary/quickChat.ts';
import { Button, sceneName, sound } from '../src/engine/index.ts';
import { g_pRoomScene } from '../src/Lobby/LobbyScene.ts';
import { RoomNode } from '../src/Lobby/plaza/RoomNode.ts';
import { pieces } from './fixtures/lobbyVisit.ts';
import { boxText } from './fixtures/messageBox.ts';
import { useSteadyVisit } from './fixtures/steadyVisit.ts';
import { drag, isShown, shown, tap, texts } from './stage.ts';

const SOON = '敬请期待';
const NO_TABLE = '该游戏暂未开放，敬请期待';
/**
 * `tiles` holds the texts of each tile in the order of the lobby, and a second text marks a game
 * that is not open yet. `lacking` is a game that can be chosen but has no table; `playing` names
 * one that has, with the scene it leads to.
 */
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

// Two editions on four hosts make eight cases, each with its own visit.
test.for(EDITIONS.flatMap((edition) => HOSTS.map((host) => ({ ...edition, host }))))(
  'edition $edition on $host lists its own games, says which have no table, and plays the others',
  async ({ edition, tiles, lacking, playing: [kind, scene], host }) => {
    const visit = useSteadyVisit(host, { edition, signed: true });
    await visit.launch('player1');
    expect(pieces().map((tile) => texts(tile))).toEqual(tiles);

    await visit.go(`Game${lacking}`, `Room${lacking}_1`);
    const { screen } = visit.device;
    // Some hosts show the message in a dialog of their own and others in the game's box, so
    // whichever is there is read. The loading layer must be gone too, or the player would be stuck
    // behind it.
    expect({ box: screen.dialog?.text ?? boxText(), isBusy: isShown('LoadingLayer') }).toEqual({
      box: NO_TABLE,
      isBusy: false,
    });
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

test.for([
  { edition: 205, city: 'Drumlow', forms: ['斗地主'], contest: '进入赛场' },
  { edition: 299, city: 'Tarrow', forms: ['Elmsby麻将', '特色麻将', '斗地主'], contest: '暂未开放' },
])('edition $edition opens every room, form and contest that it shows as open', async (own) => {
  const { edition, city, forms, contest } = own;
  const visit = useSteadyVisit('web', { edition, signed: true });
  await visit.launch('player1');

  await visit.go('ButtonDay');
  expect(texts('WXShareNode')).toContain(`邀请你的好友一起来玩${city}人自己的棋牌`);
  NotificationCenter.postNotification(MSG_KEY_BACK_PRESS);
  await visit.wait(0.6);

  /** A table, or the lobby after it, may say that the room is gone. */
  function isBack() {
    // This is polled, and it also acts: it closes a message that is in the way, then tells whether
    // the lobby is there with no tip left.
    if (isShown('btn_sure')) tap('btn_sure');
    return sceneName() === 'LobbyScene' && !isShown('TipNode');
  }

  // The caller has already asked for the table. This waits for the game's scene, presses back,
  // answers the box that comes up, if one does, and returns once the lobby is clear.
  async function visitTable() {
    await visit.until(() => sceneName().startsWith('GameScene'));
    await visit.wait(1);
    NotificationCenter.postNotification(MSG_KEY_BACK_PRESS);
    await visit.wait(0.6);
    const dissolveOrLeave = ['Button_No', 'btn_ok'].find(isShown);
    if (dissolveOrLeave) await visit.go(dissolveOrLeave);
    await visit.until(isBack);
    // A message may come up some time after the lobby does, so the check is made again after a
    // pause. Without it the box would lie over the next step.
    await visit.wait(1.5);
    await visit.until(isBack);
  }

  // The list is taken before the first switch of layers, because the pieces on show are rooms
  // after that. A tile's name is "Game" and its number, so cutting four letters off Game299 leaves
  // 299.
  const listed = pieces().filter((tile) => !texts(tile).includes(SOON));
  for (const kind of listed.map((tile) => Number(tile.slice(4)))) {
    g_pRoomScene.SwitchLayer(kind, true);
    for (const card of pieces().filter((name) => name.endsWith('_1'))) {
      // The handler is called directly, so a card need not be within reach of a tap.
      shown(card).need(RoomNode).OnClickButtonRoom();
      await visitTable();
      // A visit ends in the lobby, so the rooms of this game are opened again before the next card
      // is looked up by name.
      g_pRoomScene.SwitchLayer(kind, true);
    }
  }
  await visit.go('ButtonReturn', 'CheckBoxDiamond');

  for (const form of forms) {
    await visit.go('ButtonFCreate');
    // Hidden tabs and those marked as coming soon are left out. The rest must match `forms` in
    // order, which lets the index of a form pick its tab below.
    const open = shown('Tabs').children.filter((tab) => tab.active && !texts(tab).join().includes(SOON));
    expect(open.flatMap((tab) => texts(tab))).toEqual(forms);
    await visit.go(open[forms.indexOf(form)].name, 'Sure');
    await visitTable();
  }
  expect(visit.faults).toEqual([]);

  await visit.go('CheckBoxMatch');
  // The label and the button go together: the edition with an open contest can join it, and the
  // other finds the button disabled.
  expect({ text: texts('ButtonJoin'), mayJoin: shown('ButtonJoin').need(Button).enabled }).toEqual({
    text: [contest],
    mayJoin: contest === '进入赛场',
  });
});

// The same index runs through the phrase, the clip and the item tapped in the chat: number 2 of
// each.
test.for([
  { edition: 205, kind: 110, phrase: quickChat.drumlowLandlord[2], clip: /^sound\/drumlow\/talk_2_/ },
  { edition: 299, kind: 299, phrase: quickChat.elmsbyMahjong[2], clip: /^sound\/elmsby\/talk_2_/ },
])('edition $edition has its own phrases at table $kind, and voices that say them', async (own) => {
  const visit = useSteadyVisit('web', { edition: own.edition, signed: true });
  await visit.launch('player1');
  g_pRoomScene.SwitchLayer(own.kind, true);
  await visit.go(`Room${own.kind}_1`);
  await visit.until(() => isShown('ChatBtn'));
  const heard: string[] = [];
  // Watching starts just before the chat is opened. Other sounds may still be heard, so the clip
  // is looked for among them, while the bubbles must match exactly.
  sound.watch((clip) => heard.push(clip));
  await visit.go('ChatBtn', 'CheckBoxTalk', 'ImageChat_2');
  expect({ bubbles: texts('Bubbles'), heard }).toEqual({
    bubbles: [own.phrase],
    heard: expect.arrayContaining([expect.stringMatching(own.clip)]),
  });
});

test('Elmsby mahjong has a bill with a replay, and a way back into a running hand', async () => {
  const visit = useSteadyVisit('web', { edition: 299, signed: true });
  await visit.launch('player1');
  await visit.go('CheckBoxDiamond', 'ButtonFBill');
  expect(texts('Row0')).toEqual(expect.arrayContaining(['Elmsby麻将', '回放']));
  await visit.go('PaymentLayer/Window/Close', 'CheckBoxGold', 'Game299', 'Room299_1', 'ButtonReady');

  // Counted from 0, this is the thirteenth tile, so the hand has been dealt and the player leaves
  // in the middle of it.
  await visit.until(() => isShown('HandMah2_12'));
  NotificationCenter.postNotification(MSG_KEY_BACK_PRESS);
  await visit.wait(0.6);
  await visit.go('btn_ok');
  await visit.until(() => isShown('Game299'));
  await visit.wait(1.5);
  // The second room is chosen on purpose: the box must offer the room that was left, and accepting
  // it brings the same hand back.
  await visit.go('Game299', 'Room299_2');
  expect(boxText()).toContain('是否重连进入原房间');
  await visit.go('btn_ok');
  await visit.until(() => isShown('HandMah2_12'));
  expect(visit.faults).toEqual([]);
});
