/** The menu that slides down from the upper right corner: settings, trusteeship and the way out. */
import { act, Button, bind, Component, ease, type Node, node } from '../engine/index.ts';
import { type Press, pressMembers, roundButton, shade, topRight } from '../Public/kit/index.ts';
import { menuPanel } from '../Public/table/menuPanel.ts';
import type { GameScene107 } from './GameScene107.ts';

/**
 * Seconds for either direction. A closing menu is hidden only once this slide is over.
 */
const SLIDE_SECONDS = 0.5;
/**
 * UP_Y is also where the prefab places the menu, so the first opening has the whole way from 480
 * to 104 to slide.
 */
const [DOWN_Y, UP_Y] = [104, 480];

const ENTRIES = [
  { data: 'set', text: '设置', icon: 'table/icon/gear' },
  { data: 'robot', text: '托管', icon: 'table/icon/robot' },
  { data: 'left', text: '离开', icon: 'table/icon/door' },
];

/**
 * Keyed by the `data` of an entry. 'ClickBase' and 'space' have no command here and only move the
 * menu.
 */
const COMMANDS: Partial<Record<string, (table: GameScene107) => void>> = {
  set: (table) => table.m_pSetLayer?.ShowLayer(true),
  robot: (table) => table.SendTrust(true),
  left: (table) => table.LeaveGame(),
};

export class ToolbarLayer107 extends Component {
  table!: GameScene107;
  m_pImgToolbar!: Node;
  /** Closes the menu when it is touched. */
  m_pImgBack!: Node;

  /**
   * The command runs before the menu moves. Only 'ClickBase' opens: a second press of it does not
   * close the menu, while 'space' and each entry do.
   */
  onClickEvent(_sender: unknown, data: string) {
    COMMANDS[data]?.(this.table);
    this.ShowToolbar(data === 'ClickBase');
  }

  /**
   * Stopping the running actions also drops the hide at the end of a closing slide; otherwise a
   * menu reopened within that half second would vanish after it came down.
   */
  ShowToolbar(open: boolean) {
    const [menu, back] = [this.m_pImgToolbar, this.m_pImgBack];
    back.active = open;
    menu.active = true;
    menu.stopActions();
    const slide = act.moveTo(SLIDE_SECONDS, { y: open ? DOWN_Y : UP_Y }, ease.soft);
    menu.run(open ? slide : [slide, act.hide()]);
  }
}

export function toolbarPrefab(table: GameScene107) {
  const layer = new ToolbarLayer107();
  const press: Press = { sound: 'scene', onClick: (sender, data) => layer.onClickEvent(sender, data) };
  const tree = node('ToolbarLayer', { order: 60 }, [
    roundButton('Toggle', { mark: 'menu', ...topRight(430, 272), data: 'ClickBase', ...press }),
    bind(
      shade('Back', { opacity: 1, block: false, active: false }),
      Button,
      pressMembers({ data: 'space', isExit: true, ...press }),
    ),
    node('Corner', topRight(360, 0), [menuPanel('Menu', ENTRIES, press, { y: UP_Y })]),
  ]);
  return bind(tree, layer, (at) => ({
    table,
    m_pImgToolbar: at('Menu'),
    m_pImgBack: at('Back'),
  }));
}
