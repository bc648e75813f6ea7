// Turns recorded packets back into the packets that the room server once sent.

import { HEAD_SIZE } from '../codec/index.ts';
import { MDM_GF_FRAME, MDM_GF_GAME, SUB_GF_OPTION, SUB_GF_SCENE } from '../messages/frame/GlobalFrame.ts';
import type { CMD_Record_Buffer } from '../messages/game/CMD_Game.ts';

// A replay's speed is the number of pumps for each record.
export const NORMAL_SPEED = 10;
const FASTEST = 2;
const SLOWEST = 40;
/** From here on a speed snaps to the slowest, which leads back to the normal one. */
const NEARLY_SLOWEST = 32;

export const faster = (speed: number) => Math.max(FASTEST, Math.floor(speed / 2));
export const slower = (speed: number) => (speed * 2 < NEARLY_SLOWEST ? speed * 2 : SLOWEST);

/** A live table asks for its state once it is up. A recorded one cannot, so these records wait for it. */
export function needsTableScene({ Head }: CMD_Record_Buffer) {
  const { wMainCmdID: main, wSubCmdID: sub } = Head.CommandInfo;
  return main === MDM_GF_GAME || (main === MDM_GF_FRAME && (sub === SUB_GF_OPTION || sub === SUB_GF_SCENE));
}

/** The arguments of `on_socket_receive`. A recorded head counts the body alone. */
export function packetOf({
  Head,
  cbBuffer,
}: CMD_Record_Buffer): [main: number, sub: number, data: DataView, size: number] {
  const bytes = new Uint8Array(HEAD_SIZE + cbBuffer.length);
  bytes.set(cbBuffer, HEAD_SIZE);
  const size = Math.min(Head.CmdInfo.wDataSize, cbBuffer.length);
  return [Head.CommandInfo.wMainCmdID, Head.CommandInfo.wSubCmdID, new DataView(bytes.buffer), size];
}
