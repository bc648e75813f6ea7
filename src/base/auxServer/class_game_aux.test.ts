/*
 * Drives the shared client `g_the_game_aux` from a panel's call to the panel's notice, once
 * against the local server and otherwise over fake connections. A test asks through the client,
 * then opens, answers or fails the fake line, or pumps time forward, and compares the packets
 * sent, the stored user data and the notices heard. Requests go out under main command 4, while
 * replies count only under 7. The client is one object for all tests, so the panel opened last is
 * its listener, and field values stay until something sets them again.
 */
import { expect, test } from 'vitest';
import { DIGEST, pump, useFakeClient } from '../../../test/fixtures/fakeClient.ts';
import { pumpUntil, signIn, useLocalServer } from '../../../test/fixtures/localServer.ts';
import { turns } from '../../engine/component.ts';
import { HEAD_SIZE, type WireRecord } from '../codec/index.ts';
import { g_the_global_data } from '../global/class_global_data.ts';
import * as Plaza from '../messages/plaza/CMD_Plaza.ts';
import { UTF82GBK } from '../text/textCodings.ts';
import { NO_CONNECTION, RESULT_UNKNOWN, TIMED_OUT } from '../wire/listeners.ts';
import { g_the_game_aux as aux, auxFor, class_game_aux_callback } from './class_game_aux.ts';

/**
 * Expected as the first number in the body of each request checked below.
 */
const ID = 77;
/**
 * A function, so that each use sees the object that the global data holds by then.
 */
const user = () => g_the_global_data._the_user_data;

/** Writes down every notice: its name without "on_notice_", and its arguments. */
function openPanel() {
  // In the order of arrival, so comparing the whole list also checks which notice came first.
  const heard: string[] = [];
  // An object is noted by its class name, anything else by its value. An empty text leaves a
  // double space, as in `exchange_prop 0  5`, and is trimmed away at the end.
  const note =
    (name: string) =>
    (...args: unknown[]) =>
      heard.push(
        [name, ...args.map((arg) => (typeof arg === 'object' ? arg?.constructor.name : arg))].join(' ').trim(),
      );
  // The notices are optional methods that a bare callback does not have, and the client skips
  // missing ones. The proxy supplies every `on_notice_` name, and passes all else to the real
  // component, so that it can still be destroyed.
  const panel = new Proxy(new class_game_aux_callback(), {
    get: (target, name) =>
      String(name).startsWith('on_notice_') ? note(String(name).slice(10)) : Reflect.get(target, name),
  });
  // Makes this panel the listener of what is asked from now on; exchanges begun earlier keep
  // theirs.
  auxFor(panel);
  return { panel, heard };
}

test('gold goes into the safe box of the local server and comes out again, but no more than is there', async () => {
  const server = await useLocalServer();
  await signIn(server.world.accounts.byName('player1'));
  const { heard } = openPanel();
  // The two questions can be passed bare because they are arrow functions bound to the client.
  // `save_gold` is an ordinary method and would lose its `this`.
  for (const act of [
    aux.ask_body_gold,
    aux.ask_bank_gold,
    () => aux.save_gold(80_000),
    () => aux.get_gold(30_000),
    () => aux.get_gold(1e8),
  ]) {
    // One act at a time: the second question would otherwise replace the first, which comes from
    // the same panel.
    const before = heard.length;
    act();
    await pumpUntil(() => heard.length > before);
  }
  // Purse first, then safe box. Saving 80,000 turns 880,000 and 2,000,000 into 800,000 and
  // 2,080,000; taking 30,000 gives 830,000 and 2,050,000. The last act wants 100,000,000 and is
  // refused, as a deed.
  expect(heard).toEqual([
    'gold 880000',
    'bank_gold 2000000',
    'tran_gold 800000 2080000',
    'tran_gold 830000 2050000',
    expect.stringMatching(/^error \p{sc=Han}.* true$/u),
  ]);
});

