/** What a player does at the zodiac table. */
import type { Player } from './player.ts';

/** Taps the dearest animal that stands, or the cheapest, at once: it may be gone a moment later. */
export async function whack({ page }: Player, choice: 'dear' | 'cheap') {
  const spot = await page.evaluate((choice) => {
    const animals = Array.from({ length: 12 }, (_, i) => `AniNode_${choice === 'dear' ? 11 - i : i}`);
    const animal = animals.find((name) => probe.isShown(name));
    const path = Array.from({ length: 10 }, (_, hole) => `hole_${hole}/${animal}`).find((one) => probe.isShown(one));
    return probe.spot(`${path}`);
  }, choice);
  await page.mouse.click(spot.x, spot.y);
}

export async function startAutoHit(player: Player) {
  await player.tapAll('ZdBtn', 'Button_select_all', 'Button_confirm');
  await player.sees('ZdzNode');
}
