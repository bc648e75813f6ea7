/** The creatures that row, pulse, flap or scuttle, by the names of their clips. They are drawn in units. */
import { box, glow, place } from '../pen.ts';
import { type Brush, both, brush, count, hinged, mirrored, oval, type Plan, path, shares, type XY } from './brush.ts';

const { cos, sin, PI } = Math;

/** `beat` swings from −1 to 1. */
const rower =
  (edge: string, draw: (pen: Brush, beat: number, width: number, height: number) => ReturnType<Plan>): Plan =>
  (width, height, turn) =>
    draw(
      brush((point) => point, edge, 1.1 + width / 260),
      -cos(turn * PI),
      width,
      height,
    );

/** A limb that thins out along a heading, which `bend` turns on the way. Gives its outline and its middle line. */
function tentacle([x, y]: XY, length: number, thickness: number, bend: (share: number) => number) {
  const [left, right, middle]: XY[][] = [[], [], []];
  // Walks 19 points in steps of an eighteenth of the length, so the limb keeps its length however
  // it bends. `x` and `y` are local copies, and the caller's point stays as it was.
  for (const share of shares(18)) {
    // The half width falls evenly to 12 % at the tip: a thickness of 44 starts at 22 to either
    // side and ends at 2.6.
    const [heading, half] = [bend(share), (thickness / 2) * (1 - 0.88 * share)];
    left.push([x - sin(heading) * half, y + cos(heading) * half]);
    // Put in front, so that this side runs from tip to root. Joined after the left side, it closes
    // the outline without crossing it.
    right.unshift([x + sin(heading) * half, y - cos(heading) * half]);
    middle.push([x, y]);
    x += (cos(heading) * length) / 18;
    y += (sin(heading) * length) / 18;
  }
  return { outline: [...left, ...right], middle };
}

/**
 * Front and hind flippers row against each other: as `beat` goes from −1 to 1, the front ones turn
 * from 76° to 140° and the hind ones from 161° back to 129°. They are painted first, so the shell
 * hides their roots, and the head slides 2 units out and in.
 */
const turtle = (shell: string, plate: string, skin: string, edge: string) =>
  rower(edge, (pen, beat) => [
    both((side) => [
      pen.part(hinged([16, 20], 108 + 32 * beat, path('-4,-9 22,-15 44,4 44,4 20,6 -4,9'), side), skin),
      pen.part(hinged([-30, 15], 145 - 16 * beat, path('-2,-7 16,-11 30,0 14,9 -2,6'), side), skin),
    ]),
    pen.part(path('-38,-5 -54,0 -54,0 -38,5'), skin),
    pen.body(oval(40 + 2 * beat, 0, 16, 12), skin, 4),
    both((side) => pen.eye([46 + 2 * beat, side * 8], 3.8)),
    pen.body(
      oval(-6, 0, 38, 32),
      shell,
      9,
      [-25, -6, 13].map((x) => pen.part(oval(x, 0, 9.5, 10), plate)),
      path('-27,17 -13,20 2,20 16,17').map(([x, y]) => both((side) => pen.part(oval(x, side * y, 6.8, 7.5), plate))),
    ),
  ]);

/**
 * `hasRunes` chooses between glowing strokes with a gem in the middle and plain freckles; shape
 * and motion are the same for both.
 */
