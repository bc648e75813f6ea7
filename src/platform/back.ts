/**
 * The browser's "back" as a key of the game. On a phone a finger that slides inward from the screen's side means it too,
 * and no page can prevent that. So the tab's history holds spare entries above the game's own, and each "back" uses one
 * of them up.
 */
import { isTouchDevice } from '../engine/lying.ts';
import { pageStorage } from './storage.ts';

/** Not more: a history holds 50 entries, and each purchase in the tab adds as many again. */
const SPARES = 5;
/** Where the game's first visit stands in the tab's history, while only pay pages lie between it and this one. */
const FIRST_VISIT = 'firstVisit';
const tab = pageStorage('', 'sessionStorage');

/** How far above the game's own entry the tab stands. */
let place = 0;
const readPlace = (): number => history.state?.place ?? 0;

const notAsked = () => false;
/** Says whether a question is open that "back" has brought up since the last touch. The next one leaves. */
let isAsked = notAsked;
/** Says whether anything was open to be closed. */
let pressExit = () => false;
let ask = () => notAsked;

/**
 * Leaves Apple's phones alone, for chat apps there lay a bar over a page with two entries. It may be called again, as a
 * browser adds the same listener once.
 */
export function followBack(exit: typeof pressExit, question: typeof ask) {
  if (!globalThis.history || !isTouchDevice() || CSS.supports('-webkit-touch-callout', 'none')) return;
  [pressExit, ask, place] = [exit, question, readPlace()];
  addEventListener('touchend', layEntries);
  addEventListener('popstate', hearBack);
}

/** Browsers pass over entries that no touch has led to. Once all are used up, "back" leaves: nobody is held. */
function layEntries() {
  isAsked = notAsked;
  while (place < SPARES) {
    place += 1;
    history.pushState({ ...history.state, place }, '');
    // Nothing lies above it now, so the length tells where it stands. After a reload only the entry itself knows.
    const top = history.length - 1;
    const visit = top - place;
    const first = Math.min(Number(tab.get(FIRST_VISIT) ?? visit), visit);
    // With no page before the game, it leads to the game's own entry.
    const wayOut = Math.max((first || visit) - 1, 0) - top;
    history.replaceState({ ...history.state, first, wayOut }, '');
  }
}

/** For a page that leads back here. Who leaves in any other way begins anew with the next visit. */
export function keepFirstVisit() {
  tab.set(FIRST_VISIT, `${history.state?.first ?? 0}`);
}

function hearBack() {
  const before = place;
  place = readPlace();
  if (place >= before) return;
  if (isAsked()) return leavePage();
  if (!pressExit()) isAsked = ask();
  // Only the browser itself can go further than the game's own entry.
  if (isAsked() && history.state?.wayOut === -place) goOut();
}

/** To the page before the game's first visit. Where there is none, the next "back" leaves. */
export function leavePage() {
  tab.remove(FIRST_VISIT);
  // With nothing but the game's own entries, a tab may close itself if another page has opened it.
  if (history.length === 1 + SPARES) close();
  goOut();
}

function goOut() {
  place = 0;
  history.go(history.state?.wayOut ?? -1);
}
