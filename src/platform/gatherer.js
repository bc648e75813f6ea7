/** Runs on the audio thread, and hands over the microphone's samples in blocks. */
registerProcessor(
  'gatherer',
  class extends AudioWorkletProcessor {
    filled = 0;
    block = [new Float32Array(4096), new Float32Array(4096)];
    process([channels]) {
      if (!channels.length) return true;
      for (const [i, side] of this.block.entries()) side.set(channels[i], this.filled);
      this.filled = (this.filled + channels[0].length) % 4096;
      if (!this.filled) this.port.postMessage(this.block);
      return true;
    }
  },
);
