/** What spends, moves or hands out something in the lobby is done once, on a line that takes 0.3 s each way. */
import { isDeepStrictEqual } from 'node:util';
import { describe, expect, test } from 'vitest';
import { g_pRoomScene } from '../src/Lobby/LobbyScene.ts';
import { ROOM_LAYER_MISSION } from '../src/Lobby/layers.ts';
import { canTap } from './fixtures/monkey.ts';
import { type SteadyVisit, useSteadyVisit } from './fixtures/steadyVisit.ts';
import { isShown, tap, texts, type } from './stage.ts';

const openExchange = () => g_pRoomScene.SwitchLayer(ROOM_LAYER_MISSION, true);
const openSafeBox = () => g_pRoomScene.m_pBankLayer.setVisible(true);

/** The way to each deed. Its last tap does it. */
const DEEDS: Record<string, (string | (() => unknown))[]> = {
  'the day’s gold': ['ButtonDo'],
  'gold for diamonds': ['ButtonAddGold', 'Conversion/ButtonBuy', () => type('Count', '2'), 'ButtonOk'],
  'the fund': ['ButtonAddGold', 'Tab_vip', 'libao', 'buyFundNode', 'btn_ok'],
  'a level’s reward': ['ButtonAddGold', 'Tab_vip', 'libao', 'yue1/getBtn'],
  'a day’s membership': ['ButtonAddGold', 'Tab_vip', 'Card_day/ButtonBuy', 'btn2'],
  'a month’s membership': ['ButtonAddGold', 'Tab_vip', 'Card_month/ButtonBuy', 'exchangeVip'],
  'a dress': ['ButtonAddGold', 'Tab_dress', 'Dress5004', 'infoBuy', 'exchangeDress'],
  'a prop': ['ButtonAddGold', 'Tab_prop', 'checkNode2', 'Prop4001', 'exchangeProp'],
  'goods for gift tickets': [openExchange, 'Goods100/Exchange', 'btn_ok'],
  'gold into the safe box': [openSafeBox, () => type('ImagePopBack/Body', '500000'), 'ImagePopBack/OK'],
};

/** Gives what the player has, which changes with the deed alone. */
async function begin(name: string, visit: SteadyVisit) {
  const account = visit.network.world?.accounts.ready('player1');
  const wealth = () => {
    const { gold, safeBox, diamonds, gifts, memberUntil, items } = structuredClone(account) ?? {};
    return { gold, safeBox, diamonds, gifts, memberUntil, items };
  };
  await visit.launch('player1');
  const [last, ...way] = DEEDS[name].toReversed();
  for (const step of way.toReversed()) {
    if (typeof step === 'string') await visit.until(() => canTap(step));
    if (typeof step === 'string') tap(step);
    else step();
    await visit.wait(0.6);
    await visit.until(() => !isShown('LoadingLayer'));
  }
  const before = wealth();
  tap(`${last}`);
  return { wealth, last: `${last}`, isDone: () => !isDeepStrictEqual(wealth(), before) };
}

describe.each(Object.keys(DEEDS))('%s', (name) => {
  const options = { seed: 1, signed: name !== 'the day’s gold', delay: 0.3 };

  test('is had once, however often the button is tapped', async () => {
    const visit = useSteadyVisit('web', options);
    const { wealth, last, isDone } = await begin(name, visit);
    const seen: unknown[] = [];
    for (let ticks = 1; ticks < 60; ticks++) {
      await visit.wait(0.1);
      if ((ticks === 4 || ticks === 14) && canTap(last)) tap(last);
      if (isDone()) seen.push(wealth());
    }
    expect(seen.length).toBeGreaterThan(0);
    expect(seen.at(-1)).toEqual(seen[0]);
  });

  test('is not offered again when its answer is lost', async () => {
    const visit = useSteadyVisit('web', options);
    const { wealth, isDone } = await begin(name, visit);
    await visit.until(isDone);
    const once = wealth();
    for (const line of visit.network.lines) line.isSilent = true;
    await visit.until(() => texts().some((text) => text.includes('结果未知')));
    expect(texts().filter((text) => text.includes('请重试'))).toEqual([]);
    await visit.wait(30);
    expect(wealth()).toEqual(once);
  });
});
