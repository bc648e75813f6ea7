/** The dress and prop stores, by real touches against the local server. */
import { expect, test } from 'vitest';
import { go, logOnToLobby } from '../../../../test/fixtures/lobbyVisit.ts';
import { boxText } from '../../../../test/fixtures/messageBox.ts';
import { isShown, pass, tap, texts, until } from '../../../../test/stage.ts';
import { g_the_game_aux } from '../../../base/auxServer/class_game_aux.ts';
import { g_the_global_data as data, PLAZA_MATCH } from '../../../base/global/class_global_data.ts';
import { base64_encode } from '../../../base/text/textCodings.ts';
import { DRESS_FAMILIES, DURATIONS } from '../../../base/vocabulary/dress.ts';
import { PROP_FAMILIES } from '../../../base/vocabulary/propStore.ts';

const DAY = 86_400;
/**
 * Membership ends are in seconds, while Date.now() gives milliseconds.
 */
const yearMember = () => ({ memberOrder: 1, memberUntil: Date.now() / 1000 + 365 * DAY });

/** Taps, and waits for whatever each tap has asked of the server. */
async function walk(...paths: string[]) {
  for (const path of paths) {
    tap(path);
    await until(() => !isShown('LoadingLayer'));
    pass(0.75);
  }
}

test('a bought dress is worn as its base id, gains days when bought again, and comes off at its end', async () => {
  // The 18 diamonds pay for exactly two purchases: 15 for 30 days, which leaves the 3 awaited
  // below, and 3 for another 3 days, which leaves 0 and a total of 33 days.
  const { account, isTold } = await logOnToLobby({ diamonds: 18 });
  await walk('ButtonAddGold', 'Tab_dress');
  // Without a purchase the default dress is worn and the one on sale is locked. The fifth tab is
  // missing because this edition does not have its family.
  expect({
    isUsed: isShown('Dress5001/Used'),
    isLocked: isShown('Dress5004/Lock'),
    isOpen: isShown('checkNode5'),
  }).toEqual({ isUsed: true, isLocked: true, isOpen: false });
  await walk('Dress5004', 'infoBuy', 'threeMonth');
  tap('exchangeDress');
  await until(() => isShown('Card/Words'));
  expect({ expiry: texts('Card/Words'), box: boxText(), isBusy: isShown('LoadingLayer') }).toEqual({
    expiry: ['30天后过期'],
    box: undefined,
    isBusy: false,
  });
  pass(0.75);
  await walk('Take');
  await until(() => isShown('LeftTime'));
  expect({
    isLocked: isShown('Dress5004/Lock'),
    isUsed: isShown('Dress5004/Used'),
    hasFrame: isShown('ImageTXK'),
  }).toEqual({ isLocked: false, isUsed: true, hasFrame: true });
  expect(texts('Info')).toEqual(['小飞龙', '剩余时间:30天', '续费', '使用中']);

  // The page checks the client's own total before it asks the server, so the renewal waits until
  // the first charge has arrived there.
  await until(() => data.get_self_diamond() === 3);
  await walk('renew', 'exchangeDress', 'Take');
  await until(() => texts('LeftTime').includes('剩余时间:33天'));
  expect(account.diamonds).toBe(0);
  // The default dress comes first because 5004 is already worn, and the button of a worn dress is
  // disabled.
  for (const item of ['Dress5001', 'Dress5004']) {
    await walk(item, 'infoBuy');
    await isTold('设置成功');
    expect(isShown(`${item}/Used`)).toBe(true);
  }

  // Ends the dress on the server by taking back its 33 days. Coming back to the tab makes the page
  // ask for the list anew.
  account.items[5004].until -= 33 * DAY;
  await walk('Tab_gold', 'Tab_dress');
  expect({
    isLocked: isShown('Dress5004/Lock'),
    isUsed: isShown('Dress5001/Used'),
    hasFrame: isShown('ImageTXK'),
  }).toEqual({ isLocked: true, isUsed: true, hasFrame: false });
  // The server may tell what is worn after what is owned.
  data.setSelfUseingDress('5004');
  tap('Dress5004');
  // The selected dress is now neither worn nor owned. Its button has to change without another
  // tap, through the page's refresh.
  data.setSelfUseingDress('5001');
  expect(texts('infoBuy')).toEqual(['购 买']);
});

