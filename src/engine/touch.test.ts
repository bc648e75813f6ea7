/*
 * Drives simulated fingers, a wheel and a keyboard through small scenes, and checks what nodes and
 * controls report back. Each test shows a scene of its own, acts through the stage helpers, and
 * then compares a log, mock calls or control state. Expected numbers follow from the sizes given
 * in the scene, so changing a width, a height or a position means working them out again. Time
 * moves only where a test steps or passes it, which is why flicks, rests and changes under a
 * finger have explicit steps between them.
 */
import { describe, expect, onTestFinished, test, vi } from 'vitest';
import { pageElements } from '../../test/headless.ts';
import { drag, pass, press, resize, show, shown, step, stepAtOnce, tap, texts, type } from '../../test/stage.ts';
import { touchTypes } from './events.ts';
import * as engine from './index.ts';
import { sceneRoot } from './scenes.ts';
import { wheel } from './touch.ts';

const { Blocker, Button, bind, EditBox, Label, node, ScrollView, Slider, scroll, Toggle, text, times } = engine;
/**
 * World coordinates of the stage's centre, where a node shown without x and y comes to lie.
 */
const middle = { x: 480, y: 320 };

/**
 * Makes nodes that write each touch event into one shared log, so that the order across nodes is
 * tested too. `heard` empties the log as it reads it: a second call tells only what came since the
 * first.
 */
function ears() {
  const log: string[] = [];
  const listening = (name: string, props: engine.NodeProps = {}, children: engine.Children = []) => {
    const made = node(name, { w: 100, h: 100, ...props }, children);
    // Cutting five letters turns "touchstart" into "start".
    for (const kind of touchTypes) made.on(kind, () => log.push(`${kind.slice(5)} ${name}`));
    return made;
  };
  return { log, listening, heard: () => log.splice(0).join(', ') };
}

describe('touches', () => {
  // Each row gives the props of the holder, those of the node inside it, and which node must win
  // at the centre. In the last row the inner node's x of 100 becomes -200 by the scale, a quarter
  // turn makes that 200 downwards, and the holder's y of 200 brings it back to the centre. Being
  // only 4 wide, the node would be missed if the order of scaling and turning were wrong.
  test.each<[string, engine.NodeProps, engine.NodeProps, string]>([
    ['the later sibling', {}, {}, 'top'],
    ['a transparent node too', {}, { opacity: 0 }, 'top'],
    ['the higher draw order', { order: -1 }, {}, 'low'],
    ['nothing scaled to 0', {}, { scale: [0, 1] }, 'low'],
    ['nothing that is clipped away', { clip: true, x: 30, w: 10, h: 10 }, {}, 'low'],
    ['a node turned and mirrored under the finger', { angle: 90, scale: [-2, 1], y: 200 }, { x: 100, w: 4 }, 'top'],
  ])('go to %s', (_, holder, top, winner) => {
    const { listening, heard } = ears();
    // Lies over everything but has no listener, so in every row the touch must pass through it.
    const decoration = node('decoration', { w: 500, h: 500 });
    show(node('a', {}, [listening('low'), node('holder', holder, [listening('top', top)]), decoration]));
    tap(middle);
    expect(heard()).toBe(`start ${winner}, end ${winner}`);
  });

  test('stay with their node, bubble, and end outside with a cancel; a second finger is ignored', () => {
    const { listening, heard } = ears();
    show(listening('parent', {}, [listening('first'), listening('other', { x: 200 })]));
    const finger = press('first');
    // The second finger finds its node held already and gets no entry, so neither its start nor
    // its release may show up in the log.
    press('first', 1).release();
    // Now the finger is over `other`, which still hears nothing: the target is chosen at the start
    // alone. Lifting there is outside `first`, hence the cancel.
    finger.moveBy({ x: 200 });
    finger.release();
    expect(heard()).toBe('start first, start parent, move first, move parent, cancel first, cancel parent');
  });

  test.each<[string, (held: engine.Node) => unknown]>([
    ['switching off', (held) => Object.assign(held.parent ?? {}, { active: false })],
    ['removing', (held) => held.remove()],
    ['a change of scene', () => show(node('next'))],
  ])('are cancelled, once, by %s', (_, end) => {
    const { listening, heard } = ears();
    const held = show(listening('held'));
    const finger = press(held);
    end(held);
    // The touch has lost its entry by now, so this release must not add a second cancel.
    finger.release();
    expect(heard()).toBe('start held, cancel held');
  });

  test('stop at a blocker for as long as it is there, and at a disabled button', () => {
    const { listening, heard } = ears();
    const [shade, onClick] = [node('shade', { edge: 'all', block: true }), vi.fn()];
    show(
      listening('table', {}, [bind(node('button', { w: 9, h: 9, x: 30 }), Button, { onClick, enabled: false }), shade]),
    );
    // The helper refuses to tap a node that something else covers, and names the node that would
    // get the touch.
    expect(() => tap('button')).toThrow('goes to "Canvas/table/shade"');
    tap(middle);
    shade.removeComponent(Blocker);
    tap('button');
    // Both the shade and the disabled button are children of `table`, and touches bubble. An empty
    // log therefore shows that each of them stops the touch, not merely that it was the target.
    expect({ heard: heard(), clicked: onClick.mock.calls }).toEqual({ heard: '', clicked: [] });
    tap(middle);
    expect(heard()).toBe('start table, end table');
  });
});

