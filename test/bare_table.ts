/** A table scene without a game, on the real client, visiting the local room servers over lines in memory. */
import { onTestFinished, vi } from 'vitest';
import type { Account } from '../localserver/accounts.ts';
import { g_the_game_room } from '../src/base/class_game_room.ts';
import { MDM_GF_FRAME } from '../src/base/GlobalFrame.ts';
import type { Body } from '../src/base/packet_stream.ts';
import { bind, Component, canvas, find, node, registerScenes, times } from '../src/engine/index.ts';
import { HN_MODE_INVITE, HN_MODE_NORMAL, HN_MODE_SIT } from '../src/Public/Constant.ts';
import { TableScene, type TableTraits, tableOverlayMembers, tableOverlays } from '../src/Public/table/index.ts';
import { watchAlerts } from './fake_room.ts';
import { type Action, connectInMemory, flow, visitRoom } from './memory_lines.ts';
import { openRooms } from './room_guests.ts';
import { show } from './stage.ts';

export { flow };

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

/** The running one. */
export function table() {
  const found = find('Canvas')?.getComponent(BareTable);
  if (!found) throw new Error('No table is on the screen');
  return found;
}

/** `me` is the own user's account; `enter` brings other people. */
export function useBareTable(own: Partial<Account> = {}, traits: Partial<TableTraits> = {}) {
  const rooms = openRooms();
  const { world } = rooms;
  const me = world.accounts.create(own);
  const lines = connectInMemory(world, rooms.servers, me);
  watchAlerts();
  registerScenes({
    BareTable: async () => ({ sheets: ['common'], build: () => tableScene({ ...USUAL, ...traits }) }),
    LobbyScene: async () => ({ build: () => canvas([]) }),
  });
  onTestFinished(() => {
    g_the_game_room.close_room();
    show(canvas([]));
  });

  /** Enters a room as the lobby does, with the room client's pending action if one is given. */
  async function visit(roomId: number, ...action: Action) {
    await visitRoom('BareTable', KIND, roomId, ...action);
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
