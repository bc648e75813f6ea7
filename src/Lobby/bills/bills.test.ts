/*
 * Checks the bill list mostly as a player meets it: tests enter the lobby, tap nodes by their
 * path, and read the footer, rows, locks and prompts back from the stage. Answers come later than
 * taps, so a step that loads a list goes through listAfter, or through until where the order of
 * answers is itself the subject. The history row and the reading of a bill are tested on their
 * own, without a lobby.
 */
import { expect, test, vi } from 'vitest';
import { atBills, billIn, listAfter } from '../../../test/fixtures/billVisit.ts';
import { go } from '../../../test/fixtures/lobbyVisit.ts';
import { boxText } from '../../../test/fixtures/messageBox.ts';
import { isShown, pass, shown, showWith, tap, texts, until } from '../../../test/stage.ts';
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import { state } from '../../base/global/state.ts';
import { VIP_DAY_GOLD } from '../../base/vocabulary/index.ts';
import { DATES } from './filters.ts';
import { HistoryNode, historyRow } from './HistoryNode.ts';
import { scoreText, struct_payment_data } from './paymentData.ts';

const rows = () => [0, 1, 2].filter((row) => isShown(`Row${row}`));
/**
 * In order: the count of bills, the page as "1/3", and whether the buttons back and forward are
 * there.
 */
const footer = () => [texts('bottomNode/Count')[0], texts('Pages/Page')[0], isShown('Pages/Up'), isShown('Pages/Next')];

test('a year member pages and filters, with one request for each tap', async () => {
  await atBills();
  const send = vi.spyOn(g_the_web_socket, 'send');
  await listAfter('Sorts/Gold');
  expect(footer()).toEqual(['7', '1/3', false, true]);
  await listAfter('Pages/Next');
  await listAfter('Pages/Next');
  // Seven bills at three to a page leave one for the third, so Row0 stands alone and there is no
  // way forward.
  expect({ footer: footer(), rows: rows() }).toEqual({ footer: ['7', '3/3', true, false], rows: [0] });
  expect(texts('Row0').join()).toMatch(/高级房.*\d{3}\.\d万/);

  await listAfter('Sorts/Diamond');
  expect({ count: footer()[0], rounds: texts('Row0/Text_round') }).toEqual({ count: '5', rounds: ['4/4'] });
  // Games that share a heading are filtered by the kind of the last one, so choosing 110 brings
  // bills of kind 106 as well.
  await listAfter('Game/Key', 'List/110');
  expect({ count: footer()[0], first: billIn(0).kindid, second: billIn(1).kindid }).toEqual({
    count: '4',
    first: 110,
    second: 106,
  });
  await listAfter('Date/Key', 'yestoday');
  expect({ footer: footer(), rows: rows(), saysEmpty: isShown('NoData') }).toEqual({
    footer: ['0', '0/0', false, false],
    rows: [],
    saysEmpty: true,
  });
  await listAfter('Date/Key', '7day');
  expect(footer()[0]).toBe('5');
  await listAfter('Date/Key', '15day');
  await listAfter('Date/Key', '15day');
  expect(footer()[0]).toBe('6');
  // Nine steps load a list above, but eight requests are expected: choosing 15day a second time is
  // the one step that changes nothing.
  expect(send.mock.calls.filter(([text]) => text?.includes('frecordlistNew'))).toHaveLength(8);
});

test('the list is that of the last tap, in whatever order the answers come', async () => {
  await atBills();
  const answers = vi.spyOn(g_the_web_socket, 'handOut');
  for (const sort of ['Gold', 'Diamond', 'Gold']) tap(`Sorts/${sort}`);
  await until(() => answers.mock.calls.filter(([text]) => text.includes('frecordlistNew')).length === 2);
  // Reached at the second answer, though there were three taps. The count tells the lists apart, 7
  // for gold and 5 for diamond, and the loading layer must be gone by then.
  expect({ count: footer()[0], isBusy: isShown('PaymentLayer/LoadingLayer') }).toEqual({ count: '7', isBusy: false });
});

