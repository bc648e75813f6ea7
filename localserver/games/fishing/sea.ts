/** The fish of one table: who enters when, and on which path. */
import * as D from '../../../src/fishing/logic/GameDefine311.ts';
import * as M from '../../../src/fishing/logic/GameMessage311.ts';
import type { PathInfo } from '../../../src/fishing/logic/paths.ts';
import { shuffled } from '../../chance.ts';
import type { GameTable } from '../../room/game.ts';
import { crossingSeconds, healthAfter } from './odds.ts';
import { stagingOf } from './staging.ts';

const { FT_NIUJIAO_YU, FT_SHIZI_YU, FT_PANGXIE, FT_BLOOD_ZHANGYU, FT_BLOOD_SHARK, FT_BOSS_JINCHAN, FT_GIFT_JINLI } =
  D.FishType;
const { TRACE_LINEAR, TRACE_BEZIER } = D.TraceType;

/** The table, or one viewer. */
export type Audience = Pick<GameTable, 'tell'>;

export interface Swimmer extends PathInfo {
  id: number;
  /**
   * In the table's seconds. Age, place and the end of the swim are all reckoned from it.
   */
  enteredAt: number;
  hits: number;
  /**
   * From 1 to 10 for a koi, 0 for any other fish.
   */
  gift: number;
}

const TICK_SECONDS = 0.25;
/** A new sea has been running for so long. */
const PAST_SECONDS = 60;
/** Those on their way in count towards the usual number. */
const STOCK = { least: 28, usual: 35 };
const SHOAL_GAP_SECONDS = 0.5;
const KOI_SECONDS = 60;

const upTo = (last: number) => Array.from({ length: last }, (_, i) => i + 1);
/** Dealt through before it is shuffled anew, so no species stays away for long. */
const DECK = [...upTo(FT_BLOOD_SHARK), ...upTo(FT_SHIZI_YU), ...upTo(FT_NIUJIAO_YU), ...upTo(FT_NIUJIAO_YU)];

/**
 * A type goes from `deck` to `coming` as a group with due times, and from there into `swimmers`
 * when its time has come. A fish leaves when its crossing is over or a gun deletes it.
 */
export class Sea {
  readonly swimmers = new Map<number, Swimmer>();
  private coming: { path: PathInfo; due: number }[] = [];
  private deck: number[] = [];
  private lastId = 0;
  private koiDue: number;

  constructor(private readonly table: GameTable) {
    const now = table.now();
    // The first koi is due half a minute after the start, so none enters during the past that is
    // played through next.
    this.koiDue = now + KOI_SECONDS / 2;
    // Plays 240 ticks of the past without announcing anything, so the first guests find fish
    // spread along their paths.
    for (let time = now - PAST_SECONDS; time < now; time += TICK_SECONDS) this.restock(time);
    table.every(TICK_SECONDS, () => {
      const time = table.now();
      const staged = stagingOf(table.world).fish.splice(0);
      // What the staging gives is spread last and overrides the random path. The list was emptied
      // by `splice`, so each staged fish enters once.
      for (const given of staged) this.release({ ...this.pathFor(given.fishType), ...given });
      for (const fish of this.restock(time)) this.announce(fish, table);
    });
  }

  /**
   * Enters at once, past the queue and whatever the stock is.
   */
  release(path: PathInfo) {
    const fish = this.add(path, this.table.now());
    this.announce(fish, this.table);
    return fish;
  }

  announce(fish: Swimmer, audience: Audience) {
    // Run time is cut to whole seconds: 7.75 is told as 7.
    const told = { ...fish, nFishID: fish.id, nRunTime: Math.floor(this.table.now() - fish.enteredAt) };
    if (fish.fishType === FT_GIFT_JINLI)
      return audience.tell(M.SUB_S_GIFT_FISH_INFO, new M.CMD_S_GiftFishInfo({ ...told, nGiftNum: fish.gift }));
    const more = {
      nPosCount: fish.nPointIndex.length,
      nbBoodPer: healthAfter(D.hasHealth(fish.fishType) ? fish.hits : 0),
    };
    audience.tell(M.SUB_S_FISH_INFO, new M.CMD_S_FishInfo({ ...told, ...more }));
  }

