/** Without a graphics card, filling in pixels is nearly all that a page costs. So they are filled in when somebody looks. */
declare global {
  /** Is there on a page that draws thriftily. */
  var drawScreen: (() => Promise<void>) | undefined;
}

/**
 * Runs in the page. It gets the frames of a slow device, in which the engine catches up its steps. Each is handed to
 * WebGL, but for its strokes on the screen itself.
 */
export function thriftyDrawing() {
  const FRAME_MS = 40;
  const waiting = new Map<number, FrameRequestCallback>();
  let requests = 0;
  globalThis.requestAnimationFrame = (callback) => {
    waiting.set(++requests, callback);
    return requests;
  };
  globalThis.cancelAnimationFrame = (request) => waiting.delete(request);
  setInterval(() => {
    for (const [request, callback] of [...waiting]) if (waiting.delete(request)) callback(performance.now());
  }, FRAME_MS);

  let onlookers = 0;
  const gl = WebGL2RenderingContext.prototype;
  for (const name of ['clear', 'drawArrays', 'drawElements'] as const) {
    const stroke = gl[name];
    gl[name] = function (this: WebGL2RenderingContext, ...args: unknown[]) {
      if (onlookers || this.getParameter(gl.FRAMEBUFFER_BINDING)) Reflect.apply(stroke, this, args);
    };
  }
  globalThis.drawScreen = async () => {
    onlookers++;
    globalThis.probe?.redraw();
    // The engine has asked for that frame before.
    await new Promise(requestAnimationFrame);
    onlookers--;
  };
}
