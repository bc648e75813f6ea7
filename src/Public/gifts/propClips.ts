/** The eight little scenes. Each plays around a head at (0, 0), comes from its left, and strikes with its sound. */
import { type Clip, ease, mix, type Node, times } from '../../engine/index.ts';
import { between, clip, type Pose, put, seen } from '../kit/posing.ts';

const { abs, cos, floor, max, PI, sin } = Math;

/**
 * Scenes are posed in seconds up to END, yet a clip's length is given as 3 * 0.3 = 0.9. Played at
 * this speed, it therefore lasts the full 3 seconds.
 */
export const CLIP_SPEED = 0.3;
/**
 * Scenes count their age from here, so a negative age is the approach. Several poses also hold
 * literal times just before it, such as 0.45 and 0.62, which have to move along with it.
 */
export const IMPACT_SECONDS = 0.7;
const END = 3;

/** `pose` gets the seconds as the player sees them. */
const scene = (name: string, parts: string[], pose: Pose): Clip => ({
  ...clip(name, END, parts, pose),
  length: END * CLIP_SPEED,
});

const many = (count: number, picture: string) => times(count, () => picture);
/** From the head to the place from which the prop acts. */
const stepBack = (time: number) => ease.soft(between(time, 0.2, 0.55));
/** A fixed scatter from −1 to 1. */
const scatter = (i: number) => sin(i * i * 1.7 + i * 2.4);
/** A swing that dies away. */
const quiver = (age: number, rate: number) => (age < 0 ? 0 : sin(age * rate) * Math.exp(-age * 4));

/** The parts from `first` on burst from the head at `start`, and sink by `weight`. */
function spray(parts: readonly Node[], first: number, age: number, reach: number, weight: number, size = 1) {
  const count = parts.length - first;
  for (let i = 0; i < count; i++) {
    // The scatter varies the reach between 0.55 and 1.05 of what was asked, the same way on every
    // run, so a pose depends on nothing but its time.
    const [angle, way] = [
      (i / count) * 2 * PI + 0.4,
      reach * (0.8 + 0.25 * scatter(i)) * ease.out(between(age, 0, 0.7)),
    ];
    // The outward way is done at 0.7, but sinking goes on with the square of the age: weight 26
    // takes a part 58.5 down by 1.5. A negative weight lets parts rise, as cupid's hearts do.
    const [x, y] = [cos(angle) * way, sin(angle) * way - weight * max(0, age) ** 2];
    put(parts[first + i], x, y, size * (0.8 + 0.2 * scatter(i + 5)), seen(age, 0, 1.5), age * 90 * scatter(i + 2));
  }
}

/** Stars circle over a struck head. */
function daze(parts: readonly Node[], first: number, time: number, from: number) {
  for (let i = first; i < first + 3; i++) {
    // The three stars keep a third of a circle apart on a flat ellipse. Those on its lower side
    // are drawn larger, up to 1.05 against 0.65 at the top, and so seem nearer.
    const angle = time * 6 + (i * 2 * PI) / 3;
    put(parts[i], cos(angle) * 40, 44 + sin(angle) * 10, 0.85 - sin(angle) * 0.2, seen(time, from, END), time * 200);
  }
}

const cupid = scene(
  'qiubite',
  ['props/bow', 'props/arrow', 'props/heart', ...many(8, 'props/heart')],
  (time, parts) => {
    const [age, bowX] = [time - IMPACT_SECONDS, -130 * stepBack(time)];
    // The arrow is drawn 16 behind the bow by 0.6, at -146, and covers the whole way to the head
    // in the last 0.1 before the strike.
    const shot = between(time, 0.6, IMPACT_SECONDS);
    put(parts[0], bowX, 0, 1, seen(time, -1, 1.2), 8 * quiver(time - 0.6, 40));
    put(
      parts[1],
      mix(bowX - 16 * between(time, 0.4, 0.6), 0, shot),
      0,
      1.25,
      seen(time, -1, END),
      14 * quiver(age, 36),
    );
    const beat = 1 + 0.1 * abs(sin(age * 6));
    put(parts[2], 0, 0, 2 * ease.back(between(age, -0.25, 0.1)) * beat, seen(age, -0.25, END - IMPACT_SECONDS));
    spray(parts, 3, age, 76, -22, 0.6);
  },
);

