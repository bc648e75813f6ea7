/** The creatures that beat a tail, by the names of their clips. */
import { glow } from '../pen.ts';
import { both, count, mirrored, oval, type Plan, path, shares, type XY } from './brush.ts';
import { all, bands, type Finned, finned, gills, type Paint, scales, spots, stripes } from './finned.ts';

/**
 * `more` replaces whole fields and merges nothing inside them: a fish that names `fins` must list
 * all its fins, and one that names `body` loses the default girth unless it repeats it.
 */
const small = (colors: Finned['colors'], more: Partial<Finned>) =>
  finned({
    colors,
    body: [0.72, 0.62],
    tail: ['fork', 0.62],
    fins: [[0.3, 0.15, 1, 0.14]],
    eyes: [0.15, 0.4, 4.2],
    ...more,
  });

/**
 * A wide, short-tailed body with a ring of spines below and lips on top. Its colours and freckles
 * are all that differ from one puffer to the next.
 */
const puffer = (colors: Finned['colors'], freckles: string) =>
  small(colors, {
    body: [0.82, 0.8, 0.48],
    tail: ['fan', 0.36],
    fins: [[0.36, 0.13, 1.1, 0.1]],
    eyes: [0.17, 0.42, 5.6],
    swing: 0.06,
    // Painted before the body, which covers the broad roots of the spines and leaves only their
    // points standing out.
    under: (pen) =>
      count(6).map((i) =>
        both((side) => {
          // Polar coordinates around 0.38 along the body: `turn` 0 looks to the nose and `out` 1
          // lies on an oval of 0.35 by 0.76. A quarter turn at `out` 1 gives [0.38, ±0.76].
          const at = (turn: number, out: number): XY => [
            0.38 - 0.35 * out * Math.cos(turn),
            side * 0.76 * out * Math.sin(turn),
          ];
          // Six angles from 0.55 to 2.4, about 32° to 138°, which keep the spines clear of the
          // mouth and the tail.
          const turn = 0.55 + i * 0.37;
          // The tip is given twice to stay sharp. At 1.28 it comes to at most 0.97 across, just
          // within the half height of the picture.
          return pen.part([at(turn - 0.3, 0.6), at(turn, 1.28), at(turn, 1.28), at(turn + 0.3, 0.6)], '#FFF6DC');
        }),
      ),
    pattern: spots(freckles, 2.6, 0.3, 0.62, 4, 0.52),
    // The lips reach from −0.03 to 0.05, a little ahead of the nose, so they have to be painted
    // over the body and outside its clip.
    over: (pen) => pen.part(oval(0.01, 0, 0.04, 0.16), '#FF9AA6'),
  });

/**
 * Stiff fins, a crescent tail and a slim waist, with gills in the edge colour. A shark that brings
 * its own `pattern` replaces the gills, and has to add them again through `all` if it wants them;
 * one that paints in `over` keeps them.
 */
const shark = (colors: Finned['colors'], more: Partial<Finned>) =>
  finned({
    colors,
    body: [0.86, 0.42, 0.34, 1.25],
    tail: ['moon', 0.48],
    fins: [
      [0.33, 0.14, 1, 0.14],
      [0.63, 0.06, 0.46, 0.06],
    ],
    stiff: true,
    eyes: [0.11, 0.24, 4.6],
    swing: 0.065,
    waist: 0.16,
    pattern: gills(colors[2], 0.2, 0.4),
    ...more,
  });

/**
 * The eyes sit at 0.53 across, outside the body's girth of 0.36, because they belong on the ends
 * of the wide head. `marks` come before the gills, so the gills stay visible on them.
 */
const hammerhead = (colors: Finned['colors'], marks: Paint) =>
  shark(colors, {
    body: [0.86, 0.36, 0.32, 0.7],
    nose: 0.04,
    eyes: [0.075, 0.53, 5.4],
    pattern: all(marks, gills(colors[2], 0.21, 0.34)),
    // The head is a body of its own, laid over the front of the trunk and its pattern. It is
    // widest, 0.62 across, at 0.12 along; the eyes are painted after it.
    over: (pen) => pen.body(mirrored(path('0,0.05 0.005,0.3 0.035,0.6 0.12,0.62 0.11,0.28 0.17,0.15')), colors[0], 6),
  });

/**
 * Each whisker leaves the snout, loops out ahead of the nose and trails back. Its end swings
 * between 0.13 and 0.19 along, and `side` makes the two swing against each other.
 */
const whiskers =
  (color: string, reach: number): Paint =>
  (pen) =>
    both((side) =>
      pen.limb(
        [
          [0.03, side * 0.1],
          [-0.03, side * 0.4],
          [0.06, side * reach],
          [0.16 + side * 0.03 * Math.cos(pen.turn * Math.PI), side * reach],
        ],
        color,
        1.4,
      ),
    );

