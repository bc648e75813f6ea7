/** Runs the engine in a web page: the canvas fills the window, and pointer, size and visibility are handed on. */
import { inBackground, onApp, type Point, pixelsPerUnit, setBackground, visibleSize } from './app.ts';
import { Blocker, Button, Slider } from './controls.ts';
import { isEcho, meansLastScene, noteScene } from './doubleTap.ts';
import { EditBox } from './editBox.ts';
import { layPage, onPage } from './lying.ts';
import type { Node } from './node.ts';
import { redraw, render, resizeFrame, startRenderer } from './renderer.ts';
import { sceneRoot } from './scenes.ts';
import { advance, step } from './steps.ts';
import { cancelAllTouches, focus, hover, touchCancel, touchEnd, touchMove, touchStart, wheel } from './touch.ts';
import { now, report } from './world.ts';

const LONGEST_TASK_MS = 1000;
const LONGEST_LOSS_MS = 5000;
/** From here Safari pulls in the page before. */
const SIDE_PX = 24;
const BEAT_MS = 1000;
/** Browsers slow a hidden page's clocks too, but in its first minute not as much. */
const SLEEP_MS = 3000;
/** So long after a page has woken, it still gets what came while it slept. */
const WAKING_MS = 400;

/** `onLoss` hears, every few seconds, of graphics that stay lost in plain sight. */
export async function startEngine(background: string, onLoss = () => {}) {
  const canvas = await startRenderer(['webgl', 'canvas'], background);
  // On an iPhone a long press would select it, and offer to copy it.
  const unselectable = '-webkit-touch-callout:none;-webkit-user-select:none;user-select:none';
  canvas.style.cssText = `position:fixed;inset:0;width:100%;height:100%;touch-action:none;${unselectable}`;
  document.body.prepend(canvas);
  followSize();
  followPointer(canvas);
  followLostTouches();
  followVisibility();
  followLoss(canvas, onLoss);
  runFrames();
}

function followSize() {
  let fitted = '';
  let density = 0;
  const fit = () => {
    density = devicePixelRatio;
    const { width, height } = layPage();
    const size = [width, height, density].join();
    if (!width || !height || size === fitted) return;
    fitted = size;
    resizeFrame(width, height, density);
  };
  addEventListener('resize', fit);
  // A window may have its new size before its screen counts as turned.
  screen.orientation?.addEventListener('change', fit);
  // Some browsers tell of a turn before the new size is there. Fitted at once, the canvas would be empty for a frame.
  new ResizeObserver(() => setTimeout(fit)).observe(document.documentElement);
  // A window that is drawn over to a screen of another density tells no `resize`, and not every browser has a word for it.
  setInterval(() => density === devicePixelRatio || fit(), BEAT_MS);
  fit();
}

export function toWorld({ clientX, clientY }: MouseEvent): Point {
  const { x, y } = onPage({ x: clientX, y: clientY });
  return { x: x / pixelsPerUnit(), y: visibleSize.height - y / pixelsPerUnit() };
}

/** When it was made: the page hears of it only after the task at hand. Some hosts stamp events by another clock. */
export const timeOf = ({ timeStamp }: Event) => Math.max(timeStamp, performance.now() - LONGEST_TASK_MS);

function cursorOver(node: Node | undefined) {
  // The node may be only a part of the control that its touches bubble to.
  const control = node?.getComponentAbove(Blocker)?.node;
  if (control?.getComponent(EditBox)?.enabled) return 'text';
  return control?.getComponent(Button)?.enabled || control?.getComponent(Slider) ? 'pointer' : '';
}

