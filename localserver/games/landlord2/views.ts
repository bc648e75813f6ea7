/** A two-player hand as the records that one viewer is sent. */
import { INVALID_BYTE_CHAIR } from '../../../src/landlord2/logic/GameDefine110.ts';
import * as M from '../../../src/landlord2/logic/GameMessage110.ts';
import type { Viewer } from '../../room/game.ts';
import type { Step } from '../landlord/tricks.ts';
import { countsOf, endOf, heldBy, trickOf, turnOf } from '../landlord/views.ts';
import type { Bid, Hand } from './hand.ts';

/** A step goes by the number of the message that reports it. */
export const STEP_NUMBERS: Record<Step<Bid>, number> = {
  call: M.SUB_S_JIAO_LAND,
  rob: M.SUB_S_QIANG_LAND,
  settled: M.SUB_S_QIANG_LAND,
  play: M.SUB_S_GAME_START,
  over: M.SUB_S_GAME_START,
};

/** A row for each chair, of which the other's stays empty. */
const bothHands = (hand: Hand, viewer: Viewer) => ({
  bCardData: hand.chairs.map((chair) => (chair === viewer.chair ? heldBy(hand, viewer).bCardData : [])),
  bCardCount: countsOf(hand),
});

/** Only the viewer's own hand shows the mark, so nobody else is told the card. */
export function markedCard(hand: Hand, viewer: Viewer) {
  const bRandCard = heldBy(hand, viewer).bCardData.find((card) => card === hand.marked);
  return new M.CMD_S_FirstActionData({ bFirstActionUser: hand.first, bRandCard });
}

export const deal = (hand: Hand, viewer: Viewer, isAnew: boolean) =>
  new M.CMD_S_SendCard({ ...bothHands(hand, viewer), wCurrentUser: hand.first, bReStart: +isAnew });

/** The report of a bid that the hand has just taken. */
export function bidReport(hand: Hand, viewer: Viewer, bid: Bid, chair: number, yes: boolean) {
  const turn = { bActionUser: chair, bCurrentUser: hand.turn ?? INVALID_BYTE_CHAIR };
  if (bid === 'call') return new M.CMD_S_JiaoLand({ ...turn, bJiaoLand: +yes });
  const { bCardData, bCardCount } = heldBy(hand, viewer);
  const taken = viewer.chair === hand.landlord ? { bHandCardData: bCardData, bHandCardCount: bCardCount } : {};
  const bBankerUser = hand.landlord ?? INVALID_BYTE_CHAIR;
  return new M.CMD_S_QiangLand({ ...turn, ...taken, bQiangLand: +yes, bQiangCount: hand.robs, bBankerUser });
}

export const stakes = (hand: Hand, cap: number) =>
  new M.CMD_S_GameMulInfo({ dwMultiple: hand.multiples(cap)[0], bBenefitCardCount: hand.robs });

export const counts = (hand: Hand) => new M.CMD_S_HandCardCount({ bHandCardCount: countsOf(hand) });

export const opening = (hand: Hand) => new M.CMD_S_GameStart({ ...turnOf(hand), bBackCard: hand.bottom });

export const biddingScene = (hand: Hand, viewer: Viewer) =>
  new M.CMD_S_StatusScore({ ...turnOf(hand), ...bothHands(hand, viewer), wGameStatus: STEP_NUMBERS[hand.step] });

export const playingScene = (hand: Hand, viewer: Viewer) =>
  new M.CMD_S_StatusPlay({ ...turnOf(hand), ...trickOf(hand, viewer) });

export const result = (hand: Hand, lGameScore: number[]) =>
  new M.CMD_S_GameEnd({ ...endOf(hand), lGameScore, bCardData: [...hand.cards.flat(), ...hand.unused] });

// For the recording alone

export const openHands = (hand: Hand) =>
  hand.cards.map(
    (cards, chair) =>
      new M.struct_ming_cards({ _int_chair_id: chair, _byte_hand_cards: cards, _byte_hand_count: cards.length }),
  );

export const unusedCards = ({ unused }: Hand) => new M.CMD_S_FeiCards({ bCardData: unused, bCardCount: unused.length });
