/** A hand as the records that one viewer is sent. All cards pass through `facesFor`, so that nobody sees another's. */
import { INVALID_CHAIR } from '../../../src/base/messages/def/GlobalDef.ts';
import { INVALID_BYTE_CHAIR } from '../../../src/landlord3/logic/GameDefine106.ts';
import * as M from '../../../src/landlord3/logic/GameMessage106.ts';
import type { Viewer } from '../../room/game.ts';
import type { Bid, Hand, Step } from './hand.ts';

/** A step goes by the number of the message that reports it. */
export const STEP_NUMBERS: Record<Step, number> = {
  look: M.SUB_S_KANPAI_MENZHUA,
  grab: M.SUB_S_ZHUALAND,
  double: M.SUB_S_DAO,
  redouble: M.SUB_S_LA,
  settled: M.SUB_S_LA,
  play: M.SUB_S_GAME_START,
  over: M.SUB_S_GAME_START,
};

/** The cards of the viewer's chair; none while they lie face down, and none for a watcher without leave. */
function facesFor(hand: Hand, { chair, isWatching, mayLook }: Viewer) {
  return hand.seen[chair] && (!isWatching || mayLook) ? hand.cards[chair] : [];
}

const heldBy = (hand: Hand, viewer: Viewer) => ({
  bCardData: facesFor(hand, viewer),
  bCardCount: hand.cards[viewer.chair].length,
});

/** To be obliged gives away a mighty hand, so only its holder is told. */
const isObliged = (hand: Hand, viewer: Viewer, step: Step) =>
  +(hand.step === step && hand.turn === viewer.chair && !viewer.isWatching && hand.obliged);

const countsOf = (hand: Hand) => hand.cards.map((cards) => cards.length);

export const ownHand = (hand: Hand, viewer: Viewer) =>
  new M.CMD_S_RefreshHandData({ ...heldBy(hand, viewer), bShowCard: 1 });

export const watchedHand = (hand: Hand, watcher: Viewer) =>
  new M.CMD_S_LookOnData({ ...heldBy(hand, watcher), bAllow: +watcher.mayLook });

export const counts = (hand: Hand) => new M.CMD_S_HandCardCount({ bHandCardCount: countsOf(hand) });

export const obligations = (hand: Hand, viewer: Viewer) =>
  new M.CMD_S_ZhuaDaoStatus({
    bIsMustZhuaLand: isObliged(hand, viewer, 'grab'),
    bIsMustDao: isObliged(hand, viewer, 'double'),
  });

/** The report of a bid that the hand has just taken. */
export function bidReport(hand: Hand, viewer: Viewer, bid: Bid, chair: number, yes: boolean) {
  const turn = { bActionUser: chair, bCurrentUser: hand.turn ?? INVALID_BYTE_CHAIR, ...obligations(hand, viewer) };
  const { bCardData, bCardCount } = heldBy(hand, viewer);
  const taken = yes && viewer.chair === chair ? { bHandCardData: bCardData, bHandCardCount: bCardCount } : {};
  const reports = {
    look: () => new M.CMD_S_KanPai_MenZhua({ ...turn, ...taken, bAction: yes ? M.ACTION_GRAB_BLIND : M.ACTION_LOOK }),
    grab: () => new M.CMD_S_ZhuaLand({ ...turn, ...taken, bZhuaLand: +yes, noPlayerCatchLand: +hand.unclaimed }),
    double: () =>
      new M.CMD_S_Dao({ ...turn, bDao: +yes, bIsNextActionLa: +(hand.step === 'redouble'), bBankUser: hand.landlord }),
    redouble: () => new M.CMD_S_La({ ...turn, bLa: +yes }),
  };
  return reports[bid]();
}

const stateOf = (hand: Hand) => ({
  wCurrentUser: hand.turn ?? INVALID_CHAIR,
  wLandUser: hand.landlord ?? INVALID_CHAIR,
  bIsMenZhua: +hand.blind,
});

export const opening = (hand: Hand) => new M.CMD_S_GameStart({ ...stateOf(hand), bBackCard: hand.bottom });

export const biddingScene = (hand: Hand, viewer: Viewer, dwGameMultiple: number[]) =>
  new M.CMD_S_StatusScore({
    ...stateOf(hand),
    ...heldBy(hand, viewer),
    wGameStatus: STEP_NUMBERS[hand.step],
    dwGameMultiple,
    hasKanPaiMenZhua: +hand.seen[viewer.chair],
    noPlayerCatchLand: +hand.unclaimed,
    hasDao: +hand.doubled.includes(true),
  });

export const playingScene = (hand: Hand, viewer: Viewer, dwGameMultiple: number[]) =>
  new M.CMD_S_StatusPlay({
    ...stateOf(hand),
    wBombTime: hand.bombs,
    dwGameMultiple,
    bBackCard: hand.bottom,
    bCardData: facesFor(hand, viewer),
    bCardCount: countsOf(hand),
    wLastOutUser: hand.last?.chair ?? hand.turn,
    bTurnCardCount: hand.last?.play.cards.length,
    bTurnCardData: hand.last?.play.cards,
    bIsPassCard: hand.passed.map(Number),
  });

export const result = (hand: Hand, lGameScore: number[]) =>
  new M.CMD_S_GameEnd({
    lGameScore,
    bCardCount: countsOf(hand),
    bCardData: hand.cards.flat(),
    wSpring: hand.spring ? 2 : 1,
    wBomb: hand.bombs,
  });