// The number is how often the button fires for the press during which the change happens. A change
// noted on the button or on a node around it voids that press; a mere move does not, as long as
// the finger is still over the button.
test.each<[string, number, (held: engine.Node, box: engine.Node) => unknown]>([
  ['comes to mean something else', 0, (held) => engine.noteChange(held)],
  ['belongs to another question by now', 0, (_, box) => engine.noteChange(box)],
  ['sees others come up around it', 1, (_, box) => engine.noteMove(box)],
  ['moves a little', 1, (held) => Object.assign(held, { x: 20 })],
])('a button that %s under a finger is pressed %i times', (_, clicks, change) => {
  const onClick = vi.fn();
  const held = bind(node('held', { w: 80, h: 80 }), Button, { onClick });
  const box = show(node('box', {}, [held]));
  const finger = press(held);
  pass(1);
  change(held, box);
  pass(1);
  finger.moveBy({ x: 1 });
  expect(held.need(Button).state).toBe(clicks ? 'pressed' : 'normal');
  finger.release();
  expect(onClick).toHaveBeenCalledTimes(clicks);
  // A voided press must not leave the button dead: the next tap counts as usual.
  tap(held);
  expect(onClick).toHaveBeenCalledTimes(clicks + 1);
});

test('toggles fire when their state changes, by tap or code, with the rest of the group off already', () => {
  // Nothing here fills this array; the toggles enter themselves, and find each other through it.
  const group: engine.Toggle[] = [];
  const log: string[] = [];
  // One digit for each toggle, 1 where its mark shows: "010" means that only the second is on.
  const marks = () => group.map(({ mark }) => Number(mark?.active)).join('');
  const onChange = (_: engine.Toggle, data: string) => log.push(`${data}:${marks()}`);
  const choice = (i: number) =>
    bind(node(`${i}`, { w: 40, h: 40, x: i * 50 }, [node('mark')]), Toggle, (at) => ({
      onChange,
      checked: !i,
      mark: at('mark'),
      data: `${i}`,
      group,
    }));
  const choices = show(node('choices', {}, times(3, choice)));
  // Toggle 0 is on from the start, and tapping it neither switches it off nor fires. The first
  // entry in the log comes from the next tap.
  tap('0');
  tap('1');
  // From here on the toggles are inactive, yet setting them by code must still fire and still
  // switch off the others. Setting toggle 1, which is on already, adds nothing.
  choices.active = false;
  group[1].checked = true;
  group[2].checked = true;
  group[2].checked = false;
  group[1].setSilently(true);
  group[0].setSilently(true);
  expect({ log, marks: marks() }).toEqual({ log: ['1:010', '2:001', '2:000'], marks: '100' });
});

