/** What a bank lists: texts to be spoken and sounds to be computed. */

export const RATE = 32000;

export type Speaker = 'man' | 'woman';
export interface Speech {
  who: Speaker;
  text: string;
}
export interface Synthesis {
  samples(): Float32Array;
  /** Mean level in dB. */
  loudness: number;
  /** Its end runs into its start. */
  loops?: boolean;
}

/** The clips of the folder "sound/<file name>", by name. */
export type Bank = Record<string, Speech | Synthesis>;

/** A sound given as a function of the time in seconds. */
export const effect = (seconds: number, at: (t: number) => number, loudness = -20): Synthesis => ({
  samples: () => new Float32Array(seconds * RATE).map((_, i) => at(i / RATE)),
  loudness,
});

/** Each text in both voices: its name ends in "_0" for the woman and "_1" for the man. */
export const spoken = (texts: Record<string, string>): Bank =>
  Object.fromEntries(
    Object.entries(texts).flatMap(([stem, text]) => [
      [`${stem}_0`, { who: 'woman', text }],
      [`${stem}_1`, { who: 'man', text }],
    ]),
  );

/** Names the texts "<stem>_<first>" and onwards. */
export const numbered = (stem: string, first: number, texts: string[]) =>
  Object.fromEntries(texts.map((text, i) => [`${stem}_${first + i}`, text]));
