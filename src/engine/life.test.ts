/*
 * Plays the engine's life cycle on small trees: the order of hooks, look-ups, reported errors,
 * changes of scene, schedules, the pacing of steps and the return from the background. Components
 * write into a log that a test drains and compares as one string, so a call too many or in the
 * wrong place fails as much as a missing one. Time is moved on by hand, in steps, in seconds or in
 * the milliseconds of a frame. The error report and the clock belong to the whole engine, so a
 * test that replaces one puts the former back when it finishes.
 */
import { setFlagsFromString } from 'node:v8';
import { runInNewContext } from 'node:vm';
import { describe, expect, onTestFinished, test, vi } from 'vitest';
import { away, pass, sceneArrives, settle, show, step } from '../../test/stage.ts';
import * as engine from './index.ts';
import { followVisibility } from './page.ts';
import { advance } from './steps.ts';

const { act, bind, Component, canvas, find, Label, loadScene, node, onApp, registerScenes, sceneName, text } = engine;

type Hook = 'load' | 'enable' | 'start' | 'disable' | 'destroy';

/** Writes its life into a log, and does something at a turn of it. */
class Witness extends Component {
  /**
   * A subclass with an `id` of its own still answers to this one, since a look-up by string climbs
   * the chain of constructors.
   */
  static override id = 'Witness';
  /**
   * Replaced by the array that `witnesses` shares out, so that the hooks of many nodes end up in
   * one order.
   */
  log: string[] = [];
  at: Partial<Record<Hook, (node: engine.Node) => unknown>> = {};

  override onLoad = () => this.#note('load');
  override onEnable = () => this.#note('enable');
  override start = () => this.#note('start');
  override onDisable = () => this.#note('disable');
  override onDestroy = () => this.#note('destroy');

  /**
   * The entry is written before the action runs, so whatever the action sets off stands after its
   * cause in the log.
   */
  #note(hook: Hook) {
    this.log.push(`${hook} ${this.node.name}`);
    this.at[hook]?.(this.node);
  }
}

function witnesses() {
  const log: string[] = [];
  const seen = (name: string, children: engine.Node[] = [], at: Witness['at'] = {}, active = true) =>
    bind(node(name, { active }, children), Witness, { log, at });
  // Emptying the array in place keeps it the one that the components hold, and each expectation
  // sees just what came since the last.
  return { log, seen, told: () => log.splice(0).join(', ') };
}

function catchReports() {
  const errors: unknown[] = [];
  // `setReport` hands back the former function, which is restored even if the test fails.
  const before = engine.setReport((error) => errors.push(error));
  onTestFinished(() => void engine.setReport(before));
  return errors;
}

const switchOn = (name: string) => (parent: engine.Node) => Object.assign(parent.find(name) ?? {}, { active: true });