// The numbers at the front of each request; both digests follow them.
test.each<[keyof typeof aux, number, number[]]>([
  ['exchange_vip_year', 124, [ID, 2, 3]],
  ['exchange_vip_month', 124, [ID, 1, 3]],
  ['exchange_vip_day', 148, [ID, 4, 3]],
  ['get_prop_data', 128, [ID]],
  ['exchange_prop', 122, [ID, 5, 6, 0]],
  ['use_dress', 130, [ID, 7, 1]],
  ['get_match_info', 136, [ID]],
  ['get_match_log', 140, [ID, 8]],
  ['get_match_list', 138, [ID, 9]],
  ['sure_match_awardinfo', 144, [ID]],
  ['get_match_awards', 142, [ID]],
  ['get_promotion_info', 160, [ID]],
  ['get_invitee_info', 154, [ID]],
  ['add_invitee', 150, [ID, 10]],
  ['add_invitee_award', 158, [ID]],
  ['add_inviter_award', 156, [ID, 11]],
  ['add_inviter_list', 152, [ID, 12]],
  ['packet_send_info', 164, [ID, 15]],
  ['send_packet', 162, [ID]],
  ['send_packet_recv', 168, [ID, 13, 14]],
  ['get_packet_info', 166, [ID, 13]],
  ['packet_reward', 172, [ID]],
  ['packet_recv_list', 170, [ID, 16]],
])('%s asks with %i and %j', (action, sub, numbers) => {
  const { line } = useFakeClient(ID);
  openPanel();
  // The values differ from one another, so a request that reads the wrong field shows up in its
  // numbers.
  Object.assign(aux, {
    _cur_buy_and_use: 0,
    _cur_choose_vip_cnt: 3,
    _vip_day_exchange_type: 4,
    _cur_choose_prop_id: 5,
    _cur_choose_prop_cnt: 6,
    _cur_use_dress_id: 7,
    _cur_log_page: 8,
    _cur_charm_king_page: 9,
    _promote_inviter_id: 10,
    _promote_inviter_count: 11,
    _promote_inviter_list_page: 12,
    _other_packet_id: 13,
    _other_packet_own_user_id: 14,
    _my_packet_id: 15,
    _packet_record_list_page: 16,
  });
  // The cast is needed because `keyof` also admits fields and methods that take arguments.
  (aux[action] as () => boolean)();
  // Nothing is sent before the connection is open.
  line().open();
  const [{ main, sub: sentSub, data, size }] = line().packets;
  const body = Buffer.from(data.buffer, data.byteOffset + HEAD_SIZE, size);
  // The numbers lie four bytes apart from the start of the body: for `send_packet_recv`, 77 at 0,
  // 13 at 4 and 14 at 8.
  expect({ main, sub: sentSub, numbers: numbers.map((_, i) => body.readInt32LE(i * 4)) }).toEqual({
    main: 4,
    sub,
    numbers,
  });
  // Compared to the very end of the body, so a surplus or missing field fails too. Two zero bytes
  // follow the terminator of the second digest.
  expect(body.toString('latin1', numbers.length * 4)).toBe(`${DIGEST}\0${DIGEST}\0\0\0`);
});

test('each request waits for its turn, and keeps its own listener, values and time-out', () => {
  const { lines, line } = useFakeClient(ID);
  const [contest, packets, shop] = [openPanel(), openPanel(), openPanel()];
  const asked = () => lines.map(({ packets }) => packets.map(({ sub }) => sub).join());
  const answer = (sub: number, reply: WireRecord) => line().answer(7, sub, reply);

  auxFor(contest.panel).get_match_log();
  line().open();
  // Waits behind the contest's question, since one exchange is under way at a time.
  auxFor(packets.panel).get_packet_info();
  // The contest's newer question takes the place of its older one, but not of anybody else's.
  auxFor(contest.panel).get_match_log();
  // Takes the place of the match log at the head of the queue, so the first line is closed and a
  // second one called at once.
  auxFor(contest.panel).get_match_awards();
  auxFor(shop.panel)._cur_choose_prop_id = 5;
  aux.exchange_prop();
  // The same purchase with the same values joins the one that waits. The next one, with item 6, is
  // a purchase of its own.
  aux.exchange_prop();
  aux._cur_choose_prop_id = 6;
  aux.exchange_prop();
  expect({ isClosed: lines[0].isClosed, lines: lines.length }).toEqual({ isClosed: true, lines: 2 });

  // 590 pumps stay just short of the time-out that 601 bring on in the next test. Calling and
  // being asked each have their own patience, and waiting in the queue uses up none.
  pump(aux, 590);
  line().open();
  pump(aux, 590);
  answer(143, new Plaza.CMD_AUXI_MatchRewardInfoResp());
  pump(aux, 590);
  line().open();
  answer(167, new Plaza.CMD_AUXI_PacketDataResp());
  for (const itemid of [5, 6]) {
    line().open();
    // News of what is worn is no answer yet.
    answer(147, new Plaza.CMD_AUXI_UsingItemsResp());
    // Reply 147 is neither 122 nor 123, so the purchase stays under way and no further line is
    // called: four lines during item 5, five during item 6.
    expect(lines).toHaveLength(itemid - 1);
    // The item id is the second number of the body. The first purchase still says 5, though the
    // client's field has been 6 since.
    expect(Buffer.from(line().packets[0].data.buffer).readInt32LE(HEAD_SIZE + 4)).toBe(itemid);
    answer(123, new Plaza.CMD_Auxi_RespExchangeItem({ itemid }));
  }
  expect(asked()).toEqual(['140', '142', '166', '122', '122']);
  expect([contest.heard, packets.heard, shop.heard]).toEqual([
    ['match_awards CMD_AUXI_MatchRewardInfoResp'],
    ['packet_info CMD_AUXI_PacketDataResp'],
    ['exchange_prop 0  5', 'exchange_prop 0  6'],
  ]);
});

