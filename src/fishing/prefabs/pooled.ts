/** The things that the table makes ahead and reuses. Each is added to its layer, switched off. */
import { bind, Figures, type Node, node, Sprite, sprite, times } from '../../engine/index.ts';
import { palette, pill, tally } from '../../Public/kit/index.ts';
import { Badge } from '../Badge.ts';
import { Bullet } from '../Bullet.ts';
import { Coin } from '../Coin.ts';
import { Fish, type Waters } from '../Fish.ts';

const COIN_SCALE = 0.75;
/**
 * Every pooled burst owns this many coin nodes, so raising it costs that much for each burst made
 * ahead.
 */
const BURST_COINS = 12;

export function fishPrefab(layer: Node, waters: Waters) {
  const tree = node('Fish', { active: false }, [
    sprite('Shadow', { x: 8, y: -14, color: palette.night, opacity: 44 }),
    sprite('Body'),
  ]);
  // The binding must come before the return, which asks the tree for the component it puts there.
  bind(tree, Fish, (at) => ({ waters, body: at('Body', Sprite), shadow: at('Shadow', Sprite) }));
  return layer.add(tree).need(Fish);
}

export function badgePrefab(layer: Node) {
  // The bar is 6 smaller than its back both ways, which leaves a rim of 3 all round.
  const tree = node('Badge', { active: false }, [
    pill('BarBack', { w: 148, h: 18, color: palette.night }, [
      pill('Bar', { w: 142, h: 12, color: '#FF5A3C', fillMode: 'bar' }),
    ]),
    node('GiftBg', {}, [
      sprite('Gift', { picture: 'sea/gift', x: -22, w: 36, h: 36 }),
      tally('Count', { length: 4, size: 26, gilt: true, align: 'left' }),
    ]),
  ]);
  bind(tree, Badge, (at) => ({
    barBack: at('BarBack'),
    bar: at('Bar', Sprite),
    giftBg: at('GiftBg'),
    giftLabel: at('Count', Figures),
  }));
  return layer.add(tree).need(Badge);
}

/**
 * The cannon's number is set as the bullet is made, so the caller has to make bullets for each
 * cannon.
 */
export function bulletPrefab(layer: Node, belongCannonId: number) {
  const tree = sprite('Bullet', { active: false });
  // The picture sits on the root itself, so it is taken from there and not looked up by a path.
  bind(tree, Bullet, { picture: tree.need(Sprite), belongCannonId });
  return layer.add(tree).need(Bullet);
}

/**
 * The callback is passed on to the component as it is; its type is borrowed from there, so the two
 * cannot drift apart.
 */
export function coinPrefab(layer: Node, reclyeCoin: Coin['reclyeCoin']) {
  const coins = times(BURST_COINS, () => sprite('Coin', { picture: 'sea/coin/0', scale: COIN_SCALE }));
  const amount = tally('Amount', { length: 9, size: 90, gilt: true });
  // The parts are kept in hand instead of being found by name, since all twelve coins have the
  // same one.
  const members = { coins: coins.map((coin) => coin.need(Sprite)), diceCount: amount.need(Figures), reclyeCoin };
  return layer.add(bind(node('Burst', { active: false }, [coins, amount]), Coin, members)).need(Coin);
}
