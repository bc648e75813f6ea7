/** What the last season has brought the player: the king's dress, money, or good wishes. */
import type { CMD_AUXI_MatchRewardInfoResp } from '../../base/messages/plaza/CMD_Plaza.ts';
import { convert_gold_tostring } from '../../base/text/moneyText.ts';
import { CHARM_DIAMOND_AWARD, CHARM_GOLD_AWARD, LAST_AWARDED_RANK } from '../../base/vocabulary/index.ts';
import { sprite } from '../../engine/index.ts';
import { button, dialog, figures, glow, label, lettering, palette, type } from '../../Public/kit/index.ts';
import { kingPrizes } from './kingPrizes.ts';

/**
 * Rank 1 falls under this limit too, but it is shown its dress and never reaches `money`, so in
 * effect ranks 2 and 3 get diamonds.
 */
const LAST_RANK_WITH_DIAMONDS = 3;

/**
 * The rank alone picks the picture and the unit; the word before the colon in `rewards` is not
 * read. Rank 3 with 'diamond:300' gives 300 and 钻石, rank 4 with 'gold:500000' gives 500000 and 金币.
 * Text without a colon has no second part, so the parse yields NaN and the amount becomes 0.
 */
function money({ rank, rewards }: CMD_AUXI_MatchRewardInfoResp) {
  const amount = Number.parseInt(rewards.split(':')[1], 10) || 0;
  const [picture, unit] = rank <= LAST_RANK_WITH_DIAMONDS ? [CHARM_DIAMOND_AWARD, '钻石'] : [CHARM_GOLD_AWARD, '金币'];
  return [
    glow('Light', { y: 16, w: 400, h: 200, color: palette.gold, opacity: 130 }),
    sprite('Prize', { picture, y: 30, scale: 1.25 }),
    figures('Amount', { y: -66, size: type.title, text: convert_gold_tostring(amount) + unit, color: palette.lacquer }),
  ];
}

const goodWishes = () => [
  sprite('Picture', { picture: 'contest/crown', y: 28 }),
  lettering('NextKing', { y: -66, text: '您就是下一届的魅力之王！', color: palette.plum }),
];

/**
 * The caller has already dropped ranks below 1, which would otherwise count as wins here.
 */
export function awardPopUp(award: CMD_AUXI_MatchRewardInfoResp, onClick: () => void) {
  const { rank, matchId } = award;
  const hasWon = rank <= LAST_AWARDED_RANK;
  const text = hasWon
    ? `恭喜您在第${matchId}期魅力抢位赛获得第${rank}名`
    : `很遗憾，您在第${matchId}期魅力抢位赛中排在${LAST_AWARDED_RANK}名以外`;
  // Called only for a winner, so a loser's `rewards` is never parsed and no prize pictures are
  // built for him.
  const prizes = () => (rank === 1 ? kingPrizes({ y: 0 }) : money(award));
  return dialog('CharmAwardNode', { y: -40, w: 660, h: 430, title: hasWon ? '恭喜获奖' : '再接再厉' }, [
    hasWon && sprite('Cheers', { picture: 'contest/cheers', y: 284 }),
    label('Line', { y: 136, text, size: type.label }),
    hasWon ? prizes() : goodWishes(),
    button('Sure', { y: -146, w: 220, text: hasWon ? '领取' : '确定', sound: 'button', isExit: true, onClick }),
  ]);
}
