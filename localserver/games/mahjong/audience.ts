/** Who is told what of a running hand: nobody sees a tile that is not theirs to see. */
import { DANCED } from '../../../src/mahjong/common/GameData.ts';
import * as M from '../../../src/mahjong/common/GameMessage.ts';
import type { GameTable, Viewer } from '../../room/game.ts';
import { type Hand, NO_OFFER, type Offer } from './hand.ts';
import { showsKongTile } from './rules.ts';
import * as view from './views.ts';

/** An unclaimed discard flies to its row for so long. */
const LANDING_SECONDS = 1.5;

/** One viewer, or the whole table. */
export type Hearer = Pick<Viewer, 'tell'>;

export class Audience {
  /** The dice have fallen, and the hands are out. */
  private isDealt = false;
  private clock: { nID: number; nChair: number; until: number } | undefined;
  private landing: { chair: number; cancel: () => void } | undefined;
  private newestRow: number | undefined;

  constructor(
    private readonly table: GameTable,
    private readonly hand: Hand,
  ) {}

  deal() {
    this.isDealt = true;
    for (const chair of this.hand.rules.chairs) this.tiles(chair);
    this.kongTile(this.table);
  }

  tiles(chair: number, viewers = this.table.hearers) {
    const { hand } = this;
    if (!this.isDealt) return;
    const size = new M.CMD_S_HandMah2({ nChair: chair, nCount: hand.seats[chair].tiles.length });
    for (const viewer of viewers) {
      if (viewer.chair === chair) {
        viewer.tell(M.ASS_HAND_MAH, view.ownTiles(hand, viewer));
      } else {
        viewer.tell(M.ASS_HAND_MAH2, size);
        viewer.record(M.ASS_MING_MAH2, view.openTiles(hand, chair));
      }
    }
  }

  /** A chair's tiles once more, with the win that lies on them. */
  tilesAgain(chair: number, viewer: Viewer) {
    this.tiles(chair, [viewer]);
    if (this.hand.seats[chair].won) viewer.tell(M.ASS_HU_MAH, view.openTiles(this.hand, chair));
  }

  kongTile(to: Hearer) {
    const nGangMah = this.hand.wall.at(-1);
    if (this.isDealt && nGangMah && showsKongTile(this.hand.rules))
      to.tell(M.ASS_GANG_MAH, new M.CMD_S_Gang_Mah({ nGangMah }));
  }

  offer(chair: number, offer: Offer = NO_OFFER) {
    const player = this.table.seats[chair];
    player?.tell(M.ASS_ACTION_POWER, view.power(offer));
    if (offer.discards.length) player?.tell(M.ASS_JIAO_INFO2, view.hints(this.hand, chair, offer));
  }

  action(nChair: number, dwActionType: number) {
    this.table.tell(M.ASS_ACTION_TYPE, new M.CMD_S_ActionType({ nChair, dwActionType }));
  }

  declaration(chair: number) {
    const { hand, table } = this;
    table.tell(M.ASS_TING_STATE, view.declarations(hand));
    table.tell(M.ASS_USER_STATUS, view.statuses(hand));
    if (hand.seats[chair].declared === DANCED) table.tell(M.ASS_JIAO_MAH, view.dance(hand, chair));
    this.tiles(chair);
  }

  openTile(nChair: number, bMah: number) {
    this.land();
    this.table.tell(M.ASS_PLAYING_MAH, new M.CMD_S_PlayingMah({ nChair, bMah }));
    this.tiles(nChair);
  }

  /** The open tile goes to a chair. */
  flight(nChair: number, dwAction: number, nPos = 0) {
    this.table.tell(M.ASS_PLAYING_MAH_ACTION, new M.CMD_S_PlayingMahAction({ nChair, dwAction, nPos }));
  }

  /** The row is drawn anew when the tile has arrived. */
  landLater(chair: number) {
    this.newestRow = chair;
    this.landing = { chair, cancel: this.table.after(LANDING_SECONDS, () => this.land()) };
  }

  land() {
    if (!this.landing) return;
    this.landing.cancel();
    this.table.tell(M.ASS_PLAYED_MAH, view.discards(this.hand, this.landing.chair));
    this.landing = undefined;
  }

  startClock(nID: number, nChair: number, nSec: number) {
    this.clock = { nID, nChair, until: this.table.now() + nSec };
    this.table.tell(M.SUB_S_CLOCK, new M.CMD_S_Clock({ nID, nChair, nSec }));
  }

  /** All that lies on the table, for one who has just come. */
  restore(viewer: Viewer) {
    const { hand, clock } = this;
    const { chairs } = hand.rules;
    viewer.tell(M.ASS_BANKER, new M.CMD_S_Banker({ nBanker: hand.banker }));
    viewer.tell(M.ASS_WALL_MAH, view.wall(hand));
    viewer.tell(M.ASS_TING_STATE, view.declarations(hand));
    viewer.tell(M.ASS_USER_STATUS, view.statuses(hand));
    for (const chair of chairs)
      if (hand.seats[chair].declared === DANCED) viewer.tell(M.ASS_JIAO_MAH, view.dance(hand, chair));
    for (const chair of chairs) viewer.tell(M.ASS_COMBO_MAH, view.melds(hand, chair));
    // The marker of the newest discard stays on the row that is drawn last.
    const rows = chairs.toSorted((a, b) => +(a === this.newestRow) - +(b === this.newestRow));
    for (const chair of rows) viewer.tell(M.ASS_PLAYED_MAH, view.discards(hand, chair));
    viewer.tell(M.ASS_HU_STATE, view.wins(hand));
    for (const chair of chairs) this.tiles(chair, [viewer]);
    for (const chair of hand.winners) viewer.tell(M.ASS_HU_MAH, view.openTiles(hand, chair));
    this.kongTile(viewer);
    if (hand.open)
      viewer.tell(M.ASS_PLAYING_MAH, new M.CMD_S_PlayingMah({ nChair: hand.open.chair, bMah: hand.open.tile }));
    if (clock)
      viewer.tell(
        M.SUB_S_CLOCK,
        new M.CMD_S_Clock({ ...clock, nSec: Math.max(0, Math.round(clock.until - this.table.now())) }),
      );
  }
}
