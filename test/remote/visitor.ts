/** A spawned client whose table is a `Witness`: it visits rooms, talks and votes, and plays no game. */
import './obey.ts';
import { type MessageTable, on } from '../../src/base/codec/dispatch.ts';
import { CMD_GF_PlayerDismissState, SUB_GF_PLAYER_DISMISS_STATE } from '../../src/base/messages/frame/GlobalFrame.ts';
import { g_the_game_room } from '../../src/base/room/class_game_room.ts';
import { UTF82GBK } from '../../src/base/text/textCodings.ts';
import { node } from '../../src/engine/index.ts';
import { Witness } from '../fixtures/witness.ts';
import { show, until } from '../stage.ts';
import { cutLines, obey } from './obey.ts';
import { type Action, enterRoom, logOn } from './steps.ts';

class Visitor extends Witness {
  protected override frameMessages: MessageTable = {
    [SUB_GF_PLAYER_DISMISS_STATE]: on(CMD_GF_PlayerDismissState, ({ state }) =>
      this.heard.push(`vote ${state.slice(0, this.get_server_data().wChairCount)}`),
    ),
  };

  override update() {
    g_the_game_room.update();
  }

  /** A real table needs a moment for its scene to load. */
  override StartGame() {
    super.StartGame();
    this.scheduleOnce(() => {
      this.register();
      g_the_game_room._bool_in_gamescene = true;
    });
  }

  /** The game itself is not listened to. */
  override on_game_message() {
    return true;
  }

  override on_socket_close(text: string) {
    this.heard.push(`lost ${text}`);
  }
}

const table = show(node('table')).addComponent(Visitor);

/** Everything up to and with the first line that begins so; the rest is kept for the next call. */
async function hears(start: string) {
  const count = () => table.heard.findIndex((line) => line.startsWith(start)) + 1;
  await until(count).catch(() => {
    throw new Error(`"${start}" is not among: ${table.heard.join('; ')}`);
  });
  return table.heard.splice(0, count());
}

export const commands = {
  logOn,
  hears,
  cutLines,
  enter: (kind: number, id: number, action?: Action) => enterRoom(table, kind, id, action),
  comeBack: () => table.re_enter_game(table),
  changeTable: () => table.re_sit_down(false),
  sitFromWatching: (chair: number) => g_the_game_room.sit_down_from_look(table.get_server_data().wTableID, chair),
  ready: () => table.send_ready_data(),
  say: (text: string) => table.send_user_chat(UTF82GBK(text)),
  askToDissolve: () => table.send_req_diss(),
  answerVote: (opcode: number) => table.send_resp_diss(opcode),
  leave: () => table.leave_game(),
  close: () => table.close_game(),
  roomNumber: () => g_the_game_room._the_table_info2.pass,
  names: () => table.players().map(({ dwUserID }) => g_the_game_room._map_user_data_ex.find(dwUserID)?.utf8nick),
};

obey(commands);
