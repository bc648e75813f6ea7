/** A friend room's series: each hand's rows, the fee, and the bill, which must never be lost. */
import { expect, test, vi } from 'vitest';
import { openSeries, settleHand } from '../../../test/fixtures/mahjongSeries.ts';
import { type MahjongSitting, read, table } from '../../../test/fixtures/mahjongTable.ts';
import { isShown, pass, shown, texts } from '../../../test/stage.ts';
import { ROOMMODE_MATCH, US_SIT } from '../../base/messages/def/GlobalDef.ts';
import { CMD_GF_DiamondFee, SUB_GF_DIAMOND_FEE } from '../../base/messages/frame/GlobalFrame.ts';
import { g_the_game_room } from '../../base/room/class_game_room.ts';
import { pressExit, type Sprite, sceneName } from '../../engine/index.ts';
import { material, RED_ON_DARK } from '../../Public/kit/index.ts';
import { g_GameData } from '../common/GameClientData.ts';
import * as G from '../common/GameData.ts';
import * as M from '../common/GameMessage.ts';
import { EndNode } from './EndNode.ts';

/**
 * Children come in the order in which the panel lays them out, so the tests that compare whole
 * lists check the ranking too.
 */
const rows = () => shown('EndNodePanel').children.map((row) => row.need(EndNode));
/**
 * The texts carry their sign, and `Number` takes both: "+94" gives 94 and "-32" gives -32.
 */
const scores = () => rows().map(({ score }) => Number(score.text));
/**
 * An inactive button gives an empty list, which `flatMap` drops, so only names of visible buttons
 * remain.
 */
const offered = () => shown('EndButtons').children.flatMap(({ active, name }) => (active ? name : []));
const hasRows = () => isShown('TextWinLose');
/**
 * A path such as "a/b/logo_tw" is cut to "logo_tw". A hidden sprite gives an empty text and one
 * without a frame `undefined`; `rowText` filters out both.
 */
