/** How a visit to a table goes on and ends: reconnecting, leaving, and being closed by the server. */

import { NotificationCenter } from '../../base/events/NotificationCenter.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { SHOW_FASTPAY } from '../../base/lobby_define.ts';
import type { tagUserData } from '../../base/messages/def/GlobalDef.ts';
import { ERROR_FRIEND_TABLE_GONE, ERROR_SEAT_REFUSED, g_the_game_room } from '../../base/room/class_game_room.ts';
import { HINTKICKUSERMESSAGE } from '../../base/vocabulary/index.ts';
import { loadScene } from '../../engine/index.ts';
import { maySell } from '../edition.ts';
import { goldDemand, withoutMarks } from '../goldDemand.ts';
import { ENTERING, Reentry } from './Reentry.ts';
import { isFriendRoom, isWatching } from './room.ts';
import type { TableScene } from './TableScene.ts';

const LOBBY = 'LobbyScene';
/** Lets the last request go out before the connection closes. */
const LEAVE_DELAY = 0.1;

/** A text for the box, whose OK steps away from the table, or a function that puts a question of its own. */
export type LeavingQuestion = string | (() => void);

/** Outlives the scenes, as the games' own client states do. */
let lastPlace = '';

export class Visit {
  readonly reentry: Reentry;

  constructor(private readonly table: TableScene) {
    this.reentry = new Reentry(table, (text, error) => this.refused(text, error));
  }

  /** Whether the player has come to a new table, whatever its number, and not back to a place that was kept. */
  arrive(own: tagUserData) {
    const { _the_room_data: room, tablesJoined } = g_the_game_room;
    const before = lastPlace;
    lastPlace = [own.dwUserID, room._int_game_id, room._int_room_id, own.wTableID, tablesJoined].join();
    return lastPlace !== before;
  }

  // Leaving

  leave() {
    const { table } = this;
    g_the_global_data.isHandUntold = false;
    if (this.reentry.isCutOff) return this.exitGame();
    const question = this.holdsSeat() ? table.leavingQuestion() : undefined;
    if (typeof question === 'function') question();
    else if (question) table.m_pTIpNodeComponent.confirm(question, this.stepAway);
    else {
      table.leave_game();
      loadScene(LOBBY);
    }
  }

  /** To the lobby without standing up, so that the player can come back to the seat. */
  readonly stepAway = () => {
    if (!isFriendRoom()) this.table.handOverPlay();
    this.table.scheduleOnce(this.exitGame, LEAVE_DELAY);
  };

  readonly exitGame = () => {
    this.reentry.giveUp();
    this.table.close_game();
    loadScene(LOBBY);
  };

  private holdsSeat() {
    const own = this.table.get_self_user_data();
    return own !== null && !isWatching(own) && !g_the_global_data._bool_replay;
  }

  // Being turned away

  closedByServer(text: string) {
    const { table } = this;
    table.close_game();
    if (!text) return this.exitGame();
    table.haltPlay();
    if (this.offerTopUp(text)) return;
    if (table.traits.closingTextIn === 'table') table.m_pTIpNodeComponent.notice(withoutMarks(text), this.stepAway);
    else this.tellInLobby(text);
  }

  /** The player goes back to the seat that they have. A watcher needs no gold to stay. */
  seatRefused(text: string) {
    const decline = this.table.is_look_mode() ? () => {} : this.stepAway;
    this.reentry.begin(ENTERING, this.offerTopUp(text, decline) ? '' : withoutMarks(text));
  }

  /** The server has closed it, and nothing on it can be pressed. One that is only cut off comes back. */
  private readonly leaveDeadTable = () => {
    const isConnected = g_the_game_room._the_game_socket.get_connect_status();
    if (!isConnected && !this.reentry.isTrying) this.stepAway();
  };

  private tellInLobby(text: string) {
    this.table.close_game();
    loadScene(LOBBY, () => NotificationCenter.postNotification(HINTKICKUSERMESSAGE, text));
  }

  /** False when the text is not about gold, or its offer is left to the lobby. */
  private offerTopUp(text: string, decline = this.stepAway) {
    const { table } = this;
    const box = table.m_pTIpNodeComponent;
    const demand = goldDemand(text, g_the_global_data.get_self_gold());
    if (!demand || (maySell() && !table.has('topUp'))) return false;
    const topUp = () => {
      const { m_pFastPayLayer: quickPay } = table;
      if (!quickPay) return;
      quickPay.onClosed = this.leaveDeadTable;
      quickPay.ShowLayer(true, SHOW_FASTPAY, demand.shortfall);
    };
    if (!maySell()) box.notice(`您的金币不足${demand.required}，不能继续游戏！`, decline);
    else box.confirm(withoutMarks(text), topUp, decline);
    return true;
  }

  /** The table stays, unless there is no place in the room any more. */
  private refused(text: string, error: number) {
    if (error === ERROR_SEAT_REFUSED) this.closedByServer(text);
    else if (error !== ERROR_FRIEND_TABLE_GONE) {
      if (!this.offerTopUp(text)) this.table.m_pTIpNodeComponent.notice(withoutMarks(text));
    } else if (this.table.traits.hidesLostTable) this.exitGame();
    else this.tellInLobby(text);
  }
}
