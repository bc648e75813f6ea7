/** The player's own hand under a finger, and the requests that come of it. */
import { expect, test } from 'vitest';
import { read, sitDown, slotOf, table, tiles } from '../../test/fixtures/mahjongTable.ts';
import { flow } from '../../test/fixtures/memoryLines.ts';
import { drag, isShown, pass, press, shown, tap, texts } from '../../test/stage.ts';
import { cancelAllTouches } from '../engine/touch.ts';
import * as G from './common/GameData.ts';
import * as M from './common/GameMessage.ts';

/**
 * Fourteen tiles, so the 9b stands apart in the drawn slot, 13.
 */
const HAND = '123456789c 1155d 9b';
const [NINE] = tiles('9b');
const DISCARD = [M.ASS_PLAYING_MAH, NINE];
/**
 * The bits go out low byte first, followed by two zero bytes and the tile: 0x0102 would give 2, 1,
 * 0, 0. This holds for bits below 0x10000.
 */
const action = (bits: number, tile: number) => [M.ASS_ACTION, bits & 255, bits >> 8, 0, 0, tile];

/**
 * The hand must be laid before the offer, which marks hints on the tiles already there.
 */
async function turn(bits = 0, offer = {}, hand = HAND) {
  const sitting = await sitDown();
  const requests = await sitting.pretend();
  await sitting.hand(hand);
  await sitting.offer(bits, offer);
  const sent = async () => {
    await flow();
    // Emptying the list means that each call gives only the requests made since the last one.
    return requests.splice(0);
  };
  return { sitting, sent };
}

const hand = () => read(table().ownTiles.m_phandMahsNode);
const greyed = () => table().ownTiles.slots.flatMap(({ cover }, slot) => (isShown(cover) ? [slot] : []));
const declarations = () => texts('TingNode').filter((text) => !text.startsWith('×'));

/**
 * The spot is worked out once, before the tile rises, so the second tap lands where the first did.
 * The first raises the tile and the second plays it.
 */
function play(tile: string) {
  const spot = shown(slotOf(tile)).toWorld({ x: 0, y: -40 });
  tap(spot);
  tap(spot);
}

test('a tile is played by a second tap or by a drag, and only in turn', async () => {
  const { sitting, sent } = await turn(0, { bCanPlay: 0 });
  play('9b');
  drag(slotOf('9b'), { y: 200 });
  expect(await sent()).toEqual([]);

  await sitting.offer(0);
  // With 1c raised, the press on 9b is a first touch. Dragged up and back again, it ends as a mere
  // selection.
  tap(slotOf('1c'));
  const finger = press(slotOf('9b'));
  finger.moveBy({ y: 200 });
  finger.moveBy({ y: -200 });
  finger.release();
  expect({ sent: await sent(), raised: table().ownTiles.GetUpMah() }).toEqual({ sent: [], raised: NINE });

  drag(slotOf('9b'), { y: 200 });
  // The tile leaves the hand before any answer comes, and the drawn slot reads as a dot.
  expect({ sent: await sent(), hand: hand() }).toEqual({ sent: [DISCARD], hand: '1c2c3c4c5c6c7c8c9c1d1d5d5d.' });

  // The server hands the tile back with a new offer, as after a refusal, so the tile shown as
  // being played must go.
  await sitting.hand(HAND);
  await sitting.offer(0);
  expect(isShown('PlayingMah')).toBe(false);
  play('9b');
  // The first discard has used up the right to play, so 1c sends nothing.
  play('1c');
  expect(await sent()).toEqual([DISCARD]);
});

test('a finger that rests on a tile leaves the others theirs, and plays nothing once they have chosen', async () => {
  const { sent } = await turn();
  const resting = press(slotOf('1c'), 1);
  tap(slotOf('9b'));
  // The finger on 9b would play it on release, but the later one on 5d takes over. That one has
  // only just raised its tile, so it plays nothing either.
  const [held, next] = [press(slotOf('9b'), 2), press(slotOf('5d'), 3)];
  for (const finger of [held, resting, next]) finger.release();
  expect({ sent: await sent(), raised: table().ownTiles.GetUpMah() }).toEqual({ sent: [], raised: tiles('5d')[0] });
  const another = press(slotOf('1c'), 1);
  tap(slotOf('9b'));
  tap(slotOf('9b'));
  another.release();
  expect(await sent()).toEqual([DISCARD]);
});

