/** The web page's microphone. Samples are gathered on the audio thread, so a slow frame loses none. */
import type { Capture } from './types.ts';

export const CAPTURE_RATE = 44_100;

const GATHERER = `registerProcessor('gatherer', class extends AudioWorkletProcessor {
  filled = 0;
  block = [new Float32Array(4096), new Float32Array(4096)];
  process([channels]) {
    if (!channels.length) return true;
    this.block.forEach((side, i) => side.set(channels[i], this.filled));
    this.filled = (this.filled + channels[0].length) % 4096;
    if (!this.filled) this.port.postMessage(this.block);
    return true;
  }
})`;

async function gather(context: AudioContext, stream: MediaStream, take: Parameters<Capture['start']>[0]) {
  await context.audioWorklet.addModule(`data:text/javascript,${encodeURIComponent(GATHERER)}`);
  if (context.state === 'closed') return;
  const gatherer = new AudioWorkletNode(context, 'gatherer', { channelCount: 2, channelCountMode: 'explicit' });
  gatherer.port.onmessage = ({ data: [left, right] }) => take(left, right);
  context.createMediaStreamSource(stream).connect(gatherer).connect(context.destination);
}

export async function openMicrophone(): Promise<Capture> {
  const stream = await navigator.mediaDevices.getUserMedia({ audio: { sampleRate: CAPTURE_RATE, channelCount: 2 } });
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
