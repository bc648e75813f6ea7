/** The figures of the referral promotion and of red packets. */
import * as Item from './items.ts';

/** The charm from which an invitee counts. */
export const CHARM_GOAL = 10_000;
export const INVITEES_A_PAGE = 3;
export const INVITEE_STATE = { below: 0, reached: 1, rewarded: 2 };

export interface Milestone {
  /** Of invitees who have reached the goal; also of the reward's days and blessings. */
  count: 1 | 4 | 10 | 20;
  hasCounter?: boolean;
  blessing?: { item: number; name: string };
}

export const MILESTONES: readonly Milestone[] = [
  { count: 1 },
  { count: 4, hasCounter: true },
  { count: 10, hasCounter: true, blessing: { item: Item.QFDJ_WASH_HAND_1_TIME, name: '洗手' } },
  { count: 20, hasCounter: true, blessing: { item: Item.QFDJ_MAMMON_1_TIME, name: '财神' } },
];

export const PACKET = { gold: 6000, parts: 6, leastPart: 100, hoursBetween: 2 };
export const PACKET_STATE = { open: 0, complete: 1, rewarded: 2 };
/** Whose packet a claim list is of. */
export const PACKET_TYPE = { own: 0, card: 1 };
export const CLAIMERS_A_PAGE = 3;
export const CLAIMS_A_PAGE = 4;
