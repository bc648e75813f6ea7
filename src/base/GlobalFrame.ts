// The messages that reach a table's frame, from the room client and from the room server.
export { SMT_EJECT, SMT_GLOBAL, SMT_INFO } from './CMD_Game.ts';
export * from './global_frame/channel.ts';
export * from './global_frame/charm_room.ts';
export * from './global_frame/table.ts';
