/** The twelve animals, from the chest up. Each is drawn around the middle of its face, and ends 82 below. */
import { material, palette } from '../../src/Public/kit/palette.ts';
import { ANIMALS } from '../../src/zodiac/logic/odds.ts';
import { box, disc, glow, icon, type Marks, mirrored, place, ramp, shape, text } from './pen.ts';

const { ink, ivory } = palette;
const [PINK, HORN] = ['#FFA3B1', '#FFE2A0'];

/**
 * Light and dark are the two ends of the fill's ramp, and edge is the outline.
 */
type Coat = [light: string, dark: string, edge: string];

const line = (d: string, stroke = ink, width = 2.6) => shape({ d, stroke, width });
const patch = (d: string, [light, dark, edge]: Coat) => shape({ d, fill: ramp(light, dark), stroke: edge, width: 2.6 });
/**
 * The edge is a larger disc underneath, so it must come first. It lies wholly outside the given
 * radius: a ball of 24 covers 26.4.
 */
const ball = (x: number, y: number, r: number, ry: number, [light, dark, edge]: Coat) => [
  disc({ x, y, r: r + 2.4, ry: ry + 2.4, fill: edge }),
  disc({ x, y, r, ry, fill: ramp(light, dark) }),
];
const nostrils = (x: number, y: number, fill: string) => mirrored(disc({ x, y, r: 2.6, ry: 3.6, fill }));
/**
 * Starts at y 13, inside the nose, whose lower end is at about 14.3 for a radius of 6. The nose is
 * therefore listed after it and hides the joint.
 */
const smile = line('M0 13 V17 M-9 18 Q-4 24 0 17 Q4 24 9 18');
const whiskers = mirrored(line('M26 13 L52 8 M26 18 L51 22', '#6F6272', 1.6));
const teeth = box({ x: -5, y: 20, w: 10, h: 9, r: 2.5, fill: '#FFFFFF' });
const nose = (fill: string, r = 6) => disc({ y: 10, r, ry: r * 0.72, fill });

const BONE: Coat = ['#FFF3CF', '#EDBE62', '#9A6420'];
const RED: Coat = ['#FF7059', '#D92F2F', palette.wine];
const WOOL: Coat = ['#FFFFFF', '#EEE6DA', '#A2917C'];
const MANE: Coat = ['#5B3A2E', '#3A2219', '#26140E'];

/**
 * The order in animal() decides what hides what: first behind, then the head and its cheeks, then
 * face, and the eyes over all of these.
 */
interface Beast {
  coat: Coat;
  /** Half the head's width and height. */
  head?: [number, number];
  /**
   * Shapes here may reach under the head, which covers their inner ends.
   */
  behind(coat: Coat): Marks;
  face(coat: Coat): Marks;
}

/**
 * The keys are the clip names in ANIMALS. The type takes any string, so a clip without an entry
 * here shows only when animal() takes the missing entry apart and throws.
 */
