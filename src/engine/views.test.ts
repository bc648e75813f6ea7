/*
 * Checks the engine by what comes out of it: colours on the screen, sizes and places of nodes, and
 * lines of text. A drawing test puts a small tree in the scene with `show`, changes it while it
 * lives, and reads points with `at`, which counts from the middle with y upwards. A bare `at(0,
 * 0)` is there to have a frame drawn before the next change, and `pass` moves the time on.
 */
import { setImmediate } from 'node:timers/promises';
import { createCanvas } from '@napi-rs/canvas';
import { AbstractTextSystem, CanvasTextMetrics, Rectangle, Texture, TexturePool } from 'pixi.js';
import { afterEach, describe, expect, test, vi } from 'vitest';
import { colorAt, pass, resize, settle, show } from '../../test/stage.ts';
import * as engine from './index.ts';
import { wrap, wrapEvenly } from './wrap.ts';

const { animation, ClipPlayer, capture, column, grid, Label, node, row, Sprite, solid, sprite, text, times } = engine;
const [black, red, green, blue] = ['#000000', '#FF0000', '#00FF00', '#0000FF'];
/** The colour at a point counted from the middle of the screen. */
const at = (x: number, y: number) => colorAt({ x: 480 + x, y: 320 + y });
const plainFrame = (color: string, side = 20) => capture(solid('', { w: side, h: side, color })).frame;

// The last test changes the frame, and `at` relies on a middle at 480, 320.
afterEach(() => resize());

