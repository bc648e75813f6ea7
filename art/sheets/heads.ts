/** The built-in faces, the frames around them and the plates of members. */
import { material, palette } from '../../src/Public/kit/palette.ts';
import { headFrame, type Theme, themes } from '../kit/dress.ts';
import { pandaHead } from '../kit/panda.ts';
import { box, disc, glow, icon, piece, ramp, shape, text } from '../kit/pen.ts';
import { emptySeat } from '../kit/people.ts';
import { centred, each, picture, type Sheet } from '../sheet.ts';

/** Odd numbers are for men, even ones for women. */
const faces =
  `man-light woman-light boy-light girl-light man-beard-light woman-red-hair-light old-man-light old-woman-light
  prince-light princess-light tiger-face rabbit-face panda cat-face lion fox dog-face hamster monkey-face pig-face`.split(
    /\s+/,
  );
/**
 * Pairs of colours for the gradient behind a face. There are five for twenty faces, so the choice
 * wraps round: faces 0, 5, 10 and 15 share the first pair.
 */
const walls = [
  ['#9FD8E8', '#DFF3F0'],
  ['#F9C4B4', '#FDEBD8'],
  ['#A9DEC4', '#F3EFCB'],
  ['#D6BDEA', '#FBE6EA'],
  ['#FFD98A', '#FFF3D4'],
];

/**
 * The index picks both the wall and the face. The panda is recognised by its name and drawn by
 * pandaHead instead of from an icon: it is index 12, so it stands on wall 12 % 5 = 2. Renaming it
 * in the list would send it to icon.
 */
const face = (i: number) =>
  picture(
    { w: 64, scale: 3, whole: true },
    box({ w: 64, h: 64, r: 14, fill: ramp(...walls[i % walls.length]) }),
    faces[i] === 'panda' ? pandaHead({ x: 32, y: 35, size: 52 }) : icon({ x: 32, y: 33, size: 55, name: faces[i] }),
  );

/**
 * Serves both frames and livelyFrames, which differ only in the folder their pictures go to.
 */
const frame = (theme: Theme) => picture({ w: 76, scale: 3 }, headFrame(theme));

/**
 * morenkuang and touxiangkuang_moren are two names for the same plain frame; both pictures are
 * made.
 */
const frames = {
  morenkuang: themes.plain,
  touxiangkuang_moren: themes.plain,
  touxiangkuang_yuehuiyuan: themes.month,
  touxiangkuang_nianhuiyuan1: themes.year,
  touxiangkuang_long: themes.dragon,
  touxiangkuang_2025: themes.snake,
  touxiangkuang_caishen: themes.wealth,
};
/**
 * These go to the dressAni folder, where the glint picture is kept too, so glint must not become a
 * key here.
 */
const livelyFrames = {
  mlzw: themes.charmKing,
  hhyy: themes.moon,
  mashangfacai: themes.richSoon,
  nianhuiyuan: themes.year5,
};
/**
 * Each key completes a name that begins with mingpai_, and the material is the look of the plate.
 */
const plates = { yuehuiyuandi: material.gold, nianhuiyuanhong1: material.lacquer, nianhuiyuandi: material.plum };

/**
 * Names count from 1 and are padded to two digits, so index 0 becomes user2_01 and index 19
 * becomes user2_20. man and woman reuse the faces at 0 and 1, so those two must stay at the head
 * of the list. A face inserted further down shifts the later ones by one and swaps their odd and
 * even numbers. The plates are 26 high in a picture of 30, and their slice leaves 24 across and 1
 * down to stretch.
 */
export default {
  ...Object.fromEntries(faces.map((_, i) => [`textures/lobby/userinfo/user2_${`${i + 1}`.padStart(2, '0')}`, face(i)])),
  'textures/lobby/man': face(0),
  'textures/lobby/woman': face(1),
  ...each('textures/lobby/userinfo/', frames, frame),
  ...each('textures/sprite_public/dressAni/', livelyFrames, frame),
  'textures/sprite_public/dressAni/glint': centred(
    { w: 24, scale: 3 },
    disc({ r: 11, fill: glow('#FFE9A8') }),
    shape({ d: 'M0 -12Q1.5 -1.5 12 0Q1.5 1.5 0 12Q-1.5 1.5 -12 0Q-1.5 -1.5 0 -12Z', fill: '#FFFFFF' }),
  ),
  ...each('textures/sprite_public/mingpai_', plates, (look) =>
    picture({ w: 48, h: 30, scale: 3, slice: [12, 13, 12, 16] }, piece({ w: 48, h: 26, r: 11, look, depth: 3 })),
  ),
  'textures/sprite_public/seat_sitdown': picture({ w: 76, scale: 3 }, emptySeat({ name: 'down' })),
  'textures/sprite_public/seat_invite': picture({ w: 76, scale: 3 }, emptySeat({})),
  'textures/sprite_public/offline': picture(
    { w: 64, whole: true },
    box({ w: 64, h: 64, r: 14, fill: material.stone.face }),
    icon({ x: 32, y: 22, size: 30, name: 'electric-plug', turn: 45 }),
    text({ x: 32, y: 48, size: 18, fill: palette.ink, words: '掉线' }),
  ),
} satisfies Sheet;
