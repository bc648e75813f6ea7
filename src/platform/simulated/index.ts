/** Starts the application on a simulated host. For development pages and tests: players never load this. */
import { AndroidPlatform } from '../android.ts';
import { usePlatform } from '../index.ts';
import { IosPlatform } from '../ios.ts';
import { MiniGamePlatform } from '../miniGame.ts';
import { SimulatedAndroid } from './android.ts';
import type { Device } from './device.ts';
import { SimulatedIos } from './ios.ts';
import { SimulatedMiniGame } from './miniGame.ts';

export { Device } from './device.ts';

const starters = {
  async android(device: Device) {
    const { HostDatabase, loadSqlite } = await import('./database.ts');
    const host = new SimulatedAndroid(device, new HostDatabase(await loadSqlite(), device.files));
    usePlatform(new AndroidPlatform(host, device.pageAddress));
    return host;
  },
  async ios(device: Device) {
    const host = new SimulatedIos(device);
    usePlatform(new IosPlatform(host, device.pageAddress));
    return host;
  },
  async minigame(device: Device, launchQuery?: string) {
    const host = new SimulatedMiniGame(device, launchQuery);
    usePlatform(new MiniGamePlatform(host, device.pageAddress));
    return host;
  },
};

export type SimulatedKind = keyof typeof starters;

export const isSimulatedKind = (kind: string): kind is SimulatedKind => Object.hasOwn(starters, kind);

/**
 * Puts the kind's driver in force and gives the host behind it. Starting again on the same device is a restart.
 * `launchQuery` is that of the share card by which a mini-game is opened.
 */
export function simulate<Kind extends SimulatedKind>(kind: Kind, device: Device, launchQuery?: string) {
  device.stopApplication();
  return starters[kind](device, launchQuery) as ReturnType<(typeof starters)[Kind]>;
}
