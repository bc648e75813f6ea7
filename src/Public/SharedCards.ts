/** The chat platform's cards, by which players come to the mini-game or back to it. */
import type { LaunchOptions, MiniGameRuntime } from '../platform/index.ts';

type Query = LaunchOptions['query'];

/** A card may be opened in any scene, and may end the visit. It waits here until it is followed, which it is once. */
export class SharedCards {
  /** A red packet that a visitor could not open. */
  refused: Query = {};
  private opened: Query | undefined;
  private lastLaunch = '';

  constructor(private readonly runtime: MiniGameRuntime) {
    runtime.onShow(this.keep);
  }

  /** The runtime tells of every return, mostly without a card. */
  readonly keep = ({ query }: LaunchOptions) => {
    if (query.type !== undefined) this.opened = query;
  };

  /** The latest. The runtime tells of the launch for as long as it runs. */
  take() {
    const { query } = this.runtime.getLaunchOptions();
    const launch = JSON.stringify(query);
    const card = this.opened ?? (launch === this.lastLaunch ? {} : query);
    this.opened = undefined;
    this.lastLaunch = launch;
    return card;
  }
}

const known = new WeakMap<MiniGameRuntime, SharedCards>();

/** The first call begins to listen. */
export function cardsOf(runtime: MiniGameRuntime) {
  const cards = known.get(runtime) ?? new SharedCards(runtime);
  known.set(runtime, cards);
  return cards;
}
