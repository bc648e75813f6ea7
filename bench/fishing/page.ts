/** A full sea on the real table, fed with messages, and plain PixiJS moving as many sprites of the same pictures. */
import { autoDetectRenderer, Container, Sprite as PixiSprite } from 'pixi.js';
import { configOf, SECOND_CONFIG } from '../../localserver/games/fishing/odds.ts';
import { HEAD_SIZE, type WireRecord } from '../../src/base/codec/index.ts';
import { GS_PLAYING } from '../../src/base/messages/frame/GlobalFrame.ts';
import { loadFonts, loadSheets, Sprite } from '../../src/engine/index.ts';
import { uploads } from '../../src/engine/pages.ts';
import { render, resizeFrame, startRenderer } from '../../src/engine/renderer.ts';
import { replaceScene, sceneRoot } from '../../src/engine/scenes.ts';
import { step } from '../../src/engine/steps.ts';
import { GameScene311 } from '../../src/fishing/GameScene311.ts';
import { MAX_COIN, MAX_FISH } from '../../src/fishing/logic/GameDefine311.ts';
import * as M from '../../src/fishing/logic/GameMessage311.ts';
import { LATE_SHEETS, SPECIES } from '../../src/fishing/logic/species.ts';
import { strokeOf } from '../../src/fishing/strokes.ts';
import { build, sheets } from '../../src/scenes/GameScene311.ts';
import { awaitDrawing } from '../awaitDrawing.ts';
import { timed } from '../figure.ts';

// Few pixels, so that drawing in software does not hold the scripts up.
const [width, height, resolution] = [1138, 640, 0.25];
const [surface] = await Promise.all([startRenderer(['webgl'], '#000000'), loadFonts()]);
await loadSheets(sheets);
resizeFrame(width, height, resolution);
const plain = await autoDetectRenderer({ width, height, resolution, skipExtensionImports: true });
plain.limits.maxBatchableTextures = 4;

const tree = build();
replaceScene('Sea', () => tree);
const table = tree.need(GameScene311);
const packet = new DataView(new ArrayBuffer(512));

function hear(sub: number, message: WireRecord) {
  message.writeTo(packet, HEAD_SIZE);
  table.on_game_message(sub, packet, message.fieldSize);
}

function arrive() {
  table.on_game_scene_message(GS_PLAYING);
  hear(M.SUB_S_BASEPOINT, new M.CMD_S_BasePoint({ wBasePoint: 1 }));
  hear(M.SUB_S_GAME_CONFIG, configOf(100));
  hear(M.SUB_S_GAME_CONFIG_2, SECOND_CONFIG);
  hear(M.SUB_S_STAGE_INFO, new M.CMD_S_StageInfo({ stage_id: 1, need_fish_num: 80 }));
  for (const [chair_id, cannon] of table.cannons.entries()) {
    cannon.node.active = table.heads.seats[chair_id].panelInfo.active = true;
    hear(M.SUB_S_BULLET_INFO, new M.CMD_S_BulletInfo({ chair_id, bulletLevel: chair_id + 3 }));
  }
}

let [lastId, shots] = [0, 0];
/** While there is one, all fish that come are fresh ones of this type. */
let onlyType: number | undefined;

/** Fills every pool's last place, which takes many times the messages of a real table. */
function feed() {
  const { sea, cannons } = table;
  while (sea.keepFishes.length < MAX_FISH) {
    const id = ++lastId;
    const path = {
      traceType: 1,
      nPointIndex: [(id * 7) % 65, (id * 11) % 49, (id * 17) % 49, (id * 23) % 65],
      nDirection: id % 2,
    };
    const [fishType, nRunTime] = onlyType ? [onlyType, 0] : [1 + (id % 36), id % 5];
    hear(M.SUB_S_FISH_INFO, new M.CMD_S_FishInfo({ ...path, nFishID: id, fishType, nRunTime, nbBoodPer: 60 }));
  }
  for (let chair_id = 0; chair_id < cannons.length; chair_id++) {
    if (!cannons[chair_id].bulletPool.length) continue;
    hear(M.SUB_S_SUB_SCORE, new M.CMD_S_Sub_Score({ chair_id, sub_score: 7 }));
    while (cannons[chair_id].bulletPool.length) {
      const angle = ((++shots * 37) % 160) - 80 + (chair_id > 1 ? 180 : 0);
      hear(M.SUB_S_USER_FIRE, new M.CMD_S_UserFire({ chair_id, bulletLevel: chair_id + 3, angle }));
    }
  }
  const prey =
    sea.keepCoins.length < MAX_COIN && sea.keepFishes.find(({ bCaught, fishType }) => !bCaught && fishType < 35);
  if (prey)
    hear(
      M.SUB_S_CATCH_FISH,
      new M.CMD_S_CatchFish({ chair_id: shots % 4, fish_id: prey.fishId, add_score: 1200, show_dead: 1 }),
    );
}