describe('what is drawn', () => {
  test('follows every change made after the first frame', () => {
    const picture = sprite('picture', { picture: plainFrame('#FFFFFF'), color: red, anchor: [0, 0], w: 100, h: 50 });
    const cover = solid('cover', { w: 40, h: 40, color: blue, active: false });
    const tree = show(node('tree', {}, [picture, cover]));
    expect([at(90, 40), at(90, -5), at(90, 60)]).toEqual([red, black, black]);
    const child = picture.add(solid('child', { x: 80, y: 20, w: 10, h: 10, color: green }));
    expect([at(80, 20), at(90, 40)]).toEqual([green, red]);
    cover.active = true;
    expect(at(10, 10)).toBe(blue);
    picture.order = 1;
    expect([at(10, 10), tree.children[0]]).toEqual([red, picture]);
    // A quarter turn takes the child's point 80, 20 to -20, 80 and leaves 90, 40 bare.
    picture.angle = 90;
    expect([at(-20, 80), at(90, 40)]).toEqual([green, black]);
    // Under its new parent the child keeps its own x and y, so it is back at 80, 20 and outlives
    // the picture's frame.
    tree.add(child);
    picture.need(Sprite).frame = null;
    expect([at(80, 20), at(-20, 80)]).toEqual([green, black]);
    Object.assign(tree, { width: 20, height: 20, clip: true });
    expect([at(5, 5), at(15, 15), at(80, 20)]).toEqual([blue, black, black]);
    cover.destroy();
    expect(at(5, 5)).toBe(black);
  });

  test('by a swarm is what its sprites would draw themselves, step after step', () => {
    const picture = capture(
      solid('', { w: 40, h: 40, color: '#FFFFFF' }, [solid('', { x: 10, y: 10, w: 20, h: 20, color: green })]),
    ).frame;
    // Packed as in an atlas: 30 × 25 pixels that belong at 4, 9 of a 40 × 40 picture. Without the
    // trim they would be drawn out of place.
    const trimmed = new Texture({
      source: picture.source,
      frame: new Rectangle(10, 0, 30, 25),
      orig: new Rectangle(0, 0, 40, 40),
      trim: new Rectangle(4, 9, 30, 25),
    });
    const film = (swarms: boolean) => {
      const under = sprite('under', { picture, color: '#FF8000', anchor: [0.2, 0.9], w: 120, h: 60, angle: 30 });
      const over = sprite('over', { picture: trimmed, x: 20, y: -10, w: 80, h: 90, scale: [1, -1.5], opacity: 200 });
      const holder = node('holder', { x: -15, y: 5, angle: -70, scale: [1.2, 0.8], opacity: 220 }, [under, over]);
      const layer = node('layer', { x: 10 }, [holder]);
      if (swarms) layer.addComponent(engine.Swarm);
      show(layer);
      const changes = [
        () => {},
        () => Object.assign(under, { order: 1, color: blue, x: 9 }),
        () => Object.assign(under, { active: false }),
        () => holder.add(sprite('late', { picture, color: red })),
        () => over.destroy(),
      ];
      const shots = changes.map((change) => {
        change();
        pass(0.1);
        return times(64, (i) => at((i % 8) * 17 - 70, (i >> 3) * 17 - 60));
      });
      // Under a swarm the holder has nothing drawn of its own. Without this check a swarm that did
      // nothing would pass.
      expect(!!holder.drawn).toBe(!swarms);
      return shots;
    };
    const plain = film(false);
    // Each step must show in the sampled points, or two equal films would prove little.
    expect(new Set(plain.map(String)).size).toBe(plain.length);
    expect(film(true)).toEqual(plain);
  });

  test('costs nothing while it waits for its fade, and comes with it', () => {
    const waiting = solid('waiting', { w: 40, h: 40, color: red, opacity: 0 });
    show(node('tree', {}, [waiting]));
    expect({ color: at(0, 0), drawn: waiting.drawn }).toEqual({ color: black, drawn: undefined });
    const seen = [255, 0, 255].map((opacity) => {
      waiting.opacity = opacity;
      return at(0, 0);
    });
    expect(seen).toEqual([red, black, red]);
  });

  // The points run top left, top right, bottom right, bottom left. A quarter fills a bar from the
  // left, a blind from the top and a sector clockwise from twelve o'clock. 7 counts as full, NaN
  // as empty.
  test.each([
    ['bar', 0.25, [red, black, black, red]],
    ['blind', 0.25, [red, red, black, black]],
    ['sector', 0.25, [black, red, black, black]],
    ['sector', 0.75, [black, red, red, red]],
    ['sector', 7, [red, red, red, red]],
    ['bar', Number.NaN, [black, black, black, black]],
  ] as const)('a %s filled to %d', (fillMode, fill, clockwiseFromTopLeft) => {
    const view = show(sprite('fill', { picture: plainFrame(red), w: 100, h: 100, fillMode })).need(Sprite);
    at(0, 0);
    view.fill = fill;
    expect([at(-45, 45), at(45, 45), at(45, -45), at(-45, -45)]).toEqual(clockwiseFromTopLeft);
  });

  test('a capture is upright, leaves out the ancestors, and harms neither the scene nor its sprites', () => {
    const card = solid('card', { x: 300, w: 40, h: 40, color: red }, [
      solid('top', { y: 10, w: 40, h: 20, color: blue }),
    ]);
    const copy = sprite('copy', { x: -300 });
    // The mirror turns the card upside down and brings it to x = -300, so blue is below there but
    // on top in the capture.
    show(node('scene', {}, [node('mirror', { scale: -1 }, [card]), copy]));
    at(0, 0);
    const snapshot = capture(card);
    Object.assign(copy, { x: 100 }).need(Sprite).frame = snapshot.frame;
    // Given up before anything is read: the copy must keep its picture, and `encode` must still
    // work.
    snapshot.destroy();
    expect([at(100, 10), at(100, -10), at(-300, 10), at(-300, -10)]).toEqual([blue, red, red, blue]);
    expect(snapshot.encode()).toMatch(/^data:image\/png/);
  });
});

