/** Which fish a bullet touches. Only those in its own cell of the tree are tried; what it misses, it meets later. */
import { GameData } from './GameData311.ts';
import { FishType, MAX_ADD_NODE, type Point, type Size } from './GameDefine311.ts';
import { QuadTree } from './QuadTree.ts';
import { DEGREES } from './shots.ts';
import { SPECIES } from './species.ts';

export interface Target extends Point {
  readonly fishType: number;
  readonly bCaught: boolean;
  /** Degrees counter-clockwise. */
  readonly facing: number;
}

/** A fish's middle or one of its anchors; or, without a fish, a bullet, which only helps to split cells. */
interface Mark<Fish> extends Point {
  fish?: Fish;
}

/** Their anchors bring them into more cells, but only the middle can be hit. */
const isRound = (type: number) => type === FishType.FT_BLOOD_ZHANGYU || type === FishType.FT_BOSS_JINCHAN;

function touches(fish: Target, bullet: Point) {
  const { anchorX, scale } = SPECIES[fish.fishType - 1];
  const radius = GameData.allFishCollideRadius[fish.fishType - 1];
  const reach = isRound(fish.fishType) ? 0 : anchorX * scale;
  for (let side = reach ? -1 : 1; side <= 1; side++) {
    const x = fish.x + side * reach * Math.cos(fish.facing / DEGREES) - bullet.x;
    const y = fish.y + side * reach * Math.sin(fish.facing / DEGREES) - bullet.y;
    if (x * x + y * y < radius * radius) return true;
  }
  return false;
}

export class HitTest<Fish extends Target> {
  private readonly tree: QuadTree<Mark<Fish>>;
  private readonly marks: Mark<Fish>[] = [];
  private used = 0;

  constructor({ width, height }: Size) {
    this.tree = new QuadTree({ x: -width / 2, y: -height / 2, width, height }, true);
  }

  /** Before each pass. */
  fill(fishes: readonly Fish[], bullets: readonly Point[]) {
    this.tree.clear();
    this.used = 0;
    for (let i = 0; i < fishes.length; i++) this.mark(fishes[i].x, fishes[i].y, fishes[i]);
    for (let i = 0; i < bullets.length; i++) this.mark(bullets[i].x, bullets[i].y, undefined);
    const last = this.used + MAX_ADD_NODE;
    for (let i = 0; i < fishes.length; i++) {
      const { anchorX, anchorY, scale } = SPECIES[fishes[i].fishType - 1];
      if (anchorX && this.used < last) this.markPair(fishes[i], anchorX * scale, 0);
      if (anchorY && this.used < last) this.markPair(fishes[i], anchorY * scale, 90);
    }
  }

  fishAt(bullet: Point) {
    const near = this.tree.retrieve(bullet);
    for (let i = 0; i < near.length; i++) {
      const { fish } = near[i];
      if (fish && !fish.bCaught && touches(fish, bullet)) return fish;
    }
    return undefined;
  }

  private markPair(fish: Fish, reach: number, turn: number) {
    const x = reach * Math.cos((fish.facing + turn) / DEGREES);
    const y = reach * Math.sin((fish.facing + turn) / DEGREES);
    this.mark(fish.x - x, fish.y - y, fish);
    this.mark(fish.x + x, fish.y + y, fish);
  }

  private mark(x: number, y: number, fish: Fish | undefined) {
    this.marks[this.used] ??= { x, y, fish };
    const mark = this.marks[this.used++];
    mark.x = x;
    mark.y = y;
    mark.fish = fish;
    this.tree.insert(mark);
  }
}
