/** The fish on the screen, and what their catches pay out. */
import { Component, type Node, type Point, readySheets, times, visibleSize } from '../engine/index.ts';
import { type Badge, wearsBadge } from './Badge.ts';
import type { Coin } from './Coin.ts';
import type { Fish, Waters } from './Fish.ts';
import { FishAudioUtils } from './FishAudioUtils.ts';
import type { GameScene311 } from './GameScene311.ts';
import { GameData } from './logic/GameData311.ts';
import { FishType, isChair, isFishType, MAX_COIN, MAX_FISH, TraceType } from './logic/GameDefine311.ts';
import * as M from './logic/GameMessage311.ts';
import { type FishPath, fishPathOf } from './logic/paths.ts';
import { LATE_SHEETS } from './logic/species.ts';
import type { Prize } from './Prize.ts';
import { handBack } from './pools.ts';
import { badgePrefab, coinPrefab, fishPrefab } from './prefabs/pooled.ts';

/**
 * Turns the server's messages into fish that swim, coins that fly and prizes for two special
 * catches. An announced fish is checked, taken from a pool and kept in keepFishes, which the
 * lookups by id and by touch read; when it is done, it goes back to the pool and gives up its
 * badge. Coins make the same round through keepCoins. A catch finds its fish by id, so a message
 * about a fish that is not kept does nothing.
 */
const { FT_JUCHI_SHARK, FT_BOSS_JINCHAN, FT_GIFT_JINLI } = FishType;

const RETRY_SECONDS = 2;
/** What others win is shown smaller, so that nobody takes it for their own. */
const OTHERS_SCALE = 0.65;

type Announced = Pick<M.CMD_S_FishInfo, 'nFishID' | 'fishType' | 'nRunTime'>;

export class Sea extends Component implements Waters {
  table!: GameScene311;
  fishLayer!: Node;
  badgeLayer!: Node;
  coinLayer!: Node;
  bossDie!: Prize;
  giftNode!: Prize;

  fishPool: Fish[] = [];
  /** In the order of their coming, the dying too. */
  readonly keepFishes: Fish[] = [];
  /** The one returned last is lent first, so most are never drawn and cost no graphics. */
  private badgePool: Badge[] = [];
  coinPool: Coin[] = [];
  readonly keepCoins: Coin[] = [];
  hasAllPoses = false;

  override onLoad() {
    this.fishPool = times(MAX_FISH, () => fishPrefab(this.fishLayer, this));
    this.badgePool = times(MAX_FISH, () => badgePrefab(this.badgeLayer));
    this.coinPool = times(MAX_COIN, () => this.makeCoin());
  }

  /** Not at loading: the change of scene then frees every sheet that the scene does not list. */
  override start() {
    this.fetchPoses();
  }

  fishById(id: number) {
    return this.keepFishes.find(({ fishId }) => fishId === id);
  }

  /** Of those under a point of the layer, the one whose middle is nearest. Its middle must be on the screen. */
  fishUnder(point: Point) {
    const world = this.fishLayer.toWorld(point);
    const distance = ({ x, y }: Point) => Math.hypot(x - point.x, y - point.y);
    // The shape is tested in world coordinates, the distance in the layer's own. Within 30 units
    // of the middle counts as a touch too, so a small fish need not be hit exactly.
    const touched = this.keepFishes.filter(
      (fish) => !fish.bCaught && fish.isOnScreen && (fish.body.node.hits(world) || distance(fish) < 30),
    );
    return touched.sort((a, b) => distance(a) - distance(b)).at(0);
  }

  on_event_build_fish(info: M.CMD_S_FishInfo) {
    if (isFishType(info.fishType)) this.enter(info, fishPathOf(info, visibleSize), 0)?.setBar(info.nbBoodPer);
  }

  on_event_build_gift_fish(info: M.CMD_S_GiftFishInfo) {
    if (info.fishType !== FT_GIFT_JINLI) return;
    // The gift message carries no trace type, so a straight path is filled in here.
    this.enter(info, fishPathOf({ ...info, traceType: TraceType.TRACE_LINEAR }, visibleSize, true), info.nGiftNum);
  }

