/** The panels of a table in Chromium, during a hand: the longest frame of each one's first opening. */
import type { Player } from '../test/browser/player.ts';
import { asPlayer, desktop } from './browser.ts';
import { type Figure, medians } from './figure.ts';
import { gaugeFrames, longestFrame } from './gauge.ts';
import { takeLandlordHand } from './places.ts';

const back = (panel: string) => `${panel}/ImageInfoBack/Header/Return`;

/** The taps that open each, and the one that closes it. */
const PANELS: Record<string, [open: string[], close: string]> = {
  'the chat': [['ChatBtn'], back('ChatLayer2')],
  'the watchers': [['LookBtn'], back('LookOnLayer')],
  'the blessings': [['GameBlessLayer/Move'], 'Bg/Panel/Close'],
  'the rules': [['ToolbarLayer/Toggle', 'Menu/Entries/robot'], back('GameRuleLayer')],
  "a player's card": [['Player_1/Chair/Head/Portrait'], back('FriendInfoLayer')],
};

async function openAll(player: Player) {
  const figures: Figure[] = [];
  await takeLandlordHand(player);
  for (const [name, [open, close]] of Object.entries(PANELS)) {
    figures.push(await longestFrame(name, player.page, () => player.tapAll(...open)));
    await player.tap(close);
  }
  return figures;
}

// New servers each time, or the next logon would lead back into the hand.
export const measure = () => medians(5, () => asPlayer({ screen: desktop, prepare: gaugeFrames }, openAll));
