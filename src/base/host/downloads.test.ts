/*
 * Starts downloads through class_tools and checks that each caller hears its own events, though
 * the host reports them all through one shared callback. Progress and success are matched by path,
 * and what names no path is assigned by rule.
 */
import { expect, test, vi } from 'vitest';
import { useDevice } from '../../../test/fixtures/simulatedHost.ts';
import { PATIENCE_MS } from '../../../test/patience.ts';
import { JavaNativeCallBack } from '../../android/AndroidHelper.ts';
import { simulate } from '../../platform/simulated/index.ts';
import { class_tools } from './class_tools.ts';

test('downloads that run at once each hear their own progress and end, also a failure, which names no path', async () => {
  const { device, pages } = await useDevice();
  await simulate('android', device);
  pages.set('/app', 'a package').set('/face', 'a face');
  const heard: Record<string, unknown[]> = { app: [], lost: [], face: [] };
  for (const [name, events] of Object.entries(heard)) {
    const onProgress = (_: number, path: string) => events.includes(path) || events.push(path);
    // The list is both the target, which must not be null for a callback to run, and the record of
    // what was heard.
    class_tools.download_file(`/${name}`, `got/${name}`, events, onProgress, events, (code) => events.push(code));
  }
  const path = (name: string) => `${device.files.writablePath}got/${name}`;
  // The failure is held back until the other two have ended, so once it is heard their records are
  // complete.
  await vi.waitFor(() => expect(heard.lost.at(-1)).toBe(1), PATIENCE_MS);
  expect([heard.app, heard.face]).toEqual([
    [path('app'), 0],
    [path('face'), 0],
  ]);
});

test('progress that names no file is that of the latest download', async () => {
  const { device } = await useDevice();
  await simulate('android', device);
  const heard = vi.fn();
  class_tools.download_file('/app', 'got/app', {}, heard, null, null);
  JavaNativeCallBack.nativeDownloadProcessCallBack('下载中', '50');
  expect(heard).toHaveBeenCalledWith(50, '下载中');
});
