/** What a simulated camera sees and a simulated microphone hears: real files, made from numbers. */
import { clamp } from '../../engine/numbers.ts';
import { latin1ToBytes } from '../bytes.ts';

/** A file that begins with a signature and 32-bit little-endian numbers. */
function fileWith(size: number, fields: (string | number)[]) {
  const bytes = new Uint8Array(size);
  const view = new DataView(bytes.buffer);
  let at = 0;
  for (const field of fields) {
    if (typeof field === 'string') bytes.set(latin1ToBytes(field), at);
    else view.setUint32(at, field, true);
    at += typeof field === 'string' ? field.length : 4;
  }
  return { bytes, view };
}

/** A sun over hills, as a bitmap. Decoders go by a picture's content, not by its name. */
export function samplePhoto(width = 480, height = 320): Uint8Array {
  const size = 54 + width * height * 3;
  const { bytes } = fileWith(size, ['BM', size, 0, 54, 40, width, height, (24 << 16) | 1]);
  for (let y = 0, at = 54; y < height; y += 1) {
    for (let x = 0; x < width; x += 1, at += 3) {
      const hill = y < height * (0.3 + 0.07 * Math.sin(x / 50));
      const sun = Math.hypot(x - width * 0.55, y - height * 0.62) < height * 0.16;
      const up = y / height;
      bytes.set(hill ? [80, 110 + up * 160, 50] : sun ? [90, 214, 255] : [250, 245 - up * 70, 240 - up * 150], at);
    }
  }
  return bytes;
}

const RATE = 8000;

/** A humming of this length, as a mono 16-bit WAV file. */
export function sampleVoice(milliseconds: number): Uint8Array {
  const samples = Math.round((clamp(milliseconds, 100, 60_000) * RATE) / 1000);
  const format = ['fmt ', 16, (1 << 16) | 1, RATE, RATE * 2, (16 << 16) | 2];
  const { bytes, view } = fileWith(44 + samples * 2, [
    'RIFF',
    36 + samples * 2,
    'WAVE',
    ...format,
    'data',
    samples * 2,
  ]);
  for (let i = 0; i < samples; i += 1) {
    const angle = (2 * Math.PI * i) / RATE;
    view.setInt16(44 + i * 2, 6000 * Math.sin(220 * angle) * Math.sin(1.5 * angle), true);
  }
  return bytes;
}
