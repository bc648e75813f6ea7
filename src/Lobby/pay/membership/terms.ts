/** The three memberships as the shop offers them, and the badge of a level. */
import type { Membership } from '../../../base/model/membership.ts';
import { showBadge } from '../../../base/pictures/dressDisplay.ts';
import { VIP_DAY_DIAMOND, VIP_MONTH_DIAMOND, VIP_YEAR_DIAMOND } from '../../../base/vocabulary/index.ts';
import { finder, Label, type Node, type NodeProps, Sprite, sprite } from '../../../engine/index.ts';
import { label, type } from '../../../Public/kit/index.ts';

export const TERMS = {
  month: { name: '月会员', price: VIP_MONTH_DIAMOND, promise: '专享18项特权，会员等级越高福利越丰厚' },
  year: { name: '年会员', price: VIP_YEAR_DIAMOND, promise: '专享22项特权，会员等级越高福利越丰厚' },
  day: { name: '日会员', price: VIP_DAY_DIAMOND, promise: '专享月1会员所有特权1天+记牌器1天' },
};

/**
 * `props` come after the size, so a caller may override it. The child must be called "Level",
 * because `letterBadge` looks it up.
 */
export const badge = (name: string, props: NodeProps = {}) =>
  sprite(name, { w: 64, h: 40, ...props }, [label('Level', { y: 4, size: type.small })]);

/**
 * Expects a node made by `badge`: it needs both the sprite on the node itself and the "Level"
 * label inside it.
 */
export const letterBadge = (made: Node, level: Membership) =>
  showBadge(made.need(Sprite), finder(made)('Level', Label), level);
