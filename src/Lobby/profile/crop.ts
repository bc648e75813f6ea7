/** The geometry of cutting a square face out of a picture. */
import { clamp, type Point, type Size } from '../../engine/index.ts';

/** The picture as large as the screen lets it be, and the side of its largest square. */
export function fitPicture(picture: Size, screen: Size) {
  const editScale = Math.min(screen.width / picture.width, screen.height / picture.height);
  const [width, height] = [picture.width, picture.height].map((side) => Math.max(1, Math.floor(side * editScale)));
  return { width, height, side: Math.min(width, height) };
}

type Fit = ReturnType<typeof fitPicture>;

/** The nearest place for the picture's middle at which it still fills the square. */
export function withinReach({ x, y }: Point, { width, height, side }: Fit): Point {
  const [across, up] = [(width - side) / 2, (height - side) / 2];
  return { x: clamp(x, -across, across), y: clamp(y, -up, up) };
}
