/** One seat: its head, its tiles, and what is said about it. */
import { act, Component, ease, type Label, type Node, type Sprite } from '../engine/index.ts';
import { signed } from '../Public/bill/billText.ts';
import { SELF_DRAWN } from './common/GameData.ts';
import type { GetGiftNode } from './GetGiftNode.ts';
import { type HeadNodeUI, showMark } from './HeadNodeUI.ts';
import type { PlayMahUI } from './PlayMahUI.ts';

const SCORE_RISE = 100;

export class PlayerUI extends Component {
  static override id = 'PlayerUI';

  /** Its `ViewDirection`. */
  view = 0;
  m_pHeadNode!: HeadNodeUI;
  m_pMahNode!: PlayMahUI;
  signs!: Node;
  m_pImgReady!: Node;
  m_pImgHu!: Sprite;
  gift!: GetGiftNode;
  /** The same place in two kinds of figures. */
  gain!: Label;
  loss!: Label;

  /** Where the seat's animations play, in world space. */
  get animPos() {
    return this.signs.toWorld();
  }

  ShowHu(hu: number) {
    showMark(this.m_pImgHu, hu ? `mahjong/${hu === SELF_DRAWN ? 'rezimo' : 'rehu'}` : undefined);
    this.m_pMahNode.ShowHu(hu);
  }

  /** It rises, stays for some seconds and fades. */
  showScore(amount: number, seconds: number) {
    const label = amount > 0 ? this.gain : this.loss;
    this.hideScore();
    label.text = signed(amount);
    Object.assign(label.node, { active: true, opacity: 255, y: -SCORE_RISE / 2 });
    label.node.stopActions();
    label.node.run([act.moveBy(0.5, { y: SCORE_RISE }, ease.out), act.wait(seconds), act.fadeOut(1), act.hide()]);
  }

  Clear() {
    this.m_pHeadNode.Clear();
    this.m_pMahNode.Clear();
    this.ShowHu(0);
    this.hideScore();
  }

  private hideScore() {
    this.gain.node.active = false;
    this.loss.node.active = false;
  }
}
