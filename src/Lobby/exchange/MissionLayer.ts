/** The window in which gift tickets are traded for goods, and its talk with the gate. */
import { addObservers, type Observers, removeObservers } from '../../base/events/observers.ts';
import { g_the_web_socket, IWSCallBack } from '../../base/gate/class_web_socket.ts';
import type { ExchangeCommand, Keys, Listening, Offer, Refusal } from '../../base/gate/commands.ts';
import { isUnknown } from '../../base/gate/questions.ts';
import { get_self_gift, get_self_gold } from '../../base/global/ownUser.ts';
import { asObject, asWhole, type JsonObject, rowsIn, type Suspect, textOf, wholeOf } from '../../base/text/json.ts';
import { ExchangeInfo, goodsName, IsSelfInfoCompleted, needsAddress } from '../../base/vocabulary/goods.ts';
import { MSG_UPDATE_SELF_GIFT, MSG_UPDATE_SELF_GOLD } from '../../base/vocabulary/index.ts';
import type { Label } from '../../engine/index.ts';
import { EXCHANGE_ADDRESS, INTERCEPT_MODE, TINY_MODE } from '../../Public/Constant.ts';
import type { LoadingLayer } from '../../Public/dialogs/LoadingLayer.ts';
import type { TipNode } from '../../Public/dialogs/TipScript.ts';
import type { LobbyHost } from '../host.ts';
import { ROOM_LAYER_MISSION } from '../layers.ts';
import type { GiftExchangeLayer } from './GiftExchangeLayer.ts';

const TOAST_SECONDS = 3;

export interface ExchangeHost extends LobbyHost {
  SwitchLayer(layer: number, show: boolean): void;
}

/**
 * Replies reach `OnWSMessage` by command name and are handled in `replies`. Requests that must be
 * waited for go through `sendAndWait`, which raises the loading overlay, and while it is up
 * `askHistory` sends nothing. The fields marked `!` are filled by `exchangePrefab` after
 * construction, so they must be bound before the window is enabled.
 */
export class MissionLayer extends IWSCallBack {
  static override id = 'MissionLayer';

  m_pTxtGoldCount!: Label;
  m_pTxtGiftCount!: Label;
  m_pLoadingLayer!: LoadingLayer;
  m_pTIpNodeComponent!: TipNode;
  m_pGiftExchangeLayer!: GiftExchangeLayer;
  // What was last asked for, since the replies do not repeat it
  m_iExchangeID = 0;
  /**
   * Kept from the sending until the gate agrees, and replaced by the next save. After a refusal it
   * is not handed to the address page.
   */
  private sentAddress: ExchangeInfo | undefined;

  /**
   * The same record serves `addObservers` and `removeObservers`, so what is added on opening is
   * what is taken off on closing.
   */
  private readonly observers: Observers = {
    [MSG_UPDATE_SELF_GOLD]: this.showPurse,
    [MSG_UPDATE_SELF_GIFT]: this.showPurse,
  };

  /**
   * A command without an entry gives undefined in `OnWSMessage` and is passed over.
   */
  private readonly replies: Partial<Record<string, (reply: JsonObject) => void>> = {
    // The offers come as an object whose keys do not matter. A reply of another shape leaves
    // nothing to loop over, and an offer for goods that have no entry in `goods` is skipped.
    dhconfig: ({ dhconfig }) => {
      for (const { id, price, cnt } of rowsIn<Offer>(Object.values(asObject(dhconfig) ?? {})))
        this.m_pGiftExchangeLayer.goods.get(wholeOf(id))?.SetValue(wholeOf(price), wholeOf(cnt));
    },
    getaddr: ({ addr }) => {
      if (asObject(addr)) this.m_pGiftExchangeLayer.takeAddress(new ExchangeInfo(addr));
    },
    // Lifts just the tiny overlay. A page that arrives while an exchange or an address is being
    // answered must not end that wait.
    dhhis: (reply) => {
      if (this.m_pLoadingLayer.getMode() === TINY_MODE) this.m_pLoadingLayer.ShowLoading(false);
      this.history.takePage(reply);
    },
    // `tellOutcome` lowers the overlay first, otherwise `askHistory` would find it active and ask
    // nothing. The list is emptied before page 0 is requested, so that the new exchange can appear
    // on top.
    dhgift: (reply) => {
      if (!this.tellOutcome(reply, '兑换成功！')) return;
      this.m_pGiftExchangeLayer.goods.get(this.m_iExchangeID)?.takeOne();
      this.UpdateExchangeHisLayer();
      this.askHistory(0);
    },
    modaddr: (reply) => {
      if (!this.tellOutcome(reply, '修改兑换信息成功') || !this.sentAddress) return;
      this.m_pGiftExchangeLayer.takeAddress(this.sentAddress);
    },
  } satisfies Listening;