function followPointer(canvas: HTMLCanvasElement) {
  canvas.addEventListener('pointerdown', (event) => {
    const point = toWorld(event);
    if (event.button !== 0 || meansLastScene(timeOf(event)) || isEcho(sceneRoot(), point)) return;
    touchStart(sceneRoot(), event.pointerId, point);
  });
  addEventListener('pointermove', (event) => {
    touchMove(event.pointerId, toWorld(event));
    if (event.pointerType !== 'mouse' || event.buttons) return;
    canvas.style.cursor = cursorOver(hover(sceneRoot(), event.target === canvas ? toWorld(event) : undefined));
  });
  addEventListener('pointerup', (event) => touchEnd(event.pointerId, toWorld(event)));
  addEventListener('pointercancel', (event) => touchCancel(event.pointerId));
  const turnWheel = (event: WheelEvent) => {
    // Or two fingers moved sideways leave the game. With Ctrl the wheel zooms, and then it moves about the page.
    if (!event.ctrlKey && (globalThis.visualViewport?.scale ?? 1) <= 1) event.preventDefault();
    const unit = event.deltaMode === WheelEvent.DOM_DELTA_PIXEL ? 1 / pixelsPerUnit() : 30;
    wheel(sceneRoot(), toWorld(event), { x: -event.deltaX * unit, y: event.deltaY * unit });
  };
  canvas.addEventListener('wheel', turnWheel, { passive: false });
  // Some phones' browsers turn pages by a swipe anywhere.
  canvas.addEventListener('touchmove', (event) => event.cancelable && event.preventDefault(), { passive: false });
  const keepPage = (event: TouchEvent) => {
    const { clientX } = event.changedTouches[0];
    if (event.cancelable && Math.min(clientX, innerWidth - clientX) < SIDE_PX) event.preventDefault();
  };
  canvas.addEventListener('touchstart', keepPage, { passive: false });
  // The mouse press that a browser makes up after a tap would take the focus from the edit box just opened.
  for (const type of ['mousedown', 'contextmenu']) canvas.addEventListener(type, (event) => event.preventDefault());
}

/** Some web views keep to themselves that a finger has gone, and Windows that a mouse was let go over another window. */
function followLostTouches() {
  const fingers = new Set<number>();
  addEventListener('pointerdown', ({ pointerId, pointerType }) => pointerType === 'mouse' || fingers.add(pointerId));
  // Some browsers give the next finger the same number.
  addEventListener('pointerup', ({ pointerId }) => fingers.delete(pointerId));
  addEventListener('touchend', ({ touches }) => {
    if (touches.length) return;
    // Not at once, for a browser may tell of the pointer's own end after this.
    for (const id of fingers) setTimeout(touchCancel, 0, id);
    fingers.clear();
  });
  addEventListener('blur', cancelAllTouches);
}

/** A phone lets a hidden page sleep. Such a page counts as hidden until it has got what came meanwhile. */
export function followVisibility() {
  let lastBeat = now();
  let wokeAt = 0;
  let waking: ReturnType<typeof setTimeout> | undefined;
  const beat = () => {
    if (now() - lastBeat > SLEEP_MS) wokeAt = now();
    lastBeat = now();
  };
  setInterval(beat, BEAT_MS);
  document.addEventListener('visibilitychange', () => {
    beat();
    clearTimeout(waking);
    const isWaking = !document.hidden && now() - wokeAt < WAKING_MS;
    // First, so that a held button does not take the end of its touch for the player's own release.
    if (isWaking) waking = setTimeout(setBackground, WAKING_MS, false, now());
    else setBackground(document.hidden);
    cancelAllTouches();
    redraw();
  });
  // Safari keeps a page that is left, but empties its fields.
  addEventListener('pagehide', () => focus.release?.());
}

/** The browser mostly brings them back, and PixiJS draws on. A hidden page may lack them for as long as it likes. */
function followLoss(canvas: HTMLCanvasElement, onLoss: () => void) {
  let isLost = false;
  let waiting: ReturnType<typeof setInterval> | undefined;
  const wait = () => {
    clearInterval(waiting);
    if (isLost && !inBackground()) waiting = setInterval(onLoss, LONGEST_LOSS_MS);
  };
  for (const type of ['webglcontextlost', 'webglcontextrestored'])
    canvas.addEventListener(type, () => {
      isLost = type === 'webglcontextlost';
      wait();
    });
  onApp('hide', wait);
  onApp('show', wait);
}

function runFrames() {
  let last: number | undefined;
  let isNewScene = false;
  requestAnimationFrame(function frame(moment) {
    requestAnimationFrame(frame);
    // Whole milliseconds. They wrap after some weeks, but their differences do not.
    const time = moment | 0;
    // The frame before has drawn a first picture, and it is on the screen by now.
    if (last === undefined) noteScene(moment);
    const isFirstPicture = isNewScene;
    isNewScene = !isFirstPicture && advance((time - (last ?? time)) | 0);
    if (isNewScene) noteScene();
    // The time spent building and first drawing a scene is not caught up.
    last = isFirstPicture ? undefined : time;
    try {
      // Its slow first picture gets a frame of its own. It starts before that, so that its requests travel meanwhile.
      if (isNewScene) step();
      else render();
    } catch (error) {
      report(error);
    }
  });
}
