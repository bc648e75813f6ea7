/** Puts pictures on sprites and buttons: the application's own, local files, and those at an address. */
import type { Button, Sprite } from '../../engine/index.ts';
import { webAddress } from '../../engine/webAddress.ts';
import { fileAddress, isAndroid, platform } from '../../platform/index.ts';

/** The full form of an address from a server or a peer; none unless it is http(s) or relative to the page. */
export const loadableAddress = (address: string) => (address ? webAddress(address, platform.pageAddress) : null);

export const withHttps = (address: string) => address.replace(/^http:\/\//, 'https://');

/** A picture from outside is a file on Android and an address elsewhere. None when it cannot be loaded. */
export const outsideSource = (path: string) =>
  isAndroid() ? fileAddress(platform.files, path) : loadableAddress(path);

/** Leaves the sprite as it is now, whatever picture is still on its way to it. */
export function keepPicture(sprite: Sprite) {
  const { frame } = sprite;
  sprite.frame = frame;
}

/** Of several requests to one sprite the latest wins, even one without a source. A failure keeps the old picture. */
export function showPicture(
  sprite: Sprite,
  source: string | null,
  done?: (loaded: boolean) => void,
  longestSide?: number,
) {
  if (!source) return keepPicture(sprite);
  const end = (error: unknown) => {
    if (error) console.log(String(error));
    done?.(!error);
  };
  sprite.load(source, end, longestSide);
}

/** Any player can upload a face, and a table shows many. */
export const showFace = (sprite: Sprite, source: string | null, done?: (loaded: boolean) => void) =>
  showPicture(sprite, source, done, 1024);

const sourceOf = (fromResources: boolean, path: string) => (fromResources ? path : outsideSource(path));

/** A button takes its further pictures up to the first that is left empty. */
export function loadTexture(
  target: Sprite | Button,
  fromResources: boolean,
  path: string,
  pressed = '',
  hover = '',
  disabled = '',
) {
  if (!('pictures' in target)) return loadTexture2(target, fromResources, path);
  for (const [state, picture] of Object.entries({ normal: path, pressed, hover, disabled })) {
    if (!picture) break;
    const source = sourceOf(fromResources, picture);
    if (source) target.setPictures({ [state]: source });
  }
}

export function loadTexture2(sprite: Sprite, fromResources: boolean, path: string, show = showPicture) {
  if (!path) return;
  show(sprite, sourceOf(fromResources, path), (loaded) => {
    if (!loaded && fromResources) sprite.frame = null;
  });
}

/** For faces. */
export const loadCharmTexture = (sprite: Sprite, fromResources: boolean, path: string) =>
  loadTexture2(sprite, fromResources, path, showFace);