test('a hand that changes under the finger plays nothing', async () => {
  const { sitting, sent } = await turn();
  const finger = press(slotOf('9b'));
  finger.moveBy({ y: 200 });
  // Laying a new hand lowers every tile and ends the drag, since slot 13 now holds another tile.
  await sitting.hand('123456789c 1155d 8b');
  finger.release();
  expect({ sent: await sent(), height: shown('HandMah2_13').y }).toEqual({ sent: [], height: 0 });
});

test('a player who turns to another window with a tile in hand finds it raised in its place, and not played', async () => {
  const { sent } = await turn();
  const stands = () => {
    // Rising takes 0.07 seconds, so the tile has come to rest before its place is read.
    pass(0.1);
    const { x, y } = shown('HandMah2_13');
    return { x, isRaised: y > 0, raised: table().ownTiles.GetUpMah() };
  };
  tap(slotOf('9b'));
  const before = stands();
  // 0 stands for a second tap and 200 for a drag; either would play the tile if the touch were not
  // cancelled.
  for (const y of [0, 200]) {
    const finger = press(slotOf('9b'));
    finger.moveBy({ y });
    cancelAllTouches();
    finger.release();
    expect({ sent: await sent(), ...stands() }).toEqual({ sent: [], ...before });
  }
  // The tile is still raised, so one tap is enough.
  tap(slotOf('9b'));
  expect(await sent()).toEqual([DISCARD]);
});

test('a raised tile shows what would win and where its copies lie, until the offer ends', async () => {
  const { sitting } = await turn(G.AT_TING | G.AT_MTING, { ready: '9b' });
  const copy = () => shown('PlayedMah1_1').color;
  await sitting.pile(1, '19b');
  await sitting.hints({ '9b': '15d' });
  tap(slotOf('9b'));
  expect({ strip: texts('Strip'), hasTip: isShown('HandMah2_13/ImageTip2') }).toEqual({
    strip: ['3番', '2张', '4番', '2张'],
    hasTip: true,
  });
  // The second tile of the pile is the other 9b. It stays tinted after the offer ends, until
  // another tile is raised.
  expect(copy()).not.toBe('#FFFFFF');
  await sitting.offer(0, { bCanPlay: 0 });
  expect({ hasStrip: isShown('Strip'), hasTip: isShown('ImageTip2') }).toEqual({ hasStrip: false, hasTip: false });
  tap(slotOf('1c'));
  expect(copy()).toBe('#FFFFFF');
});

// All three buttons release the held-back 9b: two as a declaration, the last as a plain discard.
test.each([
  ['ButtonChangGe', action(G.AT_TING, NINE)],
  ['ButtonTiaoWu', action(G.AT_MTING, NINE)],
  ['ButtonQuXiao', DISCARD],
])('a ready discard waits for %s', async (button, request) => {
  const { sent } = await turn(G.AT_TING | G.AT_MTING, { ready: '9b' });
  play('9b');
  expect(await sent()).toEqual([]);
  tap(button);
  expect({ sent: await sent(), offered: declarations() }).toEqual({ sent: [request], offered: [] });
});

test('who has passed a win must declare, and the other style has no singing', async () => {
  const { sitting, sent } = await turn(G.AT_TING | G.AT_MTING, { ready: '9b' });
  await sitting.hear(
    M.ASS_USER_STATUS,
    new M.CMD_S_UserStatus({ dwUserStatus: sitting.byChair([0, 0, G.ULS_MODA, 0]) }),
  );
  play('9b');
  // 取消 is missing, because this discard would leave the passed win without a declaration.
  expect(declarations()).toEqual(['唱歌', '跳舞']);
  await sitting.hear(M.ASS_PLAY_STYLE, new M.CMD_S_PlayStyle({ nPlayStyle: G.PLAY_MI_YI_RULE }));
  await sitting.offer(G.AT_BAOJIAO, { bCanPlay: 0 });
  expect(declarations()).toEqual(['报叫', '跳舞', '取消']);
  pass(0.4);
  tap('ButtonTiaoWu');
  // With neither `AT_TING` nor `AT_MTING` on offer, the same button answers the 报叫 offer instead.
  expect(await sent()).toEqual([[M.ASS_BAO_JIAO, M.BAOJIAO_DANCE]]);
});

