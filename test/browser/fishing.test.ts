/** The fish table in Chromium, from the lobby and back. */
import { setTimeout } from 'node:timers/promises';
import { expect, test, vi } from 'vitest';
import { enterRoom } from './enterRoom.ts';
import { fragileSockets } from './fragileSockets.ts';
import { openPage, type Player, restartServer } from './harness.ts';
import { logOn } from './logOn.ts';
import { waitFor } from './player.ts';

// The servers' settings have to stand before the imports below are carried out.
vi.hoisted(() => Object.assign(process.env, { LOCAL_SEED: '3', LOCAL_SPEED: '1', LOCAL_DELAY: '0.3' }));

const textOf = ({ page }: Player, path: string) => page.evaluate((path) => probe.texts(path).join(), path);
const goldOf = (player: Player) => textOf(player, 'Seat0/Gold');

/**
 * The age is kept apart because it changes from look to look. The other three values stay with a
 * fish, and as one text they can be compared between windows and kept in a Set.
 */
async function fishOf({ page }: Player) {
  const all = await page.evaluate(() => probe.members('Fishes/Fish', ['age', 'fishId', 'fishType', 'path']));
  return all.map(([age, ...who]) => ({ age: Number(age), who: JSON.stringify(who) }));
}

/** The chairs whose bullets are in flight. */
const gunnersIn = ({ page }: Player) => page.evaluate(() => probe.members('Bullets/Bullet', ['belongCannonId']).flat());

/** Not by their places: a window that a busy machine holds up falls behind the other. */
async function seesSameSea(newcomer: Player, other: Player) {
  // Only the fish present at this first look count below. Later ones begin their swim in front of
  // both windows and would prove nothing about joining.
  const met = new Set((await fishOf(newcomer)).map(({ who }) => who));
  // Fish that all started when the newcomer sat down would be of one age. Once none of those met
  // is left, the result is -Infinity and the wait cannot succeed by mistake.
  const spreadOfAges = async () => {
    const ages = (await fishOf(newcomer)).filter(({ who }) => met.has(who)).map(({ age }) => age);
    return Math.max(...ages) - Math.min(...ages);
  };
  await waitFor('fish in mid-swim', spreadOfAges, (seconds) => seconds > 5);
  // More than half is enough, as some swim off between the looks: of 9 fish met, 5 must be in the
  // other window.
  const inBoth = async () => (await fishOf(other)).filter(({ who }) => met.has(who)).length;
  await waitFor('the same fish on the same paths', inBoth, (count) => count > met.size / 2);
}

/** Small windows, for two of them are drawn in software. */
async function sitDown(account: string) {
  const visit = await openPage({
    viewport: { width: 720, height: 480 },
    // Init scripts run before the page's own, so the game opens its connections with the replaced
    // class.
    prepare: (page) => page.addInitScript(fragileSockets),
  });
  const player = await enterRoom(await logOn(visit, account), 311);
  await player.sees('Fishes/Fish');
  return player;
}

/** Until the first seat's gold, as this player sees it, has changed so many times. */
async function seesShots(player: Player, count: number, meanwhile?: () => Promise<unknown>) {
  // Holds the different texts seen, the one before the first shot included; hence three changes
  // need four entries. Two shots between two looks count as one, and a text that comes back is not
  // counted again.
  const seen = new Set<string>();
  const look = async () => {
    await meanwhile?.();
    return seen.add(await goldOf(player)).size;
  };
  await waitFor(`${count} shots`, look, (size) => size > count);
}

async function useTool(player: Player, tool: string) {
  // The drawer may still be open from the tool before, and then has no button to open it.
  if (await player.isShown('OpenDrawer')) await player.tap('OpenDrawer');
  await player.sees('CloseDrawer');
  await player.tap(tool);
}

