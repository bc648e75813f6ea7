/** Membership, fund, conversion and safe box, by real touches against the local server. */
import { expect, test, vi } from 'vitest';
import { dice } from '../../../test/fixtures/dice.ts';
import { go, logOnToLobby } from '../../../test/fixtures/lobbyVisit.ts';
import { boxText } from '../../../test/fixtures/messageBox.ts';
import { isShown, pass, settle, shown, tap, texts, type, until } from '../../../test/stage.ts';
import { g_the_game_aux } from '../../base/auxServer/class_game_aux.ts';
import { NotificationCenter } from '../../base/events/NotificationCenter.ts';
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import { g_the_global_data as data } from '../../base/global/class_global_data.ts';
import { JPQ_1_DAY, MLDJ_ROSE_1_TIME, MSG_KEY_BACK_PRESS } from '../../base/vocabulary/index.ts';
import { NO_CONNECTION, RESULT_UNKNOWN } from '../../base/wire/listeners.ts';
import { Button, pressExit, Sprite, sprite } from '../../engine/index.ts';
import { g_pRoomScene } from '../LobbyScene.ts';

const DAY = 86_400;
const idle = () => until(() => !isShown('LoadingLayer'));

/** Gives the words of the success card, and takes it. */
async function celebrated(picture: string) {
  await until(() => isShown('SuccessCard'));
  pass(0.8);
  // A sprite made anew from the wanted picture gives the frame to compare with, so the picture
  // itself is checked and not just that there is one.
  expect(shown('Card/Icon').need(Sprite).frame).toBe(sprite('Wanted', { picture }).need(Sprite).frame);
  const [words] = texts('Card/Words');
  go('Take');
  return words;
}

test('a day, months and a year each give the previewed badge; a refusal leaves the membership as it was', async () => {
  // Two months at 168 and a year at 1268 take 1604 of the 1940 diamonds, which leaves 168. The day
  // is paid with the 60 000 gold.
  const { account, server, isTold } = await logOnToLobby({ diamonds: 168 * 2 + 1268 + 168, gold: 60_000 });
  go('ButtonAddGold', 'Tab_vip');
  expect(texts('Summary')).toEqual(['您还不是会员']);
  go('tequan', 'newOpenVipNode/Buy');
  // Each row holds the card, the taps up to the purchase, the badge, the count on the success card
  // and the time left. Terms add up: 1 day and two months make 61 days, and a year more makes 426.
  const purchases = [
    ['day', ['btn2'], '月1', 'x1', '(剩余24小时)'],
    ['month', ['dec', 'add', 'exchangeVip'], '月3', 'x2', '(剩余61天)'],
    ['year', ['exchangeVip'], '年1', 'x1', '(剩余426天)'],
  ] as const;
  for (const [term, taps, level, count, left] of purchases) {
    // The last tap is the purchase, so it is held back until the previewed badge has been read.
    // The same badge must then stand in the summary.
    go(`Card_${term}/ButtonBuy`, ...taps.slice(0, -1));
    expect(texts('BadgeAfter')).toEqual([level]);
    tap(taps[taps.length - 1]);
    expect(await celebrated(`rewards/${term}`)).toBe(count);
    expect(texts('Summary')).toEqual(expect.arrayContaining([level, left]));
  }
  expect({ gold: account.gold, diamonds: account.diamonds }).toEqual({ gold: 0, diamonds: 168 });
  // With a precision of -1 the two may differ by less than 5 seconds, which allows for the time
  // that the test itself takes.
  expect(account.items[JPQ_1_DAY].until - server.world.clock.now()).toBeCloseTo(DAY, -1);

  go('Card_month/ButtonBuy', 'max', 'add');
  // The count ends at 12 months, since 12 times 168 is 2016, and the extra add after max changes
  // nothing.
  expect({ cost: texts('Cost'), badge: texts('BadgeAfter') }).toEqual({ cost: ['2016'], badge: ['年2'] });
  tap('exchangeVip');
  await isTold('钻石不足，请前往商城充值');
  expect({ diamonds: account.diamonds, level: data.getVIPLevel() }).toEqual({
    diamonds: 168,
    level: { vipType: 'year', level: 1 },
  });

  // A year costs more than the 168 diamonds that are left, so the card asks at once and leads to
  // the diamonds.
  go('Card_year/ButtonBuy');
  expect(boxText()).toBe('钻石数量不足！是否立即购买？');
  go('btn_ok');
  expect(isShown('Tile14')).toBe(true);
});