function ray(skin: string, marks: string, edge: string, hasRunes: boolean) {
  return rower(edge, (pen, beat, width, height) => {
    // Turns shares of the half width and half height into units and flaps the wing on the way. The
    // middle line stays put and the tips move most: at width 200 and beat 1 a tip is 14 units
    // further back and at 72 % of its spread, while at beat −1 it has its full spread. Whatever
    // lies on the wing must pass through here to move with it.
    const at = (x: number, y: number): XY => [
      (x * width) / 2 - y * y * beat * width * 0.07,
      ((y * height) / 2) * (1 - Math.abs(y) * 0.14 * (1 + beat)),
    ];
    const wing = path('0.84,0.02 0.8,0.2 0.55,0.5 0.2,0.88 -0.15,1 -0.15,1 -0.12,0.6 -0.35,0.25 -0.55,0.18 -0.55,0.02');
    const rune = (side: number) =>
      [path('0.42,0.28 0.2,0.36 0.34,0.5 0.1,0.56 0.05,0.8'), path('0.1,0.22 -0.15,0.26 0.05,0.42')].map((points) => {
        // Each point is doubled, which turns the brush's soft curve into straight strokes with
        // hard corners.
        const stroke = points.flatMap(([x, y]) => [at(x, side * y), at(x, side * y)]);
        // A wide faint line beneath a narrow solid one makes the stroke seem to shine.
        return [pen.line(stroke, marks, 9, 0.25), pen.line(stroke, marks, 3)];
      });
    // They shrink towards the wing tip, from a radius of 3.8 at 0.25 across to 2.65 at 0.7.
    const freckles = (side: number) =>
      path('0.4,0.3 0.15,0.28 -0.12,0.25 0.28,0.5 0.04,0.48 0.1,0.7').map(([x, y]) =>
        pen.dot(at(x, side * y), 4.4 - 2.5 * y, marks),
      );
    // The tail is painted first, so that the body covers its root. It points along −x and is
    // straight at beat 0, in the middle of the stroke.
    return [
      pen.part(
        tentacle(at(-0.4, 0), width * 0.33, width * 0.06, (share) => PI + beat * 0.6 * sin(share * 5)).outline,
        skin,
      ),
      both((side) =>
        pen.part([at(0.7, side * 0.06), at(1.02, side * 0.08), at(0.98, side * 0.2), at(0.65, side * 0.24)], marks),
      ),
      pen.body(
        mirrored(wing.map(([x, y]) => at(x, y))),
        skin,
        width * 0.06,
        pen.patch(oval(width * 0.1, 0, width * 0.3, height * 0.08), '#FFFFFF', 0.18),
        both(hasRunes ? rune : freckles),
      ),
      hasRunes && [pen.dot(at(0.2, 0), 26, glow(marks)), pen.part(oval(width * 0.1, 0, 12, 8), '#FFFFFF')],
      both((side) => pen.eye(at(0.64, side * 0.15), 3 + width / 70)),
    ];
  });
}

/**
 * The arms trail straight back at beat −1, apart from their ripple, and spread at beat 1, the
 * outermost pair by 0.6 radians. The outer arms are the shorter ones, 54 units against 68. The
 * fins narrow as the mantle fills, so the two move against each other.
 */
const squid = rower('#7A1C4A', (pen, beat) => [
  [0.2, 0.6, 1].map((out) =>
    both((side) =>
      pen.part(
        tentacle(
          [-16, side * out * 9],
          72 - out * 18,
          9,
          (share) => PI - side * (out * 0.3 * (1 + beat) + 0.5 * share * sin(share * 5 - beat * 1.6)),
        ).outline,
        '#FF9CC2',
      ),
    ),
  ),
  pen.part(mirrored(path(`87,0 68,14 50,${33 - 5 * beat} 40,10`)), '#FFC2DA'),
  pen.body(oval(-12, 0, 15, 15), '#FF85B3', 5),
  pen.body(
    mirrored(path(`82,0 60,11 30,${19 + 3 * beat} 0,${18 + 2 * beat} -4,8`)),
    '#FF85B3',
    7,
    [10, 24, 38, 52].map((x) => both((side) => pen.dot([x, side * (10 - x / 9)], 3.4 - x / 40, '#FFF0F6'))),
  ),
  both((side) => pen.eye([-13, side * 12], 6)),
]);

