// The records and constants that every channel shares.
export { FieldType, HEAD_SIZE } from './codec.ts';
export * from './global_def/client.ts';
export * from './global_def/packets.ts';
export * from './global_def/server_list.ts';
export * from './global_def/users.ts';
