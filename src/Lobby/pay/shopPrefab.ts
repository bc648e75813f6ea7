/** The shop window's tree. */
import { bind, bindLater, isBound, Label, node, sprite, Toggle, visibleSize } from '../../engine/index.ts';
import * as kit from '../../Public/kit/index.ts';
import { PayTypeNode, payTypePrefab } from '../../Public/pay/PayTypeNode.ts';
import { SuccessCard, successCardPrefab } from '../../Public/rewards/SuccessCard.ts';
import type { LobbyScene } from '../LobbyScene.ts';
import { Diamond2GoldLayer, diamond2GoldPrefab } from './Diamond2GoldLayer.ts';
import { MoneyPage, moneyPagePrefab } from './MoneyPage.ts';
import { ExchangeVipNode, vipPagePrefab } from './membership/ExchangeVipNode.ts';
import { ShopLayer, TABS } from './ShopLayer.ts';

const { palette, material, type } = kit;

function shelfTab({ data, text }: (typeof TABS)[number], props: kit.ToggleProps) {
  const face = (color: string, y: number) => [
    sprite('Sign', { picture: `shop/tab/${data}`, x: -34, y }),
    kit.label('Label', { text, x: 20, y, size: type.label, color }),
  ];
  const tab = node(`Tab_${data}`, { ...props, w: 140, h: 74 }, [
    kit.listRow('Off', { y: 3, w: 140, h: 66 }, face(palette.inkSoft, 0)),
    kit.piece('On', { look: 'gold', y: -1, w: 140, h: 74 }, face(material.gold.ink, 4)),
  ]);
  return kit.toggleOf(tab, { ...props, data });
}

export function shopPrefab(lobby: LobbyScene) {
  const shop = new ShopLayer();
  const onClick: kit.PressProps['onClick'] = (sender, data) => shop.onClick(sender, data);
  const onBuy: kit.PressProps['onClick'] = (sender, data) => shop.OnClickButtonBuy(sender, data);
  const group: Toggle[] = [];
  const tree = node('商城', { y: visibleSize.height, active: false, order: 70 }, [
    kit.lake(),
    kit.shade('Shade', { w: 960, h: 640, edge: 'all', opacity: 115 }),
    kit.counter('Gold', { x: -362, y: 284, w: 186, onMore: () => shop.onClick(null, 'gold') }),
    kit.counter('Diamond', { x: -162, y: 284, w: 186, money: 'diamond', onMore: () => shop.onClick(null, 'diamond') }),
    kit.counter('Charm', { x: 20, y: 284, w: 150, money: 'charm' }),
    kit.smallButton('ButtonService', {
      x: 330,
      y: 280,
      w: 116,
      kind: 'plain',
      mark: 'talk',
      text: '客服',
      data: 'service',
      onClick,
    }),
    kit.titledPanel(
      'Window',
      { y: -37, w: 912, h: 514, title: '商城', onClose: () => shop.onClick(null, 'return') },
      TABS.map((tab, i) => shelfTab(tab, { x: -362, y: 162 - i * 84, group, onClick })),
    ),
    payTypePrefab(lobby),
  ]);
  bind(tree, shop, (at) => ({
    m_pParentComponent: lobby,
    m_pPayTypeNode: at('PayTypeNode', PayTypeNode),
    m_pTxtGoldCount: at('Gold/Label', Label),
    m_pTxtDiamondCount: at('Diamond/Label', Label),
    m_pTxtCharmCount: at('Charm/Label', Label),
    toggles: TABS.map(({ data }) => at(`Tab_${data}`, Toggle)),
  }));
  bindLater(shop, {
    goldContentNode: () => moneyPagePrefab('gold', onBuy).need(MoneyPage),
    diamondContentNode: () => moneyPagePrefab('diamond', onBuy).need(MoneyPage),
    exchangeVipNode: () => vipPagePrefab(shop).need(ExchangeVipNode),
    m_pD2GLayer: () => diamond2GoldPrefab(lobby).need(Diamond2GoldLayer),
    successCard: () => successCardPrefab().need(SuccessCard),
  });
  for (const [i, { member }] of TABS.entries()) shop.toggles[i].enabled = isBound(shop, member);
  return tree;
}
