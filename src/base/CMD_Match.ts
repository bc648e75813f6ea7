// The messages of the match server.
export { Result } from './CMD_Game.ts';
export * from './cmd_match/codes.ts';
export * from './cmd_match/messages.ts';
export * from './cmd_match/records.ts';
