/** The health bar or the koi's count, lent to the few fish that wear one. It never turns with its fish. */
import { Component, type Figures, type Node, type Sprite, visibleSize } from '../engine/index.ts';
import { FishType, hasHealth } from './logic/GameDefine311.ts';

/** By the types that wear one: how far above the middle. */
const LIFTS: Partial<Record<number, number>> = {
  [FishType.FT_BLOOD_ZHANGYU]: 175,
  [FishType.FT_BLOOD_SHARK]: 110,
  [FishType.FT_GIFT_JINLI]: 52,
};
/** The upper seats and the stage panel would hide it. */
const TOP_MARGIN = 90;

export const wearsBadge = (fishType: number) => fishType in LIFTS;

export class Badge extends Component {
  barBack!: Node;
  bar!: Sprite;
  giftBg!: Node;
  giftLabel!: Figures;
  private lift = 0;

  show(fishType: number, giftNum: number) {
    this.lift = LIFTS[fishType] ?? 0;
    this.barBack.active = hasHealth(fishType);
    this.giftBg.active = !this.barBack.active;
    this.giftLabel.text = `x${giftNum}`;
    this.node.active = true;
  }

  follow({ x, y, opacity }: Node) {
    this.node.setPosition(x, Math.min(y + this.lift, Math.max(y, visibleSize.height / 2 - TOP_MARGIN)));
    this.node.opacity = opacity;
  }
}
