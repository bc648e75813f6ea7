// One address for the codec, the containers, the small helpers and the shared records.

export { isAndroid, isH5, isIOS, isWeChatGame } from '../platform/index.ts';
export { readBuffer, sizeof, TGet, TSet, writeBuffer } from './codec.ts';
export * from './serviceTemplates.ts';
export * from './shared/codes.ts';
export * from './shared/membership.ts';
export * from './shared/rooms.ts';
export * from './shared/services.ts';
export * from './shared/users.ts';
export * from './util/assign.ts';
export * from './util/bytes.ts';
export * from './util/chance.ts';
export * from './util/keyed.ts';
export * from './util/PlayEffect.ts';
export * from './util/queues.ts';
export * from './util/structCallback.ts';
export * from './util/texts.ts';
export * from './util/time.ts';