const jellyfish = rower('#6A3FB8', (pen, beat) => {
  // The bell pulses between long and narrow and short and wide. At beat −1 its rim is at 7 and its
  // half width 39; at beat 1 they are 21 and 57, while the crown sinks by 8 in all.
  const [rim, wide] = [14 + 7 * beat, 48 + 9 * beat];
  // Hangs from just inside the rim, so it follows the pulse. `lag` shifts the ripple, to keep
  // neighbours from waving in step.
  const trail = (y: number, length: number, thickness: number, lag: number) =>
    tentacle(
      [rim + 6, y],
      length,
      thickness,
      (share) => PI - (y / 170) * (1 + beat) + 0.55 * sin(share * 8 + lag - beat * 1.7),
    );
  // Runs from the edge of the rim to its middle, with every other point 13 units lower, which
  // makes the scalloped hem. It follows on from [48, wide] in the half outline.
  const frill = shares(8).flatMap((t, i): XY[] => [[rim - (i % 2 ? 0 : 13), wide * (1 - t)]]);
  // The four threads have no thickness, and only their middle line is used. Of the three broad
  // arms the central one comes last and lies on top. The bell is faded as one group, so its own
  // layers don't shine through each other.
  return [
    pen.dot([34, 0], 62, glow('#F3D9FF'), 0.5),
    [-0.8, -0.5, 0.5, 0.8].map((y) => pen.line(trail(y * wide, 82, 0, y * 4).middle, '#F6E3FF', 2, 0.9)),
    [-16, 16, 0].map((y) => pen.part(trail(y, 106, 15, y / 9).outline, '#FFB8EC', 0.85)),
    place(
      { alpha: 0.9 },
      pen.body(
        mirrored([[86 - 4 * beat, 6], [78, wide * 0.6], [48, wide], ...frill]),
        '#D9B3FF',
        12,
        count(4).map((i) =>
          pen.patch(oval(50 + 11 * cos((i + 0.5) * (PI / 2)), 14 * sin((i + 0.5) * (PI / 2)), 7, 9), '#FF8FDC'),
        ),
        pen.line(path('62,-28 84,0 62,28'), '#FFFFFF', 4, 0.7),
      ),
    ),
  ];
});

/** A pincer along +x, open by `gape` degrees. */
const claw = (pen: Brush, root: XY, degrees: number, size: number, gape: number, side: number, fill: string) => {
  // The shapes are drawn about one unit long, with the joint at 0, so `size` is roughly the length
  // of the claw.
  const sized = (points: XY[]) => points.map(([x, y]): XY => [x * size, y * size]);
  // The upper finger turns away by `gape` about the same root as the palm, and the palm, painted
  // after it, covers the hinge. Both callers keep `gape` above zero: the crab from 2 to 30, the
  // lobster from 3 to 25.
  return [
    pen.part(hinged(root, degrees - gape, sized(path('0.3,-0.2 0.75,-0.36 1,-0.02 1,-0.02 0.45,0.05')), side), fill),
    pen.body(
      hinged(
        root,
        degrees,
        sized(path('-0.05,0 0.1,-0.32 0.55,-0.22 0.55,0.08 1.08,0.04 1.08,0.04 0.8,0.42 0.2,0.38')),
        side,
      ),
      fill,
      4,
    ),
  ];
};

/** Drawn facing +x like the rest, and then stood up. */
const crab = rower('#7A1A12', (pen, beat) =>
  place(
    { turn: -90 },
    both((side) => [
      count(4).map((i) =>
        pen.limb(
          hinged(
            [2 - i * 7, 30],
            82 + i * 17 + (i % 2 ? 11 : -11) * beat * side,
            path(`0,0 30,-8 30,-8 ${50 - i * 3},8`),
            side,
          ),
          '#FF8A4D',
          5,
        ),
      ),
      pen.limb(path('6,28 10,52 18,52', side), '#F4552E', 8),
      claw(pen, [14, 52], -22 + 9 * beat * side, 36, 16 + 14 * beat, side, '#F4552E'),
      pen.limb(path('16,11 30,13', side), '#F4552E', 4),
    ]),
    pen.body(
      mirrored(path('24,6 22,32 4,46 -22,32 -32,8')),
      '#F4552E',
      10,
      pen.patch(oval(2, 0, 12, 24), '#FFFFFF', 0.16),
      both((side) => [pen.dot([-8, side * 22], 3.4, '#FFD2A8'), pen.dot([-16, side * 11], 2.6, '#FFD2A8')]),
      pen.line(path('13,-9 4,0 13,9'), '#7A1A12', 2),
    ),
    both((side) => pen.eye([32, side * 13], 6.5)),
  ),
);