test('per sprite the latest request wins; none cancels; a failure keeps the old picture', async () => {
  const waiting = new Map<string, (side: number) => void>();
  // Each request waits in the map until `arrive` settles it, so a later one can be answered first.
  // A side of 0 makes it fail.
  vi.spyOn(engine.assetSource, 'image').mockImplementation(
    (address) =>
      new Promise((resolve, reject) =>
        waiting.set(address, (side) => (side ? resolve(createCanvas(side, side) as never) : reject(new Error('lost')))),
      ),
  );
  const arrive = (address: string, side: number) => [waiting.get(address)?.(side), settle()][1];
  const view = show(sprite('head')).need(Sprite);
  const failed = vi.fn();
  view.load('/old.png');
  view.load('/new.png');
  await arrive('/new.png', 30);
  await arrive('/old.png', 10);
  view.load('/lost.png', failed);
  await arrive('/lost.png', 0);
  expect({ picture: view.frame?.label, failed: failed.mock.calls }).toEqual({
    picture: '/new.png',
    failed: [[expect.any(Error)]],
  });
  // It came too late to be shown, yet it appears now without waiting. The node stays 30 wide,
  // although this picture is only 10.
  view.load('/old.png');
  expect({ picture: view.frame?.label, width: view.node.width }).toEqual({ picture: '/old.png', width: 30 });
  view.load('/late.png');
  view.frame = null;
  await arrive('/late.png', 10);
  expect(view.frame).toBeNull();
});

test('a clip ends only by reaching its end, and stays on its last frame', () => {
  const frames = [red, green, blue].map((color) => plainFrame(color));
  const clips = [
    { name: 'show', length: 0.3, frames },
    { name: 'idle', length: 0.3, frames, loop: true },
  ];
  const player = show(animation('fish', { clips })).need(ClipPlayer);
  const onEnd = vi.fn();
  const hideAndShow = () => Object.assign(Object.assign(player.node, { active: false }), { active: true });
  player.onEnd = onEnd;
  // Each frame lasts 0.1 s, so 0.15 is on green. A `show` that ran on would stand on blue and call
  // `onEnd`. `idle` is green because 0.75 is 0.15 into its third round.
  for (const interrupt of [() => player.stop(), hideAndShow, () => player.play('idle')]) {
    player.play('show');
    pass(0.15);
    interrupt();
    pass(0.75);
    expect(at(0, 0)).toBe(green);
  }
  // Hiding does not start a loop anew: `idle` goes on to 0.95, which is 0.05 into its fourth
  // round, on red.
  hideAndShow();
  pass(0.2);
  expect({ color: at(0, 0), ended: onEnd.mock.calls }).toEqual({ color: red, ended: [] });
  player.play('show');
  pass(1);
  expect({ color: at(0, 0), ended: onEnd.mock.calls }).toEqual({ color: blue, ended: [[clips[0]]] });
});

