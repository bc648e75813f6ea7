/** The two pages that sell for money. */
import { bind, Component, sprite } from '../../engine/index.ts';
import { label, lineMark, type Press, palette } from '../../Public/kit/index.ts';
import { thisBuild } from '../../Public/pay/builds.ts';
import { Goods, goodsTile, tile } from '../../Public/pay/goods.ts';
import { PAGE, type ShopPage, shopPage } from './page.ts';

/** The product indexes of the tiles, in their order. */
const TILES = { gold: [0, 1, 2, 4], diamond: [10, 12, 11, 13, 14] };
/**
 * The number of the heap for the dearest product. It falls by one for each dearer tile, so five
 * tiles with different prices get 4 down to 0, and the four of the gold page get 4 to 1.
 */
const LARGEST_HEAP = 4;

/** 0 to 4 are gold, 10 to 14 diamonds. */
export function productAt(index: number) {
  // Index 2 is the third gold product, and 12 is the third diamond product, as 12 - 10 = 2. An
  // index that the catalogue does not reach gives undefined.
  const { gold, diamond } = thisBuild().catalogue();
  return index < 10 ? gold.find((_, i) => i === index) : diamond.find((_, i) => i === index - 10);
}

/**
 * Prices and heaps are written anew each time the page is shown, from the catalogue as it is then.
 */
export class MoneyPage extends Component implements ShopPage {
  tiles: { index: number; goods: Goods }[] = [];

  setVisible(visible: boolean) {
    this.node.active = visible;
    if (visible) this.letter();
  }

  /** The dearer a product, the larger its heap. */
  letter() {
    // A missing product counts as costing 0, so it never makes another heap smaller.
    const priceAt = (index: number) => productAt(index)?._int_price ?? 0;
    for (const { index, goods } of this.tiles) {
      // Only strictly dearer tiles count, so products at the same price get the same heap. With
      // prices of 6, 12, 12 and 30, the heaps are 1, 3, 3 and 4.
      const [product, dearer] = [productAt(index), this.tiles.filter((other) => priceAt(other.index) > priceAt(index))];
      // A tile whose product is missing is left as it was.
      if (product) goods.letter(product, LARGEST_HEAP - dearer.length);
    }
  }
}

/** Three tiles above, two wide ones below. */
function placeOf(i: number) {
  // Columns count from the middle: -1, 0 and 1 above, then -0.5 and 0.5 below for 3 and 4.
  const [count, column, y] = i < 3 ? [3, i - 1, 104] : [2, i - 3.5, -106];
  // The added 12 stands for the gap that the last tile does not need, so the tiles and the gaps
  // between them fill PAGE.w exactly.
  const pitch = (PAGE.w + 12) / count;
  return { x: column * pitch, y, w: pitch - 12 };
}

/**
 * Takes the fifth place, which the four gold products leave free.
 */
const conversionTile = (press: Press) =>
  tile('Conversion', { ...placeOf(4), text: '兑换', data: 'diamond2Gold', ...press }, [
    sprite('From', { picture: 'pay/heap/diamond0', x: -84, y: 47 }),
    lineMark('Arrow', { mark: 'next', y: 42, size: 40, color: palette.amber }),
    sprite('To', { picture: 'pay/heap/gold1', x: 88, y: 47, scale: 0.9 }),
    label('TextContent', { y: -16, size: 22, text: '钻石换金币' }),
  ]);

/**
 * Each tile carries its product index twice: as data for the press handler, and in its name, by
 * which its Goods is found below.
 */
export function moneyPagePrefab(money: keyof typeof TILES, press: Press) {
  const tree = shopPage(`${money}ContentNode`, [
    TILES[money].map((index, i) => goodsTile(`Tile${index}`, { ...placeOf(i), data: `${index}`, ...press })),
    money === 'gold' && conversionTile(press),
  ]);
  return bind(tree, MoneyPage, (at) => ({
    tiles: TILES[money].map((index) => ({ index, goods: at(`Tile${index}`, Goods) })),
  }));
}
