/** A page of pictures has its size from the start. Its pixels come when they are wanted, and can go again. */
import { type ImageLike, TextureSource } from 'pixi.js';

export type Pixels = ImageLike | ImageBitmap;

/** Pages that have come and are not yet wholly on the graphics card. Each frame gives them some time. */
export const uploads = new Set<PageSource>();

/** A bitmap holds its memory until it is closed. */
function release(pixels: Pixels | undefined) {
  if (pixels && 'close' in pixels) pixels.close();
}

export class PageSource extends TextureSource {
  declare resource: Pixels | undefined;
  override uploadMethodId = 'page';
  /** Of an upload that has begun. */
  rowsLeft = 0;
  /** Whether the running scene has drawn from it, or is about to. */
  isPainted = false;
  #fetch: () => Promise<Pixels>;
  #loading: Promise<void> | undefined;

  constructor([width, height]: [number, number], scale: number, fetch: () => Promise<Pixels>) {
    super({ width, height, autoGarbageCollect: true });
    // Set afterwards, it leaves the size in whole pixels.
    this.resolution = scale;
    this.#fetch = fetch;
  }

  /** Of its pixels, also while they are on their way. */
  get bytesHeld() {
    return this.#loading ? 4 * this.pixelWidth * this.pixelHeight : 0;
  }

  /** One load serves all who ask; a failed one can be tried again. */
  load() {
    if (this.#loading) return this.#loading;
    const loading: Promise<void> = this.#fetch().then(
      (pixels) => {
        if (this.#loading !== loading) return release(pixels);
        this.resource = pixels;
        // Without a browser there are neither bitmaps nor a graphics card.
        if ('close' in pixels) uploads.add(this);
      },
      (error) => {
        if (this.#loading === loading) this.#loading = undefined;
        throw error;
      },
    );
    this.#loading = loading;
    return loading;
  }

  /** Gives up the pixels, also those that are still on their way. Nothing that has been painted may show them. */
  free() {
    if (!this.#loading) return;
    this.#loading = undefined;
    uploads.delete(this);
    this.unload();
    release(this.resource);
    this.resource = undefined;
  }
}
