/** The exchange window's tree. */
import { bind, Label, node, sprite, type Toggle } from '../../engine/index.ts';
import { LoadingLayer, loadingPrefab } from '../../Public/dialogs/LoadingLayer.ts';
import { TipNode, tipPrefab } from '../../Public/dialogs/TipScript.ts';
import { counter, note, tabs, type } from '../../Public/kit/index.ts';
import { shelfWindow } from '../pay/shelfWindow.ts';
import { centrePrefab, GiftExchangeLayer } from './GiftExchangeLayer.ts';
import { type ExchangeHost, MissionLayer } from './MissionLayer.ts';

/**
 * The component is made before the tree because the centre page and the close handler refer to it.
 * Its fields exist only after `bind`, so nothing here may use them earlier.
 */
export function exchangePrefab(lobby: ExchangeHost) {
  const exchange = new MissionLayer(lobby);
  const centre = centrePrefab(exchange);
  const catchTab = node('GiftCatchLayer', { active: false }, [
    sprite('Picture', { picture: 'exchange/closed', y: 20 }),
    note('Notice', { y: -110, text: '该功能暂未开放，敬请期待！', size: type.label }),
  ]);
  // `place` is the index of the tab as text: '1' activates the second page, `catchTab`, and
  // deactivates the centre. The order of the two pages must therefore match that of the tabs.
  const onChange = (_: Toggle, place: string) => {
    for (const [i, page] of [centre, catchTab].entries()) page.active = i === Number(place);
  };
  const tree = shelfWindow(
    'MissionLayer',
    { order: 80, title: '礼品兑换', sound: 'button', onClose: () => exchange.OnClickButtonReturn() },
    [
      counter('Gold', { x: -362, y: 284, w: 186 }),
      counter('Gift', { x: -162, y: 284, w: 186, money: 'ticket' }),
      tabs('Tabs', {
        x: 256,
        y: 282,
        w: 280,
        h: 52,
        size: 22,
        dark: true,
        sound: 'click',
        onChange,
        tabs: [
          ['GiftExchange', '礼品兑换'],
          ['GiftCatch', '礼券夺宝'],
        ],
      }),
      centre,
      catchTab,
      loadingPrefab(),
      tipPrefab(),
    ],
  );
  bind(tree, exchange, (at) => ({
    m_pTxtGoldCount: at('Gold/Label', Label),
    m_pTxtGiftCount: at('Gift/Label', Label),
    m_pLoadingLayer: at('LoadingLayer', LoadingLayer),
    m_pTIpNodeComponent: at('TipNode', TipNode),
    m_pGiftExchangeLayer: centre.need(GiftExchangeLayer),
  }));
  // Has to follow `bind`, which sets `m_pLoadingLayer`. The overlay gets the window as its parent
  // component.
  exchange.m_pLoadingLayer.setParentCom(exchange);
  return tree;
}
