/** Four tunes for the fish table: a marimba over a walking bass, each in a circle. */
import { struck } from '../instruments.ts';
import { type Bank, RATE, type Synthesis } from '../recipe.ts';

const RING = 1.2 * RATE;
const ORDER = [0, 1, 0, 2, 3, 1, 3, 2];
const BASS = [0, 3, 0, 4, 2, 3, 4, 0];

/** Half a beat to a sign: a step of the scale, or a point for silence. */
function tune(beatsAMinute: number, root: number, scale: number[], phrases: string[]): Synthesis {
  // Rounded to whole samples, since the note starts are multiples of it and a fractional index
  // would write nothing into the array. At 104 beats this is 9231.
  const half = Math.round((30 / beatsAMinute) * RATE);
  // Five steps make an octave: step 7 is scale[2] one octave up, so with root 196 and MAJOR it is
  // 392 * 2^(4/12), about 494 Hz.
  const pitch = (step: number) => root * 2 ** (scale[step % 5] / 12 + Math.floor(step / 5));
  function samples() {
    const out = new Float32Array(ORDER.length * 8 * half);
    const strike = (at: number, f: number, loud: number, fall: number) => {
      // The remainder carries a note that rings past the end over to the start, which closes the
      // circle. The last factor fades both ends of the note, so that neither clicks.
      for (let i = 0; i < RING; i++)
        out[(at * half + i) % out.length] +=
          struck(i / RATE, [f, loud, fall], [f * 4, loud / 5, fall * 5]) * Math.min(1, i / 60, (RING - i) / 3000);
    };
    for (const [bar, phrase] of ORDER.entries()) {
      // A sign is a hexadecimal digit, so A is step 10. A phrase needs eight signs, for each bar
      // starts 8 half beats after the last.
      for (const [i, sign] of [...phrases[phrase]].entries())
        if (sign !== '.') strike(bar * 8 + i, pitch(Number.parseInt(sign, 16)), i % 2 ? 0.4 : 0.55, 5);
      // Pairs of half beat and pitch factor: 0.5 is an octave below the bar's bass step, 0.75 a
      // fourth below.
      for (const [at, over] of [
        [0, 0.5],
        [3, 0.75],
        [4, 1],
        [6, 0.75],
      ])
        strike(bar * 8 + at, pitch(BASS[bar]) * over, 0.4, 4);
    }
    return out;
  }
  return { samples, loudness: -26, loops: true };
}

const [MAJOR, MINOR] = [
  [0, 2, 4, 7, 9],
  [0, 3, 5, 7, 10],
];

export default {
  bgm1: tune(104, 196, MAJOR, ['5.78.7.5', '8.9.8.7.', '7.645...', 'A.98.78.']),
  bgm2: tune(88, 174.6, MINOR, ['5..67.8.', '9.8.7.6.', '7.6.5...', '8.A.9.87']),
  bgm3: tune(116, 220, MAJOR, ['55.7.87.', '9.98.7..', '8.76.5..', '7.8.A98.']),
  bgm4: tune(96, 164.8, MINOR, ['8.7.5.7.', '8.9A.9..', '7.54.5..', 'A..98.9.']),
} satisfies Bank;
