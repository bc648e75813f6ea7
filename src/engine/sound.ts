/**
 * Plays clips. A clip is named by its resource path ("sound/Effect/button") or by an address.
 * Clips overlap, dead ids are harmless, and looping music waits for the browser's first touch.
 * Plain Node has no audio: there only the watcher hears anything.
 */
import { clamp } from './numbers.ts';
import { once } from './once.ts';
import { type BankClip, isBankPath, LOOP_LEAD, unpackBank } from './soundBank.ts';
import { report } from './world.ts';

interface Voice {
  volume: number;
  paused: boolean;
  /** Carries volume and pause over to what sounds. Missing while the clip is on its way. */
  apply?(): void;
  end?(): void;
}
interface Decoded {
  buffer: AudioBuffer;
  /** Seconds of silence that the encoder put in front. */
  lead: number;
  loop?: number;
}

/** An effect that comes later than this has missed its moment. */
const LATE_MS = 700;
/** A decoded second takes 192 kB, so only the clips played last stay decoded. */
const KEPT_DECODED = 32;

const voices = new Map<number, Voice>();
const banks = new Map<string, Promise<Map<string, BankClip>>>();
const decoded = new Map<string, Promise<Decoded | undefined>>();
let context: AudioContext | undefined;
/** WebKit lets an element play by itself only if a tap has loaded it. So the first tap loads one, and it is kept. */
let spare: HTMLAudioElement | undefined;
let lastId = 0;
let held = false;
/** Of the output after a hold or an interruption. It is suspended once more meanwhile. */
let revival: Promise<void> | undefined;
/** Since an interruption or a refused revival, until the next one begins. */
let needsRevival = false;
let watcher: ((clip: string, volume: number) => void) | undefined;

function audio() {
  if (context || !globalThis.AudioContext) return context;
  context = new AudioContext();
  if (held) void context.suspend();
  context.onstatechange = () => {
    if (context?.state === 'interrupted') needsRevival = true;
    else if (needsRevival && !held) revival = revive();
  };
  // Touch screens do not unlock at pointerdown.
  for (const touch of ['pointerdown', 'pointerup', 'keydown']) addEventListener(touch, wake, true);
  spare = new Audio();
  // A tap that slips makes no click, and the end of a swipe is no tap.
  for (const tap of ['pointerup', 'click']) addEventListener(tap, () => spare?.load(), { capture: true, once: true });
  return context;
}

const isMute = () => needsRevival || context?.state !== 'running';

/** After another app or a call Safari's output says that it runs, and is mute until it is suspended and resumed again. */
async function revive() {
  needsRevival = false;
  try {
    await context?.resume();
    if (!held) await context?.suspend();
    if (!held) await context?.resume();
  } catch {
    // The call may last. The next effect or tap tries again.
    needsRevival = true;
  }
}

/** Ends when the output sounds, or has refused to. */
function rouse() {
  if (needsRevival) revival = revive();
  return Promise.allSettled([context?.resume(), revival]);
}

function wake() {
  if (held) return;
  if (isMute()) void rouse();
  for (const voice of voices.values()) voice.apply?.();
}

const bankOf = (folder: string) =>
  once(banks, folder, async () => unpackBank(new Uint8Array(await (await fetch(`${folder}.bank`)).arrayBuffer())));

function decode(output: AudioContext, path: string) {
  const clip = once(decoded, path, async () => {
    const cut = path.lastIndexOf('/');
    const found = (await bankOf(path.slice(0, cut))).get(path.slice(cut + 1));
    if (!found) return void report(new Error(`There is no clip "${path}"`));
    const buffer = await output.decodeAudioData(found.mp3.slice().buffer);
    const first = buffer.getChannelData(0).findIndex((value) => Math.abs(value) > 0.002);
    return { buffer, lead: Math.max(first, 0) / buffer.sampleRate, loop: found.loop };
  });
  // A map keeps the order of entry, so the clip played longest ago comes first.
  decoded.delete(path);
  decoded.set(path, clip);
  const [oldest] = decoded.keys();
  if (decoded.size > KEPT_DECODED) decoded.delete(oldest);
  return clip;
}

