/** The windows that the lobby opens. Each family binds its own in its `windows.ts`. */
import { class_game_frame } from '../base/frame/class_game_frame.ts';
import type { BroadcastLayer } from '../Public/broadcast/BroadcastLayer.ts';
import type { vipTipNode } from '../Public/membership/vipTipNode.ts';
import type { FastPayLayer } from '../Public/pay/FastPayLayer.ts';
import type { GameRuleLayer } from '../Public/rules/RuleLayers.ts';
import type { SettingLayer } from '../Public/settings/SettingLayer.ts';
import type { ActiveLayer } from './Active/ActiveLayer.ts';
import type { PaymentLayer } from './bills/PaymentLayer.ts';
import type { CharmDetaiLayer } from './contest/CharmDetaiLayer.ts';
import type { CharmKingNode } from './contest/CharmKingNode.ts';
import type { DayMissionLayer } from './Day/DayMissionLayer.ts';
import type { MissionLayer } from './exchange/MissionLayer.ts';
import type { FriendLayer } from './Friend/FriendLayer.ts';
import type { KeyboardLayer } from './friendRooms/KeyboardLayer.ts';
import type { Rule298Layer } from './friendRooms/Rule298Layer.ts';
import type RuleAllLayer from './friendRooms/RuleAllLayer.ts';
import type { JuShuVipTipNode } from './membership/JuShuVipTipNode.ts';
import type { MemberIntroduceLayer } from './membership/MemberIntroduceLayer.ts';
import type { MoreLayer } from './more/MoreLayer.ts';
import type { NoticeLayer } from './notices/NoticeLayer.ts';
import type { PromoteLayer2 } from './Promote/PromoteLayer2.ts';
import type { BankLayer } from './pay/BankLayer.ts';
import type { ShopLayer } from './pay/ShopLayer.ts';
import type UserInfoLayer from './profile/UserInfoLayer.ts';
import type { RedBagLayer } from './RedBag/RedBagLayer.ts';
import type { UpdateLayer } from './update/UpdateLayer.ts';

/**
 * The number goes to openShop and on to the shop's Update as the page to open; 0 is left for the
 * page that openShop takes by default.
 */
export const VIP_PRODUCT = 10;
export const DRESS_PRODUCT = 11;
export const PROP_PRODUCT = 12;

/**
 * The fields are declared without a value, so each is undefined until its window has been bound.
 * The methods below call straight into them with no check, which means that none may run before
 * the window it uses is there. Because the windows are imported as types only, this module loads
 * none of them at run time.
 */
export class LobbyWindows extends class_game_frame {
  m_pShopLayer!: ShopLayer;
  m_pMissionLayer!: MissionLayer;
  m_pUserInfoLayer!: UserInfoLayer;
  m_pBankLayer!: BankLayer;
  m_pNoticeLayer!: NoticeLayer;
  m_pcharmKingNode!: CharmKingNode;
  m_pDayLayer!: DayMissionLayer;
  m_pActiveLayer!: ActiveLayer;
  m_pFriendLayer!: FriendLayer;
  m_pKeyboardLayer!: KeyboardLayer;
  m_pBroadcastLayer!: BroadcastLayer;
  m_pSetLayer!: SettingLayer;
  m_pBillLayer!: PaymentLayer;
  m_pRule298Layer!: Rule298Layer;
  m_pFastPayLayer!: FastPayLayer;
  m_pAllRuleLayer!: RuleAllLayer;
  m_pUpdateLayer!: UpdateLayer;
  m_pGameRuleLayer!: GameRuleLayer;
  m_pMoreLayer!: MoreLayer;
  m_pCharmDetailLayer!: CharmDetaiLayer;
  m_pVipIntroduceLayer!: MemberIntroduceLayer;
  m_pPromoteLayer2!: PromoteLayer2;
  m_pRedBagLayer!: RedBagLayer;
  m_pJuShuVipTipNode!: JuShuVipTipNode;
  m_pVipTipNode!: vipTipNode;

  /** Unless a page is named, at that of the plaza. */
  openShop(page = 0) {
    const shop = this.m_pShopLayer;
    // Set on each call, and before show and Update, so that a true left by an earlier visit cannot
    // linger. Pages 11 and 12 give true; 10 and the default 0 give false.
    shop.isFromOutside = page === DRESS_PRODUCT || page === PROP_PRODUCT;
    shop.show();
    shop.Update(page);
  }

  goShopLayer() {
    // Going through openShop rather than to the shop itself also puts isFromOutside back to false.
    this.openShop(VIP_PRODUCT);
  }

  OnShowVipTipNode() {
    this.m_pVipTipNode.showNode(true);
  }

  OnClickActive() {
    this.m_pActiveLayer.ShowLayer(true);
  }

  on_btn_bind() {
    this.m_pSetLayer.ShowLayer(true, true);
  }

  toggleNotices() {
    // The node's own active flag serves as the state. No second flag is kept here, so a notice
    // window that was closed in some other way still opens at the next call.
    this.m_pNoticeLayer.setVisible(!this.m_pNoticeLayer.node.active);
  }
}
