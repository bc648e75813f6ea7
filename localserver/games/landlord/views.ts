/** What the records of both games say of a hand. All cards pass through `facesFor`, so that nobody sees another's. */
import { INVALID_CHAIR } from '../../../src/base/messages/def/GlobalDef.ts';
import * as M from '../../../src/landlord/logic/messages.ts';
import type { Viewer } from '../../room/game.ts';
import type { Tricks } from './tricks.ts';

/** The cards of the viewer's chair; none while they lie face down, and none for a watcher without leave. */
function facesFor(hand: Tricks, { chair, isWatching, mayLook }: Viewer) {
  return hand.seen[chair] && (!isWatching || mayLook) ? hand.cards[chair] : [];
}

export const heldBy = (hand: Tricks, viewer: Viewer) => ({
  bCardData: facesFor(hand, viewer),
  bCardCount: hand.cards[viewer.chair].length,
});

export const countsOf = (hand: Tricks) => hand.cards.map((cards) => cards.length);

export const ownHand = (hand: Tricks, viewer: Viewer) =>
  new M.CMD_S_RefreshHandData({ ...heldBy(hand, viewer), bShowCard: 1 });

export const watchedHand = (hand: Tricks, watcher: Viewer) =>
  new M.CMD_S_LookOnData({ ...heldBy(hand, watcher), bAllow: +watcher.mayLook });

export const turnOf = (hand: Tricks) => ({
  wCurrentUser: hand.turn ?? INVALID_CHAIR,
  wLandUser: hand.landlord ?? INVALID_CHAIR,
});

export const trickOf = (hand: Tricks, viewer: Viewer) => ({
  bBackCard: hand.bottom,
  bCardData: facesFor(hand, viewer),
  bCardCount: countsOf(hand),
  wLastOutUser: hand.last?.chair ?? hand.turn,
  bTurnCardCount: hand.last?.play.cards.length,
  bTurnCardData: hand.last?.play.cards,
  bIsPassCard: hand.passed.map(Number),
});

export const endOf = (hand: Tricks) => ({
  bCardCount: countsOf(hand),
  bCardData: hand.cards.flat(),
  wSpring: hand.spring ? 2 : 1,
  wBomb: hand.bombs,
});
