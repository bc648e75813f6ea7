// The messages that reach a table's frame, from the room client and from the room server.
export { SMT_EJECT, SMT_GLOBAL, SMT_INFO } from '../game/CMD_Game.ts';
export * from './channel.ts';
export * from './charmRoom.ts';
export * from './table.ts';
