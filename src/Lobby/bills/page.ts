/** The nodes of the bill list. */
import { g_config } from '../../base/global/class_config.ts';
import { bind, Label, node, Toggle, visibleSize } from '../../engine/index.ts';
import { LoadingLayer, loadingPrefab } from '../../Public/dialogs/LoadingLayer.ts';
import * as kit from '../../Public/kit/index.ts';
import { DropDown, dropDown } from './DropDown.ts';
import { DATES, GAMES } from './filters.ts';
import { type BillsHost, PAGE_SIZE, PaymentLayer } from './PaymentLayer.ts';
import { PaymentNode, paymentRow } from './PaymentNode.ts';
import type { struct_payment_data } from './paymentData.ts';
import { type LaunchHost, ReplayLaunch } from './ReplayLaunch.ts';

const { palette, type } = kit;
/**
 * The names serve twice, to build the rows and to find them again in the binding. Rows stand 130
 * apart from y 128 down, so a fourth would land at -262, below the footer at -232.
 */
const ROWS = Array.from({ length: PAGE_SIZE }, (_, i) => `Row${i}`);
const TOP = 226;

/**
 * The two components come first because the handlers in the tree refer to them; their fields are
 * filled only by the binding at the end, so nothing may use them while the nodes are being built.
 * The page bar counts from one and layer.request from zero: page 3 is asked for as 2.
 */
export function billsPrefab(lobby: BillsHost & LaunchHost) {
  const [layer, launch] = [new PaymentLayer(), new ReplayLaunch(lobby)];
  const press: kit.PressProps = { sound: 'button', onClick: (sender, data) => layer.onClick(sender, data) };
  const onReplay = (bill: struct_payment_data) => launch.OnClickRecord(bill);
  // Spread into both tabs, so that they hold the very same `group` array; a literal in each would
  // give them two.
  const sort = { w: 150, h: 54, size: 22, group: [], ...press };
  // The value 0 is the choice of all games and always stays. Any other game needs an entry in
  // m_MapPayment.
  const games = GAMES.filter(({ value }) => !value || g_config.m_MapPayment.has(value));
  const page = { y: -20, w: 912, h: 590, title: '我的账单', onClose: () => layer.OnClickReturn() };

  // Starts inactive and one screen height up.
  const tree = node('PaymentLayer', { y: visibleSize.height, active: false, order: 60 }, [
    kit.lake(),
    kit.shade('Shade', { w: 960, h: 640, edge: 'all', opacity: 115 }),
    kit.titledPanel('Window', page, [
      kit.well('Sorts', { x: -282, y: TOP, w: 300, h: 54 }, [
        kit.tab('Diamond', { ...sort, x: -75, text: '好友房', data: 'diamond', checked: true }),
        kit.tab('Gold', { ...sort, x: 75, text: '金币场', data: 'gold' }),
      ]),
      dropDown('Date', { x: 130, y: TOP - 3, w: 150, choices: DATES, data: 'date', ...press }),
      dropDown('Game', { x: 314, y: TOP - 3, w: 200, choices: games, data: 'game', ...press }),
      ROWS.map((name, i) => paymentRow(name, 128 - 130 * i, onReplay)),
      kit.emptyNote('NoData', '暂无战绩，快找小伙伴来一局吧', { picture: 'replay/empty' }),
      node('bottomNode', { y: -232 }, [
        kit.note('CountCaption', { x: -424, y: 4, align: 'left', size: type.body, text: '累计局数：' }),
        kit.figures('Count', { x: -324, y: 4, align: 'left', text: 0 }),
        kit.pageBar('Pages', { x: -30, w: 310, sound: 'button', onTurn: (page) => layer.request(page - 1) }),
        kit.note('TotalCaption', { x: 244, y: 4, align: 'right', size: type.body, text: '总战绩：' }),
        kit.figures('Total', { x: 244, y: 4, align: 'left', color: palette.lacquer }),
        kit.roundButton('LookTotal', {
          x: 408,
          size: 42,
          kind: 'secondary',
          mark: 'eye',
          data: 'lookallscore',
          ...press,
        }),
      ]),
    ]),
    loadingPrefab(),
  ]);
  // The launch sits on the window's own node, which ties its onDisable, where a waiting replay is
  // given up, to this window.
  tree.addComponent(launch);
  // The paths repeat the node names given above, so a node that is renamed must be renamed here
  // too.
  bind(tree, layer, (at) => ({
    lobby,
    m_pGodToggle: at('Sorts/Gold', Toggle),
    m_pDiamondToggle: at('Sorts/Diamond', Toggle),
    dates: at('Date', DropDown),
    games: at('Game', DropDown),
    paymentNodes: ROWS.map((name) => at(name, PaymentNode)),
    noDataLabelNode: at('NoData'),
    billTotalCount: at('bottomNode/Count', Label),
    totalScore: at('bottomNode/Total', Label),
    pageBar: at('Pages', kit.PageBar),
    m_pLoadingLayer: at('LoadingLayer', LoadingLayer),
  }));
  // Must follow the binding, which fills m_pLoadingLayer. This is the window's own overlay; the
  // replay launch uses the lobby's.
  layer.m_pLoadingLayer.setParentCom(lobby);
  return tree;
}