test('a purchase that is answered after the shop was left shows no card at its next opening', async () => {
  await logOnToLobby({ diamonds: 168 });
  go('ButtonAddGold', 'Tab_vip', 'Card_day/ButtonBuy', 'btn2');
  // Leaves the shop while the purchase is still without an answer.
  NotificationCenter.postNotification(MSG_KEY_BACK_PRESS);
  // The node's own switch is read here, as the shop is on its way out. The answer has to turn the
  // card on first, or the next opening would have nothing to clear.
  await until(() => g_pRoomScene.m_pShopLayer.successCard.node.active);
  await until(() => !isShown('商城'));
  go('ButtonAddGold');
  expect(isShown('SuccessCard')).toBe(false);
});

test('the fund gives the free reward of a reached level, and the second one after it is bought', async () => {
  // Sixty days reach the second level but not the third, and the 88 diamonds are the price of the
  // fund, so 0 are left after it.
  const member = { memberOrder: 0x82, memberUntil: Date.now() / 1000 + 60 * DAY, diamonds: 88 };
  const { account, isTold } = await logOnToLobby(member);
  go('ButtonAddGold', 'Tab_vip', 'libao');
  await idle();
  pass(0.3);
  expect({ second: texts('yue2/getBtn'), third: texts('yue3/ungetBtn') }).toEqual({
    second: ['领  取'],
    third: ['未达成'],
  });
  tap('yue1/getBtn');
  expect(await celebrated('props/hua')).toBe('x5');
  // The free reward is taken while the second is still locked, so the button offers to go on
  // rather than to take.
  expect({
    first: texts('yue1/getBtn'),
    hasTaken: isShown('yue1/getflag1'),
    isLocked: isShown('yue1/lockflag2'),
  }).toEqual({ first: ['继续领取'], hasTaken: true, isLocked: true });

  // Going on without the fund leads to the offer. Once it is bought, the same button gives the
  // second reward.
  go('yue1/getBtn');
  expect(boxText()).toBe('您还未购买基金！是否立即购买？');
  tap('btn_ok');
  await isTold('购买成功');
  tap('yue1/getBtn');
  expect(await celebrated('rewards/counter')).toBe('记牌器1天');
  expect({
    button: texts('yue1/ungetBtn'),
    diamonds: account.diamonds,
    roses: account.items[MLDJ_ROSE_1_TIME].count,
  }).toEqual({ button: ['已领取'], diamonds: 0, roses: 5 });
  tap('unBuyFundNode');
  await isTold('您已购买了基金礼包，无需重复购买');
});

test('the conversion takes what the player holds and no more', async () => {
  const { account, isTold } = await logOnToLobby({ diamonds: 10, gold: 0 });
  go('ButtonAddGold', 'Conversion/ButtonBuy');
  // An empty field, zero and one more than is held are refused, and the dialog stays open for the
  // next try. Exactly 10 is accepted and gives 50 000 gold, 5000 for each diamond.
  for (const count of ['', '0', '11', '10']) {
    type('Count', count);
    go('ButtonOk');
    await isTold(count === '10' ? '兑换成功' : '请输入有效的数字');
  }
  expect({
    gold: account.gold,
    diamonds: account.diamonds,
    shownGold: texts('商城/Gold'),
    isOpen: isShown('Diamond2GoldNode'),
  }).toEqual({ gold: 50_000, diamonds: 0, shownGold: ['50000'], isOpen: false });
});

/**
 * The gold in hand and the gold in the safe box, as the panel plans them. The second label starts
 * with three characters that are not part of the number.
 */
const sides = () => [Number(texts('ImagePopBack/Body')[0]), Number(texts('ImageBankBack')[0].slice(3))];

