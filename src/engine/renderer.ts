/** Draws the running scene on a canvas, and nodes into pictures. */
import {
  autoDetectRenderer,
  CanvasSource,
  Container,
  canvasUtils,
  DefaultBatcher,
  GlProgram,
  Rectangle,
  type Renderer,
  Sprite,
  Texture,
  TexturePool,
  Ticker,
  unsafeEvalSupported,
} from 'pixi.js';
import { designSize, fitFrame, pixelsPerUnit, type Rect, visibleSize } from './app.ts';
import type { Frame } from './assets.ts';
import { Drawn, refreshDrawn } from './drawn.ts';
import { sweepBatches } from './emptySlots.ts';
import type { Node } from './node.ts';
import { uploads } from './pages.ts';
import { Change } from './place.ts';
import { comingScene, sceneRoot } from './scenes.ts';
import { uploadFor } from './uploads.ts';

/** More pixels than this to a design unit cost memory and show nothing more. */
const finestResolution = 3;
/** The shader tries a batch's textures for every pixel. With the usual 32, a frame costs software GL three times as much. */
const texturesPerBatch = 4;
/** Milliseconds of a frame. A scene that is on its way waits for its pages. */
const uploadTime = { usual: 2, betweenScenes: 40 };

const stage = new Container();
let renderer: Renderer;
let stale = true;

export async function startRenderer(kinds: ('webgl' | 'canvas')[], background: string) {
  // A strict content policy forbids the code that PixiJS writes for speed. This module has it do without.
  if (!unsafeEvalSupported()) await import('pixi.js/unsafe-eval');
  refineShader();
  // PixiJS would read pixels back to see whether it can, and guards against fingerprints hand out wrong ones.
  canvasUtils.tintMethod = canvasUtils.tintWithMultiply;
  // Without its extensions PixiJS brings no event system; touches are the engine's own.
  renderer = await autoDetectRenderer({ ...designSize, preference: kinds, background, skipExtensionImports: true });
  renderer.runners.contextChange.add({ contextChange: takeContext });
  takeContext();
  forgetOldTexts();
  // Its collectors get their turn with each frame that is drawn, and need no frame loop of their own.
  Ticker.system.autoStart = false;
  Ticker.system.stop();
  warmUp();
  return renderer.canvas;
}

/**
 * PixiJS asks for half the precision, and phones take it at its word, which leaves edges jagged. Only colours keep it, or
 * some phones work 40 % longer on each pixel.
 */
function refineShader() {
  GlProgram.defaultOptions.preferredFragmentPrecision = 'highp';
  // All batches share this program, and it is compiled when it is first used.
  const { glProgram } = new DefaultBatcher({ maxTextures: texturesPerBatch }).shader;
  Object.assign(glProgram, { fragment: glProgram.fragment?.replace('vec4 vColor', 'mediump vec4 vColor') });
}

function takeContext() {
  renderer.limits.maxBatchableTextures = texturesPerBatch;
  redraw();
}

/** PixiJS frees the texture of a text that has gone, but keeps its words as a key: every chat line, for good. */
function forgetOldTexts() {
  const texts = renderer.canvasText;
  const release = texts.decreaseReferenceCount.bind(texts);
  texts.decreaseReferenceCount = (key) => {
    release(key);
    if (!texts.getReferenceCount(key)) Reflect.deleteProperty(Reflect.get(texts, '_activeTextures'), key);
  };
}

/** Has the shaders compiled while the first pictures are still on their way. */
function warmUp() {
  const dot = new Sprite({ texture: Texture.WHITE, alpha: 0.01 });
  renderer.render(new Container({ children: [dot] }));
}

/** Has the next frame drawn even if no node has changed. */
export function redraw() {
  stale = true;
}

/** Fits canvas and scene to a frame of that many pixels of the page. */
export function resizeFrame(width: number, height: number, pixelRatio = 1) {
  fitFrame(width, height);
  renderer.resize(visibleSize.width, visibleSize.height, Math.min(pixelsPerUnit() * pixelRatio, finestResolution));
  redraw();
}

/** Draws a frame, unless it would be the same as the last. */
export function render() {
  const changed = refreshDrawn();
  if (uploads.size && uploadFor(renderer, comingScene() ? uploadTime.betweenScenes : uploadTime.usual)) redraw();
  const { outer } = Drawn.of(sceneRoot());
  if (outer && outer.parent !== stage) {
    stage.addChild(outer);
    sweepBatches();
    // It keeps the textures of all texts that have gone.
    TexturePool.clear();
  } else if (!changed && !stale) return;
  stale = false;
  stage.y = visibleSize.height;
  renderer.render(stage);
  Ticker.system.update();
}

/** A picture taken of nodes. Who asks for it destroys it. */
export interface Snapshot {
  readonly frame: Frame;
  /** As a `data:` address. */
  encode(type?: 'image/png' | 'image/jpeg', quality?: number): string;
  /** Frees the graphics memory. A sprite that still shows the frame comes to no harm. */
  destroy(): void;
}

/**
 * Draws a node, active or not, in its own space and without its ancestors; `scale` is pixels to a unit.
 * Pictures without pixels are left out, so load their sheets first.
 */
export function capture(node: Node, { x, y, width, height }: Rect = node.rect, scale = 1): Snapshot {
  refreshDrawn();
  if (uploadFor(renderer, Infinity)) redraw();
  // Drawing changes what PixiJS keeps about its target, so it gets objects of its own, and the scene new ones after.
  node.drawn?.erase();
  const drawn = Drawn.of(node);
  // WebGL reads back nothing unless the size is whole pixels, so the nodes are scaled and not the picture.
  const target = new Container({ children: [new Container({ children: drawn.unposed(), scale })] });
  const frame = new Rectangle(x * scale, (-y - height) * scale, Math.round(width * scale), Math.round(height * scale));
  const canvas = renderer.extract.canvas({ target, frame, resolution: 1 }) as HTMLCanvasElement;
  drawn.erase();
  target.destroy({ children: true });
  node.parent?.drawn?.mark(Change.children);
  const source = new CanvasSource({
    resource: canvas,
    width: frame.width / scale,
    height: frame.height / scale,
    resolution: scale,
  });
  return {
    frame: new Texture({ source }),
    encode: (type = 'image/png', quality) => canvas.toDataURL(type, quality),
    destroy: () => source.unload(),
  };
}

/** Draws a rectangle of the world; unless given, all that is visible. */
export const captureScreen = (rect: Rect = { x: 0, y: 0, ...visibleSize }, scale = 1) =>
  capture(sceneRoot(), rect, scale);
