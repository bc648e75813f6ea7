/** A simulated iOS host. */
import { now } from '../../engine/component.ts';
import type { IosEvents } from '../ios.ts';
import { sampleVoice } from './media.ts';
import { SimulatedHost } from './nativeHost.ts';

/**
 * The inherited call method finds each entry by class and method name in the table below. The two
 * photo methods are asynchronous, so call gives undefined for them, and their answer reaches the
 * script only through tell. Recording is one start time: starting sets it, stopping turns it into
 * a file, cancelling drops it.
 */
export class SimulatedIos extends SimulatedHost<IosEvents> {
  readonly system = 'ios';
  private recordingBegan: number | null = null;

  protected readonly classes = {
    AppController: {
      'pickImage:': (options: string) => this.photo('pickImage', 'album', options),
      'takePhoto:': (options: string) => this.photo('takePhoto', 'camera', options),
    },
    class_tools: {
      'saveTextureToLocal:': (path: string) => {
        const picture = this.files.read(path);
        if (!picture || this.device.fails('saveTextureToLocal')) return;
        this.device.album.push(picture);
        this.device.screen.toast('已保存到相册');
      },
      'copyStringToClipboard:': (text: string) => this.device.copy('copyStringToClipboard', text),
      'openURL:': (address: string) => {
        if (!this.device.fails('openURL')) void this.device.browse(address);
      },
      get_udid: () => (this.device.fails('get_udid') ? '' : this.device.id),
      startRecord: () => {
        // A start that fails also forgets an earlier start, so the next stop removes the file
        // instead of writing one.
        this.recordingBegan = this.device.fails('startRecord') ? null : now();
      },
      stopRecord: () => this.saveRecording(),
      cancelRecord: () => {
        this.recordingBegan = null;
      },
    },
  };

  protected get script() {
    return globalThis.OcNativeCallBack;
  }

  /** A picker that the user closes gives no answer. */
  private async photo(method: string, from: 'album' | 'camera', options: string) {
    const photo = await this.device.photo(method, from);
    // Without a name in the options the file is photo.jpg, so a second unnamed pick replaces the
    // first.
    const path = `${this.files.writablePath}${JSON.parse(options).name ?? 'photo'}.jpg`;
    if (photo && this.files.write(path, photo)) this.tell((script) => script.onPickImageResult(path, ''));
  }

  private saveRecording() {
    const path = `${this.files.writablePath}voice/recording.wav`;
    const began = this.recordingBegan;
    this.recordingBegan = null;
    // The path is returned either way, and a missing file is the sign of no recording. A very
    // short one still gets 100 ms of sound, which is 800 samples in 1644 bytes.
    if (began === null || this.device.fails('stopRecord')) this.files.remove(path);
    else this.files.write(path, sampleVoice(now() - began));
    return path;
  }
}
