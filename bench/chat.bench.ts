/** A lively table in Chromium: opening its panels, fifty flights, a thousand lines, and packing the longest voice message. */
import { loadavg } from 'node:os';
import { enterRoom } from '../test/browser/enterRoom.ts';
import { logOn } from '../test/browser/logOn.ts';
import { Player } from '../test/browser/player.ts';
import { inBrowser } from './browser.ts';
import type {} from './chat/page.ts';
import { type Figure, median } from './figure.ts';
import { gaugeFrames, takeFrames } from './gauge.ts';

const back = (panel: string) => `${panel}/ImageInfoBack/Header/Return`;

/** The taps that open each, and the one that closes it. */
const PANELS: Record<string, [open: string[], close: string]> = {
  chat: [['ChatBtn'], back('ChatLayer2')],
  watchers: [['LookBtn'], back('LookOnLayer')],
  blessing: [['GameBlessLayer/Move'], 'Bg/Panel/Close'],
  rules: [['ToolbarLayer/Toggle', 'Menu/Entries/robot'], back('GameRuleLayer')],
  card: [['Player_1/Chair/Head/Portrait'], back('FriendInfoLayer')],
};

async function openings(player: Player): Promise<Figure> {
  const longest: [panel: string, ms: number][] = [];
  for (const [panel, [open, close]] of Object.entries(PANELS)) {
    await takeFrames(player.page);
    await player.tapAll(...open);
    await player.spot(close);
    longest.push([panel, Math.max(...(await takeFrames(player.page)).map(([, ms]) => ms))]);
    await player.tap(close);
  }
  return {
    name: 'longest frame while a panel opens',
    value: Math.max(...longest.map(([, ms]) => ms)),
    unit: 'ms',
    limit: 17,
    detail: longest.map(([panel, ms]) => `${panel} ${ms.toFixed(0)}`).join(', '),
  };
}

async function flights({ page }: Player): Promise<Figure[]> {
  // The first round fetches pictures and sounds.
  for (const milliseconds of [5000, 2800]) {
    await takeFrames(page);
    await page.evaluate(() => chatBench.throwFifty());
    await page.waitForTimeout(milliseconds);
  }
  const frames = await takeFrames(page);
  const script = frames.reduce((sum, [, ms]) => sum + ms, 0) / frames.length;
  const gap = median(frames.slice(1).map(([moment], i) => moment - frames[i][0]));
  return [
    { name: 'script time a frame with 50 flights', value: script, unit: 'ms', limit: 4 },
    {
      name: 'from frame to frame with them',
      value: gap,
      unit: 'ms',
      limit: 17,
      detail: `at a load of ${loadavg()[0].toFixed(0)}`,
    },
  ];
}

async function lines(player: Player): Promise<Figure> {
  const devtools = await player.page.context().newCDPSession(player.page);
  const heldAfter = async (count: number) => {
    await player.page.evaluate((count) => chatBench.say(count), count);
    await takeFrames(player.page);
    await devtools.send('HeapProfiler.collectGarbage');
    return (await devtools.send('Runtime.getHeapUsage')).usedSize;
  };
  await player.tap('ChatBtn');
  await player.tap('CheckBoxChat');
  // PixiJS fills its own caches of texts first.
  const before = await heldAfter(4000);
  return {
    name: 'memory grown by a thousand lines',
    value: ((await heldAfter(1000)) - before) / 1000,
    unit: 'kB',
    limit: 100,
  };
}

export const measure = () =>
  inBrowser(
    'bench/chat/page.html',
    async (browser, address) => {
      const page = await browser.newPage({ viewport: { width: 1138, height: 640 } });
      page.on('pageerror', console.error);
      await page.addInitScript(gaugeFrames);
      await page.goto(address);
      const player = await enterRoom(await logOn(new Player(page, [])));
      await player.tap('FreeButtons/ReadyBtn');
      await player.sees('selfHand/card16');
      const opening = await openings(player);
      const packing = await page.evaluate(() => chatBench.packTwentySeconds());
      return [
        opening,
        { name: 'packing a message of 20 s', value: packing, unit: 'ms', limit: 50 },
        ...(await flights(player)),
        await lines(player),
      ];
    },
    'test',
  );