const money = scene('qian', ['props/qian', ...many(14, 'props/note')], (time, parts) => {
  const shaking = time > IMPACT_SECONDS ? sin(time * 22) * 9 : 0;
  put(parts[0], 0, 78 * stepBack(time), 1, seen(time, -1, 2.5), 160 * between(time, 0.45, IMPACT_SECONDS) + shaking);
  for (let i = 1; i < parts.length; i++) {
    // Notes leave 0.085 apart. The fourteenth starts at 1.79 and is gone at 2.99, just inside END,
    // so more notes or wider gaps would be cut off.
    const age = time - 0.6 - i * 0.085;
    const x = scatter(i) * 58 * between(age, 0, 0.4) + sin(age * 7 + i) * 9;
    put(parts[i], x, 56 - 105 * age, 1, seen(age, 0, 1.2), sin(age * 7 + i) * 40);
  }
});

const rose = scene('hua', ['props/flash', 'props/hua', 'props/bloom', ...many(9, 'props/petal')], (time, parts) => {
  const age = time - IMPACT_SECONDS;
  const open = ease.back(between(age, 0, 0.9));
  put(parts[0], 0, 0, 1.9 * open, seen(age, 0, 2.2) * 0.7);
  put(parts[1], 0, 0, 1 + 0.3 * stepBack(time), seen(time, -1, 1.1), sin(time * 9) * 10);
  // The bloom appears at the strike while the bud stays until 1.1, so the change from one to the
  // other has no gap.
  put(parts[2], 0, 4, mix(0.3, 1.05, open), seen(time, IMPACT_SECONDS, END), 70 * (1 - open) + age * 6);
  spray(parts, 3, age - 0.7, 80, 26);
});

const bolt = scene('dian', ['props/flash', 'props/dian', 'props/cloud', ...many(8, 'props/star')], (time, parts) => {
  const age = time - IMPACT_SECONDS;
  // Three flashes, at ages 0, 0.55 and 1.1, each lit for 0.34 and flickering between 255 and 145.
  // Age 0.05 gives 145, age 0.4 is dark.
  const flash = age > 0 && age < 1.6 && age % 0.55 < 0.34 ? 255 - 110 * (floor(age * 24) % 2) : 0;
  put(parts[0], 0, 0, 1.9, flash);
  put(parts[1], 4 * scatter(floor(age * 18)), 24, 1.3, flash, 8 * scatter(floor(age * 9)));
  put(parts[2], 2 * sin(time * 30), 76 * stepBack(time), mix(0.6, 1, stepBack(time)), seen(time, -1, END));
  // The stars burst anew with each flash. 0.55 * 2.7 is 1.485, so a burst just fits into the 1.5
  // that spray shows; -1 keeps them out of sight.
  spray(parts, 3, age < 1.65 && age > 0 ? (age % 0.55) * 2.7 : -1, 66, 0, 0.7);
});

const gun = scene('jiqiang', ['props/jiqiang', 'props/bang', ...many(8, 'props/bang')], (time, parts) => {
  const age = time - IMPACT_SECONDS;
  // Twelve recoils a second, each falling from 1 to 0. At age 0.125 the kick is 0.5 and the gun
  // stands at -154.
  const kick = age > 0 && age < 1.6 ? 1 - ((age * 12) % 1) : 0;
  const [x, aim] = [-150 * stepBack(time) - 8 * kick, kick && sin(age * 7) * 7];
  put(parts[0], x, 0, 1.5, seen(time, -1, END), aim);
  put(parts[1], x + 68, 8 + aim, 0.7 * kick, 255, age * 900);
  for (let i = 2; i < parts.length; i++) {
    // The eight hits come 0.2 apart, the last at age 1.4, while the gun still fires until 1.6.
    const hit = age - (i - 2) * 0.2;
    put(
      parts[i],
      scatter(i) * 28,
      scatter(i * 3) * 28,
      0.8 * ease.back(between(hit, 0, 0.1)),
      seen(hit, 0, 0.6),
      i * 50,
    );
  }
});

