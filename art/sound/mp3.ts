/** Turns samples into a trimmed, levelled MP3. */
import { createMp3Encoder } from 'wasm-media-encoders';
import { type BankClip, LOOP_LEAD } from '../../src/engine/soundBank.ts';

type Rate = 22050 | 32000;

const encoder = await createMp3Encoder();

/** Cuts the silence off both ends and rounds the cuts. */
function trim(samples: Float32Array, rate: Rate) {
  const heard = (value: number) => Math.abs(value) > 0.01;
  const cut = samples.slice(samples.findIndex(heard), samples.findLastIndex(heard) + rate * 0.03);
  return cut.map((value, i) => value * Math.min(1, i / (rate * 0.003), (cut.length - i) / (rate * 0.03)));
}

function level(samples: Float32Array, loudness: number) {
  const power = samples.reduce((sum, value) => sum + value * value, 0) / samples.length;
  if (!(power > 0)) throw new Error('it is silent');
  const gain = 10 ** (loudness / 20) / Math.sqrt(power);
  return samples.map((value) => Math.tanh(value * gain));
}

const withOverlap = (samples: Float32Array, rate: Rate) =>
  new Float32Array(samples.length + 2 * LOOP_LEAD * rate).map((_, i) => samples[i % samples.length]);

export function mp3(samples: Float32Array, rate: Rate, loudness: number, loops = false): BankClip {
  const ready = level(loops ? withOverlap(samples, rate) : trim(samples, rate), loudness);
  encoder.configure({ sampleRate: rate, channels: 1, bitrate: rate === 22050 ? 32 : 48 });
  // Both answers lie in the encoder's own memory, so each is copied at once.
  const bytes = [...encoder.encode([ready]), ...encoder.finalize()];
  return { mp3: Uint8Array.from(bytes), loop: loops ? samples.length / rate : undefined };
}
