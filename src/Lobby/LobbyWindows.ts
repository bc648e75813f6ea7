/**
 * The windows that the lobby opens, each by what the lobby asks of it. Each family binds its own in its `windows.ts`;
 * the buttons of unbound ones are disabled.
 */
import { class_game_frame } from '../base/frame/class_game_frame.ts';
import type { Node } from '../engine/index.ts';
import type { FastPayLayer } from '../Public/pay/FastPayLayer.ts';
import type { DayMissionLayer } from './Day/DayMissionLayer.ts';
import type { MissionLayer } from './exchange/MissionLayer.ts';
import type { FriendLayer } from './Friend/FriendLayer.ts';
import type { BankLayer } from './pay/BankLayer.ts';
import type { ShopLayer } from './pay/ShopLayer.ts';

interface Window {
  node: Node;
}

interface Layer<More extends unknown[] = []> extends Window {
  ShowLayer(show: boolean, ...more: More): void;
}

interface Panel extends Window {
  setVisible(visible: boolean): void;
}

/** A window that fills the screen, and slides out of it when its "return" is pressed. */
interface Page extends Window {
  show(): void;
  Update(): void;
  onClick(sender: null, data: 'return'): void;
}

interface RedPackets {
  showNode(show: boolean, page: number): void;
  /** Who has shared a packet, and which. */
  setOtherPlayerInfo(name: string, faceUrl: string, userId: number): void;
  checkRecvOrNot(packetId: number, userId: number): void;
  doConnectAux(request: number): void;
}

/** What the tip offers when the friend-room series are used up. */
export type QuotaOffer = 'year' | 'day' | 'mouth' | 'upYear';

export const VIP_PRODUCT = 10;
export const DRESS_PRODUCT = 11;
export const PROP_PRODUCT = 12;

export class LobbyWindows extends class_game_frame {
  m_pShopLayer?: ShopLayer;
  m_pMissionLayer?: MissionLayer;
  m_pUserInfoLayer?: Page;
  m_pBankLayer?: BankLayer;
  m_pNoticeLayer?: Panel;
  m_pcharmKingNode?: Panel;
  m_pDayLayer?: DayMissionLayer;
  m_pActiveLayer?: Layer & { HttpGetVersion(startTick: number): void };
  m_pFriendLayer?: FriendLayer;
  m_pKeyboardLayer?: Layer;
  m_pBroadcastLayer?: Layer;
  m_pSetLayer?: Layer<[mustBindPhone?: boolean, followUp?: number]>;
  m_pBillLayer?: Layer<[plaza?: number]>;
  m_pRule298Layer?: Layer<[isMatch: boolean, kind: number, friends?: readonly number[]]>;
  m_pFastPayLayer?: FastPayLayer;
  m_pAllRuleLayer?: { show(show: boolean, kind: number): void };
  m_pUpdateLayer?: { ShowLayer(forced?: number): void };
  m_pGameRuleLayer?: { Show(): void };
  m_pMoreLayer?: { Show(): void };
  m_pCharmDetailLayer?: { Show(show: boolean): void };
  m_pVipIntroduceLayer?: { showLayer(show: boolean): void };
  m_pPromoteLayer2?: { showNode(show: boolean): void };
  m_pRedBagLayer?: RedPackets;
  m_pJuShuVipTipNode?: { showNode(offer: QuotaOffer): void };
  m_pVipTipNode?: { showNode(show: boolean): void };

  goShopLayer() {
    this.m_pFriendLayer?.closePanels();
    this.m_pShopLayer?.show();
    this.m_pShopLayer?.Update(VIP_PRODUCT);
  }

  OnShowVipTipNode() {
    this.m_pVipTipNode?.showNode(true);
  }

  OnClickActive() {
    this.m_pActiveLayer?.ShowLayer(true);
  }

  on_btn_bind() {
    this.m_pSetLayer?.ShowLayer(true, true);
  }

  toggleNotices() {
    this.m_pNoticeLayer?.setVisible(!this.m_pNoticeLayer.node.active);
  }
}
