/** A table scene without a game, on the real client, visiting the local room servers over lines in memory. */
import { onTestFinished, vi } from 'vitest';
import type { Account } from '../localserver/accounts.ts';
import { Channel } from '../localserver/channel.ts';
import { roomInfo } from '../localserver/room/rooms.ts';
import { g_config } from '../src/base/class_config.ts';
import { class_game_room_callback, g_the_game_room } from '../src/base/class_game_room.ts';
import { g_the_global_data } from '../src/base/class_global_data.ts';
import { MDM_GF_FRAME } from '../src/base/GlobalFrame.ts';
import { struct_game_data, struct_room_data } from '../src/base/lobby_define.ts';
import type { Body } from '../src/base/packet_stream.ts';
import {
  bind,
  Component,
  canvas,
  comingScene,
  find,
  loadScene,
  node,
  registerScenes,
  times,
} from '../src/engine/index.ts';
import { HN_MODE_INVITE, HN_MODE_NORMAL, HN_MODE_SIT } from '../src/Public/Constant.ts';
import { TableScene, type TableTraits, tableOverlayMembers, tableOverlays } from '../src/Public/table/index.ts';
import { httpReply } from '../src/platform/http.ts';
import { type SocketEvents, usePlatform, WebPlatform } from '../src/platform/index.ts';
import { watchAlerts } from './fake_room.ts';
import { openRooms } from './room_guests.ts';
import { sceneArrives, settle, show, step } from './stage.ts';

const KIND = 106;
const USUAL: TableTraits = {
  kind: KIND,
  closingTextIn: 'table',
  offersTopUp: true,
  showsDissolveQuestion: true,
  reloadsOnReconnect: false,
};

class BareSeat extends Component {
  m_nMode = HN_MODE_NORMAL;

  SetMode(mode: number) {
    this.m_nMode = mode;
  }
}

/** Its panels only remember how they were called. */
class BareTable extends TableScene {
  inHand = false;
  seriesOver = false;
  override onOwnArrival = vi.fn();
  override handOverPlay = vi.fn();
  override m_pGameAnimationLayer = { PlayAnim: vi.fn(), playCharmAni: vi.fn() };
  override m_pLHInfoLayer = { ShowLayer: vi.fn(), setValue: vi.fn() };
  override m_pVipTipNode = { showNode: vi.fn() };
  override m_pFastPayLayer: { ShowLayer: () => void } | null = { ShowLayer: vi.fn() };
  override m_pFriendLayer = { InviteLayer: { ShowLayer: vi.fn() }, FriendInfoLayer: { ShowLayer: vi.fn() } };
  override m_pGameBlessLayer = {
    setGameIdAndPos: vi.fn(),
    setSelfUseAniPosition: vi.fn(),
    showPlayerBlessing: vi.fn(),
    showBlessingFinishAni: vi.fn(),
  };

  constructor(readonly traits: TableTraits) {
    super();
  }

  isInHand = () => this.inHand;
  isSeriesOver = () => this.seriesOver;

  UpdateUserInfo() {
    const emptyMode = this.is_look_mode() ? HN_MODE_SIT : HN_MODE_INVITE;
    for (const [view, seat] of this.headNode.entries()) {
      seat.node.active = this._ptr_user_data[this.switch_to_chair_id(view)] !== undefined;
      seat.SetMode(seat.node.active ? HN_MODE_NORMAL : emptyMode);
    }
  }
}

/** Where the head of a view seat is in the world. */
export const headAt = (view: number) => ({ x: 280 + 200 * view, y: 320 });

function tableScene(traits: TableTraits) {
  const seats = times(3, (view) => bind(node(`Head${view}`, { x: 200 * (view - 1) }), BareSeat));
  const marks = times(3, (view) => node(`Ready${view}`));
  return bind(canvas([seats, marks, tableOverlays()]), new BareTable(traits), (at) => ({
    ...tableOverlayMembers(at),
    headNode: seats.map((seat) => seat.need(BareSeat)),
    m_pImgReady: marks,
  }));
}

class Door extends class_game_room_callback {
  override StartGame() {
    loadScene('BareTable');
  }
}

/** The running one. */
export function table() {
  const found = find('Canvas')?.getComponent(BareTable);
  if (!found) throw new Error('No table is on the screen');
  return found;
}

/** Lets everything that is on its way arrive: packets in both directions, and a scene that has been asked for. */
export async function flow() {
  await settle();
  while (comingScene()) {
    await sceneArrives();
    await settle();
  }
  step();
}

/** `me` is the own user's account; `enter` brings other people. */
export function useBareTable(own: Partial<Account> = {}, traits: Partial<TableTraits> = {}) {
  const rooms = openRooms();
  const { world } = rooms;
  const me = world.accounts.create(own);
  const lines: Channel[] = [];

  function openSocket(address: string, events: SocketEvents) {
    const accept = rooms.servers.find(([[port]]) => address.endsWith(`/${port}`))?.[1];
    const send = (bytes: Uint8Array) => queueMicrotask(() => events.message(new Uint8Array(bytes).buffer));
    const line = new Channel(
      { send, close: () => queueMicrotask(() => events.close('close')) },
      world.clock,
      world.report,
    );
    lines.push(line);
    accept?.(line);
    queueMicrotask(() => (accept ? events.open({}) : events.close('error')));
    return { send: (bytes: Uint8Array) => line.receive(bytes), close: () => line.close() };
  }

  usePlatform(Object.assign(new WebPlatform(), { openSocket, request: async () => httpReply(0) }));
  watchAlerts();
  g_config.init_parameter(298);
  g_the_global_data.init();
  g_the_global_data._the_user_data.reset();
  Object.assign(g_the_global_data._the_user_data, {
    _int_user_id: me.id,
    _str_password_md5: me.digest,
    _int_diamond: me.diamonds,
  });
  g_the_global_data.setMemberOverTime(me.memberOrder, me.memberOrder ? 86_400 : 0);
  registerScenes({
    BareTable: async () => ({ sheets: ['common'], build: () => tableScene({ ...USUAL, ...traits }) }),
    LobbyScene: async () => ({ build: () => canvas([]) }),
  });
  onTestFinished(() => {
    g_the_game_room.close_room();
    show(canvas([]));
  });

  /** Enters a room as the lobby does, with the room client's pending action if one is given. */
  async function visit(roomId: number, ...action: [type?: number, param?: number, data?: string]) {
    const { port, station, mode } = roomInfo(KIND, roomId);
    const room = {
      _int_game_id: KIND,
      _int_room_id: roomId,
      _int_port: port,
      _int_station: station,
      _int_room_mode: mode,
    };
    g_the_game_room.set_game_room_callback(new Door());
    g_the_game_room.init_game_room2(new struct_game_data(), Object.assign(new struct_room_data(), room));
    g_the_game_room.set_action_type(action[0] ?? 0, action[1], action[2]);
    await flow();
    return table();
  }

  /** The server's end of the latest connection. */
  const line = () => lines[lines.length - 1];

  /** A frame message that the local server would not send by itself. */
  function serverSays(sub: number, body: Body) {
    line().send(MDM_GF_FRAME, sub, body);
    return flow();
  }

  return { ...rooms, me, visit, line, serverSays };
}
