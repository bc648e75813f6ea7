/** The seven tables: how a player gets to each from the lobby, and back. */
import { enterHall, enterRoom } from '../test/browser/enterRoom.ts';
import type { Player } from '../test/browser/player.ts';

export interface Place {
  /** Until the server has filled the table. */
  enter(player: Player): Promise<void>;
  /** The first button on the way out. */
  exit: string;
  leave(player: Player): Promise<void>;
}

function place(enter: Place['enter'], wayOut = ['Leave']): Place {
  async function leave(player: Player) {
    await player.tapAll(...wayOut);
    await player.reaches('LobbyScene');
  }
  return { enter, exit: wayOut[0], leave };
}

const room =
  (kind: number, filled: string, roomId = 1, scene?: string) =>
  async (player: Player) => {
    await enterRoom(player, kind, roomId, scene);
    await player.sees(filled);
  };

async function hall(player: Player) {
  if (!(await player.isShown('ButtonJoin'))) await player.tap('CheckBoxMatch');
  await enterHall(player);
}

export const places = {
  mahjong: place(room(298, 'ImageRoomInfoBack', 1, 'GameScene')),
  landlord3: place(room(106, 'RuleBack')),
  landlord2: place(room(110, 'RuleBack')),
  // The second room has six seats.
  staring: place(room(107, 'ReadyBtn', 2), ['ToolbarLayer/Toggle', 'Entries/left']),
  fishing: place(room(311, 'Fishes/Fish'), ['OpenDrawer', 'Leave', 'btn_ok']),
  zodiac: place(room(315, 'HeadNode_1')),
  charm: place(hall),
};

export async function takeLandlordHand(player: Player) {
  await places.landlord3.enter(player);
  await player.tap('FreeButtons/ReadyBtn');
  await player.sees('selfHand/card16');
}