test('what a dancer waits on is greyed, but the drawn tile can always go', async () => {
  const { sitting } = await turn(0, {}, '1155d 5d');
  await sitting.dances(0, '', '1d');
  // Five tiles fill slots 9 to 13, so the two 1d are greyed.
  expect(greyed()).toEqual([9, 10]);
  await sitting.dances(0, '', '15d');
  // Now every tile is barred, and slot 13 alone is spared so that the player can still discard.
  expect(greyed()).toEqual([9, 10, 11, 12]);
  await sitting.wins(0, '11d', G.SELF_DRAWN);
  expect(greyed()).toEqual([]);
});

test("the player's dance lays its tiles between the standing and the drawn ones, and none can be touched", async () => {
  const { sitting, sent } = await turn();
  await sitting.dances(2, '12c 99d', '3c');
  await sitting.hand('12c 55599d 9b');
  play('9b');
  // Eight tiles start at slot 6: three standing, four laid open in slots 9 to 12, and the drawn
  // one in 13. Each row leaves the other's slots empty.
  expect({ hand: hand(), waits: read(table().ownTiles.m_pJiaoMahNode) }).toEqual({
    hand: '......5d5d5d....9b',
    waits: '.........1c2c9d9d.',
  });
  expect(await sent()).toEqual([]);
});

test('a second tap on 过 spares the win that the next tile brings, and an offer that follows none takes taps at once', async () => {
  const { sitting, sent } = await turn(G.AT_PENG, { bCanPlay: 0 });
  const place = shown('ButtonCancel').toWorld();
  tap(place);
  await sitting.offer(0, { bCanPlay: 0 });
  await sitting.offer(G.AT_HU);
  pass(0.2);
  tap(place);
  // The one answer is the first 过. The second tap, 0.2 seconds after the win was offered, is
  // ignored and leaves the button standing.
  expect({ answers: (await sent()).length, isOffered: isShown('ButtonHu') }).toEqual({ answers: 1, isOffered: true });
  pass(0.2);
  tap(place);
  pass(0.4);
  await sitting.offer(G.AT_HU);
  // No offer was showing just before this one, so the tap counts without a wait.
  tap(place);
  expect(await sent()).toHaveLength(2);
});

test('each kong has its button, and a win on the last tiles is taken at once', async () => {
  const offer = { kongs: '1c 9b' };
  const { sitting, sent } = await turn(G.AT_AKONG | G.AT_BKONG, offer, '1111c 234d 9b');
  expect(['ButtonPeng', 'ButtonGang2', 'ButtonHu'].some(isShown)).toBe(false);
  // A single 9b in hand can only extend a meld, so it is sent as `AT_BKONG`.
  tap('ButtonGang1');
  await sitting.offer(G.AT_AKONG | G.AT_BKONG, offer);
  table().actions.OnClickGang(tiles('1c 9b'));
  // Slot 6 holds the first of the four 1c, the one copy left free to touch. Four copies in hand
  // make it `AT_AKONG`.
  tap('HandMah2_6');
  expect(await sent()).toEqual([action(G.AT_BKONG, NINE), action(G.AT_AKONG, tiles('1c')[0])]);

  await sitting.plays(1, '9b');
  // The win is taken unasked only below four tiles: at 4 the player may still choose, at 3 the
  // request goes out by itself.
  for (const [nWall, requests] of [
    [4, []],
    [3, [action(G.AT_HU, NINE)]],
  ] as const) {
    await sitting.hear(M.ASS_WALL_MAH, new M.CMD_S_WallMah({ nWall }));
    await sitting.offer(G.AT_HU, { bCanPlay: 0 });
    expect(await sent()).toEqual(requests);
  }
});