const water = scene('poshui', ['props/drench', 'props/poshui', ...many(12, 'props/drop')], (time, parts) => {
  const age = time - IMPACT_SECONDS;
  const gush = ease.out(between(age, -0.08, 0.25));
  put(parts[0], 0, mix(52, 8, gush) - 22 * between(age, 1.2, 2.2), gush, seen(age, -0.08, 2.2) * 0.85);
  // Has to follow put, which sets the scale afresh for each pose; otherwise the factors would pile
  // up.
  parts[0].scaleX *= 1 + 0.04 * sin(time * 24);
  const tilt = -125 * ease.back(between(time, 0.45, 0.8)) + 8 * quiver(age - 0.6, 24);
  put(parts[1], -30 * stepBack(time), 78 * stepBack(time), 1.1, seen(time, -1, 2.4), tilt);
  spray(parts, 2, age > 0.1 && age < 2.1 ? ((age - 0.1) % 1) * 1.5 : -1, 70, 46);
});

const SLAP_SECONDS = 0.35;
const SLAPS = 4;

const slipper = scene('tuoxie', ['props/bang', 'props/tuoxie', ...many(3, 'props/star')], (time, parts) => {
  // Counts slaps since the strike, with the fraction as progress within one: at 1.4 seconds it is
  // 2, the third blow.
  const slaps = (time - IMPACT_SECONDS) / SLAP_SECONDS;
  const isSlapping = slaps > 0 && slaps < SLAPS;
  const raised = slaps < 0 ? stepBack(time) * (1 - between(time, 0.62, IMPACT_SECONDS)) : 0;
  // The exponent puts the highest point at about 0.65 of a slap, so the slipper rises slowly and
  // comes down fast. After the fourth blow it is not raised again.
  const swing = slaps > 0 && slaps < SLAPS - 1 ? sin((slaps % 1) ** 1.6 * PI) : raised;
  const fall = between(time, 2, END) ** 2;
  put(parts[0], -10, 6, 1.6 * (1 - (slaps % 1) * 0.5), isSlapping ? 255 * (1 - (slaps % 1)) : 0, floor(slaps) * 40);
  put(parts[1], -12 - 70 * swing, 40 * swing - 90 * fall, 1.35, seen(time, -1, END), 75 * swing - 15 + 60 * fall);
  daze(parts, 2, time, 1.5);
});

const chicken = scene('ji', ['props/ji', 'props/fist', ...many(9, 'props/feather')], (time, parts) => {
  const age = time - IMPACT_SECONDS;
  // Added to both the bird and the fist, so that the grip holds while they rise.
  const lift = 46 * ease.inOut(between(age, 0.5, 1.3));
  const struggle = age > 0 ? sin(age * 26) : 0;
  const hop = age < 0 ? abs(sin(time * 14)) * 14 : 0;
  put(parts[0], struggle * 4, hop + lift, 1.3, seen(time, -1, END), struggle * 15);
  const reach = ease.in(between(time, 0.4, IMPACT_SECONDS));
  put(parts[1], mix(-120, -22, reach), mix(50, 10, reach) + lift, 1, seen(time, 0.35, END), struggle * 5);
  spray(parts, 2, age, 78, 22);
});

/**
 * The order counts: the tests throw props 0 to 3 and expect the sounds of cupid, money, rose and
 * bolt in turn.
 */
export const PROP_CLIPS = [cupid, money, rose, bolt, gun, water, slipper, chicken];
