/** What a hand adds to a seat: the player's last word, the role, the multiple and the cards left. */
import { act, Component, type Label, type Node } from '../engine/index.ts';

const PULSE = act.forever(act.scaleTo(0.3, 1.8), act.scaleTo(0.3, 1));

export class SeatMarks extends Component {
  view = 0;
  words!: Node[];
  m_pLandFlag!: Node;
  m_pFarmerFlag!: Node;
  m_MutipleIcon!: Node;
  m_MutipleNum!: Label;
  /** The pile that stands for another player's hand; the player's own seat never shows it. */
  cardBack!: Node;
  m_shengyuCard!: Label;
  /** They take the count's place for the last card, and the last two. */
  jumpNum1!: Node;
  jumpNum2!: Node;

  /** In place of the one before. A word goes by the name of its node. */
  say(word: string) {
    for (const node of this.words) node.active = node.name === word;
  }

  hideTableFlag() {
    for (const node of this.words) if (node.name !== 'BuChu') node.active = false;
  }

  hidePass() {
    for (const node of this.words) if (node.name === 'BuChu') node.active = false;
  }

  showRole(role: 'landlord' | 'farmer' | 'none') {
    this.m_pLandFlag.active = role === 'landlord';
    this.m_pFarmerFlag.active = role === 'farmer';
  }

  /** 0 shows none. A new multiple pops in again. */
  showMultiple(multiple: number) {
    const text = multiple ? `${multiple}` : '';
    if (text === this.m_MutipleNum.text) return;
    this.m_MutipleNum.text = text;
    this.m_MutipleIcon.active = false;
    this.m_MutipleIcon.active = multiple > 0;
  }

  showCardsLeft(count: number) {
    this.m_shengyuCard.text = count;
    this.m_shengyuCard.node.active = count !== 1 && count !== 2;
    pulse(this.jumpNum1, count === 1);
    pulse(this.jumpNum2, count === 2);
  }

  /** Takes away all that the hand has added. */
  clear() {
    this.hideTableFlag();
    this.hidePass();
    this.showRole('none');
    this.showMultiple(0);
    this.showCardsLeft(0);
    this.cardBack.active = false;
  }
}

function pulse(warning: Node, isOn: boolean) {
  if (warning.active === isOn) return;
  warning.stopActions();
  warning.scale = 1;
  warning.active = isOn;
  if (isOn) warning.run(PULSE);
}
