/** Fifty flights at once, a thousand lines, the longest voice message. */
import { find, times } from '../../src/engine/index.ts';
import { TableScene } from '../../src/Public/table/index.ts';
import { createWavFile, mergeArray } from '../../src/Public/voice/wav.ts';
import { timed } from '../figure.ts';

function table() {
  const found = find('Canvas')?.getComponent(TableScene);
  if (!found) throw new Error('No table is on the screen');
  return found;
}

const handles = {
  throwFifty() {
    const { headNode, m_pGameAnimationLayer } = table();
    const head = (i: number) => headNode[i % headNode.length].node.toWorld();
    // Each flight goes to the next head and the last wraps round: with three heads, flight 2 goes
    // from head 2 to head 0.
    for (let i = 0; i < 50; i++) m_pGameAnimationLayer.PlayAnim(head(i), head(i + 1), i % 8, 200);
  },
  /** Ten to a frame. */
  async say(lines: number) {
    const players = table().players();
    for (let i = 0; i < lines; i++) {
      table().chat?.hearLine(players[i % players.length], `第${i}句${'好'.repeat(i % 20)}`);
      if (i % 10 === 0) await new Promise(requestAnimationFrame);
    }
  },
  packTwentySeconds() {
    // 882,000 / 4096 rounds up to 216 blocks. They are made before the clock starts, so only
    // merging and packing are timed.
    const blocks = times(Math.ceil((20 * 44_100) / 4096), () => Float32Array.from({ length: 2 * 4096 }, Math.random));
    return timed(() => createWavFile(mergeArray(blocks)));
  },
};

declare global {
  var chatBench: typeof handles;
}
globalThis.chatBench = handles;