describe('a scroll view', () => {
  // Twelve rows of 50 make 600 of content in a window of 200, so the list scrolls by 400 at most.
  // The shelf inside it scrolls sideways, by up to 900 - 200 = 700.
  function list() {
    const [onClick, onScroll, onChange] = [vi.fn(), vi.fn(), vi.fn()];
    const rows = times(10, (i) => bind(node(`row${i}`, { w: 200, h: 50 }), Button, { onClick }));
    const slider = bind(node('slider', { w: 200, h: 50 }), Slider, { onChange });
    const shelf = scroll('shelf', { w: 200, h: 50, axis: 'x' }, [node('wide', { w: 900, h: 50 })]);
    const view = show(scroll('list', { w: 200, h: 200, onScroll }, [slider, shelf, rows])).need(ScrollView);
    return { view, shelf: shelf.need(ScrollView), onClick, onScroll, onChange };
  }

  test('lets a shaky tap through, takes a drag from the button, and stops at its ends', () => {
    const { view, onClick, onScroll } = list();
    drag('row0', { y: 7 });
    expect({ offset: view.offset, clicked: onClick.mock.calls.length }).toEqual({ offset: 0, clicked: 1 });
    // Moving 7 was still a tap. Here 20 scrolls by 12, for 8 are the slack left to a shaky tap.
    // The longer drags further down arrive whole.
    drag('row0', { y: 20 });
    expect({
      offset: view.offset,
      clicked: onClick.mock.calls.length,
      state: shown('row0').need(Button).state,
    }).toEqual({ offset: 12, clicked: 1, state: 'normal' });
    drag('row0', { y: 900 });
    expect({ offset: view.offset, atEnd: view.atEnd, firstHeight: view.firstSize.height }).toEqual({
      offset: 400,
      atEnd: true,
      firstHeight: 600,
    });
    onScroll.mockClear();
    step();
    // With a row gone the content is 550 high, so the offset falls from 400 to 350. That
    // correction is not the player's scrolling and must not reach `onScroll`.
    shown('row9').destroy();
    step();
    expect({ offset: view.offset, scrolled: onScroll.mock.calls }).toEqual({ offset: 350, scrolled: [] });
  });

  // At half a pixel for each unit, 58 units across are 29 pixels, just below the stray limit of
  // 30, and 60 units reach it. Along the list 18 units are still slack, so a drag of 20 leaves 2.
  test.each<[string, Partial<engine.Point>, number, number]>([
    ['slips a little', { y: 18 }, 1, 0],
    ['goes along the list', { y: 20 }, 0, 2],
    ['rolls a little', { x: 58 }, 1, 0],
    ['swipes across the list', { x: 60, y: 10 }, 0, 0],
  ])('on a phone, where two units are a pixel, sees a thumb that %s', (_, way, clicks, offset) => {
    resize(480, 320);
    onTestFinished(() => resize());
    const { view, onClick } = list();
    drag('row0', way);
    expect({ clicks: onClick.mock.calls.length, offset: view.offset }).toEqual({ clicks, offset });
  });

  test('still follows a finger that has strayed across it before, and the button hears of one end', () => {
    const { view } = list();
    const onCancel = vi.fn();
    shown('row0').on('touchcancel', onCancel);
    const finger = press('row0');
    // Straying 40 cancels the button's touch, and coming back does not revive it. The touch is
    // then nobody's, so the list may still claim it, without a second cancel for the button.
    for (const x of [40, -40]) finger.moveBy({ x });
    expect(shown('row0').need(Button).state).toBe('normal');
    finger.moveBy({ y: 50 });
    finger.release();
    expect([view.offset, onCancel.mock.calls.length]).toEqual([50, 1]);
  });

  test('keeps its content at the top when an edge stretches it', () => {
    show(scroll('tall', { w: 200, h: 640, edge: 'top bottom' }, [node('row', { w: 200, h: 50 })]));
    resize(960, 720);
    const { y } = shown('row').toWorld();
    resize();
    // The row's centre lies half its height, 25, below the top edge: 720 - 25 and 640 - 25.
    expect([y, shown('row').toWorld().y]).toEqual([695, 615]);
  });

  test('shares a touch by axis with one inside it, and leaves a slider its own', () => {
    const { view, shelf, onChange } = list();
    shown('slider').need(Slider).value = 1;
    drag('slider', { x: -50, y: 100 });
    // Pressing the slider's middle sets it to 0.5, and 50 of its 200 to the left take off 0.25.
    // The first call being 0.5 also shows that setting the value by code fires nothing.
    expect({ offset: view.offset, first: onChange.mock.calls[0][0], last: onChange.mock.lastCall?.[0] }).toEqual({
      offset: 0,
      first: 0.5,
      last: 0.25,
    });
    drag('shelf', { x: -100 });
    const swift = press('shelf');
    swift.moveBy({ y: 100 });
    swift.release();
    expect([shelf.offset, view.offset]).toEqual([100, 100]);
  });

  test('that lies on its side follows the greater part of a trackpad swipe', () => {
    const { shelf } = list();
    // Each swipe counts with its greater part alone, 30 and 30. Adding both parts, or reading x
    // only, would miss the 60.
    for (const way of [
      { x: -2, y: 30 },
      { x: -30, y: -2 },
    ])
      wheel(sceneRoot(), shown('shelf').toWorld(), way);
    expect(shelf.offset).toBe(60);
  });

  test('glides on after a flick, not after a rest, and follows the wheel', () => {
    const { view } = list();
    const flick = (rest: number) => {
      view.scrollToStart();
      const finger = press('row0');
      // The array only puts both calls into one statement: a step after each move gives the finger
      // a speed, here 10 units a step.
      for (let i = 0; i < 5; i++) [finger.moveBy({ y: 10 }), step()];
      pass(rest);
      finger.release();
      pass(3);
      return Math.round(view.offset);
    };
    expect(flick(0)).toBeGreaterThan(150);
    expect(flick(0.5)).toBe(50);
    wheel(sceneRoot(), middle, { x: 0, y: 30 });
    expect(view.offset).toBeCloseTo(80);
  });

  test.each([2, 4])('glides as far on a display that is %i times slower', (slowness) => {
    const { view } = list();
    // Without more content the glide could run into the end at 400, and the offsets would agree
    // whatever the speed.
    view.content.add(node('long', { w: 200, h: 3000 }));
    const [usual, slow] = [1, slowness].map((steps) => {
      view.scrollToStart();
      const finger = press('row0');
      // Both runs cover 120 units in 12 steps; the slow one does so in fewer, longer moves with
      // several steps at once.
      for (let i = 0; i < 12; i += steps) [finger.moveBy({ y: 10 * steps }), stepAtOnce(steps)];
      finger.release();
      pass(3);
      return view.offset;
    });
    expect(Math.abs(slow - usual)).toBeLessThan(5);
  });

  test('is stopped by a finger that presses nothing then, but can be tapped while it creeps', () => {
    const { view, onClick } = list();
    const fling = (seconds: number) => {
      view.scrollToStart();
      const finger = press('row0');
      for (let i = 0; i < 5; i++) [finger.moveBy({ y: 10 }), step()];
      finger.release();
      pass(seconds);
    };
    const tapped = () => {
      // Taken before the step, to tell whether the list is still gliding when the tap comes.
      const { offset } = view;
      step();
      const wasMoving = view.offset > offset;
      tap(middle);
      return { wasMoving, clicks: onClick.mock.calls.length };
    };
    fling(0.2);
    expect(tapped()).toEqual({ wasMoving: true, clicks: 0 });
    expect(tapped()).toEqual({ wasMoving: false, clicks: 1 });
    // After 0.9 seconds the list still moves, but slowly enough for the tap to press the row as
    // well.
    fling(0.9);
    expect(tapped()).toEqual({ wasMoving: true, clicks: 2 });
  });
});