  constructor(private readonly lobby: ExchangeHost) {
    super();
  }

  private get history() {
    return this.m_pGiftExchangeLayer.m_pExchangeHistoryLayer;
  }

  /**
   * The purse is drawn at once, because changes made while the window was closed were not
   * observed.
   */
  override onEnable() {
    g_the_web_socket.SetWSMissionCallBack(this);
    addObservers(this, this.observers);
    this.showPurse();
  }

  override onDisable() {
    g_the_web_socket.SetWSMissionCallBack(null);
    removeObservers(this, this.observers);
    this.m_pGiftExchangeLayer.forgetEdits();
    this.m_pLoadingLayer.ShowLoading(false);
  }

  /** The window has slid in. */
  OnMissionActionCallBack() {
    this.review();
    // `review` has just asked for history page 0, and that reply is what lifts this overlay.
    this.m_pLoadingLayer.setMode(TINY_MODE);
    this.m_pLoadingLayer.ShowLoading(true);
  }

  UpdateExchangeHisLayer() {
    this.history.ResetData();
  }

  OnClickButtonReturn() {
    this.lobby.SwitchLayer(ROOM_LAYER_MISSION, false);
  }

  SendMissionWSMessage<Cmd extends ExchangeCommand>(cmd: Cmd, keys: Keys<Cmd>) {
    g_the_web_socket.ask(cmd, keys);
  }

  OnWSMessage(cmd: string, reply: JsonObject) {
    this.replies[cmd]?.(reply);
  }

  /** Asks nothing while an answer is awaited. After a time-out it can be tried again. */
  askHistory(page: number) {
    if (!this.m_pLoadingLayer.node.active) this.sendAndWait(TINY_MODE, 'dhhis', { page });
  }

  offerExchange(id: number, price: number) {
    const [box, centre] = [this.m_pTIpNodeComponent, this.m_pGiftExchangeLayer];
    // Goods that need an address lead to the address page instead of the price question until the
    // last accepted address is complete.
    if (needsAddress(id) && !IsSelfInfoCompleted(centre.m_rExchangeInfo))
      return box.confirm('您还没有填写收货地址，是否现在填写？', () => centre.SwitchPage(EXCHANGE_ADDRESS));
    box.confirm(`是否使用${price}礼券兑换${goodsName(id)}？`, () => {
      // Set on confirmation, not on the question. A question that is declined thus leaves the id
      // of an exchange still being answered untouched.
      this.m_iExchangeID = id;
      this.sendAndWait(INTERCEPT_MODE, 'dhgift', { id });
    });
  }

  saveAddress(addr: ExchangeInfo) {
    this.sentAddress = addr;
    this.sendAndWait(INTERCEPT_MODE, 'modaddr', { addr });
  }

  /**
   * The overlay goes up before the request. In the other order, a reply arriving during the call
   * would lower it too early and it would then stay up.
   */
  private sendAndWait<Cmd extends ExchangeCommand>(mode: number, cmd: Cmd, keys: Keys<Cmd>) {
    this.m_pLoadingLayer.setMode(mode);
    this.m_pLoadingLayer.ShowLoading(true);
    this.SendMissionWSMessage(cmd, keys);
  }

  /** Ends the wait, and gives whether the request has succeeded. */
  private tellOutcome({ rescode, resmsg }: Suspect<Refusal>, success: string) {
    // Code 0 shows `success`. Another code shows the gate's own words, such as 礼券不足, or the
    // general text where there are none.
    const code = asWhole(rescode);
    this.m_pLoadingLayer.ShowLoading(false);
    this.lobby.m_pToastLayer.ShowMsg(code === 0 ? success : textOf(resmsg) || '操作失败，请重试', TOAST_SECONDS);
    // With an unknown outcome the exchange may or may not have happened, so stock, address and
    // history are asked for anew.
    if (isUnknown(code)) this.review();
    return code === 0;
  }

  /** Asks for all that is shown, and after a lost answer without an overlay: it may have to wait for a new line. */
  private review() {
    this.UpdateExchangeHisLayer();
    this.SendMissionWSMessage('dhconfig', {});
    this.SendMissionWSMessage('getaddr', {});
    this.SendMissionWSMessage('dhhis', { page: 0 });
  }

  private showPurse() {
    this.m_pTxtGoldCount.text = get_self_gold();
    this.m_pTxtGiftCount.text = get_self_gift();
  }
}
