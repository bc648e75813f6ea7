/** The script's side of the iOS host. Only the latest photo request is answered. */
import { type Answer, callOn } from '../base/host/hostAnswer.ts';
import { visibleSize } from '../engine/app.ts';
import { type IosEvents, platform } from '../platform/index.ts';
import { screenshot } from '../platform/screenshot.ts';

/**
 * `never` as the target's type lets a caller pass a function that expects any type of owner.
 */
type PhotoAnswer = Answer<[target: never, path: string, extra: string]>;

export const IosHelper = {
  s_pfPhotoCallbackOc: null as PhotoAnswer,

  // Gallery and camera share one slot. The record is stored before the host is asked, so that even
  // an immediate answer finds it. Without an iOS host the record is kept and nothing opens.
  callOcOpenGallery(record: PhotoAnswer, options: object) {
    IosHelper.s_pfPhotoCallbackOc = record;
    platform.ios?.pickImage(JSON.stringify(options));
  },

  callOcOpenCamera(record: PhotoAnswer, options: object) {
    IosHelper.s_pfPhotoCallbackOc = record;
    platform.ios?.takePhoto(JSON.stringify(options));
  },

  /** Puts a picture of the whole screen into the photo album. */
  OcCapture() {
    const { files, ios } = platform;
    const path = `${files.writablePath}zhanji.jpg`;
    // The path is the same for every capture, so the last picture goes first. If the write fails,
    // the method returns before the album is touched.
    files.remove(path);
    if (!files.write(path, screenshot())) return console.debug('截屏失败！');
    console.debug('截屏成功，fullPath,width,height = ', path, visibleSize.width, visibleSize.height);
    ios?.saveTextureToLocal(path);
  },

  ocCopyStringToClipboard(text: string) {
    platform.ios?.copyStringToClipboard(text);
  },

  openURL(address: string) {
    platform.ios?.openURL(address);
  },
};

export const OcNativeCallBack: IosEvents = {
  onPickImageResult(path, extra) {
    const record = IosHelper.s_pfPhotoCallbackOc;
    // The owner is passed twice: once for the call itself and once as the callback's first
    // argument, as `PhotoAnswer` lays down.
    callOn(record?.ptr, record?.fun, record?.ptr, path, extra);
  },
};

globalThis.OcNativeCallBack = OcNativeCallBack;
