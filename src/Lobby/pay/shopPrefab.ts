/** The shop window's tree. */
import { bind, bindLater, Label, Toggle } from '../../engine/index.ts';
import * as kit from '../../Public/kit/index.ts';
import { PayTypeNode, payTypePrefab } from '../../Public/pay/PayTypeNode.ts';
import { SuccessCard, successCardPrefab } from '../../Public/rewards/SuccessCard.ts';
import { Diamond2GoldLayer, diamond2GoldPrefab } from './Diamond2GoldLayer.ts';
import { MoneyPage, moneyPagePrefab } from './MoneyPage.ts';
import { ExchangeVipNode, vipPagePrefab } from './membership/ExchangeVipNode.ts';
import { type ShopHost, ShopLayer, TABS } from './ShopLayer.ts';
import { shelfTab, shelfWindow } from './shelfWindow.ts';
import { dressPrefab } from './stores/dressPrefab.ts';
import { ExchangeDressNode } from './stores/ExchangeDressNode.ts';
import { ExchangePropNode } from './stores/ExchangePropNode.ts';
import { propPrefab } from './stores/propPrefab.ts';

/**
 * The shop is created first because the handlers close over it; `bind` fills its fields once the
 * tree exists.
 */
export function shopPrefab(lobby: ShopHost) {
  const shop = new ShopLayer();
  const sound = 'button';
  // Tabs and the service button pass their `data` to `onClick` as the command. The counters and
  // the window's close button call it directly with the same kind of word and no sender.
  const press: kit.Press = { sound, onClick: (sender, data) => shop.onClick(sender, data) };
  const buying: kit.Press = { sound, onClick: (sender, data) => shop.OnClickButtonBuy(sender, data) };
  // One array for all tabs, which makes them a group in which choosing one releases the others.
  const group: Toggle[] = [];
  const tree = shelfWindow('商城', { order: 70, title: '商城', sound, onClose: () => shop.onClick(null, 'return') }, [
    kit.counter('Gold', { x: -362, y: 284, w: 186, sound, onMore: () => shop.onClick(null, 'gold') }),
    kit.counter('Diamond', {
      x: -162,
      y: 284,
      w: 186,
      money: 'diamond',
      sound,
      onMore: () => shop.onClick(null, 'diamond'),
    }),
    kit.counter('Charm', { x: 20, y: 284, w: 150, money: 'charm' }),
    kit.smallButton('ButtonService', {
      x: 330,
      y: 280,
      w: 116,
      kind: 'plain',
      mark: 'talk',
      text: '客服',
      data: 'service',
      ...press,
    }),
    TABS.map(({ data, text }, i) =>
      shelfTab(`Tab_${data}`, i, { text, sign: `shop/tab/${data}`, data, group, ...press }),
    ),
    payTypePrefab(lobby),
  ]);
  // Paths follow the names given above. `toggles` has the order of `TABS`, so a tab's index is
  // valid in both.
  bind(tree, shop, (at) => ({
    m_pParentComponent: lobby,
    m_pPayTypeNode: at('PayTypeNode', PayTypeNode),
    m_pTxtGoldCount: at('Gold/Label', Label),
    m_pTxtDiamondCount: at('Diamond/Label', Label),
    m_pTxtCharmCount: at('Charm/Label', Label),
    toggles: TABS.map(({ data }) => at(`Tab_${data}`, Toggle)),
  }));
  // These parts are not in the tree above. They are given as functions, so building the window
  // does not build every page. `need` hands over the component rather than its node, as the fields
  // expect. Only the two money pages receive `buying`; the pages for membership, dresses and props
  // get the shop itself, and the exchange layer gets the lobby.
  bindLater(shop, {
    goldContentNode: () => moneyPagePrefab('gold', buying).need(MoneyPage),
    diamondContentNode: () => moneyPagePrefab('diamond', buying).need(MoneyPage),
    exchangeVipNode: () => vipPagePrefab(shop).need(ExchangeVipNode),
    exchangeDressNode: () => dressPrefab(shop).need(ExchangeDressNode),
    exchangePropNode: () => propPrefab(shop).need(ExchangePropNode),
    m_pD2GLayer: () => diamond2GoldPrefab(lobby).need(Diamond2GoldLayer),
    successCard: () => successCardPrefab().need(SuccessCard),
  });
  return tree;
}
