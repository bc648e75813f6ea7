/** The 36 species: their pictures, their sizes, and how they move. */

/** They come behind the table's first frame. */
export const LATE_SHEETS = ['swimmers', 'hunters'] as const;

export interface Species {
  clip: string;
  width: number;
  height: number;
  /** Half of this and the bullet's radius is the hit radius. */
  girth: number;
  /** While it swims. */
  scale: number;
  /** How far the anchors of the hit test lie from its middle, along it and across it; 0 for none. */
  anchorX: number;
  anchorY: number;
  /** It strokes with both sides at once, and does not beat a tail from side to side. */
  rows: boolean;
  /** Holds its poses but for the first, in which it glides until that sheet has come. */
  lateSheet?: (typeof LATE_SHEETS)[number];
}

const kind = (clip: string, width: number, height: number, girth: number, more?: Partial<Species>): Species => ({
  ...{ clip, width, height, girth, scale: 1, anchorX: 0, anchorY: 0, rows: false },
  ...more,
});

/** By type, less one. */
export const SPECIES: readonly Species[] = [
  kind('yingguangyu', 83, 33, 40, { scale: 0.8 }),
  kind('xiaohuangyu', 63, 41, 40, { scale: 0.8 }),
  kind('xiaohongyu', 62, 38, 40, { scale: 0.8 }),
  kind('xiaomifeng', 71, 44, 50, { scale: 0.8 }),
  kind('yingge', 83, 56, 60, { scale: 0.9 }),
  kind('xiaochouyu', 67, 39, 50),
  kind('xiaolanyu', 85, 53, 60),
  kind('nihongyu', 81, 41, 50),
  kind('niujiaoyu', 96, 62, 60),
  kind('shenxianyu', 118, 67, 70),
  kind('dieweiyu', 143, 75, 70),
  kind('hetun_blue', 68, 53, 60),
  kind('hetun', 68, 53, 60),
  kind('ankang', 107, 71, 65),
  kind('shiziyu', 102, 96, 75),
  kind('wugui_red', 114, 118, 90, { rows: true }),
  kind('wugui_green', 114, 118, 90, { rows: true }),
  kind('YouYu', 173, 67, 100, { rows: true }),
  kind('douyu', 135, 106, 90),
  kind('fangfu', 108, 163, 90, { rows: true }),
  kind('pangxie', 170, 102, 90, { rows: true, lateSheet: 'swimmers' }),
  kind('longxia', 207, 126, 120, { rows: true, lateSheet: 'swimmers' }),
  kind('fufen', 220, 198, 160, { rows: true, lateSheet: 'swimmers' }),
  kind('shuimu', 171, 123, 75, { scale: 1.3, rows: true, lateSheet: 'swimmers' }),
  kind('xiaoshayu', 215, 114, 108, { scale: 1.2, anchorX: 38, lateSheet: 'swimmers' }),
  kind('manyu', 261, 132, 125, { scale: 1.2, anchorX: 50, lateSheet: 'swimmers' }),
  kind('jinlongyu', 225, 96, 96, { scale: 1.25, anchorX: 50, lateSheet: 'swimmers' }),
  kind('juchishark', 367, 139, 135, { scale: 1.5, anchorX: 66, lateSheet: 'hunters' }),
  kind('hujing', 276, 163, 150, { scale: 1.4, anchorX: 38, lateSheet: 'hunters' }),
  kind('bigshark', 239, 110, 106, { scale: 1.25, anchorX: 50, lateSheet: 'hunters' }),
  kind('shuangjishark', 259, 138, 115, { scale: 1.35, anchorX: 50, lateSheet: 'hunters' }),
  kind('gold_shuangjishark', 258, 134, 150, { scale: 1.4, anchorX: 35, lateSheet: 'hunters' }),
  kind('zhangyu', 378, 374, 180, { anchorX: 60, anchorY: 80, rows: true }),
  kind('shark', 423, 279, 120, { anchorX: 125, anchorY: 75 }),
  kind('jinchan', 320, 247, 240, { anchorX: 110, anchorY: 90, rows: true }),
  kind('jinli', 218, 94, 90, { scale: 1.1, anchorX: 52 }),
];

/** Half a stroke is drawn. The other half is its mirror image or, for those that row, the way back. */
export const DRAWN_POSES = 6;

export const poseCount = ({ rows }: Species) => (rows ? 2 * DRAWN_POSES - 2 : 2 * DRAWN_POSES);
export const isMirrored = ({ rows }: Species, pose: number) => !rows && pose >= DRAWN_POSES;

export function pictureIndex(species: Species, pose: number) {
  if (pose < DRAWN_POSES) return pose;
  return species.rows ? poseCount(species) - pose : pose - DRAWN_POSES;
}

export const pictureOf = ({ clip }: Species, index = 0) => `creatures/${clip}/${index}`;
