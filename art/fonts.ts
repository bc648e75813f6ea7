/** Cuts the web fonts: small files with the signs that the code says, and the rest of the code page in blocks. */
import type { FontFile } from '../src/engine/assets.ts';
import { fontFile } from './draw.ts';
import { digest, sweep, write } from './files.ts';
import { inWorkers } from './workers.ts';

const out = 'public/fonts';
/** Where the texts of the first screen and its boxes stand, below src/: files, and a folder. */
const FIRST_SCREEN = [
  'LogonScene/',
  'settings.ts',
  'Public/dialogs/TipScript.ts',
  'Public/dialogs/LoadingLayer.ts',
  'Public/account/FindPwdLayer.ts',
  'Public/account/CodeForm.ts',
  'Public/account/CertificateLayer.ts',
  'Public/account/ContentServiceLayer.ts',
  'Public/account/form.ts',
  'base/gate/questions.ts',
  'base/gate/startUp.ts',
  'base/wire/listeners.ts',
];
const ascii = String.fromCharCode(...Array.from({ length: 95 }, (_, i) => 32 + i));
/** Servers name the rooms, and the lettering has only the signs that are known here. */
const roomNames = '新手初级中级高级普通平民精英大师富豪土豪至尊贵宾体验练习休闲经典竞技擂台防作弊场房区厅';

interface Face {
  family: string;
  weight: string;
  ttf: string;
}

const sans = (face: string, family = 'Noto Sans SC'): Face => ({
  family,
  weight: face.slice(0, 3),
  ttf: fontFile('Noto Sans SC', face),
});
const textFaces = [sans('500Medium'), sans('700Bold')];
const lettering: Face = { family: 'ZCOOL KuaiLe', weight: '400', ttf: fontFile('ZCOOL KuaiLe', '400Regular') };

const signsOf = (text: string) => [...new Set(text)].filter((sign) => sign >= ' ').sort();

/** The signs of GBK, by the upper byte of their number in Unicode. */
function codePageBlocks() {
  const bytes: number[] = [];
  for (let high = 0x81; high < 0xff; high += 1)
    for (let low = 0x40; low < 0xff; low += 1) if (low !== 0x7f) bytes.push(high, low);
  const blocks: string[][] = [];
  for (const sign of signsOf(
    new TextDecoder('gbk').decode(Uint8Array.from(bytes)).replace(/[\p{Co}\ufffd -~]/gu, ''),
  )) {
    const block = sign.charCodeAt(0) >> 8;
    blocks[block] ??= [];
    blocks[block].push(sign);
  }
  return Object.values(blocks);
}

/** U+4e00,U+4e02-4e07 */
export function unicodeRange(signs: string[]) {
  const codes = signs.map((sign) => sign.codePointAt(0) ?? 0).sort((a, b) => a - b);
  const written = codes.map((code, i) => {
    if (codes[i - 1] !== code - 1) return `,U+${code.toString(16)}`;
    return codes[i + 1] === code + 1 ? '' : `-${code.toString(16)}`;
  });
  return written.join('').slice(1);
}

function textsAt(place: string, sources: Map<string, string>) {
  const text = [...sources].flatMap(([file, code]) => (file.startsWith(`src/${place}`) ? code : [])).join('');
  if (!/\p{Script=Han}/u.test(text))
    throw new Error(`src/${place} has no texts: where do those of the first screen stand?`);
  return text;
}

/**
 * A block's file never changes; only the range that it answers for leaves out what the code says. Ranges must not
 * overlap, or the browser would take complete texts for incomplete.
 */
export function planFonts(sources: Map<string, string>, firstScreen = FIRST_SCREEN) {
  const texts = firstScreen.map((place) => textsAt(place, sources));
  const first = new Set(signsOf(ascii + texts.join('')));
  const soon = new Set(signsOf([...sources.values(), roomNames].join('')).filter((sign) => !first.has(sign)));
  const cut = ({ ttf, ...face }: Face, signs: string[], wanted?: FontFile['wanted'], served = signs) => ({
    job: { ttf, signs: signs.join('') },
    font: { ...face, file: `${digest(ttf, signs.join(''))}.woff2`, unicodeRange: unicodeRange(served), wanted },
  });
  const rest = (block: string[]) => block.filter((sign) => !first.has(sign) && !soon.has(sign));
  return [
    cut(sans('800ExtraBold', 'Figures'), [...' 0123456789+-×:.,%/万亿'], 'first'),
    ...[...textFaces, lettering].flatMap((face) => [cut(face, [...first], 'first'), cut(face, [...soon], 'soon')]),
    ...codePageBlocks().flatMap((block) => textFaces.map((face) => cut(face, block, undefined, rest(block)))),
  ].filter(({ font }) => font.unicodeRange);
}

export async function buildFonts(sources: Map<string, string>) {
  const plan = planFonts(sources);
  const jobs = plan.map(({ job, font }) => ({ ...job, file: `${out}/${font.file}` }));
  await inWorkers('art/fontWorker.ts', jobs);
  write(`${out}/fonts.json`, JSON.stringify(plan.map(({ font }) => font)));
  sweep(out, ['fonts.json', ...plan.map(({ font }) => font.file)]);
}
