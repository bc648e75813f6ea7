/** The file that holds all clips of one folder: the index's length, the index as JSON, then the MP3s. */

export interface BankClip {
  mp3: Uint8Array;
  /** The exact length in seconds of a clip that was made to loop. */
  loop?: number;
}
type Index = [name: string, bytes: number, loop?: number][];

/** An MP3 cannot loop by itself: a loop is encoded with its start once more behind it, and turns this far in. */
export const LOOP_LEAD = 0.1;

/** Resource paths have no scheme, no root and no file ending; any other name of a clip is an address. */
export const isBankPath = (clip: string) => !/^\/|[:.?]/.test(clip);

export function packBank(clips: Map<string, BankClip>): Uint8Array[] {
  const index: Index = [...clips].map(([name, { mp3, loop }]) => [name, mp3.length, loop ?? 0]);
  const head = new TextEncoder().encode(JSON.stringify(index));
  const length = new Uint8Array(4);
  new DataView(length.buffer).setUint32(0, head.length, true);
  return [length, head, ...[...clips.values()].map(({ mp3 }) => mp3)];
}

export function unpackBank(file: Uint8Array): Map<string, BankClip> {
  let at = 4 + new DataView(file.buffer, file.byteOffset).getUint32(0, true);
  const index: Index = JSON.parse(new TextDecoder().decode(file.subarray(4, at)));
  const clips = new Map<string, BankClip>();
  for (const [name, bytes, loop] of index) {
    clips.set(name, { mp3: file.subarray(at, at + bytes), loop: loop || undefined });
    at += bytes;
  }
  return clips;
}
