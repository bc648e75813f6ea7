/** The one place that knows where the client runs. */
import { setPageOpener } from '../engine/webView.ts';
import type { Platform } from './types.ts';
import { WebPlatform } from './web.ts';

export type { AndroidEvents, AndroidMethods } from './android.ts';
export { followBack } from './back.ts';
export { base64ToBytes, bytesToBase64, bytesToLatin1, joinBytes, latin1ToBytes } from './bytes.ts';
export { fileAddress, staysInside } from './files.ts';
export type { IosEvents, IosMethods } from './ios.ts';
export { CAPTURE_RATE } from './microphone.ts';
export type * from './miniGame.ts';
export { serverPath } from './socket.ts';
export type * from './types.ts';
export type { Manifest, UpdateEvent, Updater, UpdaterOptions } from './updater.ts';
export { keepScreenLit } from './wakeLock.ts';
export { WebPlatform };

/** The driver in force. Read it at every use: the start-up and tests replace it. */
export let platform: Platform = new WebPlatform();

export function usePlatform(driver: Platform): void {
  platform = driver;
  setPageOpener(driver.openPage);
}

export const isAndroid = () => platform.kind === 'android';
export const isIOS = () => platform.kind === 'ios';
export const isH5 = () => platform.kind === 'web';
export const isWeChatGame = () => platform.kind === 'minigame';
