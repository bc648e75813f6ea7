/** A spawned client whose table is a `Witness`: it visits rooms, talks and votes, and plays no game. */
import './obey.ts';
import { type MessageTable, on } from '../../src/base/codec/dispatch.ts';
import { HEAD_SIZE } from '../../src/base/codec/index.ts';
import { NotificationCenter } from '../../src/base/events/NotificationCenter.ts';
import { g_the_global_data } from '../../src/base/global/class_global_data.ts';
import { CMD_GF_PlayerDismissState, SUB_GF_PLAYER_DISMISS_STATE } from '../../src/base/messages/frame/GlobalFrame.ts';
import { g_the_game_room } from '../../src/base/room/class_game_room.ts';
import { g_the_class_record, PORT_RECORD_SERVER } from '../../src/base/room/class_record.ts';
import { UTF82GBK } from '../../src/base/text/textCodings.ts';
import { MSG_RECORD_PLAY_GAME } from '../../src/base/vocabulary/index.ts';
import { logonHost } from '../../src/base/wire/failOver.ts';
import { node } from '../../src/engine/index.ts';
import { Witness } from '../fixtures/witness.ts';
import { show, until } from '../stage.ts';
import { cutLines, obey } from './obey.ts';
import { type Action, enterRoom, logOn } from './steps.ts';

class Visitor extends Witness {
  /** The game's own messages, kept apart from what happens around it. */
  readonly played: string[] = [];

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

  override on_game_message(sub: number, data: DataView, size: number) {
    this.played.push(`${sub} ${new Uint8Array(data.buffer, data.byteOffset + HEAD_SIZE, size)}`);
    return true;
  }

  override on_socket_close(text: string) {
    this.heard.push(`lost ${text}`);
  }

  override on_notice_error(text: string) {
    this.heard.push(`error ${text}`);
  }
}

const table = show(node('table')).addComponent(Visitor);
const PLAYBACK_SPEED = 8;

/** Everything up to and with the first line that begins so; the rest is kept for the next call. */
async function hears(start: string, speed = 1) {
  const count = () => table.heard.findIndex((line) => line.startsWith(start)) + 1;
  await until(count, { speed, timeout: 15_000 }).catch(() => {
    throw new Error(`"${start}" is not among: ${table.heard.join('; ')}`);
  });
  return table.heard.splice(0, count());
}

export const commands = {
  logOn,
  hears,
  cutLines,
  played: () => table.played.splice(0),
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
  gold: () => g_the_global_data.get_self_gold(),
  setGold: (gold: number) => g_the_global_data.set_self_gold(gold),

  /** As the bill screen does it. Gives what was heard until the line `last`. */
  replay(number: string, kind: number, key: number, last: string) {
    g_the_game_room.stop_play_socket();
    g_the_global_data._bool_replay = true;
    NotificationCenter.addAutoObserver(MSG_RECORD_PLAY_GAME, table, () => g_the_game_room.start_play_record(table));
    g_the_class_record.set_record_callback(table);
    g_the_class_record.set_record_data(g_the_global_data._the_user_data._int_user_id, Number(number), kind, key);
    g_the_class_record.init_record(logonHost(), PORT_RECORD_SERVER);
    return hears(last, PLAYBACK_SPEED);
  },
};

await obey(commands);
