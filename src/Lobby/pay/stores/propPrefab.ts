/** The prop store's tree: a shelf of tiles for each family, and the card on which one prop is bought. */
import { PROP_FAMILIES, type StoreProp } from '../../../base/vocabulary/propStore.ts';
import { bind, Label, node, row, Sprite, sprite, Toggle } from '../../../engine/index.ts';
import * as kit from '../../../Public/kit/index.ts';
import { rewardPicture } from '../../../Public/rewards/pictures.ts';
import { shopPage } from '../page.ts';
import type { ShopLayer } from '../ShopLayer.ts';
import { stepper } from '../stepper.ts';
import { CURRENCIES, ExchangePropNode } from './ExchangePropNode.ts';
import { cellAt, familyTabs } from './StorePage.ts';

const { palette, type } = kit;

/** A family of three stands in one line of tall tiles, which have room to say what the prop does. */
function tile(store: ExchangePropNode, prop: StoreProp, i: number, count: number) {
  const isTall = count <= 3;
  // Up to three props share one line, a column for each. A larger family fills two lines and needs
  // an even count: of 8 props in 4 columns, index 5 stands second in the lower line.
  const place = isTall ? cellAt(i, count, 352, 12) : cellAt(i, count / 2, 172, 8);
  // Side of the picture, then the heights of picture, name and price, measured from the middle of
  // the tile.
  const [side, pictureY, nameY, priceY] = isTall ? [140, 86, -10, -132] : [80, 40, -12, -52];
  // Shared by the tile and its price button, so a press on either opens the card. Nothing is
  // bought before the button on the card is pressed.
  const press = { sound: 'button' as const, onClick: () => store.setCharmBuyContent(prop) };
  const price = { icon: CURRENCIES[prop.currency].sign, text: `${prop.price}`, w: place.w - 36 };
  // The id in the name tells the tiles apart. A small tile has no description, which the player
  // can still read on the card.
  return kit.pictureButton(`Prop${prop.id}`, { picture: 'pay/tile', ...place, ...press }, [
    kit.glow('Light', { y: pictureY, w: place.w, h: side * 1.15 }),
    sprite('Picture', { picture: rewardPicture(prop.id), y: pictureY, w: side, h: side }),
    kit.label('Name', { y: nameY, text: prop.name, size: isTall ? type.label : type.body }),
    isTall && kit.note('Content', { y: -34, anchor: [0.5, 1], text: prop.content, wrap: 184 }),
    isTall
      ? kit.button('Price', { y: priceY, h: 58, size: type.label, ...price, ...press })
      : kit.smallButton('Price', { y: priceY, ...price, ...press }),
  ]);
}

/**
 * One card serves every prop. It starts closed, and its picture, name, description and amounts are
 * empty until showCard fills them for the prop that was tapped. Closing it just hides the node, as
 * the next opening sets prop and count again.
 */
const card = (store: ExchangePropNode) =>
  kit.dialog(
    'charmBuyNode',
    { w: 700, h: 480, title: '购买道具', active: false, sound: 'button', onClose: () => store.hideCharmBuyNode() },
    [
      kit.glow('Light', { x: -226, y: 108, w: 200, h: 180, color: palette.gold, opacity: 130 }),
      sprite('Flag', { x: -226, y: 108, w: 140, h: 140 }),
      kit.label('Name', { x: -126, y: 154, size: type.title, align: 'left' }),
      kit.note('Content', { x: -126, y: 108, size: type.body, align: 'left' }),
      kit.label('Owned', { x: -126, y: 68, color: palette.jade, align: 'left' }),
      stepper('Stepper', { y: -6, onStep: (by) => store.step(by) }),
      kit.listRow('Bill', { y: -82, w: 620, h: 60 }, [
        kit.label('Lead', { x: -252, text: '合计', size: type.label, align: 'left' }),
        kit.amount('Cost', { size: type.button, color: palette.lacquer }),
        row('Own', { x: 290, anchor: [1, 0.5], gap: 6 }, [kit.note('Lead', { text: '拥有' }), kit.amount('Total', {})]),
      ]),
      kit.button('exchangeProp', { y: -166, w: 260, text: '购 买', sound: 'button', onClick: () => store.buy() }),
    ],
  );

export function propPrefab(shop: ShopLayer) {
  // Made before the tree, since tiles, tabs and card call it when pressed. Its node fields are not
  // usable until bind has run.
  const store = new ExchangePropNode(shop);
  const tree = shopPage('exchangePropNode', [
    familyTabs(store, PROP_FAMILIES),
    PROP_FAMILIES.map(({ items }, i) =>
      node(
        `Shelf${i + 1}`,
        {},
        items.map((prop, i) => tile(store, prop, i, items.length)),
      ),
    ),
  ]);
  // The card has to be in the tree before bind, which looks up most of the store's fields inside
  // it.
  tree.add(card(store));
  // Paths with a parent keep equal names apart: the tiles have a Name too, the tall ones a
  // Content, and both Cost and Total hold a Label and an Icon. The two icons go into one list
  // because showCard gives them the same currency sign. Toggles and shelves follow the order of
  // the families, on which showCheckNodes relies.
  return bind(tree, store, (at) => ({
    checkNodes: PROP_FAMILIES.map((_, i) => at(`checkNode${i + 1}`, Toggle)),
    shelves: PROP_FAMILIES.map((_, i) => at(`Shelf${i + 1}`)),
    charmBuyNode: at('charmBuyNode'),
    flag: at('Flag', Sprite),
    charmNodeTitle: at('Panel/Name', Label),
    charmNodeContent: at('Panel/Content', Label),
    charmOwnProp: at('Owned', Label),
    charmExchangeCntLabel: at('Count', Label),
    charmExchangeCostLabel: at('Cost/Label', Label),
    addDecMaxBtnNode: at('Keys'),
    txtOwnCount: at('Total/Label', Label),
    currencySigns: [at('Cost/Icon', Sprite), at('Total/Icon', Sprite)],
  }));
}
