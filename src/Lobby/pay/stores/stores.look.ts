/*
 * Brings the dress store and the prop store into named states for the looks. Each one enters the
 * lobby as the same owner, opens the shop at a page, answers the request for the owned things by
 * hand and then taps its way to the wanted view.
 */
import { lookAtLobby, YEAR_MEMBER } from '../../../../test/fixtures/lobbyLook.ts';
import type { Looks } from '../../../../test/looks.ts';
import { pass, tap } from '../../../../test/stage.ts';
import { g_the_game_aux } from '../../../base/auxServer/class_game_aux.ts';
import { g_pRoomScene } from '../../LobbyScene.ts';
import { DRESS_PRODUCT, PROP_PRODUCT } from '../../LobbyWindows.ts';

const OWNER = {
  ...YEAR_MEMBER,
  _str_now_useing_dress: '5003,9001,8004,6001,7001',
  _array_own_props: [
    ...[5001, 6001, 7001, 8001, 9001, 9010].map((id) => `${id},1,-999`),
    ...[1001, 5002, 5003, 5016, 8004].map((id) => `${id},1,250000`),
    '3005,6,-999',
  ],
};

/**
 * Stands in for the server's answer. It must follow the opening of a page, which is what asks for
 * the list.
 */
function answerList() {
  g_the_game_aux.close();
  g_the_game_aux._ptr_callback?.on_notice_user_item?.(0, '');
}

async function store(page: number, taps: string[], edition = 298) {
  await lookAtLobby(OWNER, edition);
  g_pRoomScene.m_pShopLayer.show();
  pass(0.6);
  g_pRoomScene.m_pShopLayer.Update(page);
  answerList();
  for (const path of taps) {
    tap(path);
    pass(0.3);
  }
  pass(0.1);
}

const dress = (...taps: string[]) => store(DRESS_PRODUCT, taps);
const props = (...taps: string[]) => store(PROP_PRODUCT, taps);

export default {
  frames: () => dress('Dress5016'),
  clocks: () => dress('checkNode2', 'Dress9010'),
  bubbles: () => dress('checkNode3'),
  cloths: () => dress('checkNode4', 'Dress6022'),
  // The fifth family is built for one edition alone, so this look does not use the default one.
  fifthTab: () => store(DRESS_PRODUCT, ['checkNode5', 'Dress7013'], 205),
  buyDress: () => dress('Dress5019', 'infoBuy', 'threeMonth'),
  bought: async () => {
    await dress('Dress5019');
    // A purchase of dress 5019 is answered under its product id, 5020. The page then asks for the
    // list again, hence the second answer.
    g_the_game_aux._ptr_callback?.on_notice_exchange_prop?.(0, '', 5020);
    answerList();
    pass(1);
  },
  counters: () => props(),
  kickCards: () => props('checkNode2'),
  charms: () => props('checkNode3'),
  blessings: () => props('checkNode4'),
  buyCounter: () => props('Prop1004'),
  buyRoses: () => props('checkNode3', 'Prop3005', 'max'),
} satisfies Looks;
