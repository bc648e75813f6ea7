// The messages that reach a table's frame, from the room client and from the room server.
export { SMT_EJECT, SMT_GLOBAL, SMT_INFO } from './CMD_Game.ts';
export * from './globalFrame/channel.ts';
export * from './globalFrame/charmRoom.ts';
export * from './globalFrame/table.ts';