const pictureOf = ({ node, frame }: Sprite) => (node.active ? frame?.label?.replace(/.*\//, '') : '');
const COLORS: Record<string, string> = { [RED_ON_DARK]: 'red', [material.leaf.light]: 'green' };

/**
 * Empty parts vanish without a gap. "+94 4番 rezimo logo_tw green" has all five, while "-32" is a
 * row with no fan count, no picture and a name in neither colour of `COLORS`.
 */
const rowText = ({ m_pHeadNodeUI: head, fanCount, score, logo }: EndNode) =>
  [score.text, fanCount.text, pictureOf(logo), pictureOf(head.m_pImgTing), COLORS[head.m_pTextNick.color]]
    .filter(Boolean)
    .join(' ');

/**
 * The record is handed back unsent, so that each test decides when the client hears it, and as
 * which of the two views.
 */
async function stagedHand() {
  const sitting = await (await openSeries()).deal();
  await sitting.pretend();
  return { sitting, log: await settleHand(sitting) };
}

// Each case pairs a rule with the number of rows it must give: `style` 2 seats three, and `style`
// 3 with `mj` 11 seats two. With `js` at 2 the second hand is the last.
test.each([
  [{ js: 2, style: 2 }, 3],
  [{ js: 2, style: 3, mj: 11 }, 2],
])('%j: the hands add up to the bill, and the last one does not offer to get ready', async (rule, players) => {
  const sitting = await (await openSeries(rule)).deal();
  // Looks the row up by chair, since its place in the panel may change from hand to hand. It reads
  // the text anew at each call, so `first` has to be kept before the next hand overwrites it.
  const own = () => Number(shown(`EndNodePanel/${g_GameData.GetMyChair()}`).need(EndNode).score.text);
  await sitting.playUntil(hasRows);
  await sitting.wait(0.5);
  const first = own();
  expect(rows()).toHaveLength(players);
  expect(isShown('FreeButtons')).toBe(false);
  expect(rows().every(({ m_pMingNode }) => /\d/.test(read(m_pMingNode)))).toBe(true);
  expect(texts('Image_black')).toEqual(['房费', expect.stringMatching(/^x[1-9]/)]);
  // The layer must be closed before the next `playUntil`, or the rows of the first hand would end
  // that wait at once.
  await sitting.press('EndButtons/ButtonReady');
  expect(isShown('EndLayer')).toBe(false);

  await sitting.playUntil(hasRows);
  await sitting.wait(5);
  const second = own();
  expect({
    offered: offered(),
    mayReady: isShown('FreeButtons/ButtonReady'),
    isCovered: isShown('Image_black'),
  }).toEqual({ offered: ['ButtonBill'], mayReady: false, isCovered: false });
  // `true` means that the key was used up here: it turns the last hand's rows into the bill. From
  // then on `own` reads the total, so hands of +94 and -32 would have to show 62.
  expect(pressExit()).toBe(true);
  expect(own()).toBe(first + second);
  // What one wins the others lose, so the bill of the whole table must cancel out.
  expect(scores().reduce((sum, score) => sum + score)).toBe(0);
  // The bill as text must end with the same player and the same score as the last row on the
  // screen.
  expect(table().m_pEndLayer.m_strBill.split('\n').at(-1)).toBe(`[小雨点]: ${rows().at(-1)?.score.text}`);
  await sitting.press('EndButtons/ButtonDiss');
  await sitting.until(() => sceneName() === 'LobbyScene');
});

test('a dissolve in mid-hand at a table of three shows the bill, also after a cut during the vote', async () => {
  const sitting = await (await openSeries({ style: 2 })).deal();
  await sitting.press('ImageBottom/ButtonDiss');
  await sitting.wait(0.5);
  await sitting.press('Button_No');
  // The cut falls into the open vote. The vote must come back by itself before the bill may
  // follow.
  await sitting.reconnect();
  await sitting.until(() => isShown('DissRoomLayer'), 1);
  await sitting.until(() => isShown('TextEndWinLose'));
  // The table is gone by now, and a re-entry would lead to the lobby.
  await sitting.reconnect();
  // The bill has to outlast this wait, not just appear for a moment after the second cut.
  await sitting.wait(5);
  expect({ rows: rows().length, hasVote: isShown('DissRoomLayer'), offered: offered() }).toEqual({
    rows: 3,
    hasVote: false,
    offered: ['ButtonDiss', 'ButtonCopyBill'],
  });
  await sitting.wait(0.5);
  await sitting.press('ButtonCopyBill');
  expect(texts('TipNode')).toContain('请用手机截屏功能保存战绩！');
});

test('the two views of a hand order and mark their rows each in its way', async () => {
  const { sitting, log } = await stagedHand();
  await sitting.hear(M.ASS_RESP_HULOG, new M.CMD_S_RespHuLog(log));
  expect(rows().map(rowText)).toEqual(['-32', '-64', '+2 2番 rehu red', '+94 4番 rezimo logo_tw green']);
  // Only the third of the four gets `SUNG`. The same record, sent again, must now show that winner
  // with logo_cg in place of logo_tw.
  await sitting.hear(M.ASS_TING_STATE, new M.CMD_S_TingState({ bState: sitting.byChair([0, 0, G.SUNG, 0]) }));
  await sitting.hear(M.ASS_RESP_HULOG, new M.CMD_S_RespHuLog(log));
  expect(rows().map(rowText).at(-1)).toBe('+94 4番 rezimo logo_cg green');
  // Takes `SUNG` back, so that the logo_cg expected in the second view cannot stem from the
  // message above.
  await sitting.hear(M.ASS_TING_STATE, new M.CMD_S_TingState());
  await sitting.hear(M.ASS_RESP_HULOG2, new M.CMD_S_RespHuLog2(log));
  // The same scores stand in another order here: winners come first, and the +94 counts 12番
  // instead of 4番. The green name and the logo_tw move to the row of -64.
  expect(rows().map(rowText)).toEqual(['+2 2番 rehu red', '+94 12番 rezimo', '-64 logo_tw green', '-32 logo_cg green']);
  expect([read(rows()[1].m_pMingNode), read(rows()[3].m_pMingNode)]).toEqual([
    '............9d9d',
    '......3d4d6d7d8b8b8b.',
  ]);

  // A repeated entry and two numbers beyond a table of four: of 1, 1, 9 and 255 just one row is
  // left.
  await sitting.hear(M.ASS_RESP_HULOG2, new M.CMD_S_RespHuLog2({ ...log, bHuOrder: [1, 1, 9, 255] }));
  expect(rows()).toHaveLength(1);
  await sitting.hear(M.SUB_S_GAMESTART);
  expect(isShown('EndLayer')).toBe(false);
});

test('the bill ranks all, names who has left, and stays when the record comes again', async () => {
  const { sitting, log } = await stagedHand();
  // Both the number and the name are read before `find` is replaced below, for afterwards the room
  // knows nobody.
  const west = table().get_user_data(sitting.chair(3))?.dwUserID ?? 0;
  const name = g_GameData.m_strNickName[sitting.chair(3)];
  // Plays a room that everyone has left. The rows must then get names and numbers from what the
  // client has kept itself.
  vi.spyOn(g_the_game_room._map_user_data_ex, 'find').mockReturnValue(null);
  g_the_game_room._the_room_data._int_room_mode = ROOMMODE_MATCH;
  // The ranks follow the scores 5, 4, 0 and -9, but the rows do not: the fourth stands second in
  // the panel, and the second stands last.
  await sitting.hear(M.SUB_S_GAMEEND3, new M.CMD_S_GameEnd3({ nWinLose: sitting.byChair([0, -9, 4, 5]), nTime: 77 }));
  await sitting.hear(M.ASS_RESP_HULOG2, new M.CMD_S_RespHuLog2(log));
  await sitting.wait(0.5);
  expect(offered()).toEqual(['ButtonBillMatch']);
  await sitting.press('ButtonBillMatch');
  // The bill is open by now. A late repeat of the record must not put the hand's rows back in its
  // place.
  await sitting.hear(M.ASS_RESP_HULOG2, new M.CMD_S_RespHuLog2(log));
  expect(rows().map(rowText)).toEqual(['+5 first', '-9 fourth', '+0 third', '+4 second']);
  expect(rows().map(({ m_pHeadNodeUI }) => m_pHeadNodeUI.m_pRoomerFlag.active)).toEqual([false, false, false, true]);
  expect({ id: rows()[0].m_pHeadNodeUI.m_nUserID, name: rows()[0].m_pHeadNodeUI.m_pTextNick.text }).toEqual({
    id: west,
    name,
  });
  expect(texts('TextInfo')[0]).toMatch(/^小组赛编号：\d{6}局号：77$/);
  expect(offered()).toEqual(['ButtonDissMatch', 'ButtonCopyBillMatch']);
  // The spy sits on an object that the tests share; left there, it would hide every player from
  // the tests that follow.
  vi.restoreAllMocks();
});

const mayReady = () => ['EndButtons/ButtonReady', 'FreeButtons/ButtonReady'].filter(isShown);
const tellFee = (sitting: MahjongSitting) =>
  sitting.hearFrame(SUB_GF_DIAMOND_FEE, new CMD_GF_DiamondFee({ diamond: 2, orig: 4 }));

test('the fee and the way on wait for the record, which nothing shows once the player has gone on', async () => {
  const sitting = await (await openSeries()).deal();
  await sitting.pretend();
  // A fee told while the hand still runs must open nothing, and neither may the one that follows
  // the hand's end.
  await tellFee(sitting);
  await sitting.hear(M.SUB_S_GAMEEND, new M.CMD_S_GameEnd());
  await tellFee(sitting);
  expect(isShown('EndLayer')).toBe(false);
  const log = new M.CMD_S_RespHuLog2(await settleHand(sitting));
  sitting.setStatus(US_SIT);
  // Stays below the wait of 5.1 that opens the way in the next test, so here only the record can
  // do it.
  pass(4.5);
  expect({ mayReady: mayReady(), isOpen: isShown('EndLayer') }).toEqual({ mayReady: [], isOpen: false });
  await sitting.hear(M.ASS_RESP_HULOG2, log);
  expect({ mayReady: mayReady(), words: texts('Image_black'), isReduced: isShown('Image_redline') }).toEqual({
    mayReady: ['EndButtons/ButtonReady'],
    words: ['房费', 'x2', 'x4'],
    isReduced: true,
  });
  pass(0.5);
  await sitting.press('EndButtons/ButtonReady');
  // The player has already pressed ready, so both views of the record come too late and must leave
  // the layer closed.
  for (const sub of [M.ASS_RESP_HULOG, M.ASS_RESP_HULOG2]) await sitting.hear(sub, log);
  expect(isShown('EndLayer')).toBe(false);
});

// A known fee opens the result with its own button; without one only the free button appears.
test.each([
  ['with a fee', tellFee, 'EndButtons/ButtonReady'],
  ['without one', () => {}, 'FreeButtons/ButtonReady'],
])('a record that stays away holds nobody up, %s', async (_, tell, way) => {
  const { sitting } = await stagedHand();
  sitting.setStatus(US_SIT);
  await tell(sitting);
  pass(5.1);
  expect(mayReady()).toEqual([way]);
});

test('a fee opens no result while the table is cut off', async () => {
  const { sitting } = await stagedHand();
  await tellFee(sitting);
  await sitting.stopServers();
  // The same wait that opens the result in the test above. Here the cut must prevent it.
  pass(5.1);
  expect(isShown('EndLayer')).toBe(false);
});

test('a result does not stay over a hand that has begun during a cut', async () => {
  const sitting = await (await openSeries()).deal();
  await sitting.hear(M.SUB_S_GAMEEND2, new M.CMD_S_GameEnd2());
  await sitting.hear(M.ASS_RESP_HULOG2, new M.CMD_S_RespHuLog2());
  // Makes sure that the result is open before the cut, as its absence afterwards would otherwise
  // prove nothing.
  expect(isShown('EndButtons/ButtonReady')).toBe(true);
  await sitting.reconnect();
  expect({ hasBill: isShown('EndLayer'), hasHand: isShown('HandMah2_12') }).toEqual({ hasBill: false, hasHand: true });
});
