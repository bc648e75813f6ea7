/** Takes a player from the first picture into the lobby. */
import { READY_PASSWORD } from '../../localserver/people/readyAccounts.ts';
import type { Player } from './harness.ts';

/** Fills in the account panel of a page with an empty store, and presses its button. */
export async function submitAccount(player: Player, account: string, password = READY_PASSWORD) {
  await player.tap('agree');
  await player.tap('ButtonPasswd');
  await player.type('Form/Account', account);
  await player.type('Form/Password', password);
  await player.tap('Form/Login');
}

export async function logOn(player: Player, account = 'player1') {
  await player.reaches('LogonScene');
  await submitAccount(player, account);
  await player.reaches('LobbyScene');
  return player;
}
