/**
 * The browser's "back" as a key of the game. On a phone a finger that slides inward from the screen's side means it too,
 * and no page can prevent that. So the tab's history holds a spare entry above the game's, and "back" leads only to it.
 */
import { isTouchDevice } from '../engine/lying.ts';
import { pageStorage } from './storage.ts';

/** Where the game's first visit stands in the tab's history, while only pay pages lie between it and this one. */
const FIRST_VISIT = 'firstVisit';
const tab = pageStorage('', 'sessionStorage');

const isSpare = () => !!history.state?.isSpare;
let isLeaving = false;
/** Says whether anything was open to be closed. */
let pressExit = () => false;
let ask = () => {};
let watcher: CloseWatcher | undefined;

/**
 * Leaves Apple's phones alone, for chat apps there lay a bar over a page with two entries. It may be called again, as a
 * browser adds the same listener once.
 */
export function followBack(exit: typeof pressExit, question: typeof ask) {
  if (!globalThis.history || !isTouchDevice() || CSS.supports('-webkit-touch-callout', 'none')) return;
  [pressExit, ask] = [exit, question];
  addEventListener('touchend', layEntry);
  addEventListener('touchend', layWatcher);
  addEventListener('popstate', hearBack);
}

/** Browsers pass over an entry that no touch has led to. Until the next touch, "back" leaves: nobody is held. */
function layEntry() {
  isLeaving = false;
  if (isSpare()) return;
  history.pushState({ ...history.state, isSpare: true }, '');
  // Nothing lies above it now, so the length tells its place. After a reload only the entry itself knows the way out.
  const visit = history.length - 2;
  const first = Math.min(Number(tab.get(FIRST_VISIT) ?? visit), visit);
  if (first) history.replaceState({ ...history.state, first, wayOut: first - history.length }, '');
}

/**
 * Android's key asks it before the history, and one may always be laid without a touch. So each "back" in a row closes
 * something, as long as anything is open.
 */
function layWatcher() {
  if (watcher || !globalThis.CloseWatcher) return;
  watcher = new CloseWatcher();
  watcher.onclose = () => {
    watcher = undefined;
    if (pressExit()) layWatcher();
    else if (isSpare()) history.back();
    // Inside an activity's frame "back" goes to the history, and has used the spare entry up.
    else ask();
  };
}

/** For a page that leads back here. Who leaves in any other way begins anew with the next visit. */
export function keepFirstVisit() {
  tab.set(FIRST_VISIT, `${history.state?.first ?? 0}`);
}

function hearBack() {
  if (isSpare()) return;
  if (isLeaving) leavePage();
  else if (!pressExit()) ask();
}

/** To the page before the game's first visit. Where there is none, the next "back" leaves. */
export function leavePage() {
  const wayOut = history.state?.wayOut;
  tab.remove(FIRST_VISIT);
  if (wayOut) return history.go(wayOut);
  isLeaving = true;
  watcher?.destroy();
  watcher = undefined;
  // With nothing but the game's two entries, a tab may close itself if another page has opened it.
  if (history.length === 2) close();
  history.back();
}
