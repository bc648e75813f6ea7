/** The missions of a hand in a gold room, for which a win earns gift tickets. */
import { type Fan, type FanMask, hasFan, maskOf } from '../../../src/mahjong/common/fanMask.ts';
import { CMD_S_MissionInfo } from '../../../src/mahjong/common/GameMessage.ts';
import { GET_MAH_TYPE } from '../../../src/mahjong/MJDef.ts';
import { factorOf, type Holding, meldTiles, multipleOf } from './judge.ts';
import type { Rules } from './rules.ts';

const FANS: readonly Fan[] = ['HT_HU_QINGDUI', 'HT_HU_JIANGDUI', 'HT_HU_LONGQIDUI', 'HT_HU_QINGQIDUI'];
const FAN_TICKETS = 5;
/**
 * Needs an entry for each multiple that `drawMissions` can pick, since the lookups have no
 * fallback.
 */
const MULTIPLE_TICKETS: Record<number, number> = { 32: 8, 64: 16 };
const SUIT_TICKETS = 3;

export interface Missions {
  fan?: Fan;
  /** To be reached with the winner's own factor. */
  multiple?: number;
  /** To win in this suit alone. */
  suit?: number;
}

/** One to three. */
export function drawMissions({ suits }: Rules, random: () => number): Missions {
  // `random` must stay below 1, or the index runs past the end. With seven choices, 0.5 gives
  // index 3.
  const pick = <T>(choices: readonly T[]) => choices[Math.floor(random() * choices.length)];
  const [fan, multiple, suit] = [pick(FANS), pick([32, 64]), pick(suits)];
  // Seven equally likely combinations, so a given mission is set in four of them.
  return pick([
    { fan },
    { multiple },
    { suit },
    { fan, multiple },
    { fan, suit },
    { multiple, suit },
    { fan, multiple, suit },
  ]);
}

/**
 * An absent mission spreads nothing, so its fields are not passed to the message at all.
 */
export const missionInfo = ({ fan, multiple, suit }: Missions) =>
  new CMD_S_MissionInfo({
    ...(fan && { dwFanType: maskOf(fan), nFanTypeGift: FAN_TICKETS }),
    ...(multiple && { nFanCount: multiple, nFanCountGift: MULTIPLE_TICKETS[multiple] }),
    ...(suit && { nMahType: suit, nMahTypeGift: SUIT_TICKETS }),
  });

/**
 * Each mission pays on its own, so all three can add up to 5 + 16 + 3 = 24. The multiple is a
 * minimum: 16 with a factor of 2 makes 32 and earns 8 tickets. Without a suit mission no tile's
 * type matches.
 */
export function ticketsFor({ fan, multiple, suit }: Missions, winner: Holding, mask: FanMask, rules: Rules) {
  const isInSuit = [...winner.tiles, ...meldTiles(winner.melds)].every((tile) => GET_MAH_TYPE(tile) === suit);
  return (
    (fan && hasFan(mask, fan) ? FAN_TICKETS : 0) +
    (multiple && multipleOf(mask, rules) * factorOf(winner) >= multiple ? MULTIPLE_TICKETS[multiple] : 0) +
    (isInSuit ? SUIT_TICKETS : 0)
  );
}
