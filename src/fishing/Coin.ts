/** A burst of coins that spin where a fish was caught and then fly to the catcher's cannon, column by column. */
import {
  Component,
  clamp,
  type Figures,
  type Frame,
  frameOf,
  mix,
  type Point,
  type Sprite,
  times,
} from '../engine/index.ts';
import { between } from '../Public/kit/posing.ts';
import { FishAudioUtils } from './FishAudioUtils.ts';

const COIN_MOVE_TIME = 0.3;
const COIN_FADEOUT_TIME = 0.1;
const COIN_MOVE_INTERVAL_TIME = 0.1;
const FADE_IN = 0.05;
/**
 * Between neighbouring coins, across and down.
 */
const GAP = 40;
const SPIN_FRAMES = 8;
const SPIN_RATE = 18;

/** Each for the types up to `last`. `wait` is that of the first column. */
const BANDS = [
  { last: 5, columns: 1, rows: 1, wait: 1.12 },
  { last: 15, columns: 2, rows: 1, wait: 1.12 },
  { last: 20, columns: 4, rows: 1, wait: 1.06 },
  { last: 24, columns: 3, rows: 2, wait: 1.06 },
  { last: 27, columns: 4, rows: 2, wait: 1.06 },
  { last: 32, columns: 6, rows: 2, wait: 1 },
  { last: 33, columns: 5, rows: 2, wait: 1 },
  { last: 34, columns: 6, rows: 2, wait: 1 },
];

export class Coin extends Component {
  /**
   * Must hold at least twelve, for the largest bands have six columns and two rows.
   */
  coins: Sprite[] = [];
  diceCount!: Figures;
  reclyeCoin!: (coin: Coin) => void;
  /** The chair whose catch it shows. */
  belongId = -1;
  /**
   * Size of the sum, given by coinAdd and used in each frame.
   */
  private sumScale = 1;

  private readonly spin: (Frame | null)[] = times(SPIN_FRAMES, (i) => frameOf(`sea/coin/${i}`));
  private band = BANDS[0];
  private from: Point = { x: 0, y: 0 };
  private to: Point = { x: 0, y: 0 };
  private time = 0;

  coinAni(from: Point, to: Point, fishType: number) {
    // Type 16 falls in the band up to 20 and gets four coins in a row. A type above 34 takes the
    // first band, with a single coin.
    const band = BANDS.find(({ last }) => fishType <= last) ?? BANDS[0];
    Object.assign(this, { band, from, to, time: 0 });
    for (const [i, { node }] of this.coins.entries()) node.active = i < band.columns * band.rows;
    this.node.active = true;
    // Puts the coins in place, still transparent, before time goes on.
    this.update(0);
    FishAudioUtils.playUnlessHushed('dropCoins');
  }

  /**
   * To be called after coinAni, whose band sets the height: 50 above the place for one row, 70 for
   * two.
   */
  coinAdd(from: Point, score: number, scale: number) {
    this.sumScale = scale;
    this.diceCount.text = `+${score}`;
    this.diceCount.node.setPosition(from.x, from.y + ((this.band.rows - 1) * GAP) / 2 + 50);
  }

  clearCoin() {
    this.node.active = false;
    this.reclyeCoin(this);
  }

  override update(dt: number) {
    const { columns, rows, wait } = this.band;
    this.time += dt;
    const { time, from, to } = this;
    // Seconds since the first column left, negative while the coins still spin in place.
    const flown = time - FADE_IN - wait;
    // Over when the last column has flown and faded. Four columns need 0.3 + 0.3 + 0.1 s after
    // leaving, so with a wait of 1.06 the burst ends at 1.81 s.
    if (flown >= (columns - 1) * COIN_MOVE_INTERVAL_TIME + COIN_MOVE_TIME + COIN_FADEOUT_TIME) return this.clearCoin();

    for (let i = 0; i < columns * rows; i++) {
      const coin = this.coins[i];
      const column = i % columns;
      const own = flown - column * COIN_MOVE_INTERVAL_TIME;
      const way = clamp(own / COIN_MOVE_TIME);
      const hop = 26 * Math.sin(Math.PI * between(time - column * 0.03, 0, 0.36));
      // Columns are centred on the catch: four of them stand at -60, -20, 20 and 60.
      coin.node.x = mix(from.x + (column - (columns - 1) / 2) * GAP, to.x, way);
      coin.node.y = mix(from.y + ((rows - 1) / 2 - Math.floor(i / columns)) * GAP + hop, to.y, way);
      // The first term grows past 1 after the fade-in, but the second never exceeds 1 and so caps
      // the result.
      coin.node.opacity = 255 * Math.min(time / FADE_IN, 1 - clamp((own - COIN_MOVE_TIME) / COIN_FADEOUT_TIME));
      // Each column is one frame ahead of the one to its left.
      coin.frame = this.spin[Math.floor(time * SPIN_RATE + column) % SPIN_FRAMES];
    }
    const { node } = this.diceCount;
    // Swells to 0.5 of sumScale and settles at 0.4.
    node.scale = this.sumScale * (0.5 * between(time, 0.05, 0.25) - 0.1 * between(time, 0.25, 0.35));
    // Gone at 1.55 s, before the shortest burst ends at 1.57 s.
    node.opacity = 255 * (1 - between(time, 1.35, 1.55));
  }
}
