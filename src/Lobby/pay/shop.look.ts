/*
 * Sets up the states of the shop and its neighbouring windows that are to be looked at, one
 * function for each picture. Most go through `shop`, which opens the lobby with a prepared user,
 * shows the window and taps its way to the wanted state. The chooser, the success card, the top-up
 * and the safe box are opened by direct calls instead. Each function starts from `lobby`, which
 * resets the global data, so no picture depends on the one before.
 */
import type { Looks } from '../../../test/looks.ts';
import { openScene, pass, tap, type } from '../../../test/stage.ts';
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import { g_config } from '../../base/global/class_config.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { MEMBER_MONTHLY, SHOW_FASTPAY_30, struct_receive_web_msg } from '../../base/lobby_define.ts';
import { finder } from '../../engine/index.ts';
import { thisBuild } from '../../Public/pay/builds.ts';
import { class_payment } from '../../Public/pay/class_payment.ts';
import { g_pRoomScene } from '../LobbyScene.ts';
import { ShopLayer } from './ShopLayer.ts';

const MEMBER = { _int_member_order: MEMBER_MONTHLY | 4, _int_member_over_time: 100 * 86_400 };

/**
 * The data is reset before it is filled, and the scene opens last so that it reads the finished
 * user. `user` comes after the purse and may override it.
 */
async function lobby(user = {}) {
  g_config.init_parameter(298);
  g_the_global_data.init();
  g_the_global_data._the_user_data.reset();
  const purse = { _long_gold: 123_456, _int_diamond: 2880, _int_charm: 1200 };
  Object.assign(g_the_global_data._the_user_data, { _str_nick_name_utf8: '小雨点', _int_face_id: 4 }, purse, user);
  await openScene('LobbyScene');
  pass(0.6);
  return g_pRoomScene;
}

async function shop(user: object, ...taps: string[]) {
  const { node, m_pShopLayer } = await lobby(user);
  m_pShopLayer.show();
  for (const path of taps) {
    pass(0.6);
    tap(path);
  }
  pass(0.6);
  return finder(node)('商城', ShopLayer);
}

/** Runs `deed` against a relay that grants every request with `resdata`. */
function answering(resdata: object, deed: () => void) {
  // The relay is replaced only while `deed` runs, so the request must be sent, and is answered,
  // within that call.
  const { sendWeb } = g_the_web_socket;
  const reply = Object.assign(new struct_receive_web_msg(), { result: JSON.stringify({ rescode: 0, resdata }) });
  g_the_web_socket.sendWeb = (_address, target, handler) => target && handler?.call(target, null, reply);
  deed();
  g_the_web_socket.sendWeb = sendWeb;
}

export default {
  gold: () => shop({}),
  diamonds: () => shop({}, 'Tab_diamond'),
  membership: () => shop(MEMBER, 'Tab_vip'),
  year: () => shop(MEMBER, 'Tab_vip', 'Card_year/ButtonBuy', 'add'),
  day: () => shop({}, 'Tab_vip', 'Card_day/ButtonBuy'),
  privileges: () => shop(MEMBER, 'Tab_vip', 'tequan'),
  level: () => shop(MEMBER, 'Tab_vip', 'dengji'),
  fund: async () => {
    await shop(MEMBER, 'Tab_vip');
    answering({ isVip: 1, freeLog: [1, 2, 3], vipLog: [1, 2] }, () => tap('libao'));
  },
  success: async () => {
    (await shop(MEMBER, 'Tab_vip')).successCard.showSuccessNode(1002, 1, '记牌器3天');
    pass(1);
  },
  conversion: async () => {
    await shop({}, 'Conversion/ButtonBuy');
    type('Count', '120');
  },
  chooser: async () => {
    // The choice of method works on the product set here, which a tap on a tile would otherwise
    // have chosen.
    class_payment.m_tProductData = thisBuild().catalogue().gold[0];
    (await shop({})).m_pPayTypeNode.showLayer();
  },
  topUp: async () => (await lobby()).m_pFastPayLayer.ShowLayer(true, SHOW_FASTPAY_30),
  safeBox: async () => {
    const bank = (await lobby()).m_pBankLayer;
    bank.node.active = true;
    bank.on_notice_tran_gold(880_000, 2_000_000);
    bank.TranGold(-350_000);
  },
} satisfies Looks;
