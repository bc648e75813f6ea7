/** The lobby on a phone's screen in Chromium: the longest frame that each first press causes, its handler included. */
import { logOn } from '../test/browser/logOn.ts';
import type { Player } from '../test/browser/player.ts';
import { phone, withVisits } from './browser.ts';
import { type Figure, medians } from './figure.ts';
import { gaugeFrames, longestFrame } from './gauge.ts';

const LIMIT_MS = 16;
const PRESSES = {
  'the first room list': 'Game106',
  'back to the games': 'ButtonReturn',
  'the friend tab': 'CheckBoxDiamond',
  'the contest tab': 'CheckBoxMatch',
  'the gold tab': 'CheckBoxGold',
  'the sort window': 'ButtonSort',
};

async function pressAll(player: Player) {
  const { page } = player;
  const figures: Figure[] = [];
  // No award pops up for this account.
  await logOn(player, 'monthly');
  await page.waitForTimeout(1000);
  for (const [name, path] of Object.entries(PRESSES))
    figures.push(await longestFrame(name, page, () => player.tap(path), LIMIT_MS));
  return figures;
}

export const measure = () =>
  withVisits({ screen: phone, prepare: gaugeFrames }, (visit) => medians(5, () => visit(pressAll)));
