/** Tells at a seat that its player has earned gift tickets. */
import { act, Component, inBackground, type Label, type Node } from '../engine/index.ts';

/**
 * A showing lasts four seconds, and a new gift may arrive before the last one has gone, so each
 * call resets what the previous one changed.
 */
export class GetGiftNode extends Component {
  static override id = 'GetGiftNode';

  m_pImgLight!: Node;
  m_pImgGift!: Node;
  m_pBMFontGift!: Label;

  ShowGetGift(amount: number) {
    if (amount <= 0 || inBackground()) return;
    const { node, m_pImgLight, m_pImgGift, m_pBMFontGift: label } = this;
    // An earlier showing's fade and hide would otherwise run on and take the new amount away
    // early.
    for (const part of node.subtree()) part.stopActions();
    label.text = `+${amount}`;
    label.node.opacity = 0;
    m_pImgGift.scale = 0;
    // The last showing left this at 0 through its fade.
    node.opacity = 255;
    node.active = true;
    m_pImgLight.run(act.rotateBy(5, 360));
    m_pImgGift.run(act.scaleTo(1, 1));
    label.node.run(act.fadeIn(2));
    // The node hides after 3 + 1 seconds, before the light's five-second turn is over.
    node.run([act.wait(3), act.fadeOut(1), act.hide()]);
  }
}