const BEASTS: Record<string, Beast> = {
  shu: {
    coat: ['#C5C6D6', '#9293AB', '#55566E'],
    head: [38, 34],
    behind: (coat) => mirrored(ball(37, -30, 24, 24, coat), disc({ x: 38, y: -30, r: 16, fill: PINK })),
    face: () => [disc({ y: 17, r: 20, ry: 14, fill: '#E4E4EE' }), teeth, smile, nose('#F0647E'), whiskers],
  },
  niu: {
    coat: ['#FFFFFF', '#E4DFDA', '#5E5450'],
    behind: () => mirrored(patch('M20 -32 Q46 -34 44 -62 Q64 -30 34 -16 Z', BONE), ball(52, -6, 15, 9, MANE)),
    face: () => [
      shape({ d: 'M-8 -37 Q20 -42 34 -22 Q14 -12 4 -20 Q-10 -24 -8 -37 Z', fill: '#4A403D' }),
      ball(0, 22, 29, 16, ['#FFC6C4', '#F79A9F', '#B5666B']),
      nostrils(11, 19, '#A94C58'),
      line('M-7 30 Q0 34 7 30', '#A94C58'),
    ],
  },
  hu: {
    coat: ['#FFB23F', '#F57C1C', '#8F3F0B'],
    head: [46, 38],
    behind: (coat) => mirrored(ball(33, -32, 14, 14, coat), disc({ x: 33, y: -32, r: 8, fill: ivory })),
    face: () => [
      line('M-9 -32 H9 M-7 -25 H7 M-10 -18 H10 M0 -32 V-18', ink, 3.2),
      mirrored(shape({ d: 'M46 -8 L31 -2 L46 1 Z M45 9 L32 11 L42 18 Z', fill: ink })),
      mirrored(disc({ x: 10, y: 20, r: 15, ry: 13, fill: ivory })),
      smile,
      nose('#C9452E'),
    ],
  },
  tu: {
    coat: ['#FFFFFF', '#F3E6EE', '#A9879B'],
    head: [39, 34],
    // Each ear is drawn upright around its own middle and then turned and moved as a whole, so the
    // pink stays in line with the fur.
    behind: (coat) =>
      mirrored(place({ x: 19, y: -50, turn: 12 }, ball(0, 0, 12, 31, coat), disc({ r: 6, ry: 23, fill: PINK }))),
    // The box is one unit larger than the teeth on all sides and lies under them. Without this
    // rim, white teeth would be lost on the white coat.
    face: () => [
      box({ x: -6, y: 19, w: 12, h: 11, r: 3, fill: '#A9879B' }),
      teeth,
      smile,
      nose('#F0647E', 5),
      whiskers,
    ],
  },
  long: {
    coat: ['#5FD5F0', '#2394CF', '#0F4F7C'],
    // Each horn is the same line drawn twice, 12 wide in the dark colour and then 7.5 wide in the
    // light one, which leaves an edge of 2.25 on both sides.
    behind: () =>
      mirrored(
        patch('M30 -24 L60 -26 L48 -10 L66 0 L47 8 L58 26 L30 24 Z', RED),
        [BONE[2], HORN].map((stroke, i) => line('M17 -32 Q22 -54 34 -64 M23 -48 L40 -46', stroke, 12 - i * 4.5)),
      ),
    face: () => [
      patch('M-9 -35 L0 -50 L9 -35 L0 -24 Z', RED),
      ball(0, 20, 27, 15, ['#D7F8FF', '#9BDDF2', '#0F4F7C']),
      nostrils(9, 14, '#0F4F7C'),
      mirrored(shape({ d: 'M9 26 L13 35 L17 24 Z', fill: '#FFFFFF', stroke: '#0F4F7C', width: 1.4 })),
      line('M-19 23 Q0 30 19 23', '#0F4F7C'),
      mirrored(line('M26 17 Q44 14 46 30 Q48 42 60 38', palette.gold, 3.4)),
    ],
  },
  she: {
    coat: ['#C6EE58', '#55B82F', '#1F5A18'],
    head: [37, 29],
    // The square of i draws the spots inwards as the hood narrows: x is 45, 43 and 37 from top to
    // bottom.
    behind: () =>
      mirrored(
        patch('M0 -42 Q58 -44 54 0 Q50 30 14 46 H0', ['#2FA56A', '#136B48', '#0B3F2C']),
        [-16, 2, 19].map((y, i) => disc({ x: 45 - i * i * 2, y, r: 4, fill: palette.gold })),
      ),
    face: () => [
      shape({ d: 'M0 -27 L7 -19 L0 -11 L-7 -19 Z', fill: '#2A8A3C' }),
      line('M0 19 V31 M0 31 L-6 38 M0 31 L6 38', '#E8334A', 4),
      nostrils(5, 8, '#1F5A18'),
      line('M-17 14 Q0 24 17 14', '#1F5A18'),
    ],
  },
  ma: {
    coat: ['#D98F4E', '#A95F2A', '#5B2E12'],
    head: [34, 39],
    behind: (coat) => [
      patch('M-8 -46 Q52 -46 50 36 L38 26 L36 44 L16 20 Z', MANE),
      mirrored(patch('M14 -36 Q20 -58 32 -62 Q38 -42 30 -24 Z', coat)),
    ],
    face: () => [
      shape({ d: 'M-5 -24 H5 L8 14 H-8 Z', fill: ivory }),
      patch('M-18 -36 Q0 -58 18 -36 Q12 -22 2 -18 L0 -28 Q-10 -20 -18 -36 Z', MANE),
      ball(0, 25, 26, 16, ['#F9DDB8', '#E5B683', '#5B2E12']),
      nostrils(10, 21, '#5B2E12'),
      line('M-8 32 Q0 36 8 32', '#5B2E12'),
    ],
  },
  yang: {
    coat: ['#FFEBD2', '#F5CDA4', '#9A7350'],
    head: [33, 33],
    // The turns go round the middle of the face, so the nine tufts form a ring at a distance of
    // 35. They reach out to 49 before their edge, 16 beyond the head's half width of 33. The ring
    // stays open at the bottom, between 145 and -145, and the horns come later to lie on the wool.
    behind: () => [
      [-70, -35, 0, 35, 70, 110, -110, 145, -145].map((turn) => place({ turn }, ball(0, -35, 14, 14, WOOL))),
      mirrored(ball(45, -17, 17, 18, BONE), line('M34 -28 Q58 -32 55 -13 Q50 -3 42 -11 Q40 -19 48 -18', BONE[2])),
    ],
    face: () => [
      [-16, 16, 0].map((x) => ball(x, x ? -29 : -31, 11, 10, WOOL)),
      patch('M-7 31 Q0 50 7 31 Z', WOOL),
      smile,
      nose('#D9707A', 5),
    ],
  },
  hou: {
    coat: ['#B9713A', '#85471F', '#4A240D'],
    behind: (coat) => mirrored(ball(47, 2, 15, 15, coat), disc({ x: 49, y: 2, r: 9, fill: '#FFCFA6' })),
    face: () => [
      mirrored(disc({ x: 14, y: -5, r: 18, fill: '#FFDDBA' })),
      disc({ y: 16, r: 30, ry: 19, fill: '#FFDDBA' }),
      nostrils(4, 9, '#85471F'),
      shape({ d: 'M-13 18 H13 Q11 30 0 30 Q-11 30 -13 18 Z', fill: '#B8323A' }),
      ['#9A6420', palette.gold].map((stroke, i) =>
        mirrored(line('M37 -20 Q22 -30 7 -27 Q1 -30 5 -36 Q10 -38 11 -34', stroke, 8 - i * 3.4)),
      ),
    ],
  },
  ji: {
    coat: ['#FFF08A', '#FFC22E', '#A86410'],
    head: [39, 37],
    // The tail feathers share a foot at y 40 and fan out at 42, 59 and 76 degrees. In the comb the
    // upright lobe is last in the list, so it lies over the two that lean.
    behind: () => [
      mirrored(
        ['#1E8DB8', '#22907A', '#D9472F'].map((fill, i) =>
          place({ y: 40, turn: 42 + i * 17 }, disc({ y: -44, r: 10, ry: 30, fill })),
        ),
      ),
      [-32, 32, 0].map((turn) => place({ y: -22, turn }, ball(0, -26, 11, 17, RED))),
    ],
    face: () => [
      mirrored(ball(5, 29, 5.5, 9, RED)),
      patch('M-13 11 Q0 -1 13 11 L0 26 Z', ['#FFA93A', '#F2701B', '#9A3F0B']),
      line('M-11 12 Q0 16 11 12', '#9A3F0B', 2),
    ],
  },
  gou: {
    coat: ['#F7CE8E', '#E0A058', '#7A4718'],
    head: [43, 38],
    // Nothing stands out behind this head. The ears hang over its sides, so they are the last
    // marks of the face instead.
    behind: () => false,
    face: () => [
      shape({ d: 'M-4 -36 H4 L12 10 H-12 Z', fill: ivory }),
      disc({ y: 19, r: 23, ry: 17, fill: ivory }),
      patch('M-6 21 H6 V30 Q0 39 -6 30 Z', ['#FF8C9C', '#F0647E', '#B5364E']),
      smile,
      nose(ink, 8),
      mirrored(patch('M26 -35 Q54 -38 61 4 Q60 24 46 18 Q34 0 26 -35 Z', ['#9A5A2A', '#6B3814', '#4A240D'])),
    ],
  },
  zhu: {
    coat: ['#FFC9D2', '#FB93A9', '#B04A66'],
    head: [48, 39],
    behind: (coat) =>
      mirrored(
        patch('M20 -36 Q40 -58 56 -46 Q56 -26 42 -16 Z', coat),
        shape({ d: 'M32 -34 L49 -42 L43 -25 Z', fill: '#F0708E' }),
      ),
    face: () => [
      ball(0, 13, 16, 11.5, ['#FF9FB4', '#F0708E', '#B04A66']),
      nostrils(6, 13, '#8E2F4B'),
      line('M-9 30 Q0 36 9 30', '#8E2F4B'),
    ],
  },
};