test('an edit box reports only the user, limits what is typed, and ends just before a touch elsewhere does', () => {
  const log: string[] = [];
  const [onBegan, onChanged, onEnded] = ['began', 'changed', 'ended'].map(
    (what) => (now: string) => log.push(`${what} ${now}`),
  );
  const field = bind(
    node('field', { w: 200, h: 40 }, [text('text'), text('hint', { text: '密码' })]),
    EditBox,
    (at) => ({
      ...{ label: at('text', Label), placeholder: at('hint'), onBegan, onChanged, onEnded },
      maxLength: 3,
      kind: 'password' as const,
    }),
  );
  show(node('form', {}, [field, bind(node('ok', { y: 99, w: 9, h: 9 }), Button, { onClick: () => log.push('ok') })]));
  expect(texts()).toEqual(['密码']);
  field.need(EditBox).text = 'a';
  // Four signs are typed and three kept. The emoji counts as one, though it takes two UTF-16
  // units.
  type('field', '熊😀猫儿', 'staying');
  tap('field');
  expect(texts()).toEqual([]);
  const finger = press('ok');
  expect(field.need(EditBox).editing).toBe(true);
  // The release makes the box let go first, so "ended" must come before "ok" in the log.
  finger.release();
  expect(log).toEqual(['began a', 'changed 熊😀猫', 'ended 熊😀猫', 'ok']);
  expect({ texts: texts(), boxes: pageElements.size }).toEqual({ texts: ['●●●'], boxes: 0 });
});