const lobster = rower('#5E1022', (pen, beat) => {
  // Where segment `i` of the tail sits. The gaps breathe between 11.7 and 14.3 units, so the last
  // segment moves by about 10, and the fan hangs on it by the same function.
  const tail = (i: number) => -14 - i * (13 + 1.3 * beat);
  // Overlap comes from the order. The fan goes from its outer blades to the central one, and the
  // segments from last to first, so each lies over the one behind it and the shell over them all.
  return [
    both((side) => [
      count(4).map((i) =>
        pen.limb(
          hinged([24 - i * 9, 12], 85 + i * 14 + (i % 2 ? 14 : -14) * beat, path('0,0 18,-4 18,-4 31,6'), side),
          '#FF8672',
          3,
        ),
      ),
      pen.line(path(`56,4 104,6 ${96 + 5 * beat},62 30,${62 - 4 * beat}`, side), '#FFC9A8', 1.8),
      pen.limb(path('32,12 38,36 54,36', side), '#D92B3F', 8),
      claw(pen, [50, 36], -10 + 9 * beat, 46, 14 - 11 * beat, side, '#E63946'),
    ]),
    [-2, 2, -1, 1, 0].map((i) =>
      pen.part(hinged([tail(4), 0], 180 + i * (22 + 5 * beat), path('0,-4 26,-11 36,0 26,11 0,4')), '#FF8672'),
    ),
    [4, 3, 2, 1, 0].map((i) => pen.body(oval(tail(i), 0, 11, 18 - i * 1.5), '#E63946', 4)),
    pen.body(
      mirrored(path('68,0 52,12 26,23 -8,21 -12,6')),
      '#D92B3F',
      8,
      pen.line(path('44,0 0,0'), '#FFFFFF', 9, 0.2),
      pen.line(path('30,-22 16,0 30,22'), '#5E1022', 1.5),
    ),
    both((side) => pen.eye([52, side * 10], 4.6)),
  ];
});

/**
 * Drawn with the head along +x and then stood up. The eyes get a half turn because `eye` shifts
 * its pupils along +x, which here would be towards the crown. The arms are painted from the outer
 * pair to the inner, and the head covers their roots.
 */
const octopus = rower('#4E1247', (pen, beat) =>
  place(
    { turn: -90 },
    [3, 2, 1, 0].map((i) =>
      both((side) => {
        // The sign changes from arm to arm and from side to side, so neighbours curl against each
        // other.
        const curl = beat * (i % 2 ? 1 : -1) * side;
        // The power 3.5 saves the curl for the end: halfway along, that term has turned the arm by
        // about 0.4 radians, at the tip by 2.6 to 6.6.
        const arm = tentacle(
          [-12, side * (12 + i * 13)],
          205 - i * 6,
          44,
          (share) =>
            PI - side * (i * 0.4 + 0.42 * sin(share * 6 + curl * 0.9) * share + (4.6 + 2 * curl) * share ** 3.5),
        );
        // Twelve suckers along the middle line, shrinking from 5.4 to 1.8 as the arm thins. The
        // points at the root and at the tip are left out.
        return [
          pen.body(arm.outline, i % 2 ? '#D9459B' : '#EE5FA8', 7),
          arm.middle.slice(4, 16).map((point, k) => pen.dot(point, 5.4 - k * 0.33, '#FFE0EE')),
        ];
      }),
    ),
    pen.body(
      mirrored(path(`${150 + 5 * beat},14 132,${70 - 3 * beat} 70,${88 - 4 * beat} 18,58 -14,72 -44,36 -44,8`)),
      '#EE5FA8',
      20,
      pen.patch(oval(100, -18, 26, 34), '#FFFFFF', 0.22),
      [
        [112, 34, 10],
        [86, 52, 7],
        [84, 24, 5],
        [74, -54, 7],
      ].map(([x, y, r]) => pen.dot([x, y], r, '#B52E86')),
    ),
    both((side) => [
      place({ x: 20, y: side * 31, turn: 180 }, pen.eye([0, 0], 18, '#FFF3B8')),
      pen.line(path('34,10 48,50', side), '#4E1247', 8),
    ]),
    pen.part(oval(-18, 0, 10 + 2 * beat, 12), '#FF9CC8'),
    pen.dot([-18, 0], 5, '#4E1247'),
  ),
);

