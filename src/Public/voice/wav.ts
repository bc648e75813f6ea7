/** Packs captured samples into a WAV file: stereo, 16 bits. */
import { CAPTURE_RATE, latin1ToBytes } from '../../platform/index.ts';

/**
 * Eleven words of four bytes each, the length of the header list in createWavFile.
 */
const HEADER = 44;
const FRAME_BYTES = 4;
const LOUDEST = 32_767;

export function mergeArray(blocks: readonly ArrayLike<number>[]) {
  const merged = new Float32Array(blocks.reduce((sum, block) => sum + block.length, 0));
  let at = 0;
  for (const block of blocks) {
    merged.set(block, at);
    at += block.length;
  }
  return merged;
}

/**
 * The length comes from `left`, so `right` must be at least as long. [1, 2] and [3, 4] give [1, 3,
 * 2, 4].
 */
export function interleaveLeftAndRight(left: ArrayLike<number>, right: ArrayLike<number>) {
  const both = new Float32Array(left.length * 2);
  for (let i = 0; i < left.length; i++) {
    both[2 * i] = left[i];
    both[2 * i + 1] = right[i];
  }
  return both;
}

/** `samples` are interleaved. Those beyond ±1 are clamped. */
export function createWavFile(samples: ArrayLike<number>) {
  const file = new Uint8Array(HEADER + 2 * samples.length);
  const view = new DataView(file.buffer);
  // The first number lands in the lower two bytes: (1, 2) gives 0x00020001, written as 01 00 02
  // 00.
  const twoHalves = (first: number, second: number) => first | (second << 16);
  const format = [twoHalves(1, 2), CAPTURE_RATE, CAPTURE_RATE * FRAME_BYTES, twoHalves(FRAME_BYTES, 16)];
  // The size after RIFF leaves out the first two words. With 100 samples the file has 244 bytes,
  // and the sizes are 236 and 200.
  const header = ['RIFF', file.length - 8, 'WAVE', 'fmt ', 16, ...format, 'data', file.length - HEADER];
  for (const [i, word] of header.entries()) {
    if (typeof word === 'string') file.set(latin1ToBytes(word), 4 * i);
    else view.setUint32(4 * i, word, true);
  }
  // Every host is little-endian, and a typed array is several times quicker than the view.
  const sound = new Int16Array(file.buffer, HEADER);
  for (let i = 0; i < sound.length; i++) {
    const sample = samples[i];
    // Storing cuts off the fraction: 0.5 gives 16383. Unclamped, -1.5 would wrap round to a
    // positive number.
    sound[i] = (Math.abs(sample) > 1 ? Math.sign(sample) : sample) * LOUDEST;
  }
  return file;
}
