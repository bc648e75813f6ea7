/** Without a graphics card, filling in pixels is nearly all that a page costs. So they are filled in when somebody looks. */
declare global {
  /** Is there on a page that draws thriftily. */
  var drawScreen: (() => Promise<void>) | undefined;
}

/** Runs in the page. Every frame is still stepped and handed to WebGL, but for its strokes on the screen itself. */
export function thriftyDrawing() {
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
