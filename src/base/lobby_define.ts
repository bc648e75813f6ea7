// One address for the codec, the containers, the small helpers and the shared records.

export { isAndroid, isH5, isIOS, isWeChatGame } from '../platform/index.ts';
export { readBuffer, sizeof, TGet, TSet, writeBuffer } from './codec/index.ts';
export * from './model/membership.ts';
export * from './model/rooms.ts';
export * from './model/services.ts';
export * from './model/users.ts';
export * from './text/texts.ts';
export * from './util/assign.ts';
export * from './util/bytes.ts';
export * from './util/chance.ts';
export * from './util/keyed.ts';
/** The names that these two were given with the protocol. */
export { KeyedMap as Map, KeyedSet as Set } from './util/keyed.ts';
export * from './util/PlayEffect.ts';
export * from './util/queues.ts';
export * from './util/structCallback.ts';
export * from './util/time.ts';
export * from './vocabulary/codes.ts';
export * from './web/serviceTemplates.ts';
