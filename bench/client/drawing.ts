/** How long a frame takes until its last pixel is there, and how long this machine fills as many for plain PixiJS. */
import { autoDetectRenderer, Container, MeshPlane, Texture } from 'pixi.js';
import { times } from '../../src/engine/index.ts';
import { redraw } from '../../src/engine/renderer.ts';
import { awaitDrawing } from '../awaitDrawing.ts';
import { timed } from '../figure.ts';

/** Eight cores fill the screen so often in a frame's time. */
const LAYERS = 9;

let isWatching = false;

/** With a shader of its own, for the engine has changed that of sprites. */
function layer(size: { width: number; height: number }) {
  const plane = new MeshPlane({ texture: Texture.WHITE, verticesX: 2, verticesY: 2, alpha: 0.5 });
  plane.setSize(size);
  plane.geometry.batchMode = 'no-batch';
  return plane;
}

const handles = {
  /** Until `stop`. Gives each frame's milliseconds: of script, of the drawing that is left then, and of plain PixiJS. */
  async watch() {
    isWatching = true;
    const size = { width: innerWidth, height: innerHeight };
    const plain = await autoDetectRenderer({ ...size, skipExtensionImports: true });
    const stage = new Container({ children: times(LAYERS, () => layer(size)) });
    const surfaces = [...document.querySelectorAll('canvas')];
    const frames: [script: number, drawing: number, bare: number][] = [];
    while (isWatching) {
      redraw();
      // The client has asked for that frame before.
      const script = scriptTimes.get(await new Promise(requestAnimationFrame)) ?? 0;
      const drawing = timed(() => awaitDrawing(...surfaces));
      frames.push([script, drawing, timed(() => [plain.render(stage), awaitDrawing(plain.canvas)])]);
    }
    plain.destroy();
    stage.destroy({ children: true });
    return frames;
  },
  stop() {
    isWatching = false;
  },
};

declare global {
  var drawingBench: typeof handles;
}
globalThis.drawingBench = handles;