function ours() {
  feed();
  step();
  render();
}

/** A sprite for each that the table shows now. Creatures go through their poses, and all come and go as bullets do. */
function copyOfTable() {
  const shown = sceneRoot()
    .getComponentsBelow(Sprite)
    .filter(({ node, frame }) => frame && node.activeInTree);
  const things = shown.map(({ frame, node }) => ({
    sprite: new PixiSprite({ texture: frame ?? undefined, anchor: 0.5, ...node.toWorld() }),
    poses: SPECIES.map(strokeOf).find(({ frames }) => frames.includes(frame))?.frames,
  }));
  const stage = new Container({ children: things.map(({ sprite }) => sprite) });
  let frame = 0;
  return () => {
    frame += 1;
    for (let i = 0; i < things.length; i++) {
      const { sprite, poses } = things[i];
      sprite.position.set((sprite.x + 1.5) % width, (sprite.y + 0.5) % height);
      sprite.rotation += 0.01;
      sprite.visible = (frame + i) % 30 > 0;
      if (poses) sprite.texture = poses[((frame + i) >> 2) % poses.length] ?? sprite.texture;
    }
    plain.render(stage);
  };
}

const sides = { ours, bare: () => {} };
const nextFrame = () => new Promise(requestAnimationFrame);

const fishBench = {
  /**
   * The empty table first, as while a scene and its pages arrive. Then a full sea of the first species, until the scripts
   * are compiled, and the others one by one. Gives for each of those the worst of its first three frames.
   */
  async meetSpecies() {
    arrive();
    step();
    await loadSheets(LATE_SHEETS);
    for (let i = 0; i < 20 || uploads.size; i++) await nextFrame().then(render);
    onlyType = 1;
    await fishBench.race(90);
    const worst: number[] = [];
    for (onlyType = 2; onlyType <= SPECIES.length; onlyType++) {
      table.sea.keepFishes[0].stopFishDirection();
      worst.push(Math.max(...(await fishBench.race(3)).ours));
    }
    return worst;
  },

  async warmUp() {
    onlyType = undefined;
    table.sea.clear();
    await fishBench.race(400);
    sides.bare = copyOfTable();
    await fishBench.race(200);
  },

  async race(frames: number) {
    const taken = { ours: [] as number[], bare: [] as number[] };
    for (let i = 0; i < frames; i++) {
      await nextFrame();
      for (const side of i % 2 ? (['ours', 'bare'] as const) : (['bare', 'ours'] as const)) {
        awaitDrawing(surface, plain.canvas);
        taken[side].push(timed(sides[side]));
      }
    }
    return taken;
  },

  run(side: keyof typeof sides, frames: number) {
    for (let i = 0; i < frames; i++) sides[side]();
  },

  /** Without drawing but now and then, so that ten minutes take seconds. */
  fire(seconds: number) {
    for (let i = 0; i < seconds * 60; i++) {
      feed();
      step();
      if (i % 300 === 0) render();
    }
  },

  changeTables(count: number) {
    for (let i = 0; i < count; i++) {
      table.clearForNewTable();
      arrive();
      fishBench.fire(1);
    }
  },

  nodes: () => sceneRoot().subtree().length,
};

declare global {
  var seaBench: typeof fishBench;
}
globalThis.seaBench = fishBench;
