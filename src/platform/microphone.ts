/** The web page's microphone. Samples are gathered on the audio thread, so a slow frame loses none. */
import gatherer from './gatherer.js?url&no-inline';
import type { Capture } from './types.ts';

export const CAPTURE_RATE = 44_100;

/** Brings blocks of samples to `CAPTURE_RATE`, so that they still join without a click. */
function converter(rate: number) {
  /** Of the next sample, in the block at hand. It may lie between that and the one before. */
  let place = 0;
  let last = 0;
  return (block: Float32Array) => {
    const samples: number[] = [];
    for (; place <= block.length - 1; place += rate / CAPTURE_RATE) {
      const next = Math.ceil(place);
      const before = block[next - 1] ?? last;
      samples.push(block[next] + (before - block[next]) * (next - place));
    }
    place -= block.length;
    last = block[block.length - 1];
    return Float32Array.from(samples);
  };
}

async function gather(context: AudioContext, stream: MediaStream, take: Parameters<Capture['start']>[0]) {
  await context.audioWorklet.addModule(gatherer);
  if (context.state === 'closed') return;
  const node = new AudioWorkletNode(context, 'gatherer', { channelCount: 2, channelCountMode: 'explicit' });
  const [convertLeft, convertRight] = [converter(context.sampleRate), converter(context.sampleRate)];
  node.port.onmessage = ({ data: [left, right] }) => take(convertLeft(left), convertRight(right));
  context.createMediaStreamSource(stream).connect(node).connect(context.destination);
  // Safari may begin it suspended.
  await context.resume();
}

export async function openMicrophone(): Promise<Capture> {
  // Chrome would take a wish for `CAPTURE_RATE` as one for the bare signal, and leave quiet voices quiet.
  const stream = await navigator.mediaDevices.getUserMedia({ audio: true });
  let context: AudioContext | undefined;
  return {
    start(take) {
      // Before version 148 Firefox connects a microphone only at the card's own rate. It alone leaves out this key, for
      // older Safaris say `false`.
      const takesAnyRate = 'sampleRate' in navigator.mediaDevices.getSupportedConstraints();
      context = new AudioContext(takesAnyRate ? { sampleRate: CAPTURE_RATE } : {});
      // The caller learns of a failure by getting no samples.
      gather(context, stream, take).catch((error) => console.warn(`Cannot capture: ${error}`));
    },
    close() {
      for (const track of stream.getTracks()) track.stop();
      void context?.close();
    },
  };
}
