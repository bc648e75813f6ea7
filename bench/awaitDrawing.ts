/** Drawing in software lags behind on a busy machine, and the script that runs next would be made to wait for it. */
export function awaitDrawing(...canvases: HTMLCanvasElement[]) {
  for (const canvas of canvases) {
    const gl = canvas.getContext('webgl2');
    gl?.readPixels(0, 0, 1, 1, gl.RGBA, gl.UNSIGNED_BYTE, new Uint8Array(4));
  }
}
