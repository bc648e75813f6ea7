/*
 * Drives the kit's builders on a stage with simulated touches and time, and checks what a player
 * would notice: places, colours, scales, visible words and calls to handlers. Most tests build
 * nodes through `stage` and look them up by path with the finder it returns. Time moves on by
 * `step` and `pass`, so the order of touch, wait and check is part of what each test says. Several
 * expected numbers follow from `sinking` and `motion` in the palette and must change along with
 * them.
 */
import { expect, test, vi } from 'vitest';
import { colorAt, pass, press, resize, showWith, step, tap, texts, type } from '../../../test/stage.ts';
import {
  Button,
  canvas,
  EditBox,
  Figures,
  finder,
  Label,
  type Node,
  Sprite,
  type Toggle,
  visibleSize,
} from '../../engine/index.ts';
import { sound } from '../../engine/sound.ts';
import { button, checkbox, dialog, field, lake, material, pictureButton, smallButton, tabs, tally } from './index.ts';

/**
 * Takes functions rather than nodes, so that nothing is built before `showWith` calls back for the
 * canvas.
 */
const stage = async (...prefabs: (() => Node)[]) =>
  finder(await showWith(['common', 'lake'], () => canvas(prefabs.map((prefab) => prefab()))));

test('a button sinks under the finger, comes back, and turns to stone', async () => {
  const onClick = vi.fn();
  const at = await stage(() => button('Go', { text: '开始', data: '7', onClick }));
  // `face` is a point left of the middle, used both to read the button's colour and to tap it.
  const [words, face] = [at('Go/Label'), at('Go').toWorld({ x: -60, y: 4 })];
  const restingY = words.y;
  const finger = press('Go');
  step();
  // After one step the words are 3 down, on their way to the full 4 of `sinking`.
  expect({ sunk: restingY - words.y, picture: at('Go', Sprite).frame?.label }).toEqual({
    sunk: 3,
    picture: 'ui/button/pressed3/primary',
  });
  pass(0.07);
  expect(words.y).toBe(restingY - 4);
  finger.release();
  // The click arrives at release, while the words are still down; they rise only in the time that
  // passes next. The second argument is the node's data text.
  expect({ wordsY: words.y, clicked: onClick.mock.calls[0][1] }).toEqual({ wordsY: restingY - 4, clicked: '7' });
  pass(0.08);
  expect(words.y).toBe(restingY);

  // Read while the button is at rest and enabled, to compare with the stone look and with the look
  // after enabling again.
  const gold = colorAt(face);
  at('Go', Button).enabled = false;
  tap(face);
  expect(onClick).toHaveBeenCalledOnce();
  expect(words.color).toBe(material.stone.ink);
  expect(colorAt(face)).not.toBe(gold);
  at('Go', Button).enabled = true;
  expect({ wordsY: words.y, color: words.color, face: colorAt(face) }).toEqual({
    wordsY: restingY,
    color: material.gold.ink,
    face: gold,
  });
});

test('the picture of a button keeps its distance when the words change', async () => {
  const at = await stage(() => button('Buy', { icon: 'ui/diamond', text: '60' }));
  // From the left edge of the words to the middle of the picture. Both may move when "60" becomes
  // "1268", but not apart.
  const distance = () => at('Buy/Label').x - at('Buy/Label').width / 2 - at('Buy/Icon').x;
  const first = distance();
  at('Buy/Label', Label).text = '1268';
  expect(distance()).toBeCloseTo(first);
});

// Each handler disturbs the button in the midst of its press. The last number is the scale it must
// end with: its own 2, or the 3 that the handler sets.
test.each<[string, (made: Node) => unknown, number]>([
  ['stops its actions', (made) => made.stopActions(), 2],
  ['hides it', (made) => Object.assign(made, { active: false }), 2],
  ['scales it', (made) => Object.assign(made, { scale: 3 }), 3],
])('a picture button does not stay shrunk when its handler %s', async (_, handle, scale) => {
  const at = await stage(() =>
    pictureButton('Coin', { picture: 'ui/coin', scale: 2, onClick: ({ node }) => handle(node) }),
  );
  const finger = press('Coin');
  step();
  // Pressing shrinks the scale from 2 to 1.9. After a single step it is still above 1.91, so the
  // change glides instead of jumping.
  expect(at('Coin').scale).toBeGreaterThan(1.91);
  pass(0.2);
  expect(at('Coin').scale).toBeCloseTo(1.9);
  finger.release();
  pass(0.1);
  expect(at('Coin').scale).toBeCloseTo(scale);
});

