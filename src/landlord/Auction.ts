/** What the bidding of both games comes to: a word at a seat, and in the end a landlord. */
import { AudioUtils } from './AudioUtils.ts';
import type { LandlordScene } from './LandlordScene.ts';
import { Audio_Type, INVALID_BYTE_CHAIR, MAX_HAND_CARD } from './logic/vocabulary.ts';

export abstract class Auction<Table extends LandlordScene = LandlordScene> {
  constructor(protected readonly table: Table) {}

  /** The button's bid; another name is none. */
  abstract send(button: string): void;

  /** A chair of 255 is nobody, and changes nothing. */
  ShowLandFarmerFlag(chair: number) {
    if ((chair & 0xff) === INVALID_BYTE_CHAIR) return;
    const landlord = this.table.seatOf(chair);
    for (const seat of this.table.marks) seat.showRole(seat === landlord ? 'landlord' : 'farmer');
  }

  /** `hand` includes the bottom cards; only the landlord is sent its faces. */
  crown(chair: number, hand?: number[]) {
    this.table.client.m_nBanker = chair & 0xff;
    this.ShowLandFarmerFlag(chair);
    this.table.seatOf(chair)?.showCardsLeft(MAX_HAND_CARD);
    if (hand && this.table.isOwnChair(chair)) this.table.tricks.takeHand(hand);
  }

  /** `call` is the game's `Opt_Type`. */
  protected showBid(chair: number, word: string, call: number) {
    const { table } = this;
    const [seat, user] = [table.seatOf(chair), table.get_user_data(chair)];
    table.removeClock();
    if (table.isOwnChair(chair)) table.buttons.withdraw();
    seat?.say(word);
    if (seat && user) AudioUtils.playEffect(Audio_Type.Opt_Card, call, user.cbGender);
  }
}
