/**
 * Declares the part of the synthesiser that the speech worker uses: a voice is set up first, then
 * text is spoken in pieces to a callback, which must expect null as well as audio.
 */
declare module '@echogarden/espeak-ng-emscripten' {
  class Mouth {
    set_voice(name: string): void;
    set_pitch(pitch: number): void;
    set_range(range: number): void;
    set_rate(wordsPerMinute: number): void;
    synthesize_ipa(text: string): { ipa: string };
    synthesize(text: string, heard: (audio: ArrayBuffer | null) => void): void;
  }
  export default function create(): Promise<{ eSpeakNGWorker: typeof Mouth }>;
}