  /** It keeps clear of the corners, so that a shoal has room on both sides. */
  pathFor(fishType: number): PathInfo {
    // The margin covers a straight path that shifts by 6 and a shoal that adds 1: from 8 the
    // lowest index is 1.
    const row = () => this.between(8, D.MAX_START_LEFT_POINT - 9);
    const column = () => this.between(D.MAX_START_LEFT_POINT + 3, D.MAX_START_POINT - 4);
    const path = (traceType: number, ...nPointIndex: number[]) => ({
      fishType,
      traceType,
      nPointIndex,
      nDirection: this.between(0, 1),
    });
    if (fishType === FT_BOSS_JINCHAN) return path(TRACE_LINEAR, 32, 32);
    if (fishType === FT_PANGXIE || fishType === FT_GIFT_JINLI) {
      const first = row();
      return path(TRACE_LINEAR, first, first + this.between(-6, 6));
    }
    // One in five of the remaining fish swims straight from column to column, but never the
    // octopus.
    if (fishType !== FT_BLOOD_ZHANGYU && this.table.random() < 0.2) return path(TRACE_LINEAR, column(), column());
    // A curve stays near its lane. Left to chance alone, all would meet in the middle.
    const lane = row();
    const near = (index: number, least: number, most: number) =>
      Math.max(least, Math.min(most, index + this.between(-14, 14)));
    // The limits leave 3 free on either side, which is the spread of a shoal on a curve, so no
    // member falls outside the points.
    const end = () => near(lane, 4, D.MAX_START_LEFT_POINT - 5);
    const control = (count: number) => near(lane - 8, 3, count - 4);
    return path(TRACE_BEZIER, end(), control(D.MAX_CONFIG1_POINT), control(D.MAX_CONFIG2_POINT), end());
  }

  /** Gives those that have entered. */
  private restock(time: number) {
    const { swimmers } = this;
    // Those whose time is up go first, so that the stock is counted without them. A Map allows
    // deleting during its own iteration.
    for (const { id, enteredAt, fishType } of swimmers.values())
      if (time >= enteredAt + crossingSeconds(fishType)) swimmers.delete(id);
    if (stagingOf(this.table.world).isEmpty) return [];

    // 27 swimming call a group however many are on their way. 30 swimming with 4 on their way call
    // one too, but with 5 they do not. At most one group is called in a tick.
    if (swimmers.size < STOCK.least || swimmers.size + this.coming.length < STOCK.usual) this.callGroup(time);
    if (time >= this.koiDue) {
      // The gap to the next koi is 50 to 70 seconds. This one is due at once and enters in the
      // same tick.
      this.koiDue = time + KOI_SECONDS + this.between(-10, 10);
      this.coming.push({ path: this.pathFor(FT_GIFT_JINLI), due: time });
    }
    // The two tests are exact opposites, so a fish either enters or goes on waiting, and is
    // neither lost nor doubled.
    const entering = this.coming.filter(({ due }) => due <= time);
    this.coming = this.coming.filter(({ due }) => due > time);
    return entering.map(({ path }) => this.add(path, time));
  }

  private callGroup(time: number) {
    if (!this.deck.length) this.deck = shuffled(DECK, this.table.random);
    // Takes the last card, so a species comes up as often as the deck holds it before the next
    // shuffle.
    const [type] = this.deck.splice(-1);
    const lead = this.pathFor(type);
    const count = type <= FT_NIUJIAO_YU ? this.between(3, 6) : type <= FT_SHIZI_YU ? this.between(1, 2) : 1;
    const spread = lead.traceType === TRACE_BEZIER ? 3 : 1;
    for (let i = 0; i < count; i++) {
      // On a curve with index 20 the shoal takes 20, 23 and 17, then 20 again. The fourth fish
      // follows the first 1.5 seconds later on the same path.
      const nPointIndex = lead.nPointIndex.map((index) => index + spread * [0, 1, -1][i % 3]);
      this.coming.push({ path: { ...lead, nPointIndex }, due: time + i * SHOAL_GAP_SECONDS });
    }
  }

  private add(path: PathInfo, enteredAt: number) {
    const gift = path.fishType === FT_GIFT_JINLI ? this.between(1, 10) : 0;
    // The path is spread first, so nothing in it can replace the id or the hits. Ids only count
    // up, so a late hit cannot strike a newer fish.
    const fish: Swimmer = { ...path, id: ++this.lastId, enteredAt, hits: 0, gift };
    this.swimmers.set(fish.id, fish);
    return fish;
  }

  /**
   * Both ends are included: `between(3, 6)` has four equal chances.
   */
  private between(least: number, most: number) {
    return least + Math.floor(this.table.random() * (most - least + 1));
  }
}
