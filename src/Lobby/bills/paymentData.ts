/** One bill as its row holds it. */
import type { BillEntry, BillPlayer } from '../../base/gate/commands.ts';
import { withHttps } from '../../base/pictures/pictureLoader.ts';
import { type Suspect, textOf, wholeOf } from '../../base/text/json.ts';

export const FRIEND_BILLS = 1;
export const GOLD_BILLS = 2;
export const POSITIONS = [0, 1, 2, 3];
const NOBODY = -1;

export class struct_payment_data {
  /** The row's place on the page. */
  index = -1;
  kindid = 0;
  /** With the room number in `password`, the key of the recording. */
  time = 0;
  password = 0;
  totalGames = 0;
  playedGames = 0;
  /** Places in the five lists. */
  ownerChairId = 0;
  dissChairId = 0;
  stationId = 0;
  gameType = 0;
  logtime = '';
  vUserNickName: string[] = [];
  vWinLose: number[] = [];
  faceURL: string[] = [];
  userids: number[] = [];
  memberOrder: number[] = [];

  reset() {
    Object.assign(this, new struct_payment_data());
  }

  /** Empty positions are skipped, and the two marks move up with their players. */
  read(entry: Suspect<BillEntry>, index: number, gameType: number) {
    const taken = POSITIONS.filter((at) => textOf(entry[`account${at}`]));
    const column = <T>(key: keyof BillPlayer, as: (value: unknown) => T) => taken.map((at) => as(entry[`${key}${at}`]));
    this.index = index;
    this.gameType = gameType;
    this.kindid = wholeOf(entry.kindid);
    this.time = wholeOf(entry.msec);
    this.password = wholeOf(entry.passwd);
    this.totalGames = wholeOf(entry.totalgames);
    this.playedGames = wholeOf(entry.playedgames);
    this.ownerChairId = taken.indexOf(wholeOf(entry.ownerChairId ?? NOBODY));
    this.dissChairId = taken.indexOf(wholeOf(entry.dissChairId ?? NOBODY));
    this.stationId = wholeOf(entry.stationId);
    this.logtime = textOf(entry.logtime);
    this.vUserNickName = column('account', textOf);
    this.vWinLose = column('score', wholeOf);
    this.faceURL = column('faceurl', (url) => withHttps(textOf(url)));
    this.userids = column('userid', wholeOf);
    this.memberOrder = column('memberOrder', wholeOf);
  }

  /** The first player and another change places, marks and all. */
  swapFirstWith(other: number) {
    if (!other) return;
    for (const list of [this.vUserNickName, this.vWinLose, this.faceURL, this.userids, this.memberOrder])
      [list[0], list[other]] = [list[other], list[0]];
    const moved = (place: number) => (place === 0 ? other : place === other ? 0 : place);
    this.ownerChairId = moved(this.ownerChairId);
    this.dissChairId = moved(this.dissChairId);
  }
}

export const scoreText = (score: number) => (Math.abs(score) < 1e6 ? `${score}` : `${(score / 1e4).toFixed(1)}万`);
