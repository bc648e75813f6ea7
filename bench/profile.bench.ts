/** Profile and settings on a phone's screen in Chromium: their first opening, and a large photo under the finger. */
import { logOn } from '../test/browser/logOn.ts';
import { choosePhoto, photo } from '../test/browser/photos.ts';
import type { Player } from '../test/browser/player.ts';
import { phone, withVisits } from './browser.ts';
import { medians } from './figure.ts';
import { gaugeFrames, longestFrame } from './gauge.ts';

async function openAll(player: Player) {
  const { page } = await logOn(player);
  // Gives the page a second to finish what the step before set off, so that its frames are less
  // likely to be counted against this deed.
  async function fromRest(name: string, deed: () => Promise<unknown>) {
    await page.waitForTimeout(1000);
    return longestFrame(name, page, deed);
  }
  // The settings are closed again before the profile is opened, so each opening is gauged by
  // itself.
  const settings = await fromRest('the settings open', () => player.tap('ButtonSet'));
  await player.tap('SettingLayer/ImageInfoBack/Header/Return');
  const profile = await fromRest('the profile opens', () => player.tap('Player/Head/Press'));
  await choosePhoto(player, photo(4000, 3000, '#F00'));
  await player.sees('Use');
  // The button goes down here and stays down. The last gauged move then drags the photo 60 pixels
  // to the left in 30 steps of 2.
  await page.mouse.move(480, 200);
  await page.mouse.down();
  return [
    settings,
    profile,
    await fromRest('a 12 megapixel photo pans', () => page.mouse.move(420, 200, { steps: 30 })),
  ];
}

export const measure = () =>
  withVisits({ screen: phone, prepare: gaugeFrames }, (visit) => medians(5, () => visit(openAll)));
