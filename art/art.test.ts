/*
 * Holds the audit, the packing and the font plan to their rules with small made-up inputs, and
 * drawn pictures to their pixels. The first three hand their results straight back, so their tests
 * leave no files. The tests that draw really render and go through the build's cache, whose path
 * is relative to the project's root.
 */
import { describe, expect, test } from 'vitest';
import type { Catalogue, Cut } from '../src/engine/assets.ts';
import { audit } from './audit.ts';
import { draw } from './draw.ts';
import { planFonts, unicodeRange } from './fonts.ts';
import { box } from './kit/pen.ts';
import { posesOf } from './kit/sea/poses.ts';
import { pack } from './pack.ts';
import { picture } from './sheet.ts';

describe('the audit', () => {
  const cut: Cut = { at: [0, 0, 1, 1], offset: [0, 0], size: [1, 1] };
  const sheet = (...paths: string[]): Catalogue[string] => [
    { file: '', size: [1, 1], scale: 2, cuts: Object.fromEntries(paths.map((path) => [path, cut])) },
  ];
  // The root ui counts as known because paths here begin with it, so 'ui/pane' is a fault while
  // 'other/click' passes as some other text. 'ui/tab' passes because a slash follows it in
  // 'ui/tab/on'; after 'ui/pane' comes an l.
  const catalogue: Catalogue = { a: sheet('ui/panel', 'ui/face_01', 'ui/tab/on') };

  test.each([
    ["'ui/panel' 'ui/tab' 'ui/tab/' 'ui/face_' 'ui/face_0' 'other/click' 'ui/file.ts'", []],
    ["'ui/pane'", ['a.ts names the missing picture "ui/pane"']],
    ["['ui/panel', 'ui/tab/off']", ['a.ts names the missing picture "ui/tab/off"']],
    ["'sound/Effect' 'sound/Effect/click' 'sound/Effect/clack'", ['a.ts names the missing clip "sound/Effect/clack"']],
    [`\`ui/\${kind}/on\` \`ui/face_\${pad(id, 2)}\``, []],
    [`\`sound/Effects/\${name}\``, [`a.ts names the missing clip "sound/Effects/\${name}"`]],
  ])('%s', (source, faults) =>
    expect(audit(catalogue, ['sound/Effect/click'], new Map([['a.ts', source]]))).toEqual(faults),
  );

  test('finds a picture that two sheets draw', () =>
    expect(audit({ ...catalogue, b: sheet('ui/panel') }, [], new Map())).toEqual([
      'The picture "ui/panel" is in two sheets: a and b',
    ]));

  test('finds a page that some browsers would leave black', () =>
    expect(audit({ a: [{ ...catalogue.a[0], size: [2049, 1] }] }, [], new Map())).toEqual([
      'A page of the sheet "a" is larger than 2048 pixels',
    ]));
});

test('packed boxes are all there, inside their pages and apart', () => {
  // The steps of 37 and 53 mix the sizes, yet give the same boxes in each run: 5 to 94 wide and 5
  // to 74 high.
  const boxes = Array.from({ length: 200 }, (_, i) => ({ w: 5 + ((i * 37) % 90), h: 5 + ((i * 53) % 70) }));
  const pages = pack(boxes, 256);
  expect(pages.flat()).toHaveLength(200);
  for (const page of pages)
    for (const a of page) {
      expect(Math.max(a.x + a.w, a.y + a.h)).toBeLessThanOrEqual(256);
      // The filter finds the box itself too, so exactly that one must remain. The comparisons are
      // strict: boxes may touch.
      expect(page.filter((b) => a.x < b.x + b.w && b.x < a.x + a.w && a.y < b.y + b.h && b.y < a.y + a.h)).toEqual([a]);
    }
});

test('a picture is trimmed to its marks, keeps the colour of what is half clear, and is the same from the cache', async () => {
  // The random remark gives the SVG a new digest in each run, so the first draw renders and the
  // second reads the cache.
  const veil = picture(
    { w: 20 },
    box({ x: -3, y: 5, w: 4, h: 2, fill: '#FF8000', alpha: 0.5 }),
    `<!-- ${Math.random()} -->`,
  );
  for (const { pixels, ...where } of [await draw(veil), await draw(veil)]) {
    expect(where).toEqual({ left: (veil.margin - 3) * 2, top: (veil.margin + 5) * 2, w: 8, h: 4 });
    expect([...pixels.subarray(0, 4)]).toEqual([255, 128, 0, 128]);
  }
});

test('every creature of the sea keeps within its picture in all its poses', async () => {
  const cut: string[] = [];
  for (const [name, pose] of Object.entries({ ...posesOf(), ...posesOf('swimmers'), ...posesOf('hunters') })) {
    const { left, top, w, h } = await draw(pose);
    const [width, height] = [pose.w, pose.h].map((side) => (side + 2 * pose.margin) * pose.scale);
    // One clear row or column must remain on each side, for marks that touch the edge may go on
    // beyond it. An empty pose is named too, as its box starts at 0.
    if (!left || !top || left + w > width - 1 || top + h > height - 1) cut.push(name);
  }
  expect(cut).toEqual([]);
});

describe('fonts', () => {
  const plan = (lobby: string) =>
    planFonts(
      new Map([
        ['src/LogonScene/scene.ts', '登录'],
        ['src/Lobby/a.ts', lobby],
      ]),
      ['LogonScene/'],
    ).map(({ font }) => font);
  const codesOf = (range: string) =>
    range.split(',').flatMap((part) => {
      // A lone sign such as U+61 has no second half and ends where it begins.
      const [from, to = from] = part
        .slice(2)
        .split('-')
        .map((hex) => Number.parseInt(hex, 16));
      return Array.from({ length: to - from + 1 }, (_, i) => from + i);
    });

  test('ranges join neighbours', () => expect(unicodeRange([...'acdeg'])).toBe('U+61,U+63-65,U+67'));

  test("each sign is served by exactly one file of a weight, the first screen's before the others", () => {
    const bold = plan('登商城').filter(({ weight }) => weight === '700');
    const codes = bold.flatMap(({ unicodeRange }) => codesOf(unicodeRange));
    expect(new Set(codes).size).toBe(codes.length);
    const fileOf = (sign: string) =>
      bold.find(({ unicodeRange }) => codesOf(unicodeRange).includes(sign.charCodeAt(0)));
    // Files of the code page have no wanted, shown here as 'later'; a sign without a file stays
    // undefined and fails.
    expect([...'A登商龘'].map((sign) => fileOf(sign)).map((font) => font && (font.wanted ?? 'later'))).toEqual([
      'first',
      'first',
      'soon',
      'later',
    ]);
  });

  test('a place of first texts that has moved is named', () =>
    expect(() => planFonts(new Map([['src/Logon/scene.ts', '登录']]), ['LogonScene/'])).toThrow('src/LogonScene/'));

  // The three are the 'soon' files of both text faces and the lettering. Blocks keep their names,
  // which come from all their signs.
  test('a new text changes one file of each face', () => {
    const before = new Set(plan('商城').map(({ file }) => file));
    expect(plan('商城好友').filter(({ file }) => !before.has(file))).toHaveLength(3);
  });
});
