/** The claim panel: pung, up to three kongs, win and pass. */
import { Component, type Node, noteMove } from '../engine/index.ts';
import { g_GameData } from './common/GameClientData.ts';
import { AT_HU, AT_NONE, AT_PENG } from './common/GameData.ts';
import { isOffered, type Kong, offeredKongs } from './rights.ts';
import type { TileRow } from './TileRow.ts';

/** The buttons that concern the tile played last. */
const ANSWERS: Partial<Record<string, number>> = { 胡: AT_HU, 过: AT_NONE, 碰: AT_PENG };

export class ActionNode extends Component {
  static override id = 'ActionNode';

  send!: (action: number, tile: number) => void;
  /** Each button is also the row of the tiles that it shows. */
  m_pBtnPeng!: TileRow;
  m_pBtnGang!: TileRow[];
  kongColumn!: Node;
  m_pBtnHu!: Node;

  private m_GangInfo: Kong[] = [];

  /** The next offer may come at once, and its buttons lie where these were. */
  override onDisable() {
    noteMove(this.node);
  }

  UpdateAction() {
    this.m_GangInfo = offeredKongs();
    drawMah(this.m_pBtnPeng, isOffered(AT_PENG) ? g_GameData.m_bPlayingMah : undefined);
    for (const [column, button] of this.m_pBtnGang.entries()) drawMah(button, this.m_GangInfo[column]?.tile);
    this.kongColumn.active = this.m_GangInfo.length > 0;
    this.m_pBtnHu.active = isOffered(AT_HU);
    this.node.active = this.kongColumn.active || isOffered(AT_PENG | AT_HU);
  }

  /** The tile that an offer is about may be told after it, and so may the player's hand. */
  refresh() {
    if (this.node.active) this.UpdateAction();
  }

  OnClickEvent(_sender: unknown, data: string) {
    const [answer, kong] = [ANSWERS[data], this.m_GangInfo.find((_, column) => data === `杠${column}`)];
    if (kong) this.send(kong.action, kong.tile);
    else if (answer !== undefined) this.send(answer, g_GameData.m_bPlayingMah);
  }
}

function drawMah(button: TileRow, tile: number | undefined) {
  button.node.active = tile !== undefined;
  button.lay(button.places.map(() => tile));
}
