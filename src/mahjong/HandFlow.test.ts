/** What the table makes of the server's messages. */
import { expect, test } from 'vitest';
import { boxOf, isOver } from '../../test/fixtures/boxes.ts';
import { makeMembers, read, sitDown, slotOf, table, tiles } from '../../test/fixtures/mahjongTable.ts';
import { listen } from '../../test/fixtures/sitting.ts';
import { isShown, pass, resize, shown, tap, texts } from '../../test/stage.ts';
import { US_SIT } from '../base/messages/def/GlobalDef.ts';
import { Sprite, setBackground, times } from '../engine/index.ts';
import { maskOf, WireMask } from './common/fanMask.ts';
import * as G from './common/GameData.ts';
import * as M from './common/GameMessage.ts';
import { TileRow } from './TileRow.ts';

async function inHand() {
  const sitting = await sitDown();
  await sitting.pretend();
  return sitting;
}

/**
 * Seats are indexed by view, with the player's own at 2. Messages name chairs, so the tests
 * translate with `sitting.chair` and `sitting.byChair`.
 */
const tilesAt = (view: number) => table().seatViews[view].m_pMahNode;

test('a winner’s hand lies open in place of the rows; the player’s own stays standing', async () => {
  const sitting = await inHand();
  // Four tiles lie open here, so of the seven reported next only 7 − 4 = 3 are drawn as backs.
  await sitting.dances(1, '23c 99d', '14c');
  await sitting.hidden(1, 7);
  expect(read(tilesAt(1).m_phandMahsNode)).toBe('......###.....');
  await sitting.wins(1, '23c 55599d 1c', sitting.chair(3) + 1);
  // The same count as before the win, but `OnSubHandMah2` drops it for a chair whose `m_bHu` is
  // set. Without that check, backs would return beside the open hand.
  await sitting.hidden(1, 7);
  const { m_phandMahsNode, m_pJiaoMahNode, m_pMingMahNode, m_pImgArrow } = tilesAt(1);
  expect([m_phandMahsNode, m_pJiaoMahNode, m_pMingMahNode].map(read)).toEqual([
    '..............',
    '..............',
    '......2c3c5d5d5d9d9d1c',
  ]);
  // The win was given as the chair at view 3 plus one, and the arrow's picture ends in that view.
  expect(m_pImgArrow.frame?.label).toBe('mahjong/Arrows3');

  await sitting.hand('123c 5d 5d');
  // Of the player's five tiles four stay in the standing row. Only the last, the second 5d, moves
  // to the final place of the open row.
  await sitting.wins(2, '123c 5d 5d', G.SELF_DRAWN);
  expect([tilesAt(2).m_phandMahsNode, tilesAt(2).m_pMingMahNode].map(read)).toEqual([
    '.........1c2c3c5d.',
    '.............5d',
  ]);
});

test('an odd message skips only what it names', async () => {
  const sitting = await inHand();
  // Reads every tile row below the table, so a change at a seat the message did not name shows up
  // too.
  const everything = () => table().node.getComponentsBelow(TileRow).map(read);
  await sitting.hand('123c 5d');
  const before = everything();
  const bMah = tiles('123c');
  // There are four chairs, so 7, 255 and −1 in these messages belong to no seat.
  await sitting.hear(M.ASS_PLAYED_MAH, new M.CMD_S_PlayedMah({ nChair: 7, bMah, nCount: 3 }));
  await sitting.hear(M.ASS_PLAYED_MAH, new M.CMD_S_PlayedMah({ nChair: 1, nCount: 200 }));
  await sitting.hear(M.ASS_COMBO_MAH, new M.CMD_S_ComboMah({ nChair: 1, nCount: 200 }));
  // The count exceeds the list, so `OnSubHandMah` returns before it deletes or stores anything.
  await sitting.hear(M.ASS_HAND_MAH, new M.CMD_S_HandMah({ bMah, nCount: 15 }));
  await sitting.hidden(1, 15);
  await sitting.hear(M.ASS_HU_MAH, new M.CMD_S_HuMah({ nChair: 255, bMah, nCount: 3 }));
  // Only the end position is odd. The count of 9 is usable, and the table is expected to show it
  // below.
  await sitting.hear(M.ASS_WALL_MAH, new M.CMD_S_WallMah({ nStart: 3, nEnd: 250, nWall: 9 }));
  await sitting.hear(M.ASS_BANKER, new M.CMD_S_Banker({ nBanker: 255 }));
  await sitting.hear(M.ASS_GET_GIFT, new M.CMD_S_GetGift({ chair: -1, gift: 3 }));
  await sitting.hear(M.ASS_PLAYING_MAH, new M.CMD_S_PlayingMah({ nChair: 1, bMah: 0x77 }));
  await sitting.hear(M.ASS_PLAYING_MAH_ACTION, new M.CMD_S_PlayingMahAction({ nChair: 1, nPos: 99 }));
  await sitting.hear(M.ASS_DICE, new M.CMD_S_GameDice({ nDice1: 0, nDice2: 9 }));
  // These arrive with no message object at all.
  for (const sub of [M.SUB_S_MESSAGE, M.SUB_S_GAMEEND2, M.ASS_HAND_MAH, 200]) await sitting.hear(sub);
  // Gives anything that was started by mistake two seconds to appear before the table is read.
  pass(2);
  expect({ shown: everything(), hasBanker: isShown('ImageBanker'), left: texts('TextLeft') }).toEqual({
    shown: before,
    hasBanker: false,
    left: ['剩余9张'],
  });
});

