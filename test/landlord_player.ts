/** A player of the three-player table who acts by real touches alone. */
import { Button, find, type Node } from '../src/engine/index.ts';
import { DDZScene } from '../src/landlord3/DDZScene.ts';
import { getCardSize } from '../src/landlord3/logic/cards.ts';
import { CARD_SIZE } from '../src/landlord3/OwnHand.ts';
import { isShown, pass, tap } from './stage.ts';

/** The running one. */
export function table() {
  const found = find('Canvas')?.getComponent(DDZScene);
  if (!found) throw new Error('No landlord table is on the screen');
  return found;
}

/** The choices on offer; a disabled one stands in brackets. */
export const choices = () =>
  table()
    .buttons.node.children.filter(({ active }) => active)
    .map((node) => node.need(Button))
    .map(({ data, enabled }) => (enabled ? data : `(${data})`))
    .join(' ');

/** The strip of a card that its neighbour leaves in view. */
export const edgeOf = (place: Node) => place.toWorld({ x: 20 - CARD_SIZE.w / 2, y: 0 });

export function tapCards(cards: readonly number[]) {
  const { cardMgr } = table();
  pass(0.5);
  for (const card of cards) tap(edgeOf(cardMgr.selfHandCardArr[cardMgr.gethanddata().indexOf(card)]));
}

/** Picks the longest play that gets rid of the lowest card. One drag for each card, so lines stay as they are meant. */
function lead() {
  const { cardMgr, gameLogic } = table();
  const hand = cardMgr.gethanddata();
  const lowest = Math.min(...hand.map(getCardSize));
  const plays = gameLogic.playableHints(hand).filter(({ cards }) => cards.some((card) => getCardSize(card) === lowest));
  const [{ cards }] = plays.toSorted((a, b) => b.cards.length - a.cards.length);
  tapCards(cards);
  // On the way the table may have cut the selection down to a line.
  const raised = cardMgr.getSelectCard();
  tapCards(hand.filter((card) => raised.includes(card) !== cards.includes(card)));
}

/** Makes one choice; `whim`, from 0 to 1, picks among bids. */
export function takeTurn(whim: number) {
  const offered = table().buttons.node.children.filter(({ active }) => active);
  if (!isShown('btnNode/out')) return tap(offered[Math.floor(whim * offered.length)]);
  if (isShown('NoOutCard')) return tap('btnNode/pass');
  if (choices().includes('(hint)')) lead();
  else tap('btnNode/hint');
  if (choices().includes('(out)')) throw new Error(`${table().cardMgr.getSelectCard()} cannot be played`);
  tap('btnNode/out');
}