/**
 * Not mirrored, because the glint sits to the right in both eyes, as from one light.
 */
const openEyes = [-16, 16].map((x) => [
  disc({ x, y: -5, r: 5.6, ry: 7, fill: '#2A1A14' }),
  disc({ x: x + 1.8, y: -7.6, r: 2.3, fill: '#FFFFFF' }),
]);
const squeezedEyes = mirrored(line('M23 -11 L11 -5 L23 1', '#2A1A14', 4));

/** By rank: the dearer, the larger and the better dressed. */
const DRESS = [
  { scale: 0.86, robe: material.ivory },
  { scale: 0.93, robe: material.sea },
  { scale: 1, robe: material.plum },
  { scale: 1.08, robe: material.lacquer, isRoyal: true },
];

export const star = (r: number, fill: string, stroke: string) => {
  // Corners go round in steps of 36 degrees from the top, the odd ones at half the radius. For r
  // 11, corner 0 is 0,-11 and corner 5 is 5.5 straight below the middle. Each pair turns into text
  // with a comma between its numbers, as the path needs.
  const corner = (i: number) => [Math.sin, Math.cos].map((f) => -f((i * Math.PI) / 5) * r * (i % 2 ? 0.5 : 1));
  return shape({ d: `M${Array.from({ length: 10 }, (_, i) => corner(i)).join(' L')} Z`, fill, stroke });
};

