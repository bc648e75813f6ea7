/** What a kind of table says about itself. Shared code reads this, and never asks which kind it serves. */

/** A service or a family of windows that only some tables carry. All have the prop flights. */
export type Feature =
  | 'friends' // the friend overlay, with the player card
  | 'invitations' // the friend button, inviting to a seat, copying and sharing the table
  | 'chat' // typed lines, phrases, emotions and voice, with their bubbles
  | 'watchers' // their list, and asking to see a hand
  | 'presents' // props that have a price and change charm
  | 'plainGifts' // the same flights without either; never beside 'presents'
  | 'blessings'
  | 'kicks' // with the blacklist
  | 'membershipOffer'
  | 'topUp' // offered to a player who is turned away for want of gold
  | 'banner'
  | 'broadcastList' // behind a tap on the banner
  | 'settings'
  | 'rules'
  | 'vote' // on dissolving; this and the next two need a `CardTable`
  | 'ranking'
  | 'replay';

/** How a table tells of itself in the chat app. */
export interface ShareWords {
  /** Of the game, where the edition has none for it. */
  readonly name: string;
  /** Before the room number. */
  readonly room: string;
  /** Between the name and the rest of a share card's title. */
  readonly onCard: string;
  /** The game's address is told also where the shared thing is a link or a card itself. */
  readonly addressEverywhere: boolean;
}

/** The room that is free for a bubble next to a head. */
export interface Nook {
  readonly side: 'above' | 'below' | 'right';
  readonly w: number;
  readonly h: number;
  /** How far above the head's middle it lies. */
  readonly rise?: number;
  /** How far to the right of it. */
  readonly shift?: number;
  /** What hides the name plate there whole, with its badge, where the usual size does not. */
  readonly plate?: { readonly w: number; readonly h: number };
  /** The table can spare more room for a while: emotions leave the head, and a longer line stands free, uncut. */
  readonly isRoomy?: boolean;
}

export interface TableTraits {
  readonly has: readonly Feature[];
  /** Where the player reads why the server has closed the table. */
  readonly closingTextIn: 'table' | 'lobby';
  /** A system message that holds these words opens no box. */
  readonly unspokenNotice?: string;

  /** What tells of the first try to re-enter, besides the notice of the loss. Later tries are silent. */
  readonly reentryShows?: 'overlay' | 'toast';
  /** A friend table that is gone at a re-entry leads to the lobby without a word. */
  readonly hidesLostTable?: boolean;

  /** The server's own question about dissolving is put to the player. */
  readonly showsDissolveQuestion?: boolean;
  /** Where they differ from the three-player landlord table's. */
  readonly shareWords?: Partial<ShareWords>;
  /** How far below its head a finished blessing plays. */
  readonly blessingDrop?: number;
  /** The view seats whose bubbles and emotions stand to the left of the head. Seat 0 alone unless set. */
  readonly rightHandViews?: readonly number[];
  /** By view seat, at a table that is too full for bubbles to stand free. */
  readonly nooks?: readonly Nook[];
  /** Nobody's bubble dress is shown. */
  readonly hasPlainBubbles?: boolean;
  /** A watcher who holds an empty chair may send emotions and phrases, and any other hears one refusal for both. */
  readonly chatsBySeat?: boolean;
  /** A watcher is not told why their gift does not go. */
  readonly refusesGiftsSilently?: boolean;
}

/** What the card tables with friend rooms have. */
export const FULL_CARD_TABLE: readonly Feature[] = [
  'friends',
  'invitations',
  'chat',
  'watchers',
  'presents',
  'blessings',
  'kicks',
  'membershipOffer',
  'topUp',
  'banner',
  'settings',
  'rules',
  'vote',
  'ranking',
  'replay',
];
