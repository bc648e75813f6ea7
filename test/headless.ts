/** Lets PixiJS and the engine run in plain Node. It has to run before anything imports pixi.js. */
import { createCanvas, GlobalFonts, Image } from '@napi-rs/canvas';
import { setReport } from '../src/engine/world.ts';

const nothing = () => {};
const events = { addEventListener: nothing, removeEventListener: nothing };
const canvas = (width = 1, height = 1) => Object.assign(createCanvas(width, height), { style: {}, ...events });

/** As much of an element as edit boxes and web views use. */
class PageElement extends EventTarget {
  readonly style: Record<string, string> = {};
  value = '';
  form: PageElement | undefined;

  constructor(readonly tag: string) {
    super();
  }

  setAttribute(name: string, value: string) {
    Object.assign(this, { [name]: value });
  }
  focus() {}
  blur() {
    this.dispatchEvent(new Event('blur'));
  }
  append(field: PageElement) {
    field.form = this;
    pageElements.add(field);
  }
  remove() {
    for (const element of pageElements) if (element === this || element.form === this) pageElements.delete(element);
  }
}

/** What lies over the canvas at this moment. */
export const pageElements = new Set<PageElement>();
const append = (element: PageElement) => pageElements.add(element);
const window = new EventTarget();

const page = {
  addEventListener: window.addEventListener.bind(window),
  removeEventListener: window.removeEventListener.bind(window),
  dispatchEvent: window.dispatchEvent.bind(window),
  navigator: { userAgent: 'node', maxTouchPoints: 0 },
  document: {
    ...events,
    baseURI: 'http://127.0.0.1/',
    getElementById: nothing,
    createElement: (tag: string) => (tag === 'canvas' ? canvas() : new PageElement(tag)),
    body: { append, contains: () => false },
    fonts: { check: () => true },
  },
  // It never calls back: time is stepped.
  requestAnimationFrame: () => 0,
  cancelAnimationFrame: nothing,
  scrollTo: nothing,
  HTMLCanvasElement: createCanvas(1, 1).constructor,
  HTMLImageElement: Image,
  HTMLVideoElement: class {},
  ImageBitmap: class {},
  VideoFrame: class {},
};
for (const [name, value] of Object.entries(page))
  if (!(name in globalThis)) Object.assign(globalThis, { [name]: value });

// Each file needs a name of its own beside its family's, or all weights look like the last one.
const faces = {
  Medium: 'noto-sans-sc/500Medium/NotoSansSC_500Medium',
  Bold: 'noto-sans-sc/700Bold/NotoSansSC_700Bold',
  Figures: 'noto-sans-sc/800ExtraBold/NotoSansSC_800ExtraBold',
  Lettering: 'zcool-kuaile/400Regular/ZCOOLKuaiLe_400Regular',
};
for (const [name, face] of Object.entries(faces))
  if (!GlobalFonts.has(name)) GlobalFonts.registerFromPath(`node_modules/@expo-google-fonts/${face}.ttf`, name);

setReport((error) => {
  throw error;
});

const { DOMAdapter } = await import('pixi.js');
DOMAdapter.set({
  createCanvas: canvas,
  createImage: () => new Image(),
  getCanvasRenderingContext2D: () => createCanvas(1, 1).getContext('2d').constructor,
  getWebGLRenderingContext: () => class {},
  getNavigator: () => navigator,
  getBaseUrl: () => 'file:///',
  getFontFaceSet: () => null,
  fetch,
  parseXML: nothing,
} as never);
await import('./disk.ts');
