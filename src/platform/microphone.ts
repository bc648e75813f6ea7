/** The web page's microphone. Samples are gathered on the audio thread, so a slow frame loses none. */
import gatherer from './gatherer.js?url&no-inline';
import type { Capture } from './types.ts';

export const CAPTURE_RATE = 44_100;

async function gather(context: AudioContext, stream: MediaStream, take: Parameters<Capture['start']>[0]) {
  await context.audioWorklet.addModule(gatherer);
  if (context.state === 'closed') return;
  const node = new AudioWorkletNode(context, 'gatherer', { channelCount: 2, channelCountMode: 'explicit' });
  node.port.onmessage = ({ data: [left, right] }) => take(left, right);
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
      context = new AudioContext({ sampleRate: CAPTURE_RATE });
      // The caller learns of a failure by getting no samples.
      gather(context, stream, take).catch((error) => console.warn(`Cannot capture: ${error}`));
    },
    close() {
      for (const track of stream.getTracks()) track.stop();
      void context?.close();
    },
  };
}
