// The messages of the match server.
export { Result } from '../game/CMD_Game.ts';
export * from './codes.ts';
export * from './messages.ts';
export * from './records.ts';
