/** The fund's tree: the chest that sells it, and the ladder beside it. */
import { FUND_SLOTS, type FundReward, type FundSlot } from '../../../base/vocabulary/fund.ts';
import { VIP_FUND_DIAMOND } from '../../../base/vocabulary/index.ts';
import { bind, finder, Label, type Node, node, ScrollView, sprite } from '../../../engine/index.ts';
import * as kit from '../../../Public/kit/index.ts';
import { isCardCounter, rewardPicture } from '../../../Public/rewards/pictures.ts';
import type { ShopLayer } from '../ShopLayer.ts';
import { FundPanel, RUNG_PITCH, type Rung } from './FundPanel.ts';
import { badge, letterBadge } from './terms.ts';

const { palette, type } = kit;
const WIDTH = 640;
/** Of the two rewards' pictures. */
const [FREE_X, VIP_X] = [-188, 10];

/**
 * The number `n` ends every part's name, 1 for the free reward and 2 for the fund's. `partsOf`
 * finds the parts by these names, so a change here must be made there too.
 */
function reward({ itemid, itemcnt, itemname }: FundReward, n: number, x: number) {
  // The name of a card counter stands without the count; for other items the count follows, so 5
  // of an item named A reads "Ax5".
  const text = isCardCounter(itemid) ? itemname : `${itemname}x${itemcnt}`;
  return [
    kit.patch(`Back${n}`, { x, w: 60, h: 60, color: palette.ivory }),
    sprite(`Picture${n}`, { picture: rewardPicture(itemid), x, w: 54, h: 54 }),
    sprite(`lockflag${n}`, { picture: 'shop/lock', x: x + 24, y: -20 }),
    sprite(`getflag${n}`, { picture: 'shop/claimed', x: x + 24, y: -20 }),
    kit.label(`word${n}`, { x: x + 42, text, size: type.small, align: 'left' }),
  ];
}

/**
 * One step of the ladder. The idle label and the claim button are centred on the same x, 248, and
 * both are handed to the panel through `partsOf`. The node's name joins kind and level: month
 * level 4 becomes "yue4".
 */
function rung(slot: FundSlot, onClick: () => void) {
  const { vipType, level } = slot.level;
  const plate = badge('Badge', { x: -268, y: -3 });
  letterBadge(plate, slot.level);
  const key = { x: 248, y: -3, w: 116 };
  return node(`${vipType === 'month' ? 'yue' : 'nian'}${level}`, { w: WIDTH, h: RUNG_PITCH }, [
    kit.patch('Rim', { w: WIDTH, h: RUNG_PITCH, color: palette.gold }),
    kit.patch('Plank', { w: WIDTH - 10, h: RUNG_PITCH - 10, color: palette.jadeDeep }),
    plate,
    reward(slot.free, 1, FREE_X),
    reward(slot.vip, 2, VIP_X),
    kit.label('ungetBtn', { x: key.x, color: palette.celadon }),
    kit.smallButton('getBtn', { ...key, sound: 'button', onClick }),
  ]);
}

/**
 * Collects from a finished rung what the panel changes later. It relies on the names given in
 * `rung` and `reward`.
 */
function partsOf(made: Node): Rung {
  const at = finder(made);
  const side = (n: number) => ({ lock: at(`lockflag${n}`), claimed: at(`getflag${n}`), word: at(`word${n}`, Label) });
  return {
    free: side(1),
    vip: side(2),
    rim: at('Rim'),
    claim: at('getBtn'),
    claimText: at('getBtn/Label', Label),
    idle: at('ungetBtn'),
    idleText: at('ungetBtn', Label),
  };
}

/**
 * The panel is created before its tree because the click handlers close over it. Its fields are
 * filled by `bind` at the end, so nothing here may call the panel while the tree is being built.
 */
export function fundPrefab(shop: ShopLayer) {
  const panel = new FundPanel();
  // In the order of `FUND_SLOTS`, which the panel's `rungs` keep; each button claims the slot it
  // was built from.
  const rungs = FUND_SLOTS.map((slot) => rung(slot, () => panel.claim(slot)));
  // Shared by the two buttons below, which therefore stand in the same place and both lead to
  // `offerFund`.
  const offer = { y: -168, w: 190, sound: 'button', onClick: () => panel.offerFund() } as const;
  // Takes x in a rung's own measure and adds 108 for the list's place in the dialog: "Levels" at
  // -268 comes to -160.
  const heading = (name: string, x: number, text: string) =>
    kit.note(name, { x: 108 + x, y: 188, text, size: type.body });
  const frame = { y: -37, w: 912, h: 514, title: '会员基金', active: false, onClose: () => panel.close() };
  const tree = kit.dialog('giftNode', { ...frame, sound: 'button' }, [
    kit.listRow('Offer', { x: -327, y: -7, w: 214, h: 420 }, [
      kit.glow('Light', { y: 116, w: 214, h: 200, color: palette.gold }),
      sprite('Chest', { picture: 'shop/chest', y: 130 }),
      kit.label('Promise', {
        y: 2,
        text: '一次购买\n级级有礼',
        size: type.button,
        lineHeight: 38,
        color: palette.lacquer,
      }),
      kit.note('Rule', { y: -82, text: `${FUND_SLOTS.length}个会员等级\n每级再领一份大奖`, lineHeight: 26 }),
      kit.button('buyFundNode', { ...offer, icon: 'ui/diamond', text: `${VIP_FUND_DIAMOND}购买` }),
      kit.button('unBuyFundNode', { ...offer, kind: 'secondary', text: '已购买' }),
    ]),
    heading('Levels', -268, '等级'),
    heading('Free', FREE_X + 50, '会员奖励'),
    heading('Paid', VIP_X + 50, '基金奖励'),
    kit.list('giftShow', { x: 112, y: -25, w: WIDTH, h: 384, gap: 0 }, rungs),
  ]);
  return bind(tree, panel, (at) => ({
    shop,
    buyFundNode: at('buyFundNode'),
    unBuyFundNode: at('unBuyFundNode'),
    ladder: at('giftShow', ScrollView),
    rungs: rungs.map(partsOf),
  }));
}
