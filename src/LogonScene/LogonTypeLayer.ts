/** A mask that rises from the lower edge of its node. No scene has one. */
import { act, Component, type Node, visibleSize } from '../engine/index.ts';

export class LogonTypeLayer extends Component {
  static override id = 'LogonTypeLayer';

  m_pImgMask!: Node;

  override onLoad() {
    this.node.setSize(visibleSize.width, visibleSize.height);
    this.m_pImgMask.y = -this.m_pImgMask.height / 2;
  }

  ShowLayer(show: boolean) {
    const mask = this.m_pImgMask;
    mask.stopActions();
    if (show) this.node.active = mask.active = true;
    mask.run(show ? act.moveTo(0.5, { y: mask.height / 2 }) : act.moveTo(0.2, { y: -mask.height / 2 }));
  }
}
