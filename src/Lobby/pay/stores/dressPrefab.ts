/** The dress store's tree: a shelf for each family, above a line about the selected dress. */
import { g_the_global_data } from '../../../base/global/class_global_data.ts';
import { DRESS_FAMILIES, type Dress } from '../../../base/vocabulary/dress.ts';
import { Button, bind, column, Label, node, row, sprite, Toggle } from '../../../engine/index.ts';
import { DRUMLOW } from '../../../Public/edition.ts';
import * as kit from '../../../Public/kit/index.ts';
import { PAGE, shopPage } from '../page.ts';
import type { ShopLayer } from '../ShopLayer.ts';
import { DressPanel, dressPanelPrefab } from './DressPanel.ts';
import { DressView, dressView } from './DressView.ts';
import { ExchangeDressNode } from './ExchangeDressNode.ts';
import { cellAt, familyTabs } from './StorePage.ts';

const { palette, type } = kit;

function cell(store: ExchangeDressNode, dress: Dress, i: number) {
  const place = cellAt(i, 5, 122, 8);
  const { w, h } = place;
  // A press on a cell just selects the dress. Putting it on or buying it is left to the button in
  // the information line.
  const press = { sound: 'button' as const, onClick: () => store.setInfoView(dress) };
  // The names of the button and its parts are the paths by which dressPrefab finds them, so a
  // renamed part must be renamed there too. Chosen is 4 larger than the cell and Inside 4 smaller,
  // which leaves a golden rim of 4 on each side.
  return kit.pictureButton(`Dress${dress.id}`, { picture: 'ui/row', ...place, ...press }, [
    kit.patch('Chosen', { w: w + 4, h: h + 4, color: palette.gold }, [
      kit.patch('Inside', { w: w - 4, h: h - 4, color: kit.material.gold.light }),
    ]),
    kit.glow('Light', { y: 14, w, h: 96 }),
    dressView('View', { y: 10, scale: 0.88 }),
    kit.label('Name', { y: -41, text: dress.title, size: type.small }),
    sprite('Lock', { picture: 'shop/lock', x: w / 2 - 17, y: h / 2 - 17 }),
    sprite('Used', { picture: 'shop/claimed', x: w / 2 - 18, y: h / 2 - 18, w: 34, h: 34 }),
  ]);
}

/**
 * The title, time, description and main button have no text here, because setInfoView writes them
 * for the selected dress. Half the height is 46, so the lower edge lies 4 below that of the page.
 */
function information(store: ExchangeDressNode) {
  // Panel and selection are read at the press, not now: the panel is not bound until the whole
  // tree stands, and the selection changes with each tap.
  const renew = () => store.panel.setCharmBuyContent(store.selected);
  return kit.well('Info', { y: 46 - PAGE.h / 2 - 4, w: PAGE.w, h: 92 }, [
    dressView('View', { x: -286, y: -4, scale: 0.82 }),
    column('Words', { x: -218, anchor: [0, 0.5], gap: 2 }, [
      row('Heading', { anchor: [0, 0.5], gap: 12 }, [
        kit.label('Title', { size: type.label }),
        kit.label('LeftTime', { size: type.small, color: palette.jade }),
      ]),
      kit.note('Content', { align: 'left' }),
    ]),
    kit.smallButton('renew', {
      x: 116,
      y: -4,
      w: 84,
      kind: 'secondary',
      text: '续费',
      sound: 'button',
      onClick: renew,
    }),
    kit.button('infoBuy', {
      x: 254,
      y: -4,
      w: 168,
      h: 62,
      size: type.label,
      sound: 'button',
      onClick: () => store.onInfoBuy(),
    }),
  ]);
}

export function dressPrefab(shop: ShopLayer) {
  // The store comes before the tree because the handlers of its parts hold on to it. Its node
  // fields stay unset until bind fills them at the end.
  const store = new ExchangeDressNode(shop);
  // The last family is the cloth of a game that only one edition has.
  const families = DRESS_FAMILIES.slice(0, g_the_global_data.get_kind_id() === DRUMLOW ? undefined : -1);
  // Tabs, shelves and cells come from the same shortened list, so their numbers agree. Since the
  // cut takes the last family, a tab still finds its own at `DRESS_FAMILIES[tab - 1]`.
  const tree = shopPage('exchangeDressNode', [
    familyTabs(store, families),
    families.map(({ items }, i) =>
      node(
        `Shelf${i + 1}`,
        {},
        items.map((dress, i) => cell(store, dress, i)),
      ),
    ),
    information(store),
  ]);
  // Must precede bind, which looks up charmBuyNode twice: as the node that StorePage hides, and as
  // the DressPanel that takes the dress to buy.
  tree.add(dressPanelPrefab(store));
  return bind(tree, store, (at) => ({
    checkNodes: families.map((_, i) => at(`checkNode${i + 1}`, Toggle)),
    shelves: families.map((_, i) => at(`Shelf${i + 1}`)),
    cells: families.flatMap(({ items }) =>
      items.map((dress) => ({
        dress,
        view: at(`Dress${dress.id}/View`, DressView),
        usedFlag: at(`Dress${dress.id}/Used`),
        lockFlag: at(`Dress${dress.id}/Lock`),
        chooseFlag: at(`Dress${dress.id}/Chosen`),
      })),
    ),
    infoFlag: at('Info/View', DressView),
    infoTitle: at('Heading/Title', Label),
    infoContent: at('Words/Content', Label),
    infoLeftTime: at('LeftTime', Label),
    infoBtnWord: at('infoBuy/Label', Label),
    infoBuy: at('infoBuy', Button),
    renewal: at('renew'),
    charmBuyNode: at('charmBuyNode'),
    panel: at('charmBuyNode', DressPanel),
  }));
}