test('what is bought costs what its label says, and shows as owned', async () => {
  // A year's membership, since the counters and kick cards bought below are refused without one.
  const { account, isTold } = await logOnToLobby({ ...yearMember(), diamonds: 5000 });
  // Gold and diamonds are added up so that buy need not know in which currency a price is. This
  // holds as long as no purchase gives either of them.
  const wealth = () => account.diamonds + account.gold;
  async function buy(label: string, button: string) {
    // Read before the tap, because the card closes once the purchase has succeeded.
    const left = wealth() - Number(texts(label));
    await walk(button);
    expect(wealth()).toBe(left);
  }

  await walk('ButtonAddGold', 'Tab_dress', 'checkNode4');
  // Dresses without prices cannot be bought and are left out. The rest take the three durations in
  // turn: indexes 0, 1, 2, 3 use 0, 1, 2, 0.
  for (const [i, { id }] of DRESS_FAMILIES[3].items.filter(({ prices }) => prices.length).entries()) {
    const { data: duration } = DURATIONS[i % 3];
    // UseNow starts switched on, as the test above shows by wearing its purchase. One tap turns it
    // off for the later purchases too, so every button must then read 使 用.
    await walk(`Dress${id}`, 'infoBuy', duration, ...(i ? [] : ['UseNow']));
    await buy(`${duration}/Price`, 'exchangeDress');
    await walk('Take');
    await until(() => !isShown(`Dress${id}/Lock`));
    expect(texts('infoBuy')).toEqual(['使 用']);
  }

  await walk('Tab_prop');
  const owned = [];
  for (const [i, { items }] of PROP_FAMILIES.entries()) {
    const tile = `Prop${items[items.length - 1].id}/Price`;
    await walk(`checkNode${i + 1}`, tile);
    // Tries both ends of the stepper: 1 stays 1, max gives 99, another add stays at 99, and the
    // last dec leaves 98, the count expected below.
    if (isShown('max')) go('dec', 'max', 'add', 'dec');
    await buy('Cost', 'exchangeProp');
    await isTold('购买成功');
    await walk(tile);
    // The purchase is followed by a request for the list, so the reopened card may still show 0
    // for a moment.
    await until(() => !texts('Owned').join().includes(': 0'));
    owned.push(...texts('Owned'));
    await walk('charmBuyNode/Panel/Close');
  }
  expect(owned).toEqual(['有效期:300天', '已拥有: 50 张', '已拥有: 98 个', '已拥有: 98 个']);
});

test('a player who lacks something is led to where it is had', async () => {
  await logOnToLobby({ diamonds: 0, gold: 50_000 });
  await walk('ButtonAddGold');
  // An undefined question means that the player is led on at once, without a box.
  const roads: [taps: string[], question: string | undefined, page: string][] = [
    [['Tab_dress', 'Dress5002', 'infoBuy'], undefined, 'ExchangeVipNode'],
    [['Tab_dress', 'Dress5004', 'infoBuy', 'exchangeDress'], '钻石数量不足！是否立即购买？', 'diamondContentNode'],
    [['Tab_prop', 'Prop1001', 'exchangeProp'], '您还不是会员，不能兑换该记牌器，是否立即成为会员？', 'ExchangeVipNode'],
    [
      ['Tab_prop', 'checkNode2', 'Prop4001', 'exchangeProp'],
      '您还不是年会员，不能兑换踢人卡，是否立即成为年会员？',
      'ExchangeVipNode',
    ],
    [['Tab_prop', 'checkNode3', 'Prop3005', 'max', 'exchangeProp'], '金币数量不足！是否立即购买？', 'goldContentNode'],
  ];
  for (const [taps, question, page] of roads) {
    await walk(...taps);
    expect(boxText()).toBe(question);
    if (question) await walk('btn_ok');
    // The purchase card must be gone as well, or it would lie open when the player comes back to
    // the store.
    expect({ hasPage: isShown(page), isBuying: isShown('charmBuyNode') }).toEqual({ hasPage: true, isBuying: false });
  }
  // A dress to be won has no page in the shop: the shop closes, and the plaza for matches is
  // chosen.
  await walk('Tab_dress', 'Dress5010', 'infoBuy');
  expect({ isOpen: isShown('商城'), plaza: data.get_room_default() }).toEqual({ isOpen: false, plaza: PLAZA_MATCH });
});

test('a refusal leaves the card open, and without the server every wait ends in a message', async () => {
  const { account, server, isTold } = await logOnToLobby();
  await walk('ButtonProp', 'checkNode4', 'Prop2001');
  // Changed on the server alone. The client still believes that it has enough, so the request goes
  // out and the refusal is the server's.
  account.diamonds = 0;
  await walk('exchangeProp');
  await isTold('钻石不足');
  // None of these gives words fit to show, so on_notice_error must put its own message in their
  // place.
  for (const errMsg of ['', '%%%', btoa('\xff\xfe'), base64_encode(' ')]) {
    g_the_game_aux._ptr_callback?.on_notice_exchange_prop?.(1, errMsg, 0);
    await isTold('操作失败，请重试');
  }
  await walk('charmBuyNode/Panel/Close', 'Window/Close');

  await server.stop();
  for (const path of ['ButtonProp', 'Tab_dress']) {
    tap(path);
    // Long enough for the wait to run out, as no answer can come.
    pass(10);
    await isTold(/请重试/);
  }
  // What is owned is still judged by what the client knows, so the store stays usable without an
  // answer.
  await walk('Dress5016');
  expect(texts('infoBuy')).toEqual(['购 买']);
});
