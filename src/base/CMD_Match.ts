// The messages of the match server.
export { Result } from './CMD_Game.ts';
export * from './cmdMatch/codes.ts';
export * from './cmdMatch/messages.ts';
export * from './cmdMatch/records.ts';
