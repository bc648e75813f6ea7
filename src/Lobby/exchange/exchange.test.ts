/** The goods exchange, by real touches against the local server. */
import { expect, test } from 'vitest';
import type { ReadyName } from '../../../localserver/people/readyAccounts.ts';
import { go } from '../../../test/fixtures/lobbyVisit.ts';
import { boxText } from '../../../test/fixtures/messageBox.ts';
import { inLobbyAs } from '../../../test/fixtures/ownAccount.ts';
import { drag, isShown, pass, shown, tap, texts, type, until } from '../../../test/stage.ts';
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import { Button } from '../../engine/index.ts';
import { g_pRoomScene } from '../LobbyScene.ts';
import { ROOM_LAYER_MISSION } from '../layers.ts';
import { MissionLayer } from './MissionLayer.ts';

/**
 * The overlay covers each wait for an answer, so its absence means that the window can be used
 * again.
 */
const idle = () => until(() => !isShown('LoadingLayer'));
const toasted = (text: string) => until(() => isShown('ToastLayer') && texts('ToastLayer').includes(text));

/**
 * The 0.6 seconds let the window slide in. That starts the first requests, whose end `idle` then
 * awaits.
 */
async function openAs(name: ReadyName) {
  const visit = await inLobbyAs(name);
  g_pRoomScene.SwitchLayer(ROOM_LAYER_MISSION, true);
  pass(0.6);
  await idle();
  return visit;
}

test('the collector takes both bags of rice, one for a double tap, and finds them on top of a history that pages', async () => {
  const { account } = await openAs('collector');
  go('Tab_Address');
  expect(isShown('ButtonOK')).toBe(false);
  type('sj', '13900000009');
  // As phone keyboards write it.
  type('xm', '张三 ');
  tap('ButtonOK');
  await toasted('修改兑换信息成功');
  expect(isShown('ButtonOK')).toBe(false);

  go('Tab_DailyUse');
  // The collector starts this loop with two bags in stock, so the expected remainder is 1 and then
  // 0, and at 0 the button is disabled.
  for (const left of [1, 0]) {
    go('Goods4/Exchange');
    expect(boxText()).toBe('是否使用300礼券兑换大米？');
    tap('btn_ok');
    // While the answer is awaited the touch lands on something other than the button, and `tap`
    // throws. This is what keeps a double tap from buying twice.
    expect(() => tap('Goods4/Exchange')).toThrow(/goes to/);
    await idle();
    expect({ left: texts('Goods4/Left'), mayExchange: shown('Goods4/Exchange').need(Button).enabled }).toEqual({
      left: [`剩余 ${left}`],
      mayExchange: left > 0,
    });
    pass(0.5);
  }
  // Two bags at 300 tickets each take 600 from 100,000, both in the account and on the screen.
  expect({ gifts: account.gifts, shownGifts: texts('MissionLayer/Gift') }).toEqual({
    gifts: 99_400,
    shownGifts: ['99400'],
  });

  go('Tab_History');
  // `slice(1)` leaves out the first text of the row. The phone is the one saved above.
  for (const row of [0, 1])
    expect(texts(`content/${row}`).slice(1)).toEqual(['大米', '300', '13900000009', '试玩，不发货']);
  // Each drag to the end may load another page, and the next drag has to wait for it, since
  // nothing is asked during a wait.
  for (let i = 0; i < 12; i++) {
    drag('HistoryList', { y: 170 });
    await idle();
    pass(0.1);
  }
  // Rows count from 0, so 26 is the last of 27, the two new ones included.
  expect({ oldest: isShown('content/26'), older: isShown('content/27') }).toEqual({ oldest: true, older: false });
});

test('only diamonds need no address, and an address that was refused is not known', async () => {
  const { account } = await openAs('player1');
  go('Goods100/Exchange', 'btn_ok');
  await toasted('兑换成功！');
  await idle();
  expect({ gifts: account.gifts, diamonds: account.diamonds }).toEqual({ gifts: 60, diamonds: 670 });

  // The goods need an address, so confirming leads to the address page, where the three-digit
  // phone number gets the save refused.
  go('Goods1/Exchange', 'btn_ok');
  for (const [key, text] of Object.entries({ dz: '竹林路1号', xm: '张三', qq: '10001', sj: '138' })) type(key, text);
  tap('ButtonOK');
  await toasted('请填写11位手机号码');
  // The refused address was never taken over, so the same question comes again. The other fields
  // kept their text, and only the phone is typed anew.
  go('Tab_PhoneCard', 'Goods1/Exchange');
  expect(boxText()).toMatch('收货地址');
  go('btn_ok');
  type('sj', '13800000001');
  tap('ButtonOK');
  await toasted('修改兑换信息成功');
  go('Tab_PhoneCard', 'Goods1/Exchange', 'btn_ok');
  await toasted('礼券不足');
  // The refusal for lack of tickets must leave the stock as it was, because one is taken off only
  // after success.
  expect(texts('Goods1/Left')).toEqual(['剩余 50']);
});

test('an address that comes late fills only what nobody has written in', async () => {
  await openAs('player1');
  const layer = shown('MissionLayer').need(MissionLayer);
  go('Tab_Address');
  type('xm', '李四');
  // Called by hand to stand for a reply that arrives after typing has begun. The name typed stays,
  // while the empty street is filled.
  layer.OnWSMessage('getaddr', { addr: { sf: '四川', cs: '成都', dz: '竹林路8号', xm: '张三', qq: '1', sj: '2' } });
  expect({ address: texts('dz'), name: texts('xm'), mayConfirm: isShown('ButtonOK') }).toEqual({
    address: ['竹林路8号'],
    name: ['李四'],
    mayConfirm: true,
  });

  // What was not saved is gone at the next visit.
  go('Window/Close');
  pass(0.6);
  g_pRoomScene.SwitchLayer(ROOM_LAYER_MISSION, true);
  pass(0.6);
  await idle();
  expect({ name: texts('xm'), mayConfirm: isShown('ButtonOK') }).toEqual({ name: [], mayConfirm: false });
});

test('odd replies do no harm, and without the gate an exchange is refused at once', async () => {
  const { server } = await openAs('player4');
  const layer = shown('MissionLayer').need(MissionLayer);
  go('Tab_History');
  // Each reply has a wrong shape: a string for the address, a number for the offers and no list
  // for the history.
  for (const cmd of ['dhconfig', 'getaddr', 'dhhis']) layer.OnWSMessage(cmd, { all: 3, addr: 'x', dhconfig: 7 });
  expect(texts('HistoryList')).toEqual(['还没有兑换记录']);
  layer.UpdateExchangeHisLayer();
  // Goods of an unknown id get a general name, and the null row is dropped.
  layer.OnWSMessage('dhhis', { all: 1, page: 0, list: [{ id: 55, price: 9 }, null] });
  expect(texts('HistoryList')).toEqual(['礼品', '9']);

  await server.stop();
  // The client has to notice the loss first, otherwise the exchange would still be sent.
  await until(() => !g_the_web_socket.m_bIsAuthSuccess);
  go('Tab_PhoneCard', 'Goods100/Exchange', 'btn_ok');
  await toasted('网络未连接，操作没有提交，请稍后再试');
  go('Window/Close');
  pass(0.1);
  expect(isShown('MissionLayer')).toBe(false);
});
