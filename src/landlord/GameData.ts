/** The trick in progress. It lives and dies with its table scene. */
import type { Combo } from './logic/vocabulary.ts';

export class GameData {
  /** The play to beat; none on a new trick. */
  preCombo: Combo | null = null;
  /** It is the player's turn, and nothing in the hand beats that play. */
  isStuck = false;

  reset() {
    this.resetRound();
  }

  resetRound() {
    this.preCombo = null;
  }
}
