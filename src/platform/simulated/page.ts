/** Turns a development page into a simulated phone with a person at its screen. */
import { setBackground } from '../../engine/app.ts';
import { pageStorage } from '../storage.ts';
import { SimulatedAndroid } from './android.ts';
import { Device, isSimulatedKind, simulate } from './index.ts';
import { PageFiles } from './pageFiles.ts';
import { paint } from './paint.ts';

const BATTERY_SECONDS = 2;

/**
 * The page's parameters: `platform` is android, ios or minigame; `device` names a further phone with its own accounts;
 * for a mini-game, `launch` is the query of a share card and `system=ios` makes the phone an iOS one.
 */
export async function simulateOnPage(parameters: URLSearchParams) {
  const kind = parameters.get('platform') ?? '';
  if (!isSimulatedKind(kind)) return;

  const name = `simulated/${kind}/${parameters.get('device') ?? ''}/`;
  const files = await PageFiles.open(name);
  const device = new Device({ pageAddress: location.href, storage: pageStorage(name), files });
  device.attended = true;
  device.onEnd = async (how) => {
    setBackground(true);
    await files.flushed();
    if (how === 'quit') sessionStorage.setItem(name, 'quit');
    location.reload();
  };
  paint(device.screen);
  // Only a reload ends all timers, sounds and sockets, so an application that has quit waits at its next start.
  if (sessionStorage.getItem(name)) await device.screen.ask('应用已退出', '', { 重新打开: true });
  sessionStorage.removeItem(name);

  const host = await simulate(kind, device, parameters.get('launch') ?? '');
  if (host instanceof SimulatedAndroid) setInterval(() => host.reportBattery(0.8), BATTERY_SECONDS * 1000);
  if ('openCard' in host && parameters.get('system') === 'ios') host.system = 'ios';
  Object.assign(globalThis, { simulated: { device, host } }); // for the console and for browser tests
}