test('whoever waits is told of a lost request, and of a deed that its result is unknown', () => {
  const { lines, line } = useFakeClient(ID);
  const { heard } = openPanel();
  const [UNREACHED, UNANSWERED, UNKNOWN] = [NO_CONNECTION, TIMED_OUT, RESULT_UNKNOWN].map((text) => `error ${text}`);
  const silence = () => pump(aux, 601);
  // What counts is whether the request was sent. A deed that was not sent gets the plain text, one
  // that was sent gets `RESULT_UNKNOWN`, and a question gets the plain text either way. The `??`
  // merely runs two calls in turn, as `open` returns nothing.
  const ends: [ask: () => boolean, end: () => void, told: string][] = [
    [aux.get_prop_data, () => line().fail(), `${UNREACHED} false`],
    [aux.exchange_prop, () => line().fail(), `${UNREACHED} true`],
    [aux.exchange_prop, silence, `${UNANSWERED} true`],
    [aux.get_prop_data, () => line().open() ?? silence(), `${UNANSWERED} false`],
    [aux.exchange_prop, () => line().open() ?? line().fail(), `${UNKNOWN} true`],
    [() => aux.save_gold(5), () => line().open() ?? silence(), `${UNKNOWN} true`],
  ];
  for (const [ask, end, told] of ends) {
    ask();
    end();
    // Emptying the list leaves the next round with its own notice alone.
    expect(heard.splice(0)).toEqual([told]);
  }
  // What was called in vain is not asked after all, but a late answer counts.
  lines[2].open();
  // This is the third request, which timed out before its line opened.
  expect(lines[2].packets).toEqual([]);
  // The last deed was sent before it timed out, so its connection was kept and the answer still
  // reaches the panel.
  line().answer(7, 132, new Plaza.CMD_GP_TranGameGoldR({ wKindID: 1, lGold1: 3, lGold2: 4 }));
  expect(heard).toEqual(['tran_gold 3 4']);
});

test('a silent or closed address gives way, and only the last refusal is told', () => {
  const { lines, useServerList } = useFakeClient(ID);
  const { heard } = openPanel();
  useServerList(4);
  aux.get_prop_data();
  // As many pumps as one address is given, so the silent first line gives way to the second.
  pump(aux, 60);
  lines[1].open(1);
  lines[2].fail();
  lines[3].open(1);
  // Refused, failed or silent, the first three addresses just lead to the next; the panel hears
  // one error, after the fourth.
  expect({ lines: lines.length, heard }).toEqual({ lines: 4, heard: [`error ${NO_CONNECTION} false`] });
});

/**
 * The two values reappear in the user data as `_int_member_order` and `_int_member_over_time`.
 */
