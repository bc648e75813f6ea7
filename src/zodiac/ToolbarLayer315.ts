/** The pull-out menu of the zodiac table. */
import { Button, bind, Component, type Node, node } from '../engine/index.ts';
import { PopIn, type Press, pressMembers, roundButton, shade, topRight } from '../Public/kit/index.ts';
import { menuPanel } from '../Public/table/menuPanel.ts';
import { OPEN_TOOLBAR_ORDER, TOOLBAR_ORDER } from '../Public/table/ToolbarLayer.ts';
import type { GameScene315 } from './GameScene315.ts';

/**
 * Builds the table's pull-out menu and turns its buttons into calls on the scene. `toolbarPrefab`
 * passes each press to `onClickEvent`, which looks the button's `data` up in `commands`. The arrow
 * and the backdrop send the same string, so a press on either toggles the menu. The panel's own
 * `active` flag tells whether the menu is open; `OnShow` and `OnHide` change it together with the
 * backdrop, the arrow and the draw order.
 */
const ENTRIES = [
  { name: 'Button_help', data: 'help', text: '帮助', icon: 'zodiac/icon/open-book' },
  { name: 'Button_setting', data: 'set', text: '设置', icon: 'zodiac/icon/gear' },
  { name: 'Button_exchange', data: 'ChangeTable', text: '换桌', icon: 'zodiac/icon/chair' },
  { name: 'Button_exit', data: 'left', text: '离开', icon: 'zodiac/icon/door' },
];

export class ToolbarLayer extends Component {
  table!: GameScene315;
  m_pToolsBg!: Node;
  m_pBtnArrow!: Node;
  bg!: Node;

  /**
   * Keys must equal the `data` strings of the buttons. The arrows read `table` at the press,
   * because `bind` sets it only after the constructor has run.
   */
  private readonly commands: Partial<Record<string, () => void>> = {
    Arrow: () => this.onClickArrow(),
    help: () => this.table.m_pHelpLayer.ShowLayer(true),
    set: () => this.table.m_pSetLayer?.ShowLayer(true),
    left: () => this.table.LeaveGame(),
    ChangeTable: () => this.table.changeTable(),
  };

  /**
   * A string without a command is ignored.
   */
  onClickEvent(_sender: unknown, data: string) {
    this.commands[data]?.();
  }

  onClickArrow() {
    if (this.m_pToolsBg.active) this.OnHide();
    else this.OnShow();
  }

  OnShow() {
    // The raised order lasts only while the menu is open, so `OnHide` has to undo all three
    // changes.
    this.node.order = OPEN_TOOLBAR_ORDER;
    this.m_pToolsBg.active = this.bg.active = true;
    this.m_pBtnArrow.scaleX = -1;
  }

  OnHide() {
    this.node.order = TOOLBAR_ORDER;
    this.m_pToolsBg.active = this.bg.active = false;
    this.m_pBtnArrow.scaleX = 1;
  }
}

export function toolbarPrefab(table: GameScene315) {
  const layer = new ToolbarLayer();
  const press: Press = { sound: 'scene', onClick: (sender, data) => layer.onClickEvent(sender, data) };
  const tree = node('ToolbarLayer', { order: TOOLBAR_ORDER }, [
    bind(
      shade('bg', { opacity: 70, block: false, active: false }),
      Button,
      pressMembers({ data: 'Arrow', isExit: true, ...press }),
    ),
    roundButton('Button_arrow', { mark: 'menu', ...topRight(436, 274), data: 'Arrow', ...press }),
    bind(menuPanel('Tools', ENTRIES, press), PopIn),
  ]);
  return bind(tree, layer, (at) => ({ table, m_pToolsBg: at('Tools'), m_pBtnArrow: at('Button_arrow'), bg: at('bg') }));
}
