/** The safe box. The player plans one transfer; every total that it shows after a reply is the server's. */
import { auxFor } from '../../base/auxServer/class_game_aux.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { type Button, clamp, type EditBox, type Label, type Node, type Slider } from '../../engine/index.ts';
import { AuxPanel } from '../../Public/dialogs/AuxPanel.ts';
import type { BusyHost } from '../../Public/dialogs/LoadingLayer.ts';

const STEP = 10_000;
/** The slider leaves a multiple of this in the safe box. */
const NOTCH = 100;

export class BankLayer extends AuxPanel {
  host!: BusyHost;
  m_pBankSlider!: Slider;
  m_pTxtBody!: EditBox;
  m_pTxtBank!: Label;
  /** Points to the safe box, and is mirrored for the other way. */
  arrow!: Node;
  way!: Label;
  ok!: Button;

  _long_body_gold = 0;
  _long_bank_gold = 0;
  /** Above 0 into the safe box, below 0 out of it. */
  _long_tran_gold = 0;
  /** The transfer whose reply is awaited, or 0. */
  private sent = 0;

  private readonly deeds: Partial<Record<string, () => void>> = {
    Close: () => {
      this.node.active = false;
      this.plan(0);
    },
    Space: () => {
      this.node.active = false;
    },
    Get: () => this.TranGold(-STEP),
    Save: () => this.TranGold(STEP),
    Reset: () => this.plan(0),
    OK: () => this.send(),
  };

  private get _long_total_gold() {
    return this._long_body_gold + this._long_bank_gold;
  }

  /** The totals that the gate has told serve until the server's own come, one after the other. */
  setVisible(show: boolean) {
    this.node.active = show;
    if (!show) return this.answered();
    this._long_body_gold = g_the_global_data.get_self_gold();
    this._long_bank_gold = g_the_global_data.m_nSelfBankGold;
    this.TranGold(0);
    auxFor(this).ask_body_gold();
  }

  OnClickEvent(_event: Button | null, data: string) {
    this.deeds[data]?.();
  }

  OnEventSlider(share: number) {
    const total = this._long_total_gold;
    this.plan((share === 1 ? total : NOTCH * Math.floor((total * share) / NOTCH)) - this._long_bank_gold);
  }

  /** The player has typed the gold that they want to hold. The box takes only digits. */
  OnBodyGoldEvent() {
    const { text } = this.m_pTxtBody;
    if (text && Number(text) <= this._long_total_gold) return this.plan(this._long_body_gold - Number(text));
    this.host.m_pTIpNodeComponent.notice(text ? '提取数量超出上限' : '请输入合法的数量');
    this.plan(0);
  }

  TranGold(step: number) {
    this.plan(this._long_tran_gold + step);
  }

  override on_notice_gold(hand: number) {
    this._long_body_gold = hand;
    auxFor(this).ask_bank_gold();
    this.TranGold(0);
    g_the_global_data.set_self_gold(hand);
  }

  override on_notice_bank_gold(bank: number) {
    this._long_bank_gold = g_the_global_data.m_nSelfBankGold = bank;
    this.answered();
    this.TranGold(0);
  }

  override on_notice_tran_gold(hand: number, bank: number) {
    const { sent } = this;
    if (sent) this.host.m_pTIpNodeComponent.notice(`${sent > 0 ? '存入了' : '取出了'}${Math.abs(sent)}金币`);
    this.sent = 0;
    this._long_body_gold = hand;
    this._long_bank_gold = g_the_global_data.m_nSelfBankGold = bank;
    this.plan(0);
    g_the_global_data.set_self_gold(hand);
  }

  override on_notice_error(text: string, isDeed: boolean) {
    if (isDeed) this.sent = 0;
    this.UpdateGold();
    // It may look empty only because the gate has been away too.
    const looksEmpty = this.node.active && !this._long_bank_gold;
    super.on_notice_error(text, isDeed || looksEmpty);
  }

  protected override review() {
    this.plan(0);
    this.ask().ask_body_gold();
  }

  private plan(transfer: number) {
    this._long_tran_gold = clamp(transfer, -this._long_bank_gold, this._long_body_gold);
    this.UpdateGold();
  }

  private send() {
    const transfer = this._long_tran_gold;
    if (!transfer || this.sent) return;
    this.sent = transfer;
    this.UpdateGold();
    if (transfer > 0) auxFor(this).save_gold(transfer);
    else auxFor(this).get_gold(-transfer);
  }

  private UpdateGold() {
    const transfer = this._long_tran_gold;
    const [body, bank] = [`${this._long_body_gold - transfer}`, this._long_bank_gold + transfer];
    if (this.m_pTxtBody.editing) this.m_pTxtBody.fill(body);
    else this.m_pTxtBody.text = body;
    this.m_pTxtBank.text = `存款:${bank}`;
    this.m_pBankSlider.value = bank && bank / this._long_total_gold;
    this.arrow.opacity = transfer ? 255 : 60;
    this.arrow.scaleX = transfer < 0 ? -1 : 1;
    this.way.text = transfer ? `${transfer > 0 ? '存入' : '取出'}\n${Math.abs(transfer)}` : '';
    this.ok.enabled = !this.sent;
  }
}