describe('labels', () => {
  test('leave nothing with PixiJS of the texts that they have shown before', () => {
    const drawing = vi.spyOn(AbstractTextSystem.prototype, 'getManagedTexture');
    const line = show(text('line', {})).need(Label);
    for (let i = 0; i < 20; i++) {
      line.text = `passing ${i}`;
      at(0, 0);
    }
    // `_activeTextures` is private to PixiJS and is read from the text system that the first call
    // was made on. If it were missing, `Object.keys` would throw, so the test cannot pass by
    // finding nothing.
    const kept = Object.keys(Reflect.get(Object(drawing.mock.contexts[0]), '_activeTextures'));
    drawing.mockRestore();
    expect(kept.filter((key) => key.includes('passing'))).toHaveLength(1);
  });

  test('give up their textures when the scene changes', () => {
    const taking = vi.spyOn(TexturePool, 'getOptimalTexture');
    const line = show(text('line', { text: 'gone' })).need(Label);
    at(0, 0);
    line.text = 'long gone, and so in a texture of another size';
    at(0, 0);
    show(text('line', { text: 'here' }));
    at(0, 0);
    const textures = taking.mock.results.map(({ value }) => value);
    taking.mockRestore();
    expect(textures.map(({ destroyed }) => destroyed)).toEqual([true, true, false]);
  });

  test('have their size in the same call, without the outline, and keep their text as set', () => {
    const label = text('note', { size: 20, lineHeight: 30, outline: { color: red, width: 4 } }).need(Label);
    label.text = '熊猫\n熊猫棋牌';
    expect([label.node.width, label.node.height]).toEqual([80, 60]);
    // 50 holds two signs of 20, so the second paragraph breaks in two: three lines of 30. The node
    // takes the whole 50, the text only 40.
    label.style = { wrap: 50 };
    expect({
      width: label.node.width,
      textWidth: label.textWidth,
      height: label.node.height,
      text: label.text,
    }).toEqual({ width: 50, textWidth: 40, height: 90, text: '熊猫\n熊猫棋牌' });
  });

  /** While the font is on its way. */
  function writeInFallback(write: () => engine.Label, load: () => Promise<unknown>) {
    const { fonts } = document;
    Object.assign(document, { fonts: { check: () => false, load } });
    const fallback = vi.spyOn(CanvasTextMetrics._context, 'measureText');
    fallback.mockReturnValue({ ...CanvasTextMetrics._context.measureText(''), width: 7 });
    const label = write();
    expect(label.textWidth).toBe(7);
    // The real measuring and the real fonts are back before a callback of the promise can run, so
    // what is measured then is true.
    fallback.mockRestore();
    Object.assign(document, { fonts });
    return label;
  }

  test.each<[string, (label: engine.Label) => unknown]>([
    ['is gone', (label) => label.node.destroy()],
    ['has another colour', (label) => (label.color = red)],
  ])("keep none of the fallback's widths for later ones, if the first %s when the font comes", async (name, change) => {
    // The name is part of the text, so that neither case finds widths left by the other.
    const write = () => text('name', { text: `熊猫 ${name}`, size: 23, color: green }).need(Label);
    change(writeInFallback(write, async () => []));
    await setImmediate();
    expect(write().textWidth).toBeGreaterThan(46);
  });

  test('ask again for a font that could not be fetched', async () => {
    const write = () => show(text('name', { text: '捕鱼', size: 23 })).need(Label);
    const label = writeInFallback(write, () => Promise.reject(new Error('offline')));
    await setImmediate();
    // Time for the label to ask again, now of the real `document.fonts`: two signs of 23 make 46.
    pass(5);
    expect(label.textWidth).toBe(46);
  });

  test.each([
    ['left', [green, black, black]],
    ['center', [black, green, black]],
    ['right', [black, black, green]],
  ] as const)('set %s in a fixed width', (align, colors) => {
    show(text('block', { text: '■', size: 40, wrap: 200, anchor: [0.5, 0.5], align, color: green }));
    expect([at(-80, 0), at(0, 0), at(80, 0)]).toEqual(colors);
  });

  // A line holds 6, counted in string length, so a thumb with its colour takes 4 and gets a line
  // to itself. In 欢迎来到棋牌，请坐 six signs would fit, but the mark must not begin a line and takes 牌
  // down with it. A lone 吧。 gets 坐 for company.
  test.each([
    ['go 熊猫棋牌室里', ['go 熊猫棋', '牌室里']],
    ['one three', ['one', 'three']],
    ['one       ', ['one']],
    ['a bcdefghij', ['a bcde', 'fghij']],
    ['欢迎来到棋牌，请坐', ['欢迎来到棋', '牌，请坐']],
    ['欢迎来到棋牌～请坐', ['欢迎来到棋', '牌～请坐']],
    ['熊猫 go“棋牌”', ['熊猫 go', '“棋牌”']],
    ['棋牌室里请坐吧。', ['棋牌室里请', '坐吧。']],
    ['今晚一起吃火锅吧', ['今晚一起吃', '火锅吧']],
    ['👍🏻👍🏻🇨🇳', ['👍🏻', '👍🏻', '🇨🇳']],
    ['上\n\n下', ['上', '', '下']],
  ])('break %j', (words, lines) => {
    expect(wrap(words, 6, (line) => line.length)).toEqual(lines);
  });

  // 棋牌室里请坐吧 needs two lines at 6. The search tries 3.5, which takes three, then 4.75 and 4.125,
  // which take two, and stops there. 自摸 金钩钓 跳舞 could break behind either space at the same cost,
  // and the tie goes to the fuller upper line.
  test.each([
    ['棋牌室里请坐吧', ['棋牌室里', '请坐吧']],
    ['上\n棋牌室里请坐吧', ['上', '棋牌室里', '请坐吧']],
    ['请坐，棋牌室里', ['请坐，', '棋牌室里']],
    ['请坐!棋牌室里', ['请坐!', '棋牌室里']],
    ['嗨，今晚一起打牌', ['嗨，今晚', '一起打牌']],
    ['需要月会员才能看', ['需要月会员', '才能看']],
    ['请点“看牌”吧', ['请点', '“看牌”吧']],
    ['自摸 金钩钓 跳舞', ['自摸 金钩钓', '跳舞']],
    ['请go_on_', ['请', 'go_on_']],
    ['abcdefg hi', ['abcde', 'fg hi']],
  ])('even out %j', (words, lines) => {
    expect(wrapEvenly(words, 6, (line) => line.length)).toEqual(lines);
  });
});