test('typing ends as a slider is touched, and a message about what was typed takes the place of a press', () => {
  const message = node('message', { edge: 'all', block: true, active: false });
  const onEnded = vi.fn(() => {
    message.active = true;
  });
  const onClick = vi.fn();
  const field = bind(node('field', { w: 200, h: 40 }, [text('text')]), EditBox, (at) => ({
    label: at('text', Label),
    onEnded,
  }));
  const slider = bind(node('slider', { y: 99, w: 200, h: 40 }), Slider);
  show(node('form', {}, [field, slider, bind(node('ok', { y: -99, w: 9, h: 9 }), Button, { onClick }), message]));
  tap('field');
  // Ending the edit brings up the message over the button before the touch is delivered. The node
  // under the finger is then another one, so the press is cancelled.
  tap('ok');
  expect([onEnded, onClick].map(({ mock }) => mock.calls.length)).toEqual([1, 0]);
  message.active = false;
  tap('field');
  // Never lifted: a slider ends the typing at once, where a button waits for the release.
  press('slider');
  expect(field.need(EditBox).editing).toBe(false);
});

test('a page that the keyboard has pushed up comes back once nothing is written any more', () => {
  const field = (name: string, y: number) =>
    bind(node(name, { y, w: 200, h: 40 }, [text('text')]), EditBox, (at) => ({ label: at('text', Label) }));
  show(node('form', {}, [field('name', 0), field('word', 99)]));
  // Must come before any typing, or the delay would be set on the real clock and advancing would
  // not reach it.
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  const scroll = vi.spyOn(globalThis, 'scrollTo');
  onTestFinished(() => {
    vi.useRealTimers();
    scroll.mockRestore();
  });
  type('name', '熊');
  // Goes straight from one field to the next, so the keyboard stays and the page must not jump.
  tap('word');
  vi.advanceTimersByTime(1000);
  expect(scroll).not.toHaveBeenCalled();
  shown('word').need(EditBox).endEditing();
  vi.advanceTimersByTime(1000);
  expect(scroll.mock.calls).toEqual([[0, 0]]);
});

test('a late answer fills a field only while the player has written nothing, not even a sign that is still composed', () => {
  const field = bind(node('field', { w: 200, h: 40 }, [text('text')]), EditBox, (at) => ({ label: at('text', Label) }));
  const box = field.need(EditBox);
  show(field);
  box.fill('熊');
  tap('field');
  box.fill('猫');
  const [input] = pageElements;
  expect({ value: input.value, isEdited: box.isEdited }).toEqual({ value: '猫', isEdited: false });
  // Set without an input event, as with a sign still being composed: the box has to notice it from
  // the element's value itself.
  input.value = '猫 mao';
  box.fill('熊猫');
  expect({ value: input.value, isEdited: box.isEdited }).toEqual({ value: '猫 mao', isEdited: true });
});

test('a field keeps no spaces of an input method, takes a phone number however it is pasted, and waits for a sign', () => {
  // Opens a fresh field of the given kind, puts the raw value into its page element, and returns
  // what the field makes of it.
  const written = (kind: engine.EditBox['kind'], value: string, event = new Event('input')) => {
    const field = bind(node('field', { w: 200, h: 40 }, [text('text')]), EditBox, (at) => ({
      label: at('text', Label),
      kind,
    }));
    show(field);
    tap('field');
    const [input] = pageElements;
    input.value = value;
    input.dispatchEvent(event);
    return field.need(EditBox).text;
  };
  expect(written('account', 'pan\u2006da')).toBe('panda');
  expect(written('digits', '\u202d+86 138 0013 8000\u202c')).toBe('13800138000');
  expect(written('digits', '１３８００１３８０００')).toBe('13800138000');
  // As Safari tells it before 16.4.
  const composing = Object.assign(new Event('input'), { inputType: 'insertCompositionText' });
  expect(written('text', 'xiong mao', composing)).toBe('');
});
