/*
 * Runs the iOS helper and the iOS platform calls against a simulated device: photos, screenshots,
 * recordings, opened addresses and the device id. Each test first gets its device from `usePhone`,
 * may plan how a coming call turns out, and then checks what reached the callbacks, the files or
 * the device's own records. Photo answers arrive later and have to be awaited, while the other
 * results are read straight after the call.
 */
import { setImmediate } from 'node:timers/promises';
import { expect, test, vi } from 'vitest';
import { answerTo, useDevice } from '../../test/fixtures/simulatedHost.ts';
import { pass, show } from '../../test/stage.ts';
import { solid } from '../engine/index.ts';
import { platform } from '../platform/index.ts';
import { simulate } from '../platform/simulated/index.ts';
import { IosHelper } from './IosHelper.ts';

/**
 * The device comes first because the iOS simulation is started on it.
 */
async function usePhone() {
  const { device } = await useDevice();
  await simulate('ios', device);
  return device;
}

test('a photo goes to the latest caller as a file, and a closed picker to nobody', async () => {
  const device = await usePhone();
  const options = { needClip: 2, clipX: 0, clipY: 0, name: 'abcd' };
  const early = { ptr: {}, fun: vi.fn() };
  device.plan('takePhoto', 'cancel');
  IosHelper.callOcOpenCamera(early, options);
  // Gives the cancelled picker time to answer. Without the wait, the next request would take its
  // place and the check on `early` would prove less.
  await setImmediate();
  // This request is not cancelled, but the gallery request that follows at once replaces its
  // record.
  IosHelper.callOcOpenCamera(early, options);
  const [target, path] = await answerTo((record) => IosHelper.callOcOpenGallery(record, options));
  expect([target, platform.files.exists(path as string)]).toEqual([IosHelper.s_pfPhotoCallbackOc?.ptr, true]);
  expect(early.fun).not.toHaveBeenCalled();
});

test('each screenshot replaces the file and joins the album; one that cannot be saved does not', async () => {
  const device = await usePhone();
  // Two colours, so that an old picture left in the file would make both album entries equal.
  for (const color of ['#FF0000', '#0000FF'] as const) {
    show(solid('back', { edge: 'all', color }));
    IosHelper.OcCapture();
  }
  expect(device.album[1]).not.toEqual(device.album[0]);
  expect(platform.files.read(`${platform.files.writablePath}zhanji.jpg`)).toBe(device.album[1]);
  // From here on every write fails, so the third capture must stop before the album.
  vi.spyOn(platform.files, 'write').mockReturnValue(false);
  IosHelper.OcCapture();
  expect(device.album).toHaveLength(2);
});

test('a recording is as long as it ran, and a cancelled one leaves no file', async () => {
  await usePhone();
  const stop = () => platform.files.read(platform.ios?.stopRecord() ?? '');
  platform.ios?.startRecord();
  pass(2);
  // A fixed 44 and 16,000 for each second: two seconds give 32,044.
  expect(stop()?.length).toBe(44 + 2 * 16_000);
  platform.ios?.startRecord();
  platform.ios?.cancelRecord();
  expect(stop()).toBeNull();
});

test('addresses open outside, and the device keeps its id over a restart', async () => {
  const device = await usePhone();
  const id = platform.ios?.get_udid();
  await simulate('ios', device);
  // The plan is used up by the first address, so only the second is recorded.
  device.plan('openURL', 'fail');
  for (const address of ['https://a/1', 'https://a/2']) IosHelper.openURL(address);
  expect([device.opened, platform.ios?.get_udid(), id?.length]).toEqual([['https://a/2'], id, 32]);
});
