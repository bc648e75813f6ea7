// The messages of the room server and the record server.
export * from './replay.ts';
export * from './tables.ts';
export * from './users.ts';