const toad = rower('#7A3C08', (pen, beat) => {
  // The square hole is placed in plain units; that fits because a rower's brush leaves points
  // where they are.
  const coin = ([x, y]: XY, r: number) => [
    pen.part(oval(x, y, r), '#FFE98A'),
    pen.dot([x, y], r * 0.76, '#F5B324'),
    box({ x: x - r * 0.28, y: y - r * 0.28, w: r * 0.56, h: r * 0.56, fill: '#7A3C08' }),
  ];
  const foot = (root: XY, degrees: number, size: number, side: number) => {
    // The outer toes point about 38° to either side and are nearly as long as the middle one.
    const toes = hinged(
      root,
      degrees,
      [
        [size * 0.8, -size * 0.62],
        [size, 0],
        [size * 0.8, size * 0.62],
      ],
      side,
    );
    // `hinged` mirrors the toes together with their root, so the heel has to be mirrored here to
    // meet them.
    const heel: XY = [root[0], root[1] * side];
    // Doubling each toe draws the web out to a point there, while the heel, given once, stays
    // round.
    return [
      pen.part([heel, ...toes.flatMap((toe) => [toe, toe])], '#FF9A2E'),
      toes.map((toe) => [pen.limb([heel, toe], '#FFC93C', 6), pen.part(oval(...toe, 6), '#FFE98A')]),
    ];
  };
  // The joints for side 1. From beat −1 to 1 the ankle goes back from −84 to −124 and the wrist
  // forward from 62 to 94, so the toad stretches at both ends at once.
  const [knee, ankle, wrist]: XY[] = [
    [-34 - 26 * beat, 102 - 8 * beat],
    [-104 - 20 * beat, 78 - 10 * beat],
    [78 + 16 * beat, 90 - 4 * beat],
  ];
  // `foot` mirrors its root itself, but a limb takes points as they are and needs them put on
  // their side first.
  const on = ([x, y]: XY, side: number): XY => [x, y * side];
  // Shanks come before thighs, which cover the knees. The coin in the mouth comes before the body,
  // so its rear half disappears between the lips, and the coins on the back come after it.
  return [
    both((side) => [
      foot(ankle, 135 + 28 * beat, 38, side),
      pen.limb([on(knee, side), on(ankle, side)], '#F5B324', 20),
      pen.limb([[-68, side * 44], on(knee, side)], '#FFC93C', 35),
      foot(wrist, 30 - 18 * beat, 28, side),
      pen.limb([[44, side * 50], [44, side * 92], on(wrist, side)], '#FFC93C', 19),
    ]),
    coin([134, 0], 25),
    pen.body(
      mirrored(path(`134,10 120,52 72,68 30,${78 + 3 * beat} -40,${82 + 3 * beat} -100,50 -116,10`)),
      '#FFD23F',
      20,
      pen.patch(oval(0, 0, 92, 36), '#FFFFFF', 0.25),
      pen.line(path('96,-62 150,0 96,62'), '#D9472F', 5),
      pen.line(path('52,-80 30,0 52,80'), '#D9472F', 13),
      both((side) =>
        [
          [10, 52, 8],
          [-22, 58, 6],
          [-50, 48, 8],
          [-78, 30, 6],
        ].map(([x, y, r], i) => [
          pen.part(oval(x, side * y, r), i % 2 ? '#3DD6A0' : '#F0443A'),
          pen.dot([x + 2, side * y - 2], r * 0.3, '#FFFFFF'),
        ]),
      ),
    ),
    coin([-66, 0], 17),
    coin([-18, 0], 28),
    pen.part(oval(41, 0, 12), '#3DD6A0'),
    both((side) => [
      pen.body(oval(86, side * 42, 25), '#FFC93C', 6),
      pen.eye([90, side * 43], 16, '#FF6A4D'),
      pen.dot([119, side * 10], 2.6, '#7A3C08'),
    ]),
  ];
});

/**
 * Only the rays scale with the width and height of their species. The others are drawn in fixed
 * units, and a new width changes nothing but the thickness of their edges. A name that is also in
 * `FISHES` would win over it in `PLANS`.
 */
export const ROWERS: Record<string, Plan> = {
  wugui_red: turtle('#B5382A', '#F0784A', '#F5C98A', '#5A1A10'),
  wugui_green: turtle('#2F8A45', '#7DCB52', '#CDE88A', '#17452A'),
  YouYu: squid,
  fangfu: ray('#F08A3C', '#FFF1D0', '#6E2E0E', false),
  fufen: ray('#4636A8', '#7DFFF0', '#171048', true),
  pangxie: crab,
  longxia: lobster,
  shuimu: jellyfish,
  zhangyu: octopus,
  jinchan: toad,
};
