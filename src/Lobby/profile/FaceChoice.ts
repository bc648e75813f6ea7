/** Gets a picture from the camera, the album or the browser's file chooser, and brings it to the crop view. */
import { AndroidHelper } from '../../android/AndroidHelper.ts';
import { addObservers, type Observers, removeObservers } from '../../base/events/observers.ts';
import { RELOAD_NEVER } from '../../base/frame/background.ts';
import { facePath } from '../../base/pictures/faceFiles.ts';
import { MSG_ON_SELECT_CAMERA, MSG_ON_SELECT_GALLERY } from '../../base/vocabulary/index.ts';
import { Component, clearPictureCache, loadFrame } from '../../engine/index.ts';
import { IosHelper } from '../../ios/IosHelper.ts';
import { fileAddress, isAndroid, isH5, platform } from '../../platform/index.ts';
import type { FaceTypeLayer } from './FaceTypeLayer.ts';
import type { ProfileHost } from './host.ts';
import type { ImageEditLayer } from './ImageEditLayer.ts';

/**
 * Brings the ways to a picture together in `crop`. In a browser `begin` opens the file chooser
 * directly; elsewhere it shows the source panel, whose messages come back to the two handlers
 * here, and the native side then answers through `on_gallery_callback`. The observers and the
 * chooser's input last no longer than the component is enabled.
 */
const IOS_OPTIONS = { needClip: 2, clipX: 0, clipY: 0, name: 'abcd' };

export class FaceChoice extends Component {
  lobby!: ProfileHost;
  declare m_pFaceTypeLayer: FaceTypeLayer;
  declare m_pImageEditLayer: ImageEditLayer;
  private visitInput: { remove(): void } | undefined;

  private readonly observers: Observers = {
    [MSG_ON_SELECT_CAMERA]: this.OnUseCamera,
    [MSG_ON_SELECT_GALLERY]: this.OnUseGallery,
  };

  override onEnable() {
    addObservers(this, this.observers);
  }

  override onDisable() {
    removeObservers(this, this.observers);
    this.visitInput?.remove();
  }

  begin() {
    if (!isH5()) return this.m_pFaceTypeLayer.ShowLayer(true);
    // A chooser from an earlier call is removed first, so at most one input exists.
    this.visitInput?.remove();
    // Set before the player goes off to choose, because that can put the game in the background;
    // the crop view's buttons set the flag back.
    this.lobby.reloadFlag = RELOAD_NEVER;
    this.visitInput = platform.choosePicture((address) => this.crop(address));
  }

  OnUseCamera() {
    this.lobby.reloadFlag = RELOAD_NEVER;
    if (isAndroid()) AndroidHelper.openCamera({ ptr: this, fun: this.on_gallery_callback });
    else IosHelper.callOcOpenCamera({ ptr: this, fun: this.on_gallery_callback }, IOS_OPTIONS);
  }

  OnUseGallery() {
    this.lobby.reloadFlag = RELOAD_NEVER;
    if (isAndroid()) AndroidHelper.openGallery({ ptr: this, fun: this.on_gallery_callback });
    else IosHelper.callOcOpenGallery({ ptr: this, fun: this.on_gallery_callback }, IOS_OPTIONS);
  }

  /** From camera and album alike. Android tells how it ended, iOS where the picture lies. */
  on_gallery_callback(_page: unknown, result: string) {
    // On Android the result is just a status and the picture lies in temp.jpg; on iOS the result
    // is itself the path. "cancel" ends it on both.
    const path = isAndroid() ? facePath('temp.jpg') : result;
    const address = result !== 'cancel' && fileAddress(platform.files, path);
    if (address) void this.crop(address);
  }

  /** A file that is no picture opens nothing. */
  private async crop(address: string) {
    const texture = await loadFrame(address).catch(() => undefined);
    // Loading takes time, and this component may have been destroyed or hidden meanwhile. The crop
    // view has not taken the picture over yet, so it is dropped from the cache here.
    if (!texture || this.destroyed || !this.node.active) return clearPictureCache(address);
    this.m_pImageEditLayer.node.active = true;
    this.m_pImageEditLayer.LoadImage(texture, address);
  }
}
