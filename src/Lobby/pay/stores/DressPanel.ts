/** The panel on which a dress is bought for one of three durations. */
import { get_self_diamond } from '../../../base/global/ownUser.ts';
import { DRESSES, type Dress, DURATIONS } from '../../../base/vocabulary/dress.ts';
import { bind, Component, Label, node, row, sprite, Toggle } from '../../../engine/index.ts';
import * as kit from '../../../Public/kit/index.ts';
import { DressView, dressView } from './DressView.ts';
import type { ExchangeDressNode } from './ExchangeDressNode.ts';

const { palette, type } = kit;

export class DressPanel extends Component {
  charmBuyFlag!: DressView;
  charmBuyContent!: Label;
  txtDiamondCount!: Label;
  /** In the order of `DURATIONS`. */
  toggleNodes: Toggle[] = [];
  /**
   * Parallel to `toggleNodes`: one index means the same duration in both lists and in a dress's
   * `prices`.
   */
  txtPrices: Label[] = [];
  m_pCBUseNow!: Toggle;
  private dress = DRESSES[0];

  /**
   * Must run before `buyAt`, since it stores the dress to be bought. The diamonds are read once,
   * at opening. The choice to use the dress at once is left as the player last set it.
   */
  setCharmBuyContent(dress: Dress) {
    this.dress = dress;
    this.node.active = true;
    this.charmBuyFlag.show(dress);
    this.charmBuyContent.text = dress.title;
    this.txtDiamondCount.text = get_self_diamond();
    // Every opening starts at the first duration, so `buyAt` finds a checked one.
    this.toggleNodes[0].setSilently(true);
    for (const [i, price] of dress.prices.entries()) this.txtPrices[i].text = price;
  }

  /**
   * A dress's durations have consecutive ids starting at its own: the third choice for id 100 buys
   * 102 at `prices[2]`. The store does the rest.
   */
  buyAt(store: ExchangeDressNode) {
    const choice = this.toggleNodes.findIndex(({ checked }) => checked);
    store.buy(this.dress.id + choice, this.dress.prices[choice], this.m_pCBUseNow.checked);
  }
}

/**
 * One row of the choice, named after `data`, by which the prefab finds its toggle and price. Both
 * faces have the same size and dot position, so the row does not shift when it is chosen.
 */
function duration({ data, days }: (typeof DURATIONS)[number], y: number, group: Toggle[]) {
  const size = { w: 340, h: 66 };
  const face = (name: string, picture: string, dot: string) =>
    sprite(name, { picture, ...size }, [sprite('Dot', { picture: dot, x: -134, w: 32, h: 32 })]);
  const made = node(data, { x: 136, y, ...size }, [
    face('Off', 'ui/row', 'ui/radio/off'),
    face('On', 'ui/rowChosen', 'ui/radio/on'),
    kit.label('Days', { x: -104, text: `${days}天`, size: type.label, align: 'left' }),
    kit.amount('Price', { x: 60, anchor: [0, 0.5], money: 'diamond', size: type.label, color: palette.lacquer }),
  ]);
  return kit.toggleOf(made, { group, sound: 'button' });
}

/**
 * The rows stand 76 apart, at 134, 58 and -18 for the three durations. Closing goes through the
 * store's `hideCharmBuyNode`, and buying through the panel, which knows the dress and the chosen
 * duration.
 */
export function dressPanelPrefab(store: ExchangeDressNode) {
  const panel = new DressPanel();
  const group: Toggle[] = [];
  const frame = { w: 700, h: 460, title: '购买装扮', active: false, sound: 'button' } as const;
  const tree = kit.dialog('charmBuyNode', { ...frame, onClose: () => store.hideCharmBuyNode() }, [
    kit.well('Showcase', { x: -184, y: 58, w: 248, h: 218 }, [
      kit.glow('Light', { y: 22, w: 240, h: 170, color: palette.gold, opacity: 150 }),
      dressView('Dress', { y: 16, scale: 1.55 }),
      kit.label('Name', { y: -76, size: type.label }),
    ]),
    DURATIONS.map((choice, i) => duration(choice, 134 - i * 76, group)),
    row('Own', { x: -184, y: -84, gap: 6 }, [
      kit.note('Lead', { text: '拥有' }),
      kit.amount('Diamonds', { money: 'diamond' }),
    ]),
    kit.checkbox('UseNow', { x: 2, y: -84, text: '立即使用', checked: true, sound: 'button' }),
    kit.button('exchangeDress', { y: -156, w: 260, text: '购 买', sound: 'button', onClick: () => panel.buyAt(store) }),
  ]);
  // `toggleNodes` and `txtPrices` are both mapped from `DURATIONS`, which keeps their indexes in
  // step.
  return bind(tree, panel, (at) => ({
    charmBuyFlag: at('Dress', DressView),
    charmBuyContent: at('Name', Label),
    txtDiamondCount: at('Diamonds/Label', Label),
    toggleNodes: DURATIONS.map(({ data }) => at(data, Toggle)),
    txtPrices: DURATIONS.map(({ data }) => at(`${data}/Price/Label`, Label)),
    m_pCBUseNow: at('UseNow', Toggle),
  }));
}
