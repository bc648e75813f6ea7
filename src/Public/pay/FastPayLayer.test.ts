/** The quick top-up at a table; src/Lobby/pay/paying.test.ts pays it on every host. */
import { expect, test, vi } from 'vitest';
import { useBareTable } from '../../../test/fixtures/bareTable.ts';
import { GOLD_ROOM } from '../../../test/fixtures/landlordTable.ts';
import { boxText } from '../../../test/fixtures/messageBox.ts';
import { isShown, pass, tap, texts } from '../../../test/stage.ts';
import { SHOW_FASTPAY, SHOW_FASTPAY_DIAMOND_6 } from '../../base/lobby_define.ts';
import { platform } from '../../platform/index.ts';

test('a table shows the offer for its shortfall, and tells in its own overlay and box how the order ends', async () => {
  const table = await useBareTable().visit(GOLD_ROOM);
  const topUp = table.m_pFastPayLayer;
  // With a shortfall of 0 the code alone picks the offer.
  topUp?.ShowLayer(true, SHOW_FASTPAY_DIAMOND_6, 0);
  expect(texts('Offer')).toEqual(['12颗钻石', '￥6']);
  // Here the shortfall of 10,001 overrules the code, and the tier found for it is the one of
  // 60,000 gold.
  topUp?.ShowLayer(true, SHOW_FASTPAY, 10_001);
  expect(texts('Offer')).toEqual(['6万金币', '￥6']);

  pass(0.3);
  tap('Offer/ButtonBuy');
  // The buy handler has raised the flag before the order is made. The failure that follows must
  // lower it again, or a reload would wipe out the message in the box.
  expect({ isBusy: isShown('LoadingLayer'), reloadFlag: table.reloadFlag }).toEqual({ isBusy: true, reloadFlag: 2 });
  pass(0.1);
  expect({ box: boxText(), isBusy: isShown('LoadingLayer'), reloadFlag: table.reloadFlag }).toEqual({
    box: '网络未连接，操作没有提交，请稍后再试',
    isBusy: false,
    reloadFlag: 0,
  });
});

test('an order for which another is still under way leaves no blank window behind', async () => {
  const table = await useBareTable().visit(GOLD_ROOM);
  const close = vi.fn();
  // The window has nothing but close, so the test can count closings without opening a real one.
  const open = vi.spyOn(platform, 'openWindow').mockReturnValue(Object.assign(Object.create(null), { close }));
  table.m_pFastPayLayer?.ShowLayer(true);
  pass(0.3);
  tap('Offer/ButtonBuy');
  // Showing the layer again sets canTouch to true, so the second tap gets past choose although the
  // first order has not ended. Both taps open a window, and both windows must be closed.
  table.m_pFastPayLayer?.ShowLayer(true);
  tap('Offer/ButtonBuy');
  pass(0.1);
  expect({ opened: open.mock.calls.length, closed: close.mock.calls.length }).toEqual({ opened: 2, closed: 2 });
  open.mockRestore();
});
