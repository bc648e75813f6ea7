/** Starts the client's global state as a new process would, on a device that may have run it before. */
import { onTestFinished, vi } from 'vitest';
import { class_config, g_config } from '../src/base/class_config.ts';
import { g_the_global_data } from '../src/base/class_global_data.ts';
import { GlobalState } from '../src/base/global/state.ts';
import { NotificationCenter } from '../src/base/NotificationCenter.ts';
import { type PlatformKind, usePlatform, WebPlatform } from '../src/platform/index.ts';
import { Device, simulate } from '../src/platform/simulated/index.ts';

export async function startClient(kind: PlatformKind = 'web', device = new Device(), edition = 298) {
  if (kind === 'web') usePlatform(new WebPlatform(device));
  else await simulate(kind, device);
  Object.assign(g_the_global_data, new GlobalState());
  Object.assign(g_config, new class_config());
  g_config.init_parameter(edition);
  g_the_global_data.init();
  return device;
}

/** A mock that hears an event until the test ends. */
export function observe(event: string) {
  const heard = vi.fn();
  NotificationCenter.addObserver(event, heard, heard);
  onTestFinished(() => NotificationCenter.removeObserver(event, heard));
  return heard;
}