/** Opens the safe box, and waits for the server's own totals. */
async function openBank() {
  g_pRoomScene.m_pBankLayer.setVisible(true);
  await until(() => g_the_game_aux._long_bank_gold >= 0);
  pass(0.3);
}

test('the safe box plans within both totals, and one OK moves gold once', async () => {
  const { account, isTold } = await logOnToLobby({ gold: 25_000, safeBox: 0 });
  await openBank();
  const after = (path: string) => {
    tap(path);
    return sides();
  };
  // Shows the safe box side after each tap. Get finds nothing to take, Save moves 10 000 at a time
  // but just the last 5000 at the third tap, Reset goes back to 0, and a tap in the middle of the
  // slider plans half of 25 000.
  expect(['Get', 'Save', 'Save', 'Save', 'Reset', 'ImagePopBack/Slider'].map((path) => after(path)[1])).toEqual([
    0, 10_000, 20_000, 25_000, 0, 12_500,
  ]);
  for (const [text, words] of [
    ['25001', '提取数量超出上限'],
    ['', '请输入合法的数量'],
  ]) {
    type('ImagePopBack/Body', text);
    await isTold(words);
    // A refused entry takes back the whole plan, including the 12 500 that the slider had set.
    expect(sides()).toEqual([25_000, 0]);
  }
  // The entry is still open when exit is pressed, and it is checked all the same.
  type('ImagePopBack/Body', '', 'staying');
  pressExit();
  await isTold('请输入合法的数量');

  // What is typed is the gold to be kept in hand, so 15 000 of 25 000 means that 10 000 goes into
  // the safe box.
  type('ImagePopBack/Body', '15000');
  tap('ImagePopBack/OK');
  // The button is off as soon as it was tapped, so a second tap cannot send the transfer again
  // while the first has no answer.
  expect(shown('ImagePopBack/OK').need(Button).enabled).toBe(false);
  await isTold('存入了10000金币');
  expect({ sides: sides(), safeBox: account.safeBox, shownSafeBox: data.m_nSelfBankGold }).toEqual({
    sides: [15_000, 10_000],
    safeBox: 10_000,
    shownSafeBox: 10_000,
  });

  // A plan outlives a tap beside the panel, but not the gold that it counted on.
  tap('Save');
  tap({ x: 10, y: 300 });
  // The plan was to save 10 000, but the server now has just 4000 in hand. The plan shrinks to
  // that, which gives 0 and 10 000 + 4000 = 14 000.
  account.gold = 4000;
  await openBank();
  expect(sides()).toEqual([0, 14_000]);
  // Unlike a tap beside the panel, the close button drops the plan, so the next opening shows the
  // plain totals.
  go('ImagePopBack/Close');
  await openBank();
  expect(sides()).toEqual([4000, 10_000]);
});

test('the safe box is of use before its totals have come, and they leave what is being typed', async () => {
  const { account, isTold } = await logOnToLobby({ gold: 25_000, safeBox: 5000 });
  // Changed on the server after the log-on, so the client opens the panel with an outdated 25 000.
  account.gold = 20_000;
  // Not awaited yet, so that the panel can be looked at and typed into before the totals arrive.
  const opened = openBank();
  expect({ isBusy: isShown('LoadingLayer'), sides: sides() }).toEqual({ isBusy: false, sides: [25_000, 5000] });
  type('ImagePopBack/Body', '15000', 'staying');
  await opened;
  // The typed 15 000 stays, but it now counts against the server's 20 000: 5000 is moved and not
  // 10 000.
  tap('ImagePopBack/OK');
  await isTold('存入了5000金币');
  expect({ gold: account.gold, safeBox: account.safeBox }).toEqual({ gold: 15_000, safeBox: 10_000 });
});

test('a safe box of which neither server has told is not passed off as empty', async () => {
  const { server, isTold } = await logOnToLobby();
  const { m_pBankLayer: bank } = g_pRoomScene;
  await server.stop();
  // As after a start without a gate.
  data.m_nSelfBankGold = 0;
  bank.setVisible(true);
  await isTold(NO_CONNECTION);
});