describe('activation', () => {
  test('loads the whole tree before it enables any of it, and ends it in the same order', () => {
    const { seen, told } = witnesses();
    const tree = show(seen('a', [seen('b', [seen('c')]), seen('off', [], {}, false), seen('d')]));
    expect(told()).toBe('load a, load b, load c, load d, enable a, enable b, enable c, enable d');
    // Activation alone starts nothing. The second step would show a `start` that came twice.
    step(2);
    expect(told()).toBe('start a, start b, start c, start d');
    tree.destroy();
    // The node `off` is destroyed with the tree but has no entry, as it was never loaded.
    expect(told()).toBe('disable a, disable b, disable c, disable d, destroy a, destroy b, destroy c, destroy d');
  });

  test.each([false, true])("inside an ancestor's load runs to its end at once (the node was on: %s)", (wasOn) => {
    const { log, seen, told } = witnesses();
    // If `c` was on already, the setter sees no change but still activates it, because an
    // activation is under way. Both cases must give the same log, with `c` enabled before
    // "returned" and not loaded again after `b`.
    const load = (parent: engine.Node) => [switchOn('c')(parent), log.push('returned')];
    show(seen('a', [seen('b'), seen('c', [], {}, wasOn)], { load }));
    expect(told()).toBe('load a, load c, enable c, returned, load b, enable a, enable b');
  });

  test('never enables a component whose own load is still running', () => {
    const { log, seen, told } = witnesses();
    show(seen('a', [], { load: (self) => [Object.assign(self, { active: true }), log.push('returned')] }));
    expect(told()).toBe('load a, returned, enable a');
  });

  test('a node that switches itself off while loading leaves the rest for its next activation', () => {
    const { log, seen, told } = witnesses();
    const tree = seen('a', [seen('b')], { load: (self) => Object.assign(self, { active: false }) });
    // A second witness on the same node, whose load would follow that of the first. The first one
    // switches the node off, so "load a" appears once here; after the switch back on, the second
    // one loads, and then both are enabled.
    show(bind(tree, Witness, { log }));
    step();
    expect(told()).toBe('load a');
    tree.active = true;
    expect(told()).toBe('load a, load b, enable a, enable a, enable b');
  });

  test('a removed node is gone at once, still finds its parent, and comes back without a second load', () => {
    const { log, seen, told } = witnesses();
    const child = seen('b', [], {
      // Runs while the node is leaving: the parent's list is already without it, but `parent` is
      // cleared after the hook.
      disable: ({ parent }) => log.push(`${parent?.name} has ${parent?.children.length}`),
    });
    const parent = show(node('a', {}, [child]));
    told();
    child.remove();
    expect({ told: told(), parent: child.parent }).toEqual({ told: 'disable b, a has 0', parent: undefined });
    parent.add(child);
    expect(told()).toBe('enable b');
  });

  test('a destroyed node answers look-ups, and nothing done to it has an effect', () => {
    const { seen, told } = witnesses();
    const tree = show(seen('a', [text('name', { text: '旧', x: 5 })]));
    const label = engine.finder(tree)('name', Label);
    const called = vi.fn();
    const reply = label.alive(called);
    tree.destroy();
    told();
    label.text = '新';
    label.node.x = 9;
    label.scheduleOnce(called);
    label.node.run(act.call(called));
    // Both ways are closed: a destroyed node takes no child, and none takes it as a child. So
    // "late" never loads, and the log stays empty.
    tree.add(seen('late'));
    show(node('home')).add(tree);
    reply();
    step(2);
    // Destroying a tree does not empty its own list of children, so the path still leads to the
    // label, with its last values.
    expect({ text: label.text, x: tree.find('name')?.x, children: tree.children.length, parent: tree.parent }).toEqual({
      text: '旧',
      x: 5,
      children: 1,
      parent: undefined,
    });
    expect({ told: told(), called: called.mock.calls }).toEqual({ told: '', called: [] });
  });
});

test('look-ups find subclasses by class and by id, and a binding that is missing or ambiguous names its path', () => {
  class Heir extends Witness {
    static override id = 'Heir';
  }
  const seat = (name: string) => node(name, { active: false }, [node('head')]);
  // Neither shown nor active, as look-ups need neither. Both seats hold a "head", so that name
  // alone is ambiguous while "0/head" is not.
  const tree = node('table', {}, [node('seats', {}, [bind(seat('0'), Heir), seat('1')])]);
  const at = engine.finder(tree);
  expect(tree.getComponentBelow('Witness')).toBe(at('0', Witness));
  expect(at('0/head').getComponentAbove('Heir')).toBeInstanceOf(Heir);
  expect(() => at('2/head')).toThrow('"table" has no node "2/head"');
  expect(() => at('head')).toThrow('table/seats/0/head or table/seats/1/head');
  expect(() => at('1', Label)).toThrow('"table/seats/1" has no Label');
});

test("an error in one component's update is reported and stops no other", () => {
  const errors = catchReports();
  const [broken, sound] = [vi.fn(() => JSON.parse('{')), vi.fn()];
  show(bind(bind(node('a'), Component, { update: broken }), Component, { update: sound }));
  // Two errors in two steps: a component that has thrown is updated again in the next step.
  step(2);
  expect({ errors: errors.length, sounds: sound.mock.calls.length }).toEqual({ errors: 2, sounds: 2 });
});

describe('scenes', () => {
  const sceneOf = (build: () => engine.Node) => async () => ({ build: () => canvas([build()]) });

  test('the old one runs on, then is destroyed before the new one is built; paths follow', async () => {
    const { log, seen, told } = witnesses();
    // Called from the old scene's destroy and the new one's load, it tells which scene a path
    // leads to at that moment.
    const look = () => log.push(`finds ${find('Canvas')?.children[0].name}`);
    const next = sceneOf(() => {
      log.push('built');
      return seen('new', [], { load: look });
    });
    registerScenes({ next });
    show(seen('old', [], { destroy: look }));
    told();
    engine.setFrameRate(30);
    loadScene('next', () => log.push('done'));
    expect(told()).toBe('');
    await sceneArrives();
    expect(told()).toBe('start old, disable old, destroy old, finds old, built, load new, finds new, enable new, done');
    // The 30 set for the old scene does not outlast it.
    expect(engine.frameRate()).toBe(60);
  });

  test('the latest call wins, however late the other scene comes', async () => {
    // Takes the promise's resolver out, so that the slow scene can come after the quick one is in
    // place.
    let arrive = () => {};
    const late = new Promise<void>((resolve) => (arrive = resolve));
    registerScenes({ slow: () => late.then(sceneOf(() => node('slow'))), quick: sceneOf(() => node('quick')) });
    const overtaken = vi.fn();
    loadScene('slow', overtaken);
    loadScene('quick');
    await sceneArrives();
    arrive();
    await settle();
    step();
    expect({ scene: sceneName(), overtaken: overtaken.mock.calls }).toEqual({ scene: 'quick', overtaken: [] });
  });

  test.each(['unknown', 'unpainted'])('a scene that is %s is reported and leaves the old one', async (name) => {
    const errors = catchReports();
    registerScenes({ unpainted: async () => ({ sheets: ['nothing'], build: () => canvas([]) }) });
    const old = show(node('old'));
    const done = vi.fn();
    loadScene(name, done);
    await sceneArrives();
    // One call whose single argument is the reported error: `mock.calls` is then a list holding
    // the same list as `errors`.
    expect({ isOldShown: old.activeInTree, errors: errors.length, done: done.mock.calls }).toEqual({
      isOldShown: true,
      errors: 1,
      done: [errors],
    });
  });
});

