/** The table's pull-out menu. */
import { type Button, Component, type Node } from '../../engine/index.ts';
import { isWeChatGame } from '../../platform/index.ts';
import type { CardTable } from './CardTable.ts';
import { isFriendRoom } from './room.ts';

export type ToolbarTable = Pick<CardTable, 'm_pSetLayer' | 'm_pGameRuleLayer' | 'LeaveGame' | 'onDissroomEvent'>;

export const TOOLBAR_ORDER = 60;
/** Above the blessing's button, which can be dragged anywhere. */
export const OPEN_TOOLBAR_ORDER = 63;

const COMMANDS: Partial<Record<string, (table: ToolbarTable, rulesPage: number) => void>> = {
  space: () => {},
  set: (table) => table.m_pSetLayer?.ShowLayer(true),
  robot: (table, rulesPage) => table.m_pGameRuleLayer?.Show(rulesPage),
  left: (table) => table.LeaveGame(),
  disroom: (table) => table.onDissroomEvent(),
};

export class ToolbarLayer extends Component {
  table!: ToolbarTable;
  /** The kind whose rules it shows. */
  rulesPage = 0;
  /** The tags after which the menu stays open. */
  staysOpenAfter: readonly string[] = [];
  m_pImgBack!: Node;
  m_pImgToolbar!: Node;
  /** For friend rooms in the mini-game runtime, whose table has no room for the dissolve button. */
  m_pImgToolbar2!: Node;
  m_pBtnToolbar!: Button;

  private get panel() {
    return isWeChatGame() && isFriendRoom() ? this.m_pImgToolbar2 : this.m_pImgToolbar;
  }

  onClickEvent(_sender: unknown, tag: string) {
    if (tag === 'toolBar') return this.ShowToolbar(!this.panel.active);
    const command = COMMANDS[tag];
    if (!command) return;
    command(this.table, this.rulesPage);
    if (!this.staysOpenAfter.includes(tag)) this.ShowToolbar(false);
  }

  ShowToolbar(open: boolean) {
    this.node.order = open ? OPEN_TOOLBAR_ORDER : TOOLBAR_ORDER;
    this.panel.active = open;
    this.m_pImgBack.active = open;
    this.m_pBtnToolbar.node.scaleX = open ? -1 : 1;
  }

  SetButtonDisable(button: Button | undefined, disabled: boolean) {
    if (button) button.enabled = !disabled;
  }
}