/**
 * The rod runs from the top of the head to 0.07, ahead of a body that begins at 0.2. The glow goes
 * under the small bulb, which would otherwise be veiled.
 */
const lure: Paint = (pen) => [
  pen.limb(path('0.42,0 0.22,0 0.07,0'), '#C9B6F2', 1.6),
  pen.dot([0.07, 0], 17, glow('#FFF49A')),
  pen.dot([0.07, 0], 5, '#FFFBD6'),
];

/**
 * `places` holds the teeth of one side, which are mirrored to the other. `along` tells how far a
 * tip points forward, `across` how far outward; with `along` 0 the teeth stand straight out
 * sideways.
 */
const teeth =
  (places: XY[], along: number, across: number): Paint =>
  (pen) =>
    places.map(([u, v]) =>
      both((side) => {
        // Subtracted, because positions along the body grow towards the tail.
        const tip: XY = [u - along, side * (v + across)];
        // The base lies square to the way the tooth points. A forward tooth is based across the
        // body, from v − 0.1 to v + 0.12; a sideways one along it, from u − 0.02 to u + 0.02. The
        // doubled tip stays sharp.
        return pen.part(
          [[u + 0.02, side * (v - 0.1)], tip, tip, [u + 0.02 - (along ? 0 : 0.04), side * (v + (along ? 0.12 : -0.1))]],
          '#FFFDF2',
        );
      }),
    );

/**
 * Keys must match the `clip` of a species, by which `drawPose` looks the plan up. The type takes
 * any string, so a misspelt key shows only when that pose is drawn.
 */