const tooLate = () => new Promise((resolve) => setTimeout(resolve, LATE_MS));

async function startClip(output: AudioContext, id: number, path: string, loop: boolean) {
  const asked = performance.now();
  const clip = await decode(output, path);
  // The touch that asks for an effect may be the very one that unlocks the output, which takes a moment.
  if (!loop && !held && isMute()) await Promise.race([rouse(), tooLate()]);
  const missed = held || isMute() || performance.now() - asked > LATE_MS;
  if (!clip || (missed && !loop)) voices.delete(id);
  const voice = voices.get(id);
  if (!clip || !voice) return;
  const seam = clip.loop ? { loopStart: LOOP_LEAD, loopEnd: LOOP_LEAD + clip.loop } : {};
  const source = new AudioBufferSourceNode(output, { buffer: clip.buffer, loop, ...seam });
  const gain = new GainNode(output);
  source.connect(gain).connect(output.destination);
  source.onended = () => voices.delete(id);
  voice.end = () => source.stop();
  voice.apply = () => {
    gain.gain.value = voice.volume;
    source.playbackRate.value = voice.paused ? 0 : 1;
  };
  voice.apply();
  source.start(0, clip.lead);
}

/** Fetching a remote sound needs leave from its host; an audio element does not. */
function startRemote(id: number, voice: Voice, address: string, loop: boolean) {
  const kept = spare;
  const element = kept ?? new Audio();
  const over = () => voices.delete(id) && voice.end?.();
  spare = undefined;
  Object.assign(element, { src: address, loop, muted: false, onended: over, onerror: over });
  voice.end = () => {
    element.pause();
    // While any element could sound, an iPhone that is switched to silent plays the whole game aloud.
    element.muted = true;
    // One that was made because the tapped one sounded may never play by itself.
    spare ??= kept;
  };
  voice.apply = () => {
    element.volume = voice.volume;
    if (voice.paused || held) element.pause();
    // Refused before the first touch, music is tried again at that touch; an effect has missed its moment.
    else element.play().catch(({ name }) => name === 'NotAllowedError' && !loop && over());
  };
  voice.apply();
}

function change(id: number, what: Partial<Voice>) {
  const voice = voices.get(id);
  if (voice) Object.assign(voice, what).apply?.();
}

function holdAll(on: boolean) {
  held = on;
  if (on) void context?.suspend();
  else revival = revive();
  for (const voice of voices.values()) voice.apply?.();
}

export const sound = {
  /** Starts a clip and gives the id by which it can be changed. */
  play(clip: string, loop = false, volume = 1) {
    const id = ++lastId;
    const voice = { volume: clamp(volume), paused: false };
    watcher?.(clip, voice.volume);
    const output = audio();
    if (!output) return id;
    voices.set(id, voice);
    if (!isBankPath(clip)) startRemote(id, voice, clip, loop);
    else
      startClip(output, id, clip, loop).catch((error) => {
        voices.delete(id);
        console.warn(`Cannot play ${clip}: ${error}`);
      });
    return id;
  },
  stop(id: number) {
    voices.get(id)?.end?.();
    voices.delete(id);
  },
  pause: (id: number) => change(id, { paused: true }),
  resume: (id: number) => change(id, { paused: false }),
  setVolume: (id: number, volume: number) => change(id, { volume: clamp(volume) }),

  stopAll() {
    for (const id of voices.keys()) sound.stop(id);
  },
  /** A tap in between wakes nothing. */
  pauseAll: () => holdAll(true),
  resumeAll: () => holdAll(false),

  /** Fetches a folder of clips ("sound/Effect") ahead, so that the first one sounds on time. Nothing waits for it. */
  preload(folder: string) {
    if (audio()) bankOf(folder).catch((error) => console.warn(`Cannot load ${folder}: ${error}`));
  },
  /** Tells one listener of every clip that is asked for: the ear of the tests. */
  watch(listener: typeof watcher) {
    watcher = listener;
  },
};
