// Small tools for numbers of fixed width, byte blocks and texts that stand for bytes.
import { latin1ToBytes } from '../../platform/bytes.ts';

type Block = Uint8Array | number[];

export const BYTE = (x: number) => x & 0xff;
export const WORD = (x: number) => x & 0xffff;
export const DWORD = (x: number) => x >>> 0;

/** `BYTE`, `WORD` or `DWORD` by name; the kind alone decides, and any other kind gives 0. */
export function Convert(_width: number, kind: string, x: number): number {
  if (kind === 'BYTE') return BYTE(x);
  if (kind === 'WORD') return WORD(x);
  return kind === 'DWORD' ? DWORD(x) : 0;
}

export function ConvertStringToByteArray(text: string): number[] {
  return Array.from({ length: text.length }, (_, i) => text.charCodeAt(i));
}

/** The comma-joined codes that the GBK and UTF-8 decoders take. */
export function ConvertStringToSplitType(text: string): string {
  return ConvertStringToByteArray(text)
    .filter((code) => code !== 0)
    .join();
}

export function ConvertByteArrayToString(codes: ArrayLike<number>): string {
  let text = '';
  for (let i = 0; i < codes.length; i++) text += String.fromCharCode(codes[i]);
  return text;
}

export const Uint8ArrayToString = ConvertByteArrayToString;

/** The bytes that a record's text field stands for. */
export const textBytes = latin1ToBytes;

export function memset(block: Block, offset: number, count: number): void {
  block.fill(0, offset, offset + count);
}

export function memcpy(
  target: Block,
  targetOffset: number,
  count: number,
  source: ArrayLike<number>,
  sourceOffset: number,
  limit: number,
): void {
  for (let i = 0; i < count && i < limit; i++) target[targetOffset + i] = source[sourceOffset + i];
}

export function memmove(target: Block, source: ArrayLike<number>, count: number): void {
  memcpy(target, 0, count, source, 0, count);
}

/** RGBA pixels turned upside down. */
export function filpYImage(pixels: ArrayLike<number>, width: number, height: number): Uint8Array<ArrayBuffer> {
  const row = width * 4;
  const flipped = new Uint8Array(row * height);
  for (let y = 0; y < height; y++) memcpy(flipped, y * row, row, pixels, (height - 1 - y) * row, row);
  return flipped;
}

/** A dotted IPv4 address as a number with the first octet in the lowest byte; 0 when it is none. */
export function inet_addr(text: string): number {
  const parts = text.split('.');
  if (parts.length !== 4) return 0;
  return DWORD(parts.reduce((sum, part, i) => sum + (Number.parseInt(part, 10) || 0) * 256 ** i, 0));
}
