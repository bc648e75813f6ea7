/** Brings pages onto the graphics card strip by strip: a whole one takes up to 50 ms, which no frame has to spare. */
import { ExtensionType, extensions, type GlTexture, glUploadImageResource, type Renderer } from 'pixi.js';
import { type PageSource, uploads } from './pages.ts';

/** Apple's browsers read the whole page back for each strip. */
const STRIP_PIXELS = 'GestureEvent' in globalThis ? Infinity : 128_000;

/** PixiJS calls it when it first meets a page, and at each of the page's updates. */
function upload(page: PageSource, texture: GlTexture, gl: WebGL2RenderingContext, version: number) {
  const { pixelWidth: width, pixelHeight: height, resource } = page;
  const { target, internalFormat, format, type } = texture;
  // WebGL 1 cannot take a part of a picture, and a page that PixiJS has dropped for a while is wanted back at once.
  if (version < 2 || !uploads.has(page)) return glUploadImageResource.upload(page, texture, gl, version);
  if (texture.width !== width) {
    gl.texImage2D(target, 0, internalFormat, width, height, 0, format, type, null);
    Object.assign(texture, { width, height });
    page.rowsLeft = height;
    return;
  }
  const rows = Math.min(page.rowsLeft, Math.ceil(STRIP_PIXELS / width));
  page.rowsLeft -= rows;
  gl.pixelStorei(gl.UNPACK_SKIP_ROWS, page.rowsLeft);
  gl.texSubImage2D(target, 0, 0, page.rowsLeft, width, rows, format, type, resource as ImageBitmap);
  gl.pixelStorei(gl.UNPACK_SKIP_ROWS, 0);
}

extensions.add({ extension: { type: ExtensionType.TextureUploaderWebGL, name: 'page' }, id: 'page', upload });

/** Goes on for about that long, first with the pages that are being shown. Says whether one of those has changed. */
export function uploadFor(renderer: Renderer, milliseconds: number) {
  const end = performance.now() + milliseconds;
  const shown = [...uploads].filter((page) => page.isPainted);
  for (const page of new Set([...shown, ...uploads])) {
    renderer.texture.initSource(page);
    while (page.rowsLeft && performance.now() < end) page.emit('update', page);
    if (page.rowsLeft) break;
    uploads.delete(page);
  }
  return shown.length > 0;
}