test('a stranger meets "???" and three prompts, buys a day in the shop, and meets the fourth', async () => {
  const { account } = await atBills('player2');
  const locks = () => DATES.map(({ name }) => isShown(`${name}/Lock`));
  // Tries a locked range. The caption must still say today while the box is open, and the box is
  // read before the answer is tapped.
  const isAsked = (range: string, prompt: string, answer = 'btn_cancel') => {
    go(range);
    expect({ box: boxText(), day: texts('Date/Key/Caption') }).toEqual({ box: prompt, day: ['今天'] });
    go(answer);
  };
  expect(texts('bottomNode/Total')).toEqual(['???']);
  go('Row0/Button_record');
  expect({ offersMembership: isShown('vipTipNode'), isReplay: state._bool_replay }).toEqual({
    offersMembership: true,
    isReplay: false,
  });
  go('qiangweisai_goumaidi/Close', 'Date/Key');
  // In the order of DATES, so only today is open to a player without membership.
  expect(locks()).toEqual([false, true, true, true]);
  isAsked('yestoday', '您还不是会员，昨日账单需要月会员才能查看，是否立即成为会员？');
  isAsked('7day', '您还不是会员，近7天账单需要月会员才能查看，是否立即成为会员？');
  // Agreeing, unlike the two refusals before, leads on to the shop where the card is bought below.
  isAsked('15day', '您还不是会员，近15天账单需要年会员才能查看，是否立即成为年会员？', 'btn_ok');

  // Exactly the price of the day card.
  account.gold = VIP_DAY_GOLD;
  go('Card_day/ButtonBuy', 'btn2');
  await until(() => isShown('SuccessCard'));
  pass(0.8);
  go('Take', 'Window/Close');
  await listAfter('ButtonFBill');
  expect(texts('bottomNode/Total')[0]).toMatch(/^-?\d+$/);
  go('Date/Key');
  expect(locks()).toEqual([false, false, false, true]);
  // A day card unlocks all but the last range, and the prompt now comes from the `month` entry of
  // PROMPTS, not from `none`.
  isAsked('15day', '您还不是年会员，近15天账单需要年会员才能查看，是否立即成为年会员？');
  await listAfter('yestoday');
  expect(footer()[0]).toBe('1');
});

test('a history row fills a copy of itself', async () => {
  const template = await showWith(['common'], historyRow);
  const copy = template.need(HistoryNode).CreateHistoryNode();
  copy.need(HistoryNode).SetValue('老陈', 2, 3, 500, '12-26', 7);
  // The template is filled after its copy, so a label shared by the two would show the wrong words
  // in one of them.
  template.need(HistoryNode).SetValue('小雨', 1, 1, 0, '12-25', 6);
  expect(texts().join(' ')).toBe('6 小雨 门票 1 0 12-25 7 老陈 礼券 3 500 12-26');
});

test('without the gate the list times out', async () => {
  await atBills('player3');
  g_the_web_socket.m_bIsAuthSuccess = false;
  go('Sorts/Gold');
  pass(10);
  expect({ isTold: texts().includes('网络超时，请重试'), saysEmpty: shown('NoData').active }).toEqual({
    isTold: true,
    saysEmpty: true,
  });
});

test('the marks follow their players past a gap and through every swap', () => {
  // Position 1 is empty, so reading keeps 0, 2 and 3 as places 0, 1 and 2: the owner's mark goes
  // from 2 to 1, the dissolver's from 3 to 2. Swapping with 0 changes nothing, with 1 moves the
  // owner to the front, and with 2 the dissolver.
  const entry = { account0: '甲', account1: '', account2: '乙', account3: '丙', ownerChairId: 2, dissChairId: 3 };
  for (const other of [0, 1, 2]) {
    const bill = new struct_payment_data();
    bill.read({ ...entry, score2: 5, faceurl2: 'http://a/2.png' }, 0, 1);
    bill.swapFirstWith(other);
    const { vUserNickName: names, ownerChairId: owner } = bill;
    expect({ name: names[owner], result: bill.vWinLose[owner], face: bill.faceURL[owner] }).toEqual({
      name: '乙',
      result: 5,
      face: 'https://a/2.png',
    });
    expect({ other: names[other], dissolver: names[bill.dissChairId] }).toEqual({ other: '甲', dissolver: '丙' });
  }
  // Shortening starts at a million on either side of zero: 1e6 / 1e4 gives 100.0万, while 999999 is
  // still written out.
  expect([999_999, 1e6, -1e6, 1_234_567].map(scoreText)).toEqual(['999999', '100.0万', '-100.0万', '123.5万']);
});