test('totals that did not come are missed by nobody, but for those after a transfer without an answer', async () => {
  // The client knows of 5000 in the safe box from the log-on, so a failed request for the totals
  // can pass in silence, unlike in the test above.
  const { server, isTold } = await logOnToLobby({ safeBox: 5000 });
  const { m_pBankLayer: bank } = g_pRoomScene;
  // The spy still calls the real method. It is there because a silent failure leaves nothing on
  // the screen to wait for.
  const failed = vi.spyOn(bank, 'on_notice_error');
  await server.stop();
  bank.setVisible(true);
  await until(() => failed.mock.calls.length);
  expect(boxText()).toBeUndefined();
  // The second argument marks the failure as that of a deed. The panel tells it and then asks for
  // the totals again, and this time their failure must be told too.
  bank.on_notice_error(RESULT_UNKNOWN, true);
  await isTold(RESULT_UNKNOWN);
  await isTold(NO_CONNECTION);
  expect(isShown('LoadingLayer')).toBe(false);
});

const DEALINGS = Number(process.env.DEALINGS ?? 20);

test(
  'over seeded purchases, conversions and transfers with cut connections, nothing is made or lost',
  async () => {
    const { server, account } = await logOnToLobby({ gold: 100_000, safeBox: 0, diamonds: 50 }, 'minigame');
    // A fixed seed gives the same choices in each run, so the order of dealings and cuts can be
    // repeated.
    const { below, pick } = dice(18);
    const quickly = <T>(holds: () => T) => until(holds, { speed: 8 });
    const dealings = [
      () => {
        go('ButtonAddGold');
        // Each dealing ends with a bare tap and does not wait for the answer, so that the
        // connection can be cut in the middle.
        tap('Tile2/ButtonBuy');
      },
      () => {
        go('ButtonAddGold', 'Conversion/ButtonBuy');
        type('Count', `${1 + below(3)}`);
        tap('ButtonOk');
      },
      async () => {
        await openBank();
        // Starts one above the gold in hand and wraps round at the sum of both sides. With 100 000
        // in hand, an empty safe box and a throw of 0, this gives 1. A step of at most 50 000
        // cannot come round to the old value, so every plan moves something.
        type('ImagePopBack/Body', `${(sides()[0] + 1 + below(50_000)) % (sides()[0] + sides()[1])}`);
        tap('ImagePopBack/OK');
      },
    ];
    for (let i = 0; i < DEALINGS; i++) {
      await pick(dealings)();
      if (below(4) === 0) {
        // At any point of the conversation.
        for (let turns = below(12); turns > 0; turns--) await settle();
        await server.stop();
        await server.start();
        // Both ends must know of the new session before the next dealing, or its request could go
        // out on a connection that is not ready.
        await quickly(() => server.world.gate.sessionOf(account.id) && g_the_web_socket.m_bIsAuthSuccess);
        // A wait that was cut off gets no answer, so time is moved on until it runs out.
        if (isShown('LoadingLayer')) pass(10);
      } else await quickly(boxText);
      await idle();
      if (boxText()) go('btn_sure');
      if (isShown('BankLayer')) tap('ImagePopBack/Close');
      else g_pRoomScene.LeaveLobby();
      pass(0.6);
    }

    const { gold, safeBox, diamonds, pay } = server.world.accounts.ready('player2');
    // A diamond counts as 5000 gold and a unit of pay as 6000. One payment and one converted
    // diamond give 111 000 gold and 49 diamonds, together 356 000, which is the 350 000 of the
    // start and 6000 more.
    expect(gold + safeBox + 5000 * diamonds).toBe(100_000 + 5000 * 50 + 6000 * pay);
    // Makes sure that purchases, conversions and transfers did take place, as the sum would also
    // hold if nothing had happened.
    expect({ hasPaid: pay > 0, isShort: diamonds < 50, hasSaved: safeBox > 0 }).toEqual({
      hasPaid: true,
      isShort: true,
      hasSaved: true,
    });
    // After all the cuts, the client must show the same totals as the server's account.
    await openBank();
    expect({ sides: sides(), gold: data.get_self_gold(), diamonds: data.get_self_diamond() }).toEqual({
      sides: [gold, safeBox],
      gold,
      diamonds,
    });
  },
  30_000 + DEALINGS * 1000,
);