test('the dice come to rest on what was thrown', async () => {
  const sitting = await inHand();
  await sitting.hear(M.ASS_DICE, new M.CMD_S_GameDice({ nDice1: 3, nDice2: 6 }));
  // Takes the last character of the picture's name on each visible die, so a throw of 3 and 6
  // reads as "3,6".
  const faces = () =>
    table()
      .node.getComponentsBelow(Sprite)
      .filter(({ node, frame }) => node.activeInTree && frame?.label?.includes('shaizi'))
      .map(({ frame }) => frame?.label?.at(-1))
      .join();
  // Skips the roll itself. The fifty samples that follow cover about 1.7 seconds, and a set with
  // one entry proves that the faces did not change in that time.
  pass(0.75);
  const seen = times(50, () => {
    pass(1 / 30);
    return faces();
  });
  expect(new Set(seen)).toEqual(new Set(['3,6']));
});

test.each([960, 1386])('a claimed tile flies to its meld at a width of %i', async (width) => {
  const sitting = await inHand();
  resize(width, 640);
  const heard = listen(/Tiles/);
  await sitting.plays(3, '5d');
  // The sound belongs to the discard. The list goes on collecting, so the last check also proves
  // that the landing adds no second knock.
  expect(heard, 'it knocks once, as it is called').toEqual(['clack']);
  const landing = { nChair: sitting.chair(2), dwAction: G.AT_PENG, nPos: 2 };
  await sitting.hear(M.ASS_PLAYING_MAH_ACTION, new M.CMD_S_PlayingMahAction(landing));
  const flier = shown('ImagePlayingAction');
  pass(0.6);
  // The flier and the meld have different parents, so their positions can be compared only as
  // world points. This must hold at both widths.
  const [end, meld] = [flier.parent?.toWorld(flier.position), tilesAt(2).m_pComboMahNode.places[4].node.toWorld()];
  expect(end).toEqual({ x: expect.closeTo(meld.x), y: expect.closeTo(meld.y) });
  expect({ heard, isPlaying: isShown('PlayingMah') }).toEqual({ heard: ['clack'], isPlaying: false });
  resize();
});

// The noise is chosen by the last loser in the list. In the first row that is 700, under eight
// bases, although another chair loses 800. In the second it is 800, which reaches them. The fourth
// row ends the hand and so gets its own noise, whatever the loss.
test.each([
  [M.ZIMO, [1600, -100, -800, -700], /^zimo/, 'win_self'],
  [M.ZIMO, [2400, -800, -800, -800], /^zimo/, 'special_win'],
  [M.FANGPAO, [200, -200, 0, 0], /^hu/, 'win_normal'],
  [M.FANGPAO + M.END, [200, -200, 0, 0], /^hu/, 'triplet'],
  [M.XIAYU, [2400, -800, -800, -800], undefined, 'windy_rainy'],
])('a payment of type %i and %j', async (type, llWinLose, call, noise) => {
  const sitting = await inHand();
  const heard = listen(/mahjong|Tiles/);
  await sitting.hear(M.ASS_WIN_LOSE, new M.CMD_S_WinLose({ type, llWinLose }));
  // The voice comes first because `announceWin` runs before the noise is played. The last row has
  // a noise but no voice.
  expect(heard).toEqual([...(call ? [expect.stringMatching(call)] : []), noise]);
  // Above `END` the handler returns once it has played its noise, so no amount reaches the seat.
  expect(texts('Signs2')).toEqual(type > M.END ? [] : [`+${llWinLose[0]}`]);
});

test('two winners are each called at their own seat', async () => {
  const sitting = await inHand();
  const llWinLose = sitting.byChair([0, 200, -400, 200]);
  await sitting.hear(M.ASS_WIN_LOSE, new M.CMD_S_WinLose({ type: M.FANGPAO, llWinLose }));
  const calls = shown('AnimNode').children.filter(({ name }) => name === 'hu');
  // The winners sit at views 1 and 3, on opposite sides of the middle, so their calls must have
  // opposite signs. Two calls at one seat would give the same sign twice.
  expect(calls.map(({ x }) => Math.sign(x)).sort()).toEqual([-1, 1]);
});