  on_event_catch_fish({ chair_id, fish_id, add_score, show_dead, boss_mul }: M.CMD_S_CatchFish) {
    const fish = this.fishById(fish_id);
    if (!fish || !isChair(chair_id)) return;
    const { fishType } = fish;
    const [from, to] = [fish.node.position, this.table.cannons[chair_id].node.position];
    const scale = chair_id === GameData.selfSeatId ? 1 : OTHERS_SCALE;
    if (show_dead) {
      fish.showCaught();
      this.table.gunner.lose(fish);
    }
    // A boss_mul of 120 reads 120倍. The koi's number was stored when it entered, because the catch
    // message does not carry it.
    if (fishType === FT_BOSS_JINCHAN) this.bossDie.fly(`${boss_mul}倍`, from, to, scale);
    else if (fishType === FT_GIFT_JINLI) this.giftNode.fly(`+${fish.giftNum}`, from, to, scale);
    else {
      // Coins may outgrow their pool of eight: when none is left, another is made, so the win is
      // still shown.
      const coin = this.coinPool.pop() ?? this.makeCoin();
      coin.belongId = chair_id;
      coin.coinAni(from, to, fishType);
      coin.coinAdd(from, add_score * GameData.basePoint, scale);
      this.keepCoins.push(coin);
    }
    // Types 28 to 35 cry out, the boss included; the koi, 36, falls outside the range.
    if (fishType >= FT_JUCHI_SHARK && fishType <= FT_BOSS_JINCHAN) FishAudioUtils.playDieMusic();
  }

  on_event_boss_blood_info({ fish_id, blood_per }: M.CMD_S_BossBloodInfo) {
    this.fishById(fish_id)?.setBar(blood_per);
  }

  swamOff(fish: Fish) {
    const { fishType } = fish;
    if (fishType === FT_BOSS_JINCHAN)
      this.table.send_data4(M.SUB_C_BOSS_TRACE_FINISH, new M.CMD_C_BossTraceFinish({ fishType }));
    fish.stopFishDirection();
  }

  reclyeFish(fish: Fish) {
    handBack(fish, this.keepFishes, this.fishPool);
    this.table.gunner.lose(fish);
    if (!fish.badge) return;
    fish.badge.node.active = false;
    this.badgePool.push(fish.badge);
    fish.badge = undefined;
  }

  clearCoins(chair: number) {
    for (const coin of this.keepCoins.filter(({ belongId }) => belongId === chair)) coin.clearCoin();
  }

  /**
   * Goes past swamOff, so clearing does not tell the server that a boss has finished its path. The
   * loop runs over a copy, because reclyeFish takes fish out of keepFishes.
   */
  clear() {
    for (const fish of [...this.keepFishes]) fish.stopFishDirection();
    this.bossDie.node.active = this.giftNode.node.active = false;
  }

  private fetchPoses() {
    // A failed load is tried again after two seconds, as often as needed; the flag turns true only
    // on success.
    readySheets(LATE_SHEETS).then(
      () => (this.hasAllPoses = true),
      () => this.scheduleOnce(this.fetchPoses, RETRY_SECONDS),
    );
  }

  private enter({ nFishID: fishId, fishType, nRunTime: runTime }: Announced, path: FishPath, giftNum: number) {
    // A missing time is refused like a zero one, so nothing enters before the configuration. The
    // koi, type 36, reads index 35, which only configure2 fills. An id already on the screen is
    // refused too.
    if (!(GameData.fishMoveTime[fishType - 1] > 0) || this.fishById(fishId)) return undefined;
    const fish = this.fishPool.pop();
    // Fish do not outgrow their pool: with 80 kept, the next one is dropped and the callers get
    // undefined.
    if (!fish) return undefined;
    this.keepFishes.push(fish);
    if (wearsBadge(fishType)) fish.badge = this.badgePool.pop();
    fish.addFishByType({ fishId, fishType, path, runTime, giftNum });
    return fish;
  }

  private makeCoin() {
    return coinPrefab(this.coinLayer, (coin) => handBack(coin, this.keepCoins, this.coinPool));
  }
}
