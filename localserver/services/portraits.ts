/** The built-in faces of players and played people, for lists that know a face by its address only. */
import { readFile } from 'node:fs/promises';
import { createCanvas, loadImage } from '@napi-rs/canvas';
import { builtInFace, FACE_FOLDER } from '../../src/base/pictures/builtInFaces.ts';
import { PORTRAITS, portraitOf } from '../cast.ts';
import type { Service } from '../service.ts';

const ART = 'public/art/';

interface Page {
  file: string;
  scale: number;
  cuts: Record<string, { at: number[] }>;
}

/** Cut from the built sheet, so that a person looks the same in a list as at a table. */
async function cutOut(path: string) {
  const { heads }: Record<string, Page[]> = JSON.parse(await readFile(`${ART}catalogue.json`, 'utf8'));
  const page = heads.find(({ cuts }) => path in cuts);
  if (!page) throw new Error(`The art has no ${path}`);
  const [x, y, w, h] = page.cuts[path].at.map((units) => Math.round(units * page.scale));
  const canvas = createCanvas(w, h);
  canvas.getContext('2d').drawImage(await loadImage(await readFile(ART + page.file)), -x, -y);
  return new Uint8Array(await canvas.encode('png'));
}

export const service: Service = ({ accounts }) => {
  const pictures = new Map<string, ReturnType<typeof cutOut>>();

  async function portrait({ url }: Request) {
    const { pathname } = new URL(url);
    const person = accounts.byId(Number.parseInt(pathname.slice(PORTRAITS.length), 10));
    if (!person || portraitOf(person.id) !== pathname) return new Response(null, { status: 404 });
    const face = builtInFace(person.face, person.gender);
    const picture = pictures.get(face) ?? cutOut(FACE_FOLDER + face);
    pictures.set(face, picture);
    return new Response(await picture, { headers: { 'content-type': 'image/png' } });
  }

  return { direct: { [`GET ${PORTRAITS}`]: portrait } };
};
