/*
 * Sets the goods exchange up in fixed states to be looked at. Each look enters the lobby with
 * 100,000 gift tickets, opens the window, feeds it made-up offers and history as if the gate had
 * replied, and then taps its way to a page. The replies come after the slide, when the window is
 * there to take them.
 */
import { lookAtLobby } from '../../../test/fixtures/lobbyLook.ts';
import type { Looks } from '../../../test/looks.ts';
import { pass, tap, type } from '../../../test/stage.ts';
import { g_pRoomScene } from '../LobbyScene.ts';
import { ROOM_LAYER_MISSION } from '../layers.ts';

const PRICES = { 1: 200, 2: 480, 3: 800, 4: 300, 5: 400, 6: 7000, 7: 20_000, 8: 45_000, 100: 20 };
/**
 * Goods 8 get a count of 0, to show the sold-out state beside the others' 12.
 */
const offers = Object.entries(PRICES).map(([id, price]) => ({ id, price, cnt: id === '8' ? 0 : 12 }));
const list = offers.map((offer) => ({
  ...offer,
  date: '2025-10-28 20:48',
  phone: '13800000008',
  state: '试玩，不发货',
}));

async function exchange(...taps: string[]) {
  await lookAtLobby({ _int_gift: 100_000 });
  g_pRoomScene.SwitchLayer(ROOM_LAYER_MISSION, true);
  pass(0.6);
  const layer = g_pRoomScene.m_pMissionLayer;
  layer.OnWSMessage('dhconfig', { dhconfig: { ...offers } });
  layer.OnWSMessage('dhhis', { all: list.length, page: 0, list });
  for (const path of taps) tap(path);
  pass(0.4);
}

export default {
  credit: () => exchange(),
  question: () => exchange('Goods100/Exchange'),
  digital: () => exchange('Tab_DigitalProduct'),
  daily: () => exchange('Tab_DailyUse'),
  history: () => exchange('Tab_History'),
  address: async () => {
    await exchange('Tab_Address');
    type('dz', '竹林路8号');
  },
  catch: () => exchange('GiftCatch'),
} satisfies Looks;
