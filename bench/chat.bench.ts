/** A lively table in Chromium: fifty flights, a thousand lines, and packing the longest voice message. */
import { asPlayer, coarse, desktop, WITH_HANDLES } from './browser.ts';
import type {} from './client/page.ts';
import { mean } from './figure.ts';
import { framesOf, gaugeFrames, scriptOf, wholeFrame } from './gauge.ts';
import { dataHeld, devtoolsOf } from './memory.ts';
import { takeLandlordHand } from './places.ts';

const THOUSANDS = 5;

export const measure = () =>
  asPlayer({ page: WITH_HANDLES, screen: desktop, prepare: gaugeFrames }, async (player) => {
    const { page } = player;
    const throwFifty = () => page.evaluate(() => chatBench.throwFifty());
    await takeLandlordHand(player);
    const packing = await page.evaluate(() => chatBench.packTwentySeconds());
    // The first round fetches pictures and sounds.
    await framesOf(page, throwFifty, 5000);
    const frames = await framesOf(page, throwFifty, 2800);
    // Until the last has landed.
    await page.waitForTimeout(2200);
    return [
      { name: 'packing a message of 20 s', value: packing, unit: 'ms', limit: 50 },
      { name: 'script time a frame with 50 flights', value: mean(scriptOf(frames)), unit: 'ms', limit: 4 },
      await wholeFrame('with them', page, () => throwFifty().then(() => page.waitForTimeout(2800))),
    ];
  });

export const count = () =>
  asPlayer({ page: WITH_HANDLES, screen: coarse }, async (player) => {
    const devtools = await devtoolsOf(player.page);
    async function heldAfter(lines: number) {
      await player.page.evaluate((lines) => chatBench.say(lines), lines);
      return dataHeld(devtools);
    }
    await takeLandlordHand(player);
    await player.tapAll('ChatBtn', 'CheckBoxChat');
    // PixiJS fills its own caches of texts first.
    const held = [await heldAfter(4000)];
    while (held.length <= THOUSANDS) held.push(await heldAfter(1000));
    // What lines leave behind shows in every thousand. The others also hold the cards of the hand that goes on meanwhile.
    const grown = held.slice(1).map((bytes, i) => (bytes - held[i]) / 1000);
    const detail = `the least of ${grown.map((kB) => kB.toFixed(0)).join(', ')}`;
    return [{ name: 'memory grown by a thousand lines', value: Math.min(...grown), unit: 'kB', limit: 100, detail }];
  });
