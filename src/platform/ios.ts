/** The driver of the iOS build: the host's methods and the event that it sends back. */
import { NativePlatform } from './native.ts';

export interface IosMethods {
  pickImage(options: string): void;
  takePhoto(options: string): void;
  saveTextureToLocal(path: string): void;
  copyStringToClipboard(text: string): void;
  openURL(address: string): void;
  get_udid(): string;
  startRecord(): void;
  /** The full path of the recording. No file is there when it failed. */
  stopRecord(): string;
  cancelRecord(): void;
}

/** The functions of the global `OcNativeCallBack`, which the host calls by name. */
export interface IosEvents {
  onPickImageResult(path: string, extra: string): void;
}

declare global {
  var OcNativeCallBack: IosEvents | undefined;
}

export class IosPlatform extends NativePlatform {
  override readonly kind = 'ios';

  readonly ios = this.bind<IosMethods>({
    pickImage: ['AppController', 'pickImage:'],
    takePhoto: ['AppController', 'takePhoto:'],
    saveTextureToLocal: ['class_tools', 'saveTextureToLocal:'],
    copyStringToClipboard: ['class_tools', 'copyStringToClipboard:'],
    openURL: ['class_tools', 'openURL:'],
    get_udid: ['class_tools'],
    startRecord: ['class_tools'],
    stopRecord: ['class_tools'],
    cancelRecord: ['class_tools'],
  });
}
