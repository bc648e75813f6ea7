/** The list of 300 friends: its slowest frame, and the cost of scrolling. */
import '../test/stage.ts';
import { ScrollView } from '../src/engine/index.ts';
import { openFriends } from '../test/fixtures/friendVisit.ts';
import { go } from '../test/fixtures/lobbyVisit.ts';
import { shown, step } from '../test/stage.ts';
import type { Figure } from './figure.ts';

/**
 * Runs the frames one after another without waiting between them, and returns the milliseconds of
 * each.
 */
const frames = (count: number, before?: () => unknown) =>
  Array.from({ length: count }, () => {
    const start = performance.now();
    // Inside the timed stretch, so that what a scroll costs at once counts along with the frame it
    // leads to.
    before?.();
    step();
    return performance.now() - start;
  });

export async function measure(): Promise<Figure[]> {
  const { hub } = await openFriends('popular');
  go('TabFriends');
  hub.commands.fetchList();
  // Started straight after the request, and judged by its slowest frame, since a mean over 30
  // would hide a single long one.
  const arriving = frames(30);
  const list = shown('CardFriendLayer/Friends').need(ScrollView);
  const scrolling = frames(600, () => (list.offset += 30));
  return [
    { name: 'slowest frame while 300 friends arrive', value: Math.max(...arriving), unit: 'ms', limit: 50 },
    {
      name: 'a frame of scrolling them',
      value: scrolling.reduce((sum, ms) => sum + ms) / scrolling.length,
      unit: 'ms',
      limit: 2,
    },
  ];
}