test('a hand that ends behind a hidden page shows its sums when the page shows', async () => {
  const sitting = await inHand();
  setBackground(true);
  // `OnSubGameEnd2` does not ask `inBackground`, unlike `OnSubWinLose`. A payment missed behind a
  // hidden page is made good by these sums.
  await sitting.hear(
    M.SUB_S_GAMEEND2,
    new M.CMD_S_GameEnd2({ nWinLoseGold: sitting.byChair([0, -3200, 9600, -6400]) }),
  );
  setBackground(false);
  // Still within the five seconds that `FINAL_SCORE_SECONDS` gives the sums.
  pass(4);
  expect(texts()).toEqual(expect.arrayContaining(['-3200', '+9600', '-6400']));
});

test('the banner gives way to the account, as often as it is asked for, and both go with the next hand', async () => {
  const sitting = await inHand();
  const masks = sitting
    .byChair([maskOf(), maskOf(), maskOf('HT_HU_QINGDUI'), maskOf()])
    .map((mask) => new WireMask(mask));
  const none = [0, 0, 0, 0];
  // A table of chair against chair, with entries only in the player's own row. `square([0, 0, 0,
  // 1])` sets that row's entry for the seat at view 3, so both the outer and the inner list need
  // `byChair`.
  const square = (own: number[]) => sitting.byChair([none, none, sitting.byChair(own), none]);
  await sitting.dances(2, '', '');
  const end = { nWinLoseGold: sitting.byChair([0, -3200, 9600, -6400]), dwHuType: masks };
  await sitting.hear(
    M.SUB_S_GAMEEND2,
    new M.CMD_S_GameEnd2({ ...end, nHuaZhu: square([0, 0, 0, 1]), nDaJiao: square([0, 1, 0, 1]) }),
  );
  sitting.setStatus(US_SIT);
  const { outcome, stars } = table().m_pWinLoseNode;
  // Two stars mean that `GetFanNum` counted three or four fans for the winning mask.
  expect([outcome, stars, tilesAt(2).fanPicture].map(({ frame }) => frame?.label?.replace(/.*\//, ''))).toEqual([
    'win',
    'twostar',
    'qingdui',
  ]);
  // View 3 is marked in both lists and view 1 only in the second. The left seat is expected to
  // show the first charge and the right seat the second.
  expect({ isLeft: shown('chahuazhu').x < 0, isRight: shown('chadajiao').x > 0 }).toEqual({
    isLeft: true,
    isRight: true,
  });

  const log = {
    nWinLose: 9600,
    nAllFan: 96,
    nHuType: masks,
    nHuFan: sitting.byChair([0, 0, 8, 0]),
    bTing: square([0, 1, 0, 2]),
  };
  pass(0.4);
  for (let i = 0; i < 2; i++) {
    tap('ButtonWinLose');
    await sitting.hear(M.ASS_RESP_HULOG, new M.CMD_S_RespHuLog(log));
    // The two parts of the sum may come in either order, so the pattern accepts both.
    expect({ hasBanner: isShown('Banner'), result: texts('Zi') }).toEqual({
      hasBanner: false,
      result: ['自己', '小雨点', '清对', '+8', expect.stringMatching(/^\*\((4\+8|8\+4)\)$/)],
    });
    expect(['Tiles0/Pile', 'Tiles1/Rows', 'Signs3'].some(isShown)).toBe(false);
    // Only the first account is closed. The second is still open when the button is pressed again
    // below.
    if (i) continue;
    tap('Detail/Close');
    pass(1);
    // Closing the account leaves the middle of the table faded. Only the next hand brings it back
    // to 255.
    expect(shown('Tiles0/Pile').opacity).toBeLessThan(100);
  }
  tap('ButtonWinLose');
  tap('ButtonReady');
  // The player asked for this record but got ready before it came. `takesRecord` must refuse it,
  // or it would cover the new hand.
  await sitting.hear(M.ASS_RESP_HULOG, new M.CMD_S_RespHuLog(log));
  expect(['WinLoseNode', 'ImageFan', 'ButtonWinLose'].some(isShown)).toBe(false);
  expect(shown('Tiles0/Pile').opacity).toBe(255);
});

test('the account can be read as soon as it is offered, before the sums have come', async () => {
  const sitting = await inHand();
  // Only the end has come, not the settlement. `m_bEnd` alone is enough for `takesRecord` to
  // accept the record.
  await sitting.hear(M.SUB_S_GAMEEND, new M.CMD_S_GameEnd());
  pass(0.4);
  tap('ButtonWinLose');
  await sitting.hear(M.ASS_RESP_HULOG, new M.CMD_S_RespHuLog());
  expect(isShown('WinLoseNode/Detail')).toBe(true);
});

const SHAPES = [
  [960, 640],
  [1138, 640],
  [1386, 640],
  [960, 720],
];

test.each(SHAPES)('at %i x %i buttons and marks leave free what is to be read', async (width, height) => {
  const sitting = await inHand();
  resize(width, height);
  // Several seats have nodes of the same name, so this gathers all of them, leaving out those that
  // are not on show.
  const all = (name: string) =>
    table()
      .node.subtree()
      .filter((node) => node.name === name && node.activeInTree)
      .map(boxOf);
  // Names each overlapping pair, so a failure says what covers what. It also returns an empty list
  // when a name matches nothing, which is why the tests count some of the nodes first.
  const covered = (names: string[], by: string[]) =>
    names.flatMap(all).flatMap((a) => by.flatMap(all).flatMap((b) => (isOver(a, b) ? `${a.name} by ${b.name}` : [])));

  await sitting.hand('1111c 2345678c 99c 5d');
  // Kong, ready and win are offered together, and two discards make the hand ready, so two hints
  // must share the space with the buttons.
  await sitting.offer(G.AT_TING | G.AT_AKONG | G.AT_HU, { kongs: '1c', ready: '5d 9c' });
  await sitting.hints({ '5d': '9c', '9c': '5d' });
  expect({ hints: all('ImageTip2').length, kongs: all('ButtonGang0').length }).toEqual({ hints: 2, kongs: 1 });
  expect(covered(['ImageTip2'], ['ButtonGang0', 'ButtonHu', 'ButtonCancel'])).toEqual([]);
  expect(all('changan')).toHaveLength(1);
  expect(covered(['HandMah2_0', 'HandMah2_1', 'HandMah2_2'], ['changan'])).toEqual([]);

  table().status.showRule('四人 必缺 边卡吊翻倍 128倍封顶 8局 底注100 金币结算');
  expect(covered(['ImageRoomInfoBack'], ['Portrait', 'HeadFrame', 'ImageTimeBack'])).toEqual([]);

  makeMembers();
  // Every seat gets the winner's mark and the room master's flag at once, so one pass checks the
  // badge in all four places.
  for (const seat of table().seatViews) {
    seat.ShowHu(G.SELF_DRAWN);
    seat.m_pHeadNode.SetRoomMaster(true);
  }
  expect({ badges: all('VipLevel').length, winners: all('ImageHu').length }).toEqual({ badges: 4, winners: 4 });
  expect(covered(['VipLevel'], ['ImageHu', 'RoomerFlag', 'Name'])).toEqual([]);

  await sitting.hand('1111222233334c 5d');
  await sitting.offer(0);
  // Discarding 5d leaves a wait on nine different tiles, which makes for a long strip.
  await sitting.hints({ '5d': '123456789c' });
  tap(slotOf('5d'));
  expect(all('Strip')).toHaveLength(1);
  expect(covered(['Strip'], ['FriendBtn', 'LookBtn', 'VoiceBtn', 'ChatBtn'])).toEqual([]);
  resize();
});

test.each(SHAPES)('at %i x %i full rows and piles touch no other, head, arrow or edge', async (width, height) => {
  await inHand();
  resize(width, height);
  for (const count of [20, 30]) {
    const groups = table().seatViews.flatMap(({ view, m_pMahNode: seat, m_pHeadNode: head }) => {
      seat.PlayedMahSet(Array(count).fill(0x11));
      seat.ShowHu(1);
      pass(0.3);
      // The rows are measured by all their places, not only the filled ones, so they count at full
      // length.
      const rows = [seat.m_pComboMahNode, seat.m_pMingMahNode].flatMap(({ places }) => places);
      const person = head.node.subtree().filter(({ name }) => name === 'Portrait' || name === 'HeadFrame');
      person.push(seat.m_pImgArrow.node);
      // The pile is cut to the tiles just laid, because it may hold more places than that.
      const pile = seat.m_pPlayedMahNode.places.slice(0, count);
      // Each seat gives three groups: rows, pile and person. Boxes within one group may overlap,
      // as neighbouring tiles or a head and its frame do.
      return [rows.map(({ node }) => node), pile.map(({ node }) => node), person].map((nodes) =>
        nodes.map(boxOf).map((box) => ({ ...box, view })),
      );
    });
    const clashes = groups.flatMap((group, i) =>
      group.flatMap((a) =>
        groups
          .slice(i + 1)
          .flat()
          .filter((b) => isOver(a, b))
          .map((b) => `${a.name} ${b.name} ${b.view}`),
      ),
    );
    const outside = groups
      .flat()
      .filter((box) => box.left < 0 || box.top < 0 || box.left + box.width > width || box.top + box.height > height);
    expect({ clashes, outside }).toEqual({ clashes: [], outside: [] });
  }
  resize();
});
