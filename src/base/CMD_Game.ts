// The messages of the room server and the record server.
export * from './cmdGame/replay.ts';
export * from './cmdGame/tables.ts';
export * from './cmdGame/users.ts';
