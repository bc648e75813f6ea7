/** What spends, moves or hands out something is done once, on a line that takes 0.3 s each way. */
import { isDeepStrictEqual } from 'node:util';
import { expect, test } from 'vitest';
import type { ReadyName } from '../localserver/people/readyAccounts.ts';
import { g_the_global_data } from '../src/base/global/class_global_data.ts';
import { spot } from '../src/engine/probe.ts';
import { g_pRoomScene } from '../src/Lobby/LobbyScene.ts';
import { ROOM_LAYER_MISSION } from '../src/Lobby/layers.ts';
import type { PlatformKind } from '../src/platform/index.ts';
import { useSteadyVisit } from './fixtures/steadyVisit.ts';
import { isInReach, isShown, shown, tap, texts, type } from './stage.ts';

const openExchange = () => g_pRoomScene.SwitchLayer(ROOM_LAYER_MISSION, true);
const openSafeBox = () => g_pRoomScene.m_pBankLayer.setVisible(true);
const choosePresent = () => tap(shown('PresentLayer/ImageInfoBack/Image_base/Slots').children[0]);
const TABLE = ['CheckBoxGold', 'Game106', 'Room106_1'];

/** The last step of the way does the deed. */
type Deed = [name: string, way: (string | (() => unknown))[], account?: ReadyName, host?: PlatformKind];

const DEEDS: Deed[] = [
  ['the day’s gold', ['ButtonDo']],
  ['gold for diamonds', ['ButtonAddGold', 'Conversion/ButtonBuy', () => type('Count', '2'), 'ButtonOk']],
  ['the fund', ['ButtonAddGold', 'Tab_vip', 'libao', 'buyFundNode', 'btn_ok']],
  ['a level’s reward', ['ButtonAddGold', 'Tab_vip', 'libao', 'yue1/getBtn']],
  ['a day’s membership', ['ButtonAddGold', 'Tab_vip', 'Card_day/ButtonBuy', 'btn2']],
  ['a month’s membership', ['ButtonAddGold', 'Tab_vip', 'Card_month/ButtonBuy', 'exchangeVip']],
  ['a dress', ['ButtonAddGold', 'Tab_dress', 'Dress5004', 'infoBuy', 'exchangeDress']],
  ['a prop', ['ButtonAddGold', 'Tab_prop', 'checkNode2', 'Prop4001', 'exchangeProp']],
  ['goods for gift tickets', [openExchange, 'Goods100/Exchange', 'btn_ok']],
  ['gold into the safe box', [openSafeBox, () => type('ImagePopBack/Body', '500000'), 'ImagePopBack/OK']],
  ['the award of the contest', ['CheckBoxMatch', 'Sure']],
  ['a reward for referrals', ['Button_Promote', 'Milestone20/Ready']],
  [
    'a new name',
    [
      'ButtonSet',
      'Button_changeinfo',
      () => type('Form/Nick', '小熊猫'),
      '个人信息编辑/ImageInfoBack/Header/Return',
      'btn_ok',
    ],
  ],
  [
    'a present to a friend',
    ['ButtonFriend', 'TabFriends', 'Friends/view/content/901001', 'Wealth/Present', choosePresent, 'ButtonSend'],
  ],
  ['a day of the card counter', [...TABLE, 'noJPQFlag', 'btn_ok']],
  ['a blessing', [...TABLE, 'GameBlessLayer/Move', 'Caishen/Take']],
  ['a membership at a table', [...TABLE, 'noJPQFlag', 'Buttons/Diamond'], 'player2'],
];

const isIdle = () => !isShown('LoadingLayer');

/** Gives what the player has, which changes with the deed alone. */
async function begin([name, way, player = 'player1', host = 'web']: Deed) {
  const visit = useSteadyVisit(host, { signed: name !== 'the day’s gold', delay: 0.3, bots: false });
  const account = visit.network.world?.accounts.ready(player);
  const wealth = () => {
    const { gold, safeBox, diamonds, gifts, memberUntil, items } = structuredClone(account) ?? {};
    return { gold, safeBox, diamonds, gifts, memberUntil, items };
  };
  await visit.launch(player);
  const deed = `${way[way.length - 1]}`;
  for (const step of way.slice(0, -1)) {
    await visit.until(() => isIdle() && (typeof step !== 'string' || isInReach(step)));
    if (typeof step === 'string') tap(step);
    else step();
    await visit.wait(0.6);
  }
  await visit.until(() => isIdle() && isInReach(deed));
  const [before, finger] = [wealth(), spot(deed)];
  const press = () => tap(finger);
  press();
  return { visit, wealth, press, isDone: () => !isDeepStrictEqual(wealth(), before) };
}

const ON_ANDROID: Deed = ['a top-up', ['ButtonAddGold', 'Tile2/ButtonBuy', 'ButtonAli'], 'player2', 'android'];

test.each([...DEEDS, ON_ANDROID])('%s is had once, however often the finger comes down', async (...deed) => {
  const { visit, wealth, press, isDone } = await begin(deed);
  const seen: unknown[] = [];
  for (let ticks = 1; ticks < 80; ticks++) {
    await visit.wait(0.1);
    // The host's till lies over the game, and nobody pays in a hurry.
    const till = visit.device.screen.dialog?.actions;
    if (!till && (ticks === 4 || ticks === 14)) press();
    if (till && ticks > 30) visit.device.screen.press(Object.keys(till)[0]);
    if (isDone()) seen.push(wealth());
  }
  expect(seen.length).toBeGreaterThan(0);
  expect(seen.at(-1)).toEqual(seen[0]);
  const { _long_gold: gold, _int_diamond: diamonds } = g_the_global_data._the_user_data;
  expect(wealth()).toMatchObject({ gold, diamonds });
});

test.each(DEEDS)('%s is not offered again when its answer is lost', async (...deed) => {
  const { visit, wealth, isDone } = await begin(deed);
  await visit.until(isDone);
  const once = wealth();
  for (const line of visit.network.lines) line.isSilent = true;
  await visit.until(() => texts().some((text) => text.includes('结果未知')));
  expect(texts().filter((text) => text.includes('请重试'))).toEqual([]);
  await visit.wait(30);
  expect(wealth()).toEqual(once);
});