const member = { memberMonths: 130, endtime: 5000 };
const bought = { itemid: 5003, use: 1 };
// The columns are the case, the reply's sub-command, the reply, the notices expected from a living
// panel, and the user data that must change.
test.each<[string, number, WireRecord, string[], object]>([
  [
    'a purchase that is worn',
    123,
    new Plaza.CMD_Auxi_RespExchangeItem(bought),
    ['exchange_prop 0  5003', 'set_item 0 -999 5003'],
    { _str_now_useing_dress: '5003,8001' },
  ],
  [
    'a refused one',
    123,
    new Plaza.CMD_Auxi_RespExchangeItem({ ...bought, result: 1, errMsg: 'no' }),
    ['exchange_prop 1 no 5003'],
    {},
  ],
  ['one that is not worn', 123, new Plaza.CMD_Auxi_RespExchangeItem({ itemid: 5003 }), ['exchange_prop 0  5003'], {}],
  [
    'a dress',
    131,
    new Plaza.CMD_Auxi_RespSetItem({ itemid: 8002 }),
    ['set_item 0  8002'],
    { _str_now_useing_dress: '5001,8002' },
  ],
  ['a refused dress', 131, new Plaza.CMD_Auxi_RespSetItem({ itemid: 8002, result: 2 }), ['set_item 2  8002'], {}],
  ['what is worn', 147, new Plaza.CMD_AUXI_UsingItemsResp({ items: '5004' }), [], { _str_now_useing_dress: '5004' }],
  [
    'the items',
    129,
    new Plaza.CMD_Auxi_RespUserItem({ size: 2, items: '1,1,0|2,1,0' }),
    ['user_item 0'],
    { _array_own_props: ['1,1,0', '2,1,0'] },
  ],
  [
    'the purse',
    127,
    new Plaza.CMD_Auxi_RespUserGold({ bodyGold: 3, gold: 4, diamond: 5 }),
    [],
    { _long_gold: 3, _int_diamond: 5 },
  ],
  ['a refused purse', 127, new Plaza.CMD_Auxi_RespUserGold({ result: 1, bodyGold: 3 }), [], {}],
  [
    'a refused membership',
    149,
    new Plaza.CMD_Auxi_RespExchangeDayMember({ ...member, result: 1, type: 2, cnt: 3 }),
    ['exchange_vip 1 2 3  day'],
    { _int_member_order: 130, _int_member_over_time: 5000 },
  ],
  [
    "an inviter's reward",
    157,
    new Plaza.CMD_AUXI_InviterRewardResp({ ...member, inviteCnt: 4 }),
    ['promotion_reword 4'],
    { _int_member_order: 130, _int_member_over_time: 5000 },
  ],
  [
    "a red packet's reward",
    173,
    new Plaza.CMD_Auxi_PacketRewardsResp(member),
    ['packet_info CMD_Auxi_PacketRewardsResp'],
    { _int_member_order: 130, _int_member_over_time: 5000 },
  ],
  [
    'a refused one',
    173,
    new Plaza.CMD_Auxi_PacketRewardsResp({ ...member, result: 1, errMsg: 'no' }),
    ['error no false'],
    {},
  ],
  ['a red packet', 169, new Plaza.CMD_AUXI_PacketRecvResp(), ['packet_info CMD_AUXI_PacketRecvResp'], {}],
  ['a message box', 103, new Plaza.CMD_GP_LogonError({ szErrorDescribe: UTF82GBK('不行') }), ['error 不行 false'], {}],
  ['a box without a text', 103, new Plaza.CMD_AUXI_PacketSendResp(), [], {}],
])(
  'the reply for %s is stored even when its panel is gone, and told only while it is there',
  (_, sub, reply, notices, changes) => {
    for (const isGone of [false, true]) {
      const { line } = useFakeClient(ID);
      // Two worn items, so that a change shows which one was replaced: 5003 takes the place of
      // 5001, and 8002 that of 8001.
      user()._str_now_useing_dress = '5001,8001';
      // A deep copy, because a reply may change the arrays in place.
      const before = structuredClone({ ...user() });
      const { panel, heard } = openPanel();
      // Has no request, so it ends as soon as it is connected, but its line stays open and takes
      // any reply. Not being a deed, it makes errors end in `false`.
      aux.packet_recv_or_not();
      line().open();
      // The exchange still holds the listener, which is why its purchases are stored, but finds it
      // no longer alive.
      if (isGone) turns.destroy(panel);
      // The wrong main command: this copy must be ignored, or the notices would come twice.
      line().answer(Plaza.MDM_GP_AUXI, sub, reply);
      line().answer(Plaza.MDM_GP_LOGON, sub, reply);
      expect({ heard, user: { ...user() }, sent: line().packets }).toEqual({
        heard: isGone ? [] : notices,
        user: { ...before, ...changes },
        sent: [],
      });
    }
  },
);

test('opening the charm contest takes three connections in a row', () => {
  const { line, lines } = useFakeClient(ID);
  const { heard } = openPanel();
  aux.get_match_info();
  for (const reply of [
    new Plaza.CMD_Auxi_MatchInfoResp(),
    new Plaza.CMD_Auxi_KingListResp(),
    new Plaza.CMD_AUXI_MatchRewardInfoResp(),
  ]) {
    line().open();
    // An answer has the number of its request plus one, such as 137 for 136.
    line().answer(7, line().packets[0].sub + 1, reply);
  }
  expect(heard.map((notice) => notice.split(' ')[0])).toEqual(['match_info', 'match_kinglist', 'match_awards']);
  // An ended exchange keeps its line until the next one ends, so the third is still open.
  expect(lines.map(({ isClosed }) => isClosed)).toEqual([true, true, false]);
});
