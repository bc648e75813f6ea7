/** What spends, moves or hands out something is done once, on a line that takes 0.3 s each way. */
import { isDeepStrictEqual } from 'node:util';
import { expect, test } from 'vitest';
import { g_the_global_data } from '../src/base/global/class_global_data.ts';
import { spot } from '../src/engine/probe.ts';
import { DEEDS, type Deed, purseOf, walkUpTo } from './fixtures/deeds.ts';
import { useSteadyVisit } from './fixtures/steadyVisit.ts';
import { tap, texts } from './stage.ts';

/** Gives what the player has, which changes with the deed alone. */
async function begin([name, way, player = 'player1', host = 'web']: Deed) {
  // Only the day's gold begins with `signed` false, since being signed already would leave nothing
  // to collect.
  const visit = useSteadyVisit(host, { signed: name !== 'the day’s gold', delay: 0.3, bots: false });
  const wealth = purseOf(visit, player);
  await visit.launch(player);
  const deed = await walkUpTo(visit, way);
  // Taken before the first press. The finger is a fixed point, so later presses land there
  // whatever lies on it by then.
  const [before, finger] = [wealth(), spot(deed)];
  const press = () => tap(finger);
  press();
  return { visit, wealth, press, isDone: () => !isDeepStrictEqual(wealth(), before) };
}

const ON_ANDROID: Deed = ['a top-up', ['ButtonAddGold', 'Tile2/ButtonBuy', 'ButtonAli'], 'player2', 'android'];

test.each([...DEEDS, ON_ANDROID])('%s is had once, however often the finger comes down', async (...deed) => {
  const { visit, wealth, press, isDone } = await begin(deed);
  const seen: unknown[] = [];
  for (let ticks = 1; ticks < 80; ticks++) {
    await visit.wait(0.1);
    // The host's till lies over the game, and nobody pays in a hurry.
    const till = visit.device.screen.dialog?.actions;
    // A round trip takes 0.6 s, so the press at 0.4 s falls before the first answer and the one at
    // 1.4 s after it.
    if (!till && (ticks === 4 || ticks === 14)) press();
    if (till && ticks > 30) visit.device.screen.press(Object.keys(till)[0]);
    if (isDone()) seen.push(wealth());
  }
  // Guards the next line, which would also hold if nothing had happened at all.
  expect(seen.length).toBeGreaterThan(0);
  // Wealth was noted on each tick after the change, so a second deed would make the last differ
  // from the first.
  expect(seen.at(-1)).toEqual(seen[0]);
  const { _long_gold: gold, _int_diamond: diamonds } = g_the_global_data._the_user_data;
  expect(wealth()).toMatchObject({ gold, diamonds });
});

test.each(DEEDS)('%s is not offered again when its answer is lost', async (...deed) => {
  const { visit, wealth, isDone } = await begin(deed);
  await visit.until(isDone);
  const once = wealth();
  // The deed is done at the server, but its answer is still under way and gets lost here.
  for (const line of visit.network.lines) line.isSilent = true;
  await visit.until(() => texts().some((text) => text.includes('结果未知')));
  expect(texts().filter((text) => text.includes('请重试'))).toEqual([]);
  // Leaves time for a hidden repeat to show in the wealth.
  await visit.wait(30);
  expect(wealth()).toEqual(once);
});
