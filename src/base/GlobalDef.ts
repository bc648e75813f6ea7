// The records and constants that every channel shares.
export { FieldType, HEAD_SIZE } from './codec.ts';
export * from './globalDef/client.ts';
export * from './globalDef/packets.ts';
export * from './globalDef/serverList.ts';
export * from './globalDef/users.ts';