test('small controls take touches around them, and sound only when asked to', async () => {
  const [onClick, onChange, play] = [vi.fn(), vi.fn(), vi.spyOn(sound, 'play').mockReturnValue(0)];
  const at = await stage(
    () => smallButton('Small', { x: -200, onClick }),
    () => pictureButton('Coin', { picture: 'ui/coin', w: 30, h: 30, scale: 2, onClick, sound: 'button' }),
    () => checkbox('Agree', { x: 200, text: '同意', onChange }),
  );
  const finger = press(at('Small').toWorld({ x: 0, y: 27 }));
  finger.moveBy({ x: 1 });
  expect(at('Small', Button).state).toBe('pressed');
  finger.release();
  expect(play).not.toHaveBeenCalled();
  // 26 is beyond half the width of 30, so this tap lands beside the picture.
  tap(at('Coin').toWorld({ x: 26, y: 0 }));
  tap(at('Agree/Label').toWorld());
  // "Small" and "Coin" share `onClick`, which makes two; only "Coin" was given a sound; the tap on
  // the words of "Agree" ticks it once.
  expect([onClick, play, onChange].map(({ mock }) => mock.calls.length)).toEqual([2, 1, 1]);
  expect(at('Coin').scale).toBeCloseTo(2);
});

test('tabs tell their position and show one as chosen; a field hides its hint when written in', async () => {
  // Hands its data back, so that the recorded results are the positions of the chosen tabs.
  const onChange = vi.fn((_: Toggle, data: string) => data);
  const at = await stage(
    () =>
      tabs('Tabs', {
        w: 400,
        tabs: [
          ['A', '甲'],
          ['B', '乙'],
        ],
        onChange,
      }),
    () => field('Name', { y: -100, hint: '昵称', maxLength: 3 }),
  );
  tap('Tabs/B');
  expect({
    changes: onChange.mock.results.map(({ value }) => value),
    first: at('A/On').active,
    second: at('B/On').active,
  }).toEqual({ changes: ['1'], first: false, second: true });
  expect(texts('Name')).toEqual(['昵称']);
  // Four signs go in and `maxLength` lets three stay.
  type('Name', '小雨点点');
  expect({ text: at('Name', EditBox).text, shown: texts('Name') }).toEqual({ text: '小雨点', shown: ['小雨点'] });
});

test('a dialog keeps touches from the scene and pops in each time it opens', async () => {
  const [behind, onClose] = [vi.fn(), vi.fn()];
  const at = await stage(
    () => button('Behind', { x: -380, onClick: behind }),
    () => dialog('Ask', { w: 400, h: 300, onClose, active: false }),
  );
  // The second round shows that the pop starts over from opacity 0. The wait of 0.3 outlasts the
  // 0.22 of `motion.dialog`, and "Behind" at -380 lies outside the panel, which ends at -200, so
  // its tap meets the shade.
  for (let round = 0; round < 2; round++) {
    at('Ask').active = true;
    expect(at('Panel').opacity).toBe(0);
    pass(0.3);
    expect({ scale: at('Panel').scale, opacity: at('Panel').opacity }).toEqual({ scale: 1, opacity: 255 });
    tap(at('Behind').toWorld());
    tap('Close');
    at('Ask').active = false;
  }
  expect({ behind: behind.mock.calls.length, closed: onClose.mock.calls.length }).toEqual({ behind: 0, closed: 2 });
});

test.each([
  [2400, 800],
  [960, 720],
  [400, 860],
])('a backdrop fills a screen of %i × %i', async (w, h) => {
  await stage(lake);
  resize(w, h);
  const corners = [1, visibleSize.width - 2].flatMap((x) => [3, visibleSize.height - 2].map((y) => colorAt({ x, y })));
  resize();
  expect(corners).not.toContain('#000000');
});

test('a title gives way to one that is drawn over it, whichever came first, and not to one that stands clear', async () => {
  // The ribbons stand at `h / 2 - 16`: Lower 244, Upper 214, Small 84. Titles closer than 64 + 8 =
  // 72 collide, so Upper, 30 away and drawn later, hides Lower, though Lower was built after it.
  // Small is 130 from Upper and disturbs nobody.
  const titled = (name: string, h: number, order: number) => () => dialog(name, { w: 600, h, title: name, order });
  const at = await stage(titled('Upper', 460, 2), titled('Lower', 520, 1), titled('Small', 200, 3));
  const opacities = () => ['Lower', 'Upper', 'Small'].map((name) => at(`${name}/Panel/Ribbon`).opacity);
  pass(0.5);
  expect(opacities()).toEqual([0, 255, 255]);
  at('Upper').active = false;
  pass(0.5);
  expect(opacities()).toEqual([255, 255, 255]);
});

test('a tally that is longer than its room shows every sign in that room', async () => {
  const at = finder(
    await showWith(['figures'], () => canvas([tally('Sum', { length: 6, size: 20, color: '#FF0000' })])),
  );
  const sum = at('Sum', Figures);
  const extent = (text: string) => {
    sum.text = text;
    // Sign nodes that the present text does not need are inactive and must not be counted.
    const signs = sum.node.children.filter(({ active }) => active);
    expect({ signs: signs.length, colors: new Set(signs.map(({ color }) => color)).size }).toEqual({
      signs: text.length,
      colors: 1,
    });
    return signs[signs.length - 1].x - signs[0].x;
  };
  // The three texts go through the same node in turn: seven signs must fit nearly the extent of
  // six, and going back to six must restore it exactly.
  const [full, longer, again] = ['100000', '1000000', '100000'].map(extent);
  expect(longer).toBeLessThan(full * 1.05);
  expect(again).toBe(full);
});
