/** Pictures and fonts: by resource path from the sheets that `npm run art` packs, or by address. */
import { DOMAdapter, ImageSource, Rectangle, Texture } from 'pixi.js';
import { once } from './once.ts';
import { PageSource, type Pixels, uploads } from './pages.ts';
import { pictureCache } from './pictureCache.ts';

/** A picture, measured in design units. One that stretches has `defaultBorders` and is never trimmed. */
export type Frame = Texture;

type Four = [number, number, number, number];

/** Where a picture lies on its page, where that piece stands in the picture, and its size: all in design units. */
export interface Cut {
  at: Four;
  offset: [number, number];
  size: [number, number];
  /** Left, top, right, bottom. */
  borders?: Four;
}

export interface Page {
  file: string;
  /** In pixels. */
  size: [number, number];
  scale: number;
  cuts: Record<string, Cut>;
}

/** The pages of every sheet. */
export type Catalogue = Record<string, Page[]>;

export interface FontFile {
  family: string;
  weight: string;
  file: string;
  unicodeRange: string;
  /** The first screen waits for `first`, the next scene for `soon`; the rest comes when a text needs it. */
  wanted?: 'first' | 'soon';
}

const FOLDER = 'art/';
/** At which a picture from outside is held, in pixels: a small file can be a huge picture. */
const LONGEST_SIDE = 2048;
/** Decoded pages beyond this push the spare ones out. */
const BYTES_HELD = 112e6;

async function fetchFile(address: string, cache?: RequestCache) {
  const reply = await fetch(address, { cache });
  if (!reply.ok) throw new Error(`${address} answered ${reply.status}`);
  return reply;
}

/** Where files come from: the page's server, or the disk when there is no browser. */
export const assetSource = {
  json: async (address: string): Promise<unknown> => (await fetchFile(address, 'no-cache')).json(),
  async image(address: string): Promise<Pixels> {
    // WebGL decodes an image element once more, inside the frame that first shows it: up to 170 ms for a page.
    if (address.startsWith(FOLDER) && 'createImageBitmap' in globalThis)
      return createImageBitmap(await (await fetchFile(address)).blob());
    const image = Object.assign(DOMAdapter.get().createImage(), { crossOrigin: 'anonymous', src: address });
    // Phones refuse to decode at once what has a hundred megapixels, and draw it all the same.
    await image.decode().catch((error) => {
      if (!image.width) throw error;
    });
    return image;
  },
  /** Brings a file into the browser's cache. */
  prefetch: async (address: string): Promise<unknown> => (await fetchFile(address)).blob(),
};

const frames = new Map<string, Frame>();
const remoteFrames = new Map<string, Frame>();
const sheets = new Map<string, PageSource[]>();
/** Sheets that are held only for a scene that may come, the oldest first. */
const spare = new Set<string>();
const loads = new Map<string, Promise<unknown>>();

const loadCatalogue = () =>
  once(loads, 'catalogue', async () => {
    const catalogue = (await assetSource.json(`${FOLDER}catalogue.json`)) as Catalogue;
    for (const [sheet, pages] of Object.entries(catalogue)) sheets.set(sheet, pages.map(layOut));
    return catalogue;
  });

const fetchPixels = (address: string) =>
  assetSource.image(address).catch((cause) => {
    throw new Error(`The picture at ${address.split('?')[0].slice(0, 200)} did not load`, { cause });
  });

/** Makes a page's frames, as yet without pixels. */
function layOut({ file, size, scale, cuts }: Page) {
  const source = new PageSource(size, scale, () => {
    makeRoom(4 * size[0] * size[1]);
    return fetchPixels(FOLDER + file);
  });
  for (const [path, cut] of Object.entries(cuts)) frames.set(path, cutOut(source, path, cut));
  return source;
}

function cutOut(source: PageSource, label: string, { at, offset, size, borders }: Cut) {
  const whole = !offset[0] && !offset[1] && at[2] === size[0] && at[3] === size[1];
  return new Texture({
    source,
    label,
    frame: new Rectangle(...at),
    orig: new Rectangle(0, 0, ...size),
    trim: whole ? undefined : new Rectangle(...offset, at[2], at[3]),
    defaultBorders: borders && { left: borders[0], top: borders[1], right: borders[2], bottom: borders[3] },
  });
}

/** Loads the catalogue, and the pixels of sheets by the names of their files in art/sheets. Progress counts pages. */
export async function loadSheets(names: readonly string[], progress?: (completed: number, total: number) => void) {
  await loadCatalogue();
  const pages = names.flatMap((name) => {
    const sheet = sheets.get(name);
    if (!sheet) throw new Error(`There is no sheet "${name}"`);
    spare.delete(name);
    return sheet;
  });
  let completed = 0;
  progress?.(completed, pages.length);
  await Promise.all(
    pages.map(async (page) => {
      await page.load();
      completed += 1;
      progress?.(completed, pages.length);
    }),
  );
}

/** Lets the files of sheets travel, and decodes none. */
export async function prefetchSheets(names: readonly string[]) {
  const catalogue = await loadCatalogue();
  const missing = names.filter((name) => !sheets.get(name)?.every((page) => page.bytesHeld));
  const files = missing.flatMap((name) => catalogue[name].map(({ file }) => FOLDER + file));
  await Promise.all(
    files.map((file) => once(loads, `file ${file}`, async () => void (await assetSource.prefetch(file)))),
  );
}

