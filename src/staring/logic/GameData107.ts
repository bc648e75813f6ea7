/** What the server has told the table about the current hand. Lists go by chair. */
import { enCardType, type preCombCard } from './CardDefine107.ts';
import { GAME_PLAYER } from './GameMessage107.ts';
import { laid } from './plays.ts';

export const noPlay = () => laid(enCardType.CT_NONE, 0, []);
const byChair = <T>(make: () => T) => Array.from({ length: GAME_PLAYER }, make);

class HandState {
  /** The player's own hand; a watcher has 0 for a card that they may not see. */
  _handCards: number[] = [];
  _handCount = byChair(() => 0);
  /** Who takes part. */
  _bActive = byChair(() => false);
  /** Each chair's last play. The player's own entry is also the play that is being prepared. */
  _OutCard: preCombCard[] = byChair(noPlay);
  /** Whose play is to be beaten, and whose turn it is: the same chair on a lead. */
  _prePlayer = GAME_PLAYER;
  _nowPlayer = GAME_PLAYER;
  _bankChair = -1;
  /** A `GameStep`. */
  _stepId = 0;
  /** In the stock. */
  _lessCardsCount = 0;
  _turns = 0;
  _beishu = 0;
  _bSpring = byChair(() => false);
}

class GameData extends HandState {
  // These may be told before the hand that they are for.
  _baseScore = 0;
  /** The server plays for the player. */
  isTrusted = false;

  Reset() {
    Object.assign(this, new HandState());
  }

  checkseat(chair: number) {
    return chair >= 0 && chair < GAME_PLAYER;
  }

  /** Nothing on a lead. */
  get toBeat(): preCombCard | undefined {
    return this._prePlayer === this._nowPlayer ? undefined : (this._OutCard[this._prePlayer] ?? noPlay());
  }

  endTrick() {
    this._OutCard = byChair(noPlay);
  }
}

export const g_GameData107 = new GameData();