describe('layouts', () => {
  const boxes = (count: number) => times(count, (i) => node(`${i}`, { w: 40, h: 20, x: 7, y: 7 }));
  const places = ({ children }: engine.Node) => children.map(({ x, y }) => `${x},${y}`).join(' ');

  test('are right in the same call, also through nesting and before they are in a scene', () => {
    // The gap makes the boxes overlap: 3 × 40 - 2 × 10 = 100 wide, with centres at -30, 0 and 30.
    // A row sets only x and a column only y, so the 7 of the other axis survives.
    const line = row('line', { gap: -10 }, boxes(3));
    const page = column('page', { anchor: [0.5, 1], padding: 5 }, [line, boxes(1)]);
    expect({ line: places(line), page: places(page), height: page.height }).toEqual({
      line: '-30,7 0,7 30,7',
      page: '0,-15 7,-35',
      height: 50,
    });
    // A child that is off takes no room and keeps its old place; a transparent one still counts.
    // 40 + 60 - 10 = 90.
    line.children[0].active = false;
    line.children[1].opacity = 0;
    line.children[2].width = 60;
    expect({ line: places(line), width: line.width }).toEqual({ line: '-30,7 -25,7 15,7', width: 90 });
    // Both changes reach the page at once: 5 + 20 + 100 + 20 + 5 = 150.
    line.height = 100;
    page.add(boxes(1)[0], 0);
    expect({ page: places(page), height: page.height }).toEqual({ page: '7,-15 0,-75 7,-135', height: 150 });
  });

  test('a grid breaks at its width', () => {
    const tiles = grid('tiles', { w: 90, gap: 10, lineGap: 2, anchor: [0, 1] }, boxes(3));
    expect({ tiles: places(tiles), height: tiles.height }).toEqual({ tiles: '20,-10 70,-10 20,-32', height: 42 });
  });

  // The frame is measured in units that let 960 × 640 just fit: 1707 × 960 is divided by 1.5, 480
  // × 360 is doubled.
  test.each([
    [1707, 960, [1138, 640]],
    [480, 360, [960, 720]],
  ])('a frame of %d × %d keeps edges, stretches and covers', (frameWidth, frameHeight, [width, height]) => {
    const close = node('close', { x: 440, y: 280, edge: 'top right' });
    const shade = node('shade', { edge: 'all' });
    const backdrop = node('backdrop', { w: 960, h: 640, edge: 'cover' });
    const [key, pile] = [{ edge: 'right' } as const, {}].map((props) =>
      node('grown', { x: 400, y: 9, widest: 1.1, ...props }),
    );
    show(node('screen', {}, [close, shade, backdrop, key, pile]));
    resize(frameWidth, frameHeight);
    expect([close.toWorld(), shade.width, shade.height]).toEqual([{ x: width - 40, y: height - 40 }, width, height]);
    const growth = width > 960 ? 1.1 : 1;
    // 1138 / 960 is about 1.19, which `widest` cuts to 1.1. With an edge the distance of 80 to it
    // grows, giving 569 - 88 = 481; without one x itself does, giving 440.
    expect([key, pile].map(({ scale, x, y }) => [scale, x, y])).toEqual([
      [growth, width / 2 - 80 * growth, 9],
      [growth, 400 * growth, 9],
    ]);
    expect(Math.min(backdrop.scale * 960 - width, backdrop.scale * 640 - height)).toBeCloseTo(0);
  });
});
