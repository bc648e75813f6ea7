/** A page with the sound player and an ear on its output. A click plays the clip that `ear.onClick` names. */
import { sound } from '../../src/engine/sound.ts';
import { unpackBank } from '../../src/engine/soundBank.ts';

const samples = new Float32Array(32768);
let analyser: AnalyserNode | undefined;
let loudest = 0;
const elements: HTMLAudioElement[] = [];

globalThis.AudioContext = class extends AudioContext {
  override get destination() {
    if (!analyser) {
      analyser = new AnalyserNode(this, { fftSize: samples.length });
      analyser.connect(super.destination);
    }
    return analyser as AudioNode as AudioDestinationNode;
  }
};
globalThis.Audio = class extends Audio {
  constructor(address?: string) {
    super(address);
    elements.push(this);
  }
};

const peakOf = (values: Float32Array) => values.reduce((peak, value) => Math.max(peak, Math.abs(value)), 0);

/** The last two thirds of a second. */
function heard() {
  analyser?.getFloatTimeDomainData(samples);
  return samples;
}
setInterval(() => (loudest = Math.max(loudest, peakOf(heard()))), 50);

const pageEar = {
  sound,
  onClick: '',
  loudest: () => loudest,
  /** The amplitude of each pitch, in percent. A tone that breaks off or jumps loses some of it. */
  levels(...pitches: number[]) {
    const wave = heard();
    return pitches.map((pitch) => {
      const turn = (2 * Math.PI * pitch) / (analyser?.context.sampleRate ?? 1);
      const along = (axis: (angle: number) => number) =>
        wave.reduce((sum, value, i) => sum + value * axis(turn * i), 0);
      return Math.round((200 * Math.hypot(along(Math.cos), along(Math.sin))) / wave.length);
    });
  },
  /** Whether each clip that came by address is sounding. */
  remote: () => elements.map(({ muted, paused, currentTime }) => !muted && !paused && currentTime > 0),
  /** What an iPhone takes the page for while an element could sound. */
  playsMedia: () => elements.some(({ muted, src }) => src && !muted),
  async measure(bank: string) {
    const clips = unpackBank(new Uint8Array(await (await fetch(bank)).arrayBuffer()));
    const decoder = new OfflineAudioContext(1, 1, 32000);
    return Promise.all(
      [...clips].map(async ([name, { mp3 }]) => {
        const buffer = await decoder.decodeAudioData(mp3.slice().buffer);
        return { name, seconds: buffer.duration, peak: peakOf(buffer.getChannelData(0)) };
      }),
    );
  },
};
addEventListener('pointerup', () => pageEar.onClick && sound.play(pageEar.onClick));

declare global {
  var ear: typeof pageEar;
}
globalThis.ear = pageEar;