export const FISHES: Record<string, Plan> = {
  yingguangyu: small(['#6BE35A', '#D5FF7A', '#1B6B35'], {
    body: [0.76, 0.62],
    eyes: [0.12, 0.4, 3.8],
    pattern: stripes('#F0FFB0', 2.4, 0.34),
  }),
  xiaohuangyu: small(['#FFD93B', '#FF9F2E', '#8A4B0C'], { tail: ['fan', 0.55], pattern: bands('#FFF4B8', 4, 0.32) }),
  xiaohongyu: small(['#F8483C', '#FFB199', '#7E1420'], { pattern: spots('#FFE3D6', 1.9, 0.3, 0.56, 3, 0.36) }),
  xiaomifeng: small(['#FFC61F', '#EAF8FF', '#3C2A12'], {
    fins: [[0.3, 0.22, 1.05, 0.1]],
    tail: ['fan', 0.42],
    pattern: bands('#3C2A12', 5.5, 0.29, 0.44, 0.59),
  }),
  yingge: small(['#2FD9B4', '#FF7DB8', '#0B5A5E'], {
    tail: ['moon', 0.7],
    eyes: [0.16, 0.38, 5],
    pattern: all(scales('#FFC2E0', 0.28, 0.62, 5, 0.22), bands('#FFE066', 8, 0.02)),
  }),
  xiaochouyu: small(['#FF7A1A', '#FF9C45', '#46200A'], {
    tail: ['fan', 0.58],
    pattern: all(bands('#46200A', 8.5, 0.29, 0.54), bands('#FFFFFF', 6, 0.29, 0.54)),
  }),
  xiaolanyu: small(['#3563F5', '#FFDD33', '#121F6B'], {
    eyes: [0.14, 0.38, 5],
    pattern: all(stripes('#121F6B', 5, 0.36), stripes('#7FD6FF', 1.6, 0.36)),
  }),
  nihongyu: small(['#7A3FD9', '#FF5C8A', '#2C1266'], {
    body: [0.76, 0.54],
    pattern: all(bands('#FF4470', 18, 0.66), stripes('#55FFF0', 3, 0.3)),
  }),
  niujiaoyu: small(['#F2C94C', '#FFF0B3', '#6E4A12'], {
    body: [0.76, 0.62, 0.3, 0.55],
    nose: 0.14,
    tail: ['fan', 0.42],
    fins: [[0.42, 0.12, 0.98, 0.1]],
    eyes: [0.25, 0.42, 5.4],
    // Horns, rooted beneath the head at about 0.3 and ending at 0, well ahead of the nose at 0.14.
    // The doubled point keeps them sharp.
    under: (pen) => both((side) => pen.part(path('0.26,0.1 0.08,0.3 0,0.52 0,0.52 0.12,0.5 0.3,0.5', side), '#FFFBEA')),
    pattern: spots('#4FC3F0', 2.8, 0.35, 0.62, 4, 0.36),
  }),
  shenxianyu: small(['#F4F7FA', '#FFD54A', '#26324A'], {
    body: [0.66, 0.5, 0.42, 1.5],
    tail: ['moon', 0.6],
    fins: [[0.34, 0.2, 1.05, 0.42]],
    stiff: true,
    eyes: [0.14, 0.28, 4.8],
    pattern: all(bands('#26324A', 8, 0.26, 0.5), bands('#FFD54A', 7, 0.38, 0.03)),
  }),
  dieweiyu: small(['#FF6338', '#FFD9C9', '#86200F'], {
    body: [0.52, 0.56, 0.45],
    tail: ['veil', 0.92],
    fins: [[0.24, 0.1, 0.9, 0.1]],
    eyes: [0.1, 0.42, 7],
    swing: 0.06,
    pattern: all(bands('#FFF6EC', 14, 0.32), scales('#C93A1C', 0.18, 0.44, 5, 0.2)),
  }),
  hetun_blue: puffer(['#8ED6FF', '#E1F5FF', '#1A4C8C'], '#2D76CF'),
  hetun: puffer(['#FFCB3D', '#FFF0B0', '#85480B'], '#D9791A'),
  ankang: small(['#6B4FB0', '#B48CF0', '#251550'], {
    body: [0.82, 0.74, 0.3, 0.8],
    nose: 0.2,
    tail: ['fan', 0.46],
    fins: [[0.52, 0.13, 1, 0.12]],
    eyes: [0.34, 0.42, 6.4, '#E9FF8A'],
    under: all(
      (pen) => pen.part(oval(0.33, 0, 0.19, 0.7), '#B8305A'),
      teeth(path('0.21,0.12 0.22,0.32 0.25,0.5'), 0.07, 0.03),
    ),
    pattern: spots('#7CF5E4', 2, 0.46, 0.68, 4, 0.4),
    over: lure,
  }),
  shiziyu: small(['#FFE9D2', '#F59B7A', '#7A2014'], {
    body: [0.78, 0.32],
    tail: ['fan', 0.3],
    fins: [
      [0.28, 0.07, 0.9, -0.1],
      [0.32, 0.07, 1, 0.04],
      [0.36, 0.07, 1, 0.2],
      [0.42, 0.07, 0.86, 0.32],
      [0.5, 0.06, 0.62, 0.3],
    ],
    eyes: [0.13, 0.2, 4.6],
    pattern: bands('#C7381F', 5, 0.24, 0.35, 0.46, 0.57, 0.68),
  }),
  douyu: small(['#2B4BDB', '#F0386B', '#2A1060'], {
    body: [0.56, 0.26],
    tail: ['veil', 0.86],
    fins: [
      [0.4, 0.16, 0.8, 0.2],
      [0.2, 0.1, 0.62, 0.1],
    ],
    eyes: [0.09, 0.17, 4.6],
    swing: 0.065,
    pattern: scales('#7FF0FF', 0.16, 0.5, 7, 0.11),
  }),
  xiaoshayu: shark(['#8FC1E8', '#6A9FD0', '#1F3F66'], {
    body: [0.84, 0.46, 0.34, 1.05],
    eyes: [0.12, 0.28, 6],
    over: spots('#EAF6FF', 2.4, 0.34, 0.62, 6, 0.27),
  }),
  manyu: finned({
    colors: ['#7FA83A', '#E8E06A', '#2C4514'],
    body: [0.93, 0.23, 0.1],
    tail: ['point', 0.13],
    fins: [[0.17, 0.05, 0.48, 0.05]],
    eyes: [0.05, 0.14, 5, '#FFF6A8'],
    swing: 0.1,
    waves: 1.5,
    waist: 0.42,
    // A fringe along the back half and more, as one thick line behind the body that shows wherever
    // it is wider than the body. It takes 25 points because this fish holds one and a half waves,
    // which fewer points would cut short.
    under: (pen) =>
      pen.limb(
        shares(24).map((t) => [0.24 + 0.64 * t, 0]),
        '#E8E06A',
        27,
      ),
    pattern: spots('#F3F0A0', 3, 0.14, 0.86, 16, 0.13),
  }),
  jinlongyu: finned({
    colors: ['#FFC83A', '#FF6A2B', '#86400A'],
    body: [0.84, 0.46, 0.26],
    tail: ['fan', 0.55],
    fins: [
      [0.25, 0.08, 1, 0.14],
      [0.68, 0.12, 0.56, 0.07],
    ],
    eyes: [0.08, 0.28, 5.4],
    waves: 0.85,
    swing: 0.07,
    waist: 0.35,
    under: whiskers('#FFE9A3', 0.7),
    pattern: scales('#C9601A', 0.17, 0.8, 13, 0.18),
  }),
  juchishark: shark(['#8A9BA8', '#66798A', '#232F3D'], {
    nose: 0.2,
    body: [0.88, 0.42, 0.3, 1.3],
    fins: [
      [0.46, 0.12, 1, 0.11],
      [0.69, 0.05, 0.48, 0.05],
    ],
    eyes: [0.29, 0.22, 5.4, '#FFE27A'],
    swing: 0.05,
    under: all(
      teeth(
        count(6).map((i) => [0.03 + i * 0.032, 0.1]),
        0,
        0.08,
      ),
      (pen) => pen.limb(path('0.02,0 0.14,0 0.26,0'), '#B4C1CB', 11),
    ),
    pattern: all(gills('#232F3D', 0.36, 0.4), bands('#66798A', 7, 0.56, 0.62, 0.68, 0.74)),
  }),
  hujing: shark(['#27344A', '#1C2638', '#0A101C'], {
    body: [0.88, 0.5, 0.38, 0.95],
    tail: ['moon', 0.56],
    fins: [[0.3, 0.17, 1, 0.1]],
    eyes: [0.1, 0.3, 4.4],
    swing: 0.05,
    // Takes the place of the shark's gills. The flank patches reach 0.56 across, past the girth of
    // 0.5, and rely on the body's clip to end at its rim.
    pattern: (pen) => [
      both((side) => [
        pen.patch(oval(0.2, side * 0.34, 0.06, 0.1), '#FFFFFF'),
        pen.patch(oval(0.56, side * 0.42, 0.12, 0.14), '#FFFFFF'),
      ]),
      pen.patch(oval(0.54, 0, 0.07, 0.2), '#8795AB'),
      pen.dot([0.2, 0], 3.5, '#0A101C'),
    ],
  }),
  bigshark: shark(['#4F6FA3', '#3B5685', '#14213F'], {
    body: [0.86, 0.5, 0.36, 1.35],
    eyes: [0.12, 0.27, 4.8, '#FFD9D0'],
    pattern: all(stripes('#E8F0FA', 7, 0.54), bands('#2C4170', 5, 0.42, 0.5, 0.58, 0.66), gills('#14213F', 0.21, 0.44)),
  }),
  shuangjishark: hammerhead(['#B7C6D9', '#8C9FBA', '#2B3A57'], stripes('#7488A8', 4, 0.2)),
  gold_shuangjishark: hammerhead(
    ['#FFD23F', '#FFA51F', '#86480A'],
    all(scales('#E08A12', 0.28, 0.74, 9, 0.14), spots('#FFFBE0', 2.4, 0.3, 0.6, 4, 0.22)),
  ),
  shark: shark(['#B9C4CF', '#E2542F', '#232B38'], {
    body: [0.86, 0.42, 0.36, 1.3],
    fins: [
      [0.36, 0.17, 0.98, 0.16],
      [0.64, 0.08, 0.5, 0.08],
    ],
    eyes: [0.13, 0.2, 11, '#FF5A3C'],
    swing: 0.05,
    under: teeth(path('0.045,0.16 0.08,0.23 0.115,0.28 0.15,0.32'), 0, 0.05),
    pattern: all(
      bands('#E2542F', 30, 0.02),
      bands('#566274', 15, 0.24, 0.46, 0.58, 0.69, 0.78),
      bands('#232B38', 2.5, 0.24, 0.46, 0.58, 0.69, 0.78),
      stripes('#4FF0FF', 3.5, 0.3),
      spots('#F4F8FC', 3.4, 0.27, 0.66, 9, 0.21),
    ),
    // Discs on one centre, each smaller than the last, leave rings 4 and 6 units wide. The glow
    // comes last and brightens what is beneath it.
    over: (pen) => [
      pen.dot([0.33, 0], 25, '#232B38'),
      pen.dot([0.33, 0], 21, '#FFC93C'),
      pen.dot([0.33, 0], 15, '#1BB8DE'),
      pen.dot([0.33, 0], 20, glow('#E6FFFF')),
    ],
  }),
  jinli: finned({
    colors: ['#FFFAF0', '#FFC2A8', '#96281A'],
    body: [0.74, 0.52, 0.34],
    tail: ['veil', 0.78],
    fins: [
      [0.24, 0.12, 1.05, 0.11],
      [0.5, 0.07, 0.68, 0.08],
    ],
    eyes: [0.09, 0.32, 5.4],
    swing: 0.065,
    under: whiskers('#FFD76A', 0.55),
    pattern: all(
      (pen) => [
        pen.patch(oval(0.11, 0, 0.06, 0.24), '#F03A22'),
        pen.patch(oval(0.32, 0, 0.09, 0.6), '#F03A22'),
        pen.patch(oval(0.57, 0, 0.07, 0.4), '#F03A22'),
      ],
      scales('#FFB52E', 0.2, 0.68, 10, 0.19),
    ),
  }),
};
