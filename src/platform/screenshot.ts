/** Pictures of the game's screen, for a host. */
import { pixelsPerUnit } from '../engine/app.ts';
import { captureScreen, type Rect, type Size, visibleSize } from '../engine/index.ts';
import type { ScreenBox } from '../engine/overlay.ts';
import { base64ToBytes } from './bytes.ts';

/** A JPEG of a rectangle of the world, all that is visible unless given; `scale` is pixels to a unit. */
export function screenshot(rect?: Rect, scale = 1): Uint8Array {
  const snapshot = captureScreen(rect, scale);
  const address = snapshot.encode('image/jpeg');
  snapshot.destroy();
  return base64ToBytes(address.slice(address.indexOf(',') + 1));
}

/** A JPEG of a box of the screen. Where `size` has another shape, it shows the box's middle. */
export function screenshotOfBox(box: ScreenBox, size: Size = box): Uint8Array {
  const unit = pixelsPerUnit();
  const scale = Math.max(size.width / box.width, size.height / box.height) * unit;
  const [width, height] = [size.width / scale, size.height / scale];
  const middle = { x: (box.left + box.width / 2) / unit, y: visibleSize.height - (box.top + box.height / 2) / unit };
  return screenshot({ x: middle.x - width / 2, y: middle.y - height / 2, width, height }, scale);
}