test('a player fires in all four ways, catches, changes table, survives a cut and takes the gold home', async () => {
  const player = await sitDown('player3');
  const { mouse } = player.page;
  await player.sees('Here0');
  // One click may be lost, so a click goes before every look until the gold has changed.
  await seesShots(player, 1, () => mouse.click(360, 200));
  await player.tap('cannon0/Levels/LevelUp');
  await player.reads('200', 'cannon0');

  await mouse.move(400, 220);
  await mouse.down();
  await seesShots(player, 3);
  await mouse.up();

  await player.tap('Aim');
  let tries = 0;
  await waitFor('a fish under the lock', async () => {
    // Strews the clicks over the sea until one meets a fish. The first goes to 247, 183 and the
    // second to 344, 236; the remainders keep x within 150 to 569 and y within 130 to 349. The
    // counter goes up in the first argument, so both use the same number.
    await mouse.click(150 + ((++tries * 97) % 420), 130 + ((tries * 53) % 220));
    return player.isShown('AimFlag');
  });
  await player.shot('fishing-lock');

  await useTool(player, 'Handbook');
  await player.reads('x120', 'FishHelp');
  await player.tap('FishHelp/Panel/Close');
  await useTool(player, 'ChangeTable');
  await player.sees('Here0');
  expect(await player.isShown('AimClock')).toBe(false);

  await player.tap('AutoFire');
  // No number exceeds Infinity, so the first look only sets the mark. Shots make the gold fall,
  // therefore a rise from one look to the next means a catch.
  let before = Infinity;
  await waitFor('a catch', async () => {
    const [last, text] = [before, await goldOf(player)];
    // A lucky shot may have brought more than is written out.
    before = Number.parseFloat(text) * (text.endsWith('万') ? 1e4 : 1);
    return before > last;
  });
  // Closes the sockets once, while new ones may connect. The shots seen afterwards come without
  // another tap on AutoFire, so the automatic fire must have outlasted the cut.
  await player.page.evaluate(() => dispatchEvent(new Event('cut')));
  await player.reads('重新连接游戏成功', 'Alert');
  await player.sees('Fishes/Fish');
  await seesShots(player, 2);
  await player.tap('AutoFire');
  await waitFor(
    "the end of the player's bullets",
    () => gunnersIn(player),
    (chairs) => !chairs.includes(0),
  );

  // What the last bullets have hit is still on its way.
  let [gold, since] = ['', 0];
  // Every change starts the second anew. Leaving earlier would compare the lobby's purse with a
  // sum that was not yet final.
  await waitFor('the gold to stand still', async () => {
    const latest = await goldOf(player);
    if (latest !== gold) [gold, since] = [latest, performance.now()];
    return performance.now() - since > 1000;
  });
  await useTool(player, 'Leave');
  await player.isTold('确定要离开吗？', 'btn_ok');
  await player.reaches('LobbyScene');
  await player.reads(gold);
});

test("a second window joins the first one's sea and sees its shots, its card and a gift; a dead server leaves a way out", async () => {
  const first = await sitDown('player3');
  const second = await sitDown('player1');
  await seesSameSea(second, first);
  await second.reads('一壶龙井', 'Seat0');
  await first.tap('AutoFire');
  await seesShots(second, 3);
  // Gold alone could change without anything being drawn, so a bullet from chair 0 must also be in
  // flight in the second window.
  await waitFor(
    "a bullet of the first one's cannon",
    () => gunnersIn(second),
    (chairs) => chairs.includes(0),
  );
  await Promise.all([first.shot('fishing-first'), second.shot('fishing-second')]);
  await second.tap('Seat0/Head');
  await second.reads('一壶龙井', 'PlayerInfoLayer');
  await second.shot('fishing-card');
  await second.tapAll('TabProps', 'ButtonSend');
  await first.sees('GameAnimationLayer/Flight');
  await second.tap('FriendInfoLayer/ImageInfoBack/Header/Return');
  await first.page.close();

  await restartServer(async () => {
    await second.isTold('与服务器断开连接');
    await useTool(second, 'Leave');
    await second.reaches('LobbyScene');
  });
});

test('back from half a minute in another tab, a window shows the same fish as its neighbour', async () => {
  const [first, second] = [await sitDown('player3'), await sitDown('player1')];
  await seesSameSea(second, first);
  await second.tap('AutoFire');
  await second.hide(true);
  await setTimeout(30_000);
  const seas = async () =>
    (await Promise.all([fishOf(first), fishOf(second)])).map((fish) => new Set(fish.map(({ who }) => who)));
  // Taken while the second window is hidden: the neighbour's fish now, and those the hidden window
  // still holds. Neither set is renewed later.
  const [sea, old] = await seas();
  await second.hide(false);
  // The old fish swim off by themselves in time, but those that came meanwhile are not announced again.
  await waitFor('the same sea but for two fish', async () => {
    const [here, there] = await seas();
    // The fish that only one window has. With a, b, c here and b, c, d there, these are a and d,
    // which is just allowed.
    const odd = [...here, ...there].filter((who) => here.has(who) !== there.has(who));
    // At least one fish must have come while the window was hidden and be in it now; otherwise two
    // nearly empty seas would pass.
    return odd.length <= 2 && [...sea].some((who) => !old.has(who) && there.has(who));
  });
  // Chair 1 is the second player's, whose fire must go on after the return without another tap.
  await waitFor(
    'automatic fire',
    () => gunnersIn(first),
    (chairs) => chairs.includes(1),
  );
});
