// The messages of the room server and the record server.
export * from './cmd_game/replay.ts';
export * from './cmd_game/tables.ts';
export * from './cmd_game/users.ts';