/** For pictures that replace others in plain sight: waits until they are whole on the graphics card, too. */
export async function readySheets(names: readonly string[]) {
  await loadSheets(names);
  while (uploads.size) await new Promise(requestAnimationFrame);
}

/** For a scene that has drawn nothing yet: frees the pixels of all other sheets. Their frames stay. */
export function keepOnlySheets(names: readonly string[]) {
  spare.clear();
  for (const [name, pages] of sheets)
    for (const page of pages) {
      page.isPainted = false;
      if (!names.includes(name)) page.free();
    }
}

/** These give way when memory runs short, unless they have been drawn or loaded again by then. */
export function spareSheets(names: readonly string[]) {
  for (const name of names) spare.add(name);
  makeRoom(0);
}

function makeRoom(bytes: number) {
  let held = [...sheets.values()].flat().reduce((sum, page) => sum + page.bytesHeld, bytes);
  for (const page of [...spare].flatMap((name) => sheets.get(name) ?? [])) {
    if (held <= BYTES_HELD) return;
    if (page.isPainted) continue;
    held -= page.bytesHeld;
    page.free();
  }
}

/** The picture of a resource path, with or without its pixels, or of an address that has been loaded. */
export const frameOf = (path: string): Frame | null => frames.get(path) ?? remoteFrames.get(path) ?? null;

/** Resource paths have no scheme, no root and no file ending. */
const isAddress = (path: string) => /^(https?:|data:|blob:|\.{0,2}\/)|\?|\.(png|jpe?g|webp|gif)$/i.test(path);

/** Like `frameOf`, but waits for the catalogue or loads the address. */
export async function loadFrame(path: string, longestSide = LONGEST_SIDE): Promise<Frame> {
  if (isAddress(path)) return once(loads, `address ${path}`, () => loadRemote(path, longestSide));
  await loadCatalogue();
  const frame = frames.get(path);
  if (!frame) throw new Error(`There is no picture "${path}"`);
  return frame;
}

function shrunk(image: HTMLImageElement, longestSide: number) {
  const scale = longestSide / Math.max(image.width, image.height);
  if (scale >= 1) return image;
  const canvas = DOMAdapter.get().createCanvas(Math.ceil(image.width * scale), Math.ceil(image.height * scale));
  canvas.getContext('2d')?.drawImage(image, 0, 0, canvas.width, canvas.height);
  return canvas;
}

async function loadRemote(address: string, longestSide: number) {
  const resource = shrunk((await fetchPixels(address)) as HTMLImageElement, longestSide);
  // Photos and faces are drawn far smaller than they come.
  const frame = new Texture({ source: new ImageSource({ resource, autoGenerateMipmaps: true }), label: address });
  remoteFrames.set(address, frame);
  return frame;
}

/** Forgets the pictures that came by address, or one of them. Sprites keep what they show. */
export function clearPictureCache(address?: string) {
  for (const key of address === undefined ? [...remoteFrames.keys()] : [address]) {
    remoteFrames.get(key)?.source.unload();
    remoteFrames.delete(key);
    loads.delete(`address ${key}`);
  }
}

Object.assign(pictureCache, { loadSheets, clear: clearPictureCache });

/** The pictures under one folder of resource paths: frame "1d" of the atlas "cards" is the picture "cards/1d". */
export class Atlas {
  constructor(readonly folder: string) {}

  /** None for an unknown name. */
  frame(name: string | number) {
    return frameOf(`${this.folder}/${name}`);
  }
}

/** Font families for labels. Each falls back to the text face for the signs that it lacks. */
export const fontFamilies = {
  text: ['Noto Sans SC'],
  lettering: ['ZCOOL KuaiLe', 'Noto Sans SC'],
  figures: ['Figures', 'Noto Sans SC'],
};

const faces = new Map<FontFile, FontFace>();
/** Such a face never loads again. */
const failed: [FontFile, FontFace][] = [];

function addFace(font: FontFile) {
  const { family, file, weight, unicodeRange } = font;
  const face = new FontFace(family, `url(fonts/${file})`, { weight, unicodeRange });
  document.fonts.add(face);
  faces.set(font, face);
  face.loaded.catch(() => failed.push([font, face]));
}

/**
 * Puts fresh faces in the place of failed ones. Call it before signs are asked for, and not as soon as a face fails: an
 * open input would fetch it again without a pause.
 */
export function renewFaces() {
  // Even those that nobody has asked for: a blocker's policy, which holds as long as the page.
  if (failed.length === faces.size) return;
  for (const [font, face] of failed.splice(0)) {
    document.fonts.delete(face);
    addFace(font);
  }
}

const announceFonts = () =>
  once(loads, 'fonts', async () => {
    // Without a browser the whole fonts are installed already.
    const files = 'FontFace' in globalThis ? ((await assetSource.json('fonts/fonts.json')) as FontFile[]) : [];
    files.forEach(addFace);
  });

/**
 * Loads the signs of the first screen, which the first label must wait for, or those of all other screens. Where they are
 * blocked or lost, labels show the player's own font, and ask for them again.
 */
export const loadFonts = (which: FontFile['wanted'] = 'first') =>
  once(loads, `fonts ${which}`, async () => {
    await announceFonts();
    renewFaces();
    await Promise.allSettled(Array.from(faces, ([{ wanted }, face]) => wanted === which && face.load()));
  });

/** Waits for the signs that are on their way, so that a new scene measures its texts in the real font. */
export const fontsArrived = () => Promise.allSettled([loads.get('fonts soon')]);
