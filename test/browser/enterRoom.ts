/** From the lobby to a table, as a player goes. */
import type { Player } from './harness.ts';

/** Taps a room's card, scrolling to it where it lies beyond the screen. The game's rooms must be open. */
export async function tapRoom(player: Player, kind: number, roomId: number) {
  const card = `Room${kind}_${roomId}`;
  await player.sees(card);
  const { width, height } = player.page.viewportSize() ?? { width: 0, height: 0 };
  await player.page.mouse.move(width / 2, height / 2);
  await player.page.mouse.wheel(0, roomId > 4 || kind === 110 ? 4000 : -4000);
  await player.tap(card);
}

/** From the lobby's games into a room of the local server, until its table runs. */
export async function enterRoom(player: Player, kind = 106, roomId = 1, scene = `GameScene${kind}`) {
  // The two-player landlord game has a card among the three-player game's rooms.
  await player.tap(`Game${kind === 110 ? 106 : kind}`);
  await tapRoom(player, kind, roomId);
  await player.reaches(scene);
  return player;
}

/**
 * The same for whoever has more to do there than to get ready. The client sends them away after 15 to 30 s, which
 * a busy machine may not leave, so the page's wall clock goes on five times slower.
 */
export async function lingerIn(...visit: Parameters<typeof enterRoom>) {
  const [player] = visit;
  await player.page.evaluate(() => {
    const [start, began] = [Date.now(), performance.now()];
    Date.now = () => Math.round(start + (performance.now() - began) / 5);
  });
  return enterRoom(...visit);
}

/** From the lobby's contest tab into the charm room, until its ranking stands. */
export async function enterHall(player: Player) {
  await player.tap('ButtonJoin');
  await player.reaches('GameScene318');
  await player.sees('Rank15');
}
