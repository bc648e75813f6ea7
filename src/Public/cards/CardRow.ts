/** Small cards that lie on the table: a play, a hand shown open, the bottom cards. */
import { type Atlas, act, Component, ease, inBackground, type Point, Sprite } from '../../engine/index.ts';
import { type Cards, frameName } from './faces.ts';

const LANDING_SECONDS = 0.22;

/** Its node's children are the card places. */
export class CardRow extends Component {
  atlas!: Atlas;
  /** From one card to the next, and from one line down to the next. */
  step = 24;
  lineStep = 46;
  perLine = 20;
  /** Which card of a line lies at the node: 0 the first, 0.5 the middle, 1 the last. */
  align = 0.5;
  /** Where played cards come from. */
  source: Point = { x: 0, y: 0 };

  /** 0 is a back. More cards than places leave the row as it is. */
  show(cards: Cards) {
    const places = this.node.children;
    if (cards.length > places.length) return console.error(`"${this.node.name}" has no ${cards.length} places`);
    this.clear();
    cards.forEach((card, k) => {
      const line = Math.floor(k / this.perLine);
      const inLine = Math.min(this.perLine, cards.length - line * this.perLine);
      places[k].need(Sprite).frame = this.atlas.frame(frameName(card));
      places[k].setPosition(((k % this.perLine) - (inLine - 1) * this.align) * this.step, -line * this.lineStep);
      places[k].active = true;
      // A picture would be cut by the next card, or where a line ends by the next line, if that comes so far.
      const left = cards.length - k - 1;
      const gap = (k + 1) % this.perLine ? 0 : Math.max(0, this.perLine - left) * (1 - this.align) * this.step;
      const blank = places[k].children.find(({ name }) => name === 'blank');
      if (blank) blank.active = card !== 0 && left > 0 && gap < places[k].width / 2;
    });
  }

  /** Lets the shown cards fly in from their player, unless the page is hidden. */
  land() {
    if (inBackground()) return;
    for (const place of this.node.children.filter(({ active }) => active)) {
      const { position } = place;
      place.position = this.source;
      place.run(act.moveTo(LANDING_SECONDS, position, ease.soft));
    }
  }

  clear() {
    for (const place of this.node.children) {
      place.stopActions();
      place.active = false;
    }
  }
}
