// The records and constants that every channel shares.
export { FieldType, HEAD_SIZE } from '../../codec/index.ts';
export * from './client.ts';
export * from './packets.ts';
export * from './serverList.ts';
export * from './users.ts';
