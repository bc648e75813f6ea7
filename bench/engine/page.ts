/** Has the engine and plain PixiJS do the same work frame by frame in turn, and times their scripts. */
import { autoDetectRenderer, Container, Sprite as PixiSprite, Text, TextStyle } from 'pixi.js';
import * as engine from '../../src/engine/index.ts';
import { render, resizeFrame, startRenderer } from '../../src/engine/renderer.ts';
import { replaceScene, sceneIsDue } from '../../src/engine/scenes.ts';
import { step } from '../../src/engine/steps.ts';
import { awaitDrawing } from '../awaitDrawing.ts';
import { median, timed } from '../figure.ts';

const { act, Button, bind, Component, canvas, Label, node, sprite, text, times } = engine;

// Few pixels, so that drawing in software does not hold the scripts up.
const resolution = 0.25;
const [surface] = await Promise.all([startRenderer(['webgl'], '#000000'), engine.loadFonts()]);
resizeFrame(960, 640, resolution);
const plain = await autoDetectRenderer({ width: 960, height: 640, resolution, skipExtensionImports: true });
const picture = engine.capture(engine.solid('', { w: 16, h: 16 })).frame;
const style = new TextStyle({ fontFamily: 'Noto Sans SC', fontWeight: '500', fontSize: 24, fill: '#FFFFFF' });

const placeOf = (i: number) => ({ x: ((i * 37) % 900) - 450, y: ((i * 91) % 600) - 300 });
const sprites = (count: number) => times(count, (i) => sprite(`${i}`, { picture, ...placeOf(i) }));
const pixiSprites = (count: number) => times(count, (i) => new PixiSprite({ texture: picture, ...placeOf(i) }));

/** What a side shows, and what it does in each frame. */
type Side<Thing> = () => { things: Thing[]; update?: (frame: number) => void };

function sway(things: { x: number; y: number }[], count = things.length) {
  return (frame: number) => {
    const way = frame % 120 < 60 ? 1 : -1;
    for (let i = 0; i < count; i++) {
      things[i].x += way;
      things[i].y -= way;
    }
  };
}

function count(labels: { text: string }[]) {
  return (frame: number) => {
    for (let i = 0; i < labels.length; i++) labels[i].text = `${frame * 1000 + i}`;
  };
}

const swaying = <Thing extends { x: number; y: number }>(things: Thing[], moved?: number) => ({
  things,
  update: sway(things, moved),
});

const races = {
  moved: { ours: () => swaying(sprites(1000)), bare: () => swaying(pixiSprites(1000)) },
  // One of them moves, or the engine would not draw at all.
  still: { ours: () => swaying(sprites(3000), 1), bare: () => swaying(pixiSprites(3000), 1) },
  acting: {
    ours() {
      const things = sprites(1000);
      const toAndFro = act.forever(act.moveBy(1, { x: 60, y: -60 }), act.moveBy(1, { x: -60, y: 60 }));
      for (const thing of things) thing.run(toAndFro);
      return { things };
    },
    bare: () => swaying(pixiSprites(1000)),
  },
  labels: {
    ours() {
      const things = times(200, (i) => text(`${i}`, placeOf(i)));
      return { things, update: count(things.map((thing) => thing.need(Label))) };
    },
    bare() {
      const things = times(200, (i) => new Text({ style, anchor: 0.5, ...placeOf(i) }));
      const update = count(things);
      // Other texts than the engine's, or the second to draw would find them measured already.
      return { things, update: (frame) => update(frame + 500) };
    },
  },
} satisfies Record<string, { ours: Side<engine.Node>; bare: Side<Container> }>;

const nextFrame = () => new Promise(requestAnimationFrame);

/**
 * The medians of the rounds after the first third: milliseconds a frame, and the ratio of the two sides, round by round,
 * for what slows the machine for a while slows both. The clock is too coarse for single frames.
 */
async function race(name: keyof typeof races, rounds: number, framesEach: number) {
  const ours: ReturnType<Side<engine.Node>> = races[name].ours();
  const bare: ReturnType<Side<Container>> = races[name].bare();
  const stage = new Container({ children: bare.things, x: 480, y: 320 });
  let [ourFrame, bareFrame] = [100, 100];
  replaceScene(name, () => bind(canvas(ours.things), Component, { update: () => ours.update?.(ourFrame++) }));
  const sides = [() => [step(), render()], () => [bare.update?.(bareFrame++), plain.render(stage)]];
  const taken: number[][] = [[], []];
  for (let i = 0; i < rounds; i++) {
    await nextFrame();
    for (const side of i % 2 ? [0, 1] : [1, 0]) {
      awaitDrawing(surface, plain.canvas);
      taken[side].push(timed(() => times(framesEach, sides[side])) / framesEach);
    }
  }
  stage.destroy({ children: true });
  const ratios = taken[0].map((time, i) => time / taken[1][i]);
  const [oursMs, bareMs, ratio] = [...taken, ratios].map((all) => median(all.slice(rounds / 3)));
  return { ours: oursMs, bare: bareMs, ratio };
}

/** 600 nodes, all shown: a hundred buttons, each with three pictures and two labels. */
function crowdedScene() {
  const tile = (i: number) =>
    bind(
      node(`tile${i}`, { w: 80, h: 60, ...placeOf(i) }, [
        sprites(3),
        text('name', { text: `玩家${i}` }),
        text('gold', { text: i * 1234, y: -20 }),
      ]),
      Button,
    );
  return canvas(times(100, tile));
}

/** From one such scene to the next: the change itself, and the first frame after it. */
async function changeScenes(rounds: number) {
  engine.registerScenes({ Crowded: async () => ({ build: crowdedScene }) });
  const [change, firstFrame]: number[][] = [[], []];
  for (let i = 0; i < rounds; i++) {
    engine.loadScene('Crowded');
    while (!sceneIsDue()) await nextFrame();
    change.push(timed(step));
    firstFrame.push(timed(render));
  }
  return { change: median(change), firstFrame: median(firstFrame) };
}

declare global {
  var engineBench: { race: typeof race; changeScenes: typeof changeScenes };
}
globalThis.engineBench = { race, changeScenes };
