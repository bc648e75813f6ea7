// Fixed-layout wire records: a table of fields makes a typed class that reads and writes itself.
export { FieldType } from './FieldType.ts';
export { bool, type Field, f32, f64, i8, i16, i32, i64, nested, text, u8, u16, u32, u64 } from './fields.ts';
export * from './messages.ts';
export { type Init, type RecordClass, record, WireRecord } from './record.ts';