/** With its multiple on its chest. */
export function animal(number: number, isHit = false) {
  const { clip, rank, multiple } = ANIMALS[number];
  // An animal without a head of its own gets this middling size.
  const { coat, head = [42, 37], behind, face } = BEASTS[clip];
  const { scale, robe, isRoyal } = DRESS[rank];
  const tag = rank > 1 ? material.gold : material.ivory;
  // Listed from back to front, so moving an entry changes what it covers. The paws come after the
  // tag and overlap its ends. At rank 0 the chest keeps the animal's own coat. A hit shuts the
  // eyes, tilts a crown, lifts the paws from 58 to 44 and adds two stars.
  const figure = [
    isRoyal && disc({ y: 0, r: 80, fill: glow('#FFF27A') }),
    isRoyal && mirrored(patch('M26 26 Q54 44 54 78 H20 Z', ['#FFE27A', '#F2A81F', palette.amber])),
    patch('M-24 24 Q-42 44 -41 81 H41 Q42 44 24 24 Z', rank ? [robe.light, robe.face, robe.base] : coat),
    behind(coat),
    ball(0, 0, ...head, coat),
    mirrored(disc({ x: head[0] - 13, y: 10, r: 7, ry: 4.5, fill: '#FF6F7F', alpha: 0.4 })),
    face(coat),
    isHit ? squeezedEyes : openEyes,
    isRoyal && icon({ y: -54, size: 52, name: 'crown', turn: isHit ? 22 : 0 }),
    box({ x: -25, y: 43, w: 50, h: 25, r: 12.5, fill: tag.base }),
    box({ x: -23.5, y: 44, w: 47, h: 21.5, r: 11, fill: tag.face }),
    text({ y: 54.5, size: 19, weight: 900, fill: tag.ink, words: `×${multiple}` }),
    mirrored(ball(35, isHit ? 44 : 58, 9, 8.5, coat)),
    isHit && [-44, 46].map((x) => place({ x, y: -42 + x / 8, turn: x }, star(11, palette.gold, palette.amber))),
  ];
  // Scaling alone would move the lower end, so the shift makes up for it: at 0.86 the end comes to
  // 70.52, and 11.48 more brings it back to 82.
  return place({ y: 82 * (1 - scale), scale }, figure);
}
