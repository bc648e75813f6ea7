/** One blessing in the panel: what is owned, what it is worth, and what the chosen count would cost. */
import { getPropCntEndTimeByID } from '../../base/global/ownUser.ts';
import type { Blessing } from '../../base/vocabulary/blessings.ts';
import { animation, type Button, bind, ClipPlayer, Component, Label, type Node, row } from '../../engine/index.ts';
import { amount, button, figures, label, lineMark, material, note, palette, patch, type, well } from '../kit/index.ts';
import { cardClips, highlight } from './clips.ts';

/**
 * Compared with the total for the chosen count: at 50% each, 9 blessings give 450 and stay amber,
 * while 10 give 500 and turn plum.
 */
const PURPLE_FROM = 500;

export class BlessingCard extends Component {
  blessing!: Blessing;
  figure!: ClipPlayer;
  light!: ClipPlayer;
  own!: Label;
  /** Shows while the stock covers the count, and `cost` while it does not. */
  use!: Node;
  cost!: Node;
  price!: Label;
  worth!: Label;
  arrow!: Node;

  /**
   * Read anew at each use, so a changed stock shows at the next `showCount`. A negative amount
   * counts as 0, or it would raise the cost.
   */
  private get held() {
    return Math.max(0, getPropCntEndTimeByID(this.blessing.item));
  }

  /** In diamonds. */
  costOf(count: number) {
    // Only what the stock lacks is paid for. For 5 blessings with 3 held at a price of 10, the
    // cost is 20, and with 8 held it is 0.
    return Math.max(0, count - this.held) * this.blessing.price;
  }

  /**
   * Each time the card appears, the figure pops in once and then passes into its idle loop. The
   * light is put out, in case the panel was closed during a flash.
   */
  override onEnable() {
    this.light.node.active = false;
    this.figure.onEnd = () => this.figure.play('idle');
    this.figure.play('show');
  }

  /**
   * `GameBlessLayer` calls this for every card when the count changes, so all cards show the same
   * count.
   */
  showCount(count: number) {
    const [cost, percent] = [this.costOf(count), this.blessing.percent * count];
    this.own.text = `已拥有: ${this.held}`;
    this.use.active = cost === 0;
    this.cost.active = cost > 0;
    this.price.text = cost;
    this.worth.text = `${percent}%`;
    this.worth.color = this.arrow.color = percent >= PURPLE_FROM ? palette.plum : palette.amber;
  }

  /**
   * The highlight has sunk to opacity 0 by its end, so nothing needs to hide the light afterwards.
   */
  flash() {
    this.light.node.active = true;
    this.light.play('show');
  }
}

/**
 * Keyed by the blessing's stem, so a new blessing needs an entry here as well as in `SPREADS`.
 */
const SCENES = { Xishou: material.sea, Xianglu: material.jade, Caishen: material.lacquer };

/**
 * The button's data, `use` and the stem, is the key under which `GameBlessLayer` finds its
 * command. The two inscriptions lie on the same spot, and `showCount` leaves just one of them
 * active.
 */
export function blessingCard(blessing: Blessing, x: number, onClick: Button['onClick']) {
  const { stem, name } = blessing;
  const { ink } = material.gold;
  const tree = well(stem, { x, y: 30, w: 216, h: 340 }, [
    patch('Scene', { y: 86, w: 196, h: 144, color: SCENES[stem].base, clip: 12 }, [
      animation('Light', { clips: [highlight], active: false }),
      animation('Figure', { clips: cardClips(blessing) }),
    ]),
    label('Name', { y: -8, text: name, size: type.label }),
    row('Worth', { y: -42, gap: 4 }, [
      note('Word', { text: '好运' }),
      figures('Mul'),
      lineMark('Arrow', { mark: 'up', size: 22 }),
    ]),
    note('Own', { y: -73 }),
    button('Take', { y: -128, w: 184, h: 64, data: `use${stem}`, onClick }, [
      label('Use', { y: 5, text: '使 用', size: type.button, color: ink }),
      amount('Cost', { y: 5, money: 'diamond', size: type.button, color: ink }),
    ]),
  ]);
  return bind(tree, BlessingCard, (at) => ({
    blessing,
    figure: at('Figure', ClipPlayer),
    light: at('Light', ClipPlayer),
    own: at('Own', Label),
    use: at('Use'),
    cost: at('Cost'),
    price: at('Cost/Label', Label),
    worth: at('Mul', Label),
    arrow: at('Arrow'),
  }));
}