describe('time', () => {
  function timer() {
    const component = show(node('a')).addComponent(Component);
    const calls: number[] = [];
    return { component, calls, tick: (elapsed: number) => calls.push(Math.round(elapsed * 1000)) };
  }

  test.each([
    { interval: 0.025, options: {}, seconds: 10, calls: Array(400).fill(25) },
    { interval: 0.005, options: {}, seconds: 0.1, calls: Array(20).fill(5) },
    { interval: 0, options: {}, seconds: 0.05, calls: [17, 17, 17] },
    { interval: 0.1, options: { delay: 0.5, times: 3 }, seconds: 2, calls: [500, 100, 100] },
  ])('a schedule of $interval s with $options keeps its remainders', ({ interval, options, seconds, calls }) => {
    // With 60 steps a second, 0.025 s is one and a half steps, yet 10 s give exactly 400 calls,
    // each told 25 ms and not the length of its steps. At 0.005 s several calls fall into one
    // step. An interval of 0 means once a step, 16.7 ms rounded to 17.
    const own = timer();
    own.component.schedule(own.tick, interval, options);
    pass(seconds);
    expect(own.calls).toEqual(calls);
  });

  test('scheduling again keeps the phase; an interval that is past gives one call', () => {
    const { component, calls, tick } = timer();
    component.schedule(tick, 1);
    pass(0.6);
    component.schedule(tick, 1);
    pass(0.4);
    expect(calls).toEqual([1000]);
    pass(0.9);
    // 0.9 s have gone by since the last call, nine times the new interval, but the next step makes
    // one call and not nine.
    component.schedule(tick, 0.1);
    step();
    expect(calls).toEqual([1000, 100]);
  });

  test('a one-shot restarts, pauses with its node, and may set itself again without spinning', () => {
    const { component, calls, tick } = timer();
    component.scheduleOnce(tick, 1);
    pass(0.9);
    component.scheduleOnce(tick, 1);
    pass(0.9);
    component.node.active = false;
    // None of this counts. 0.9 s have run since the restart, so 0.1 s after the node is back the
    // second is full.
    pass(5);
    expect(calls).toEqual([]);
    component.node.active = true;
    pass(0.1);
    expect(calls).toEqual([1000]);
    // Without a delay it is due again at once, but waits for the next step: three steps, three
    // calls.
    const again = vi.fn(() => component.scheduleOnce(again));
    component.scheduleOnce(again);
    step(3);
    expect(again).toHaveBeenCalledTimes(3);
  });

  test('a node that is only dropped is freed with its schedules and actions; one that comes back goes on', async () => {
    const home = show(node('home'));
    // A function of its own, so that no variable of the test keeps the node alive.
    const busy = () => {
      const made = home.add(node('busy'));
      made.addComponent(Component).schedule(() => made.y++, 0.5);
      made.run(act.forever(act.moveBy(1, { x: 60 })));
      pass(0.25);
      made.remove();
      return made;
    };
    const [dropped, kept] = [new WeakRef(busy()), busy()];
    pass(3);
    // A new `WeakRef` holds its target until the current job ends, so the collection has to wait
    // for a later one.
    await settle();
    setFlagsFromString('--expose-gc');
    // The flag applies to contexts created after it is set, hence a new one to get `gc` from.
    runInNewContext('gc')();
    expect(dropped.deref()?.name).toBeUndefined();
    home.add(kept);
    pass(0.25);
    // 0.25 s before the removal and 0.25 s after make half of the 60 and one call of the schedule.
    // The 3 s between count for neither.
    expect([kept.x, kept.y]).toEqual([expect.closeTo(30), expect.closeTo(1)]);
  });

  test('unscheduling from inside the call ends a burst', () => {
    const { component } = timer();
    const once = vi.fn(() => component.unschedule(once));
    // Some sixteen calls are due in the first step; the first one cancels the rest.
    component.schedule(once, 0.001);
    step(3);
    expect(once).toHaveBeenCalledTimes(1);
  });

  test('a jittering display gets one step a frame, a stall a quarter of a second, the background none', () => {
    const update = vi.fn();
    show(bind(node('a'), Component, { update }));
    const stepsOf = (seconds: number) => {
      update.mockClear();
      advance(seconds * 1000);
      return update.mock.calls.length;
    };
    // The first four frames are near a sixtieth of a second and get one step each. The 3 s are cut
    // to 0.25 s, which is 15 steps.
    expect([0.0155, 0.0178, 0.016, 0.0173, 3].map(stepsOf)).toEqual([1, 1, 1, 1, 15]);
    expect(engine.times(120, () => stepsOf(1 / 120)).reduce((a, b) => a + b)).toBe(60);
    const heard: number[] = [];
    const owner = new Component();
    // Passes a second while the app is hidden, which must give no step: the 0 in `heard`.
    onApp('hide', () => heard.push(stepsOf(1)), show(node('b')).addComponent(owner));
    bind(owner.node, Component, { update });
    onApp('show', (absence) => heard.push(absence), owner);
    away(90);
    owner.node.destroy();
    // The owner is gone and its listeners with it, so this absence adds nothing to `heard`.
    away(5);
    expect(heard).toEqual([0, 90]);
  });

  test.each([
    [59.94, '1'],
    [60.02, '1'],
    [119.88, '01'],
    [75, '01111'],
  ])('a display of %d Hz that tells whole milliseconds soon gets its steps evenly', (hertz, pattern) => {
    const update = vi.fn();
    show(bind(node('a'), Component, { update }));
    // Rounded down as such a display tells it: at 75 Hz the frames last 13 or 14 ms instead of
    // 13.33.
    const moment = (frame: number) => Math.floor((frame * 1000) / hertz);
    const steps = engine.times(hertz * 60, (frame) => {
      update.mockClear();
      advance(moment(frame + 1) - moment(frame));
      return update.mock.calls.length;
    });
    // The first second is left for settling in. Of the 59 s that remain, 58 must repeat the
    // pattern without a break, which leaves room for where it begins. At 75 Hz that is four steps
    // in five frames.
    const settled = steps.slice(hertz).join('');
    expect(settled).toContain(pattern.repeat((hertz * 58) / pattern.length));
  });

  test('a page that has slept while hidden returns once it has got what came meanwhile, any other at once', () => {
    // Reads `Date.now` at each call, so it follows the fake date that is installed below.
    const before = engine.setClock(() => Date.now());
    const page = Object.assign(new EventTarget(), { hidden: false });
    vi.useFakeTimers().stubGlobal('document', page);
    onTestFinished(() => {
      vi.useRealTimers().unstubAllGlobals();
      engine.setClock(before);
    });
    const heard: number[] = [];
    onApp('show', (absence) => heard.push(absence), show(node('a')).addComponent(Component));
    followVisibility();
    const turn = (hidden: boolean) => {
      page.hidden = hidden;
      page.dispatchEvent(new Event('visibilitychange'));
    };
    // Moves the date but fires no timer, as when the whole machine sleeps.
    const sleep = (seconds: number) => vi.setSystemTime(Date.now() + seconds * 1000);

    turn(true);
    vi.advanceTimersByTime(50_000);
    turn(false);
    // The timers ran all the while, so the page did not sleep and returns within the event.
    expect(heard.splice(0)).toEqual([50]);

    turn(true);
    sleep(20);
    turn(false);
    vi.advanceTimersByTime(300);
    turn(true);
    // Longer than the wait for a return, so one left over from the short showing would come now,
    // while the page is hidden.
    vi.advanceTimersByTime(600);
    sleep(39);
    // The page's clock wakes a little before it shows.
    vi.advanceTimersByTime(100);
    turn(false);
    vi.advanceTimersByTime(399);
    expect([engine.inBackground(), heard]).toEqual([true, []]);
    vi.advanceTimersByTime(1);
    // The absence runs from the first hiding to the last showing: 20 + 0.3 + 0.6 + 39 + 0.1 = 60
    // s. The short showing between is part of it, as the app had not returned; the final 0.4 s of
    // waiting are not.
    expect([engine.inBackground(), heard]).toEqual([false, [60]]);
  });
});
