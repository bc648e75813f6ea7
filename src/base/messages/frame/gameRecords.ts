/** Game messages that several games send alike. Each game's own message module passes them on. */
import { i32, record, text, u8 } from '../../codec/index.ts';

/** The scene message of a game that tells no more than the room's rule. */
export class CMD_S_StatusFree extends record(129, { nLen: u8(0), szRoomInfo: text(1, 128) }) {}
export class CMD_S_StatusPlay extends CMD_S_StatusFree {}

/** Is added to the seat's gold. */
export class CMD_S_Sub_Score extends record(5, { chair_id: u8(0), sub_score: i32(1) }) {}
