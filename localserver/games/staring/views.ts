/** A hand as each viewer may know it, in the table's messages. */
import { enCardType } from '../../../src/staring/logic/CardDefine107.ts';
import * as M from '../../../src/staring/logic/GameMessage107.ts';
import type { Viewer } from '../../room/game.ts';
import { BOMB_MULTIPLES, type Hand, SPRING_MULTIPLE } from './hand.ts';

type Listener = Pick<Viewer, 'tell'>;

/**
 * Being at the chair is not enough for a watcher, who also needs `mayLook`.
 */
export const maySee = (viewer: Viewer, chair: number) =>
  viewer.chair === chair && (!viewer.isWatching || viewer.mayLook);

/**
 * The multiples come from the table that the hand itself counts with, so what the clients show and
 * what is charged cannot drift apart.
 */
export const config = (wildTwos: boolean) =>
  new M.CMD_S_ConfigMsg({
    m_nSanZhaTimes: BOMB_MULTIPLES[enCardType.CT_SAN_ZHA],
    m_nSiZhaTimes: BOMB_MULTIPLES[enCardType.CT_SI_ZHA],
    m_nWuZhaTimes: BOMB_MULTIPLES[enCardType.CT_WU_ZHA],
    m_nLiuZhaTimes: BOMB_MULTIPLES[enCardType.CT_LIU_ZHA],
    m_nChunTianTimes: SPRING_MULTIPLE,
    m_nFanChunTianTimes: 1,
    m_nErCanStead: +wildTwos,
  });

export function tellOpening(to: Listener, hand: Hand, stepId: M.GameStep) {
  // One flag for each chair: if only 0 and 2 of four hold cards, it is [1, 0, 1, 0].
  const bActive = hand.cards.map((_, chair) => +hand.chairs.includes(chair));
  to.tell(M.CMD_RESETGAME, new M.CMD_S_ResetGame({ bActive }));
  to.tell(M.CMD_GAME_STEP, new M.CMD_S_GameStep({ stepId }));
  // This makes the banker the leader on the client, so anything that depends on the real leader
  // has to be told after it.
  to.tell(M.CMD_BANK_MSG, new M.CMD_S_BankMsg({ bankChair: hand.banker }));
}

/** The hand of the viewer's own or watched chair. */
export function tellHand(viewer: Viewer, hand: Hand) {
  const { chair } = viewer;
  if (!hand.chairs.includes(chair)) return;
  const held = hand.cards[chair];
  // The count stays true even where the cards are withheld: a watcher who may not look gets 4 and
  // an empty list.
  const handCards = maySee(viewer, chair) ? held : [];
  viewer.tell(M.CMD_HAND_CARDS, new M.CMD_S_HandCards({ chair, count: held.length, handCards }));
}

export function tellAllHands(viewer: Viewer, hand: Hand) {
  tellHand(viewer, hand);
  // Other chairs are told by number only; no card of theirs goes into the message.
  for (const chair of hand.chairs.filter((chair) => chair !== viewer.chair))
    viewer.tell(M.CMD_HAND_BACKS, new M.CMD_S_HandBacks({ chair, count: hand.cards[chair].length }));
}

/**
 * Before the opening and between tricks there is no turn, and the leader stands in for it.
 */
export const tellSeats = (to: Listener, { leader, turn }: Hand) =>
  to.tell(M.CMD_RELIN_TURN_DATA, new M.CMD_S_RelinTurnData({ preSeat: leader, nowSeat: turn ?? leader }));

export const tellRows = (to: Listener, { rows }: Hand) =>
  to.tell(M.CMD_OUT_CARDS, new M.CMD_S_OutCards({ out_cards: rows, out_count: rows.map(({ length }) => length) }));

export const tellStock = (to: Listener, { stock }: Hand) =>
  to.tell(M.CMD_LESS_CARDS, new M.CMD_S_Less_Cards({ lessCards: stock.length }));

export const tellTricks = (to: Listener, { tricks }: Hand) =>
  to.tell(M.CMD_NOW_TURNS, new M.CMD_S_Turns({ nowTurn: tricks }));

export const tellMultiple = (to: Listener, { multiple }: Hand) =>
  to.tell(M.CMD_BOMB_TIMES, new M.CMD_S_BombTimes({ bombTimes: multiple }));

export const tellBase = (to: Listener, baseScore: number) =>
  to.tell(M.CMD_BASE_SCORE, new M.CMD_S_BaseScore({ baseScore }));

export function tellTurn(to: Listener, { turn: chair, toBeat }: Hand, powerTime: number) {
  // Passing is offered only when there is a play to beat. A leader gets the playing bit alone.
  const powerid = M.PlayerPower.PP_Play | (toBeat ? M.PlayerPower.PP_NotPlay : 0);
  // Silent while nobody has the turn, so it can be called at any stage of a hand.
  if (chair !== undefined) to.tell(M.CMD_POWER, new M.CMD_S_Power({ chair, powerid, powerTime }));
}

export function tellResult(to: Listener, hand: Hand, endScore: number[]) {
  const { cards } = hand;
  const bSpringChair = cards.map((_, chair) => +hand.isSpring(chair));
  const bSpringBeiShu = bSpringChair.map((is) => is * SPRING_MULTIPLE);
  // Goes out before the end of the game, and only if some loser never got to play a card.
  if (bSpringChair.includes(1)) to.tell(M.CMD_SPRING, new M.CMD_S_Spring({ bSpringChair, bSpringBeiShu }));
  // Already contains the spring: a multiple of 4 becomes 8 for a chair that never played, and
  // chairs outside the hand get 0.
  const endBeiShu = cards.map((_, chair) => hand.multipleOf(chair));
  const less_count = cards.map(({ length }) => length);
  // The hand is over, so the cards left over are shown to everybody.
  to.tell(M.CMD_GAME_END, new M.CMD_GameEnd({ endScore, endBeiShu, less_cards: cards, less_count }));
}
