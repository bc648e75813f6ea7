/** What a milestone gives, in words and on the success card. */
import { JPQ_1_DAY } from '../../base/vocabulary/items.ts';
import type { Milestone } from '../../base/vocabulary/promotion.ts';
import { sprite } from '../../engine/index.ts';
import { label, type } from '../../Public/kit/index.ts';
import { MEMBERSHIP_ITEMS, rewardPicture } from '../../Public/rewards/pictures.ts';
import type { SuccessCard } from '../../Public/rewards/SuccessCard.ts';

/**
 * Membership always comes first, so it is the prize left when a milestone has no other. The
 * milestone of 20 gives three: 20 days of membership, 20 days of the counter and 20 blessing
 * items.
 */
export const prizesOf = ({ count, hasCounter, blessing }: Milestone) => [
  { item: MEMBERSHIP_ITEMS.month, caption: `${count}天月会员` },
  ...(hasCounter ? [{ item: JPQ_1_DAY, caption: `${count}天记牌器` }] : []),
  ...(blessing ? [{ item: blessing.item, caption: `${count}个${blessing.name}道具` }] : []),
];

/** Several prizes stand side by side, each above its caption. */
export function showPrizes(card: SuccessCard, milestone: Milestone) {
  const prizes = prizesOf(milestone);
  // A single prize uses the card's own picture and caption; several need the stage.
  if (prizes.length === 1) return card.show(rewardPicture(prizes[0].item), prizes[0].caption);
  card.show(undefined, `推广达成${milestone.count}人`);
  const size = prizes.length === 2 ? 140 : 110;
  for (const [i, { item, caption }] of prizes.entries()) {
    // Centres the row on 0. Two prizes of 140 stand at -74 and 74; three of 110 stand at -118, 0
    // and 118.
    const x = (i - (prizes.length - 1) / 2) * (size + 8);
    card.stage.add(sprite(`Prize${i}`, { picture: rewardPicture(item), x, y: 14, w: size, h: size }));
    card.stage.add(label(`Caption${i}`, { text: caption, x, y: -2 - size / 2, size: type.small }));
  }
}
