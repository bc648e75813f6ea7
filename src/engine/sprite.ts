/** Views that show a picture or a plain colour. */
import { Container, Graphics, NineSliceSprite, Sprite as PixiSprite, Rectangle, Texture } from 'pixi.js';
import { type Frame, frameOf, loadFrame } from './assets.ts';
import { type Picture, View } from './drawn.ts';
import { clamp } from './numbers.ts';
import { PageSource } from './pages.ts';
import { guarded, report } from './world.ts';

/** A frame, or the resource path or address of one. */
export type PictureSource = Frame | string;

interface SpritePicture extends Picture {
  readonly image: PixiSprite | NineSliceSprite;
  /** The part of the image that a fill lets through. */
  readonly cut: Graphics | undefined;
  /** What a blind shows of its frame. */
  top?: Texture;
  color: string | undefined;
}

const RETRY_SECONDS = 2;

const degrees = (share: number) => Math.ceil(share * 360);

/**
 * Shows a frame at the size of its node. A frame with borders is stretched as a nine-slice.
 * One without pixels is blank until they have come; they are fetched when it is first painted.
 */
export class Sprite extends View {
  /** How far the picture reaches beyond the node on every side: room for a shadow that takes no touch and no space. */
  bleed = 0;
  /** Makes `fill` count: a bar grows from the left, a sector clockwise from the top, a blind downwards. */
  fillMode: 'bar' | 'sector' | 'blind' | undefined;
  #frame: Frame | null = null;
  #fill = 1;
  #requests = 0;
  #awaited: PageSource | undefined;

  /**
   * `null` shows nothing. Setting a frame, or none, cancels a waiting request.
   * A node without a size takes that of its first frame.
   */
  get frame() {
    return this.#frame;
  }
  set frame(frame) {
    if (this.destroyed) return;
    this.#requests += 1;
    if (frame === this.#frame) return;
    this.#frame = frame;
    if (frame) this.node.suggestSize(frame.width - 2 * this.bleed, frame.height - 2 * this.bleed);
    this.repaint();
  }

  /** From 0 to 1. */
  get fill() {
    return this.#fill;
  }
  set fill(share) {
    if (this.destroyed || clamp(share) === this.#fill) return;
    const before = this.#fill;
    this.#fill = clamp(share);
    // Cutting a sector anew is dear, and a slow ring moves by less than a pixel at most of its ticks.
    if (this.fillMode !== 'sector' || degrees(before) !== degrees(this.#fill)) this.repaint();
  }

  /**
   * Shows a picture: a resource or a cached one in this very call, any other when it has come, keeping the old one until then.
   * The latest request wins, and only its `done` is called. A failure keeps the old picture and goes to `done`,
   * or is reported where there is none. A picture by address is held at `longestSide` pixels at most.
   */
  load(source: PictureSource, done?: (error?: unknown) => void, longestSide?: number) {
    const ready = typeof source === 'string' ? frameOf(source) : source;
    if (this.destroyed) return;
    if (ready) {
      this.frame = ready;
      return guarded(done);
    }
    const request = ++this.#requests;
    const wanted = () => request === this.#requests && !this.destroyed;
    loadFrame(source as string, longestSide).then(
      (frame) => wanted() && this.load(frame, done),
      (error) => wanted() && (done ? guarded(done, undefined, error) : report(error)),
    );
  }

  paint(last: SpritePicture | undefined) {
    const { node, bleed } = this;
    const frame = this.#frame;
    if (!frame || (this.fillMode && !this.#fill)) return undefined;
    if (frame.source instanceof PageSource) {
      frame.source.isPainted = true;
      if (!frame.source.resource) return void this.#await(frame.source);
    }
    const borders = frame.defaultBorders;
    // A sliced bar is drawn shorter instead of being cut, so that it keeps its round end.
    const shortened = this.fillMode === 'bar' && !!borders;
    const isBlind = this.fillMode === 'blind';
    const cut = !!this.fillMode && !shortened && !isBlind;
    const fits = last && last.image instanceof NineSliceSprite === !!borders && !!last.cut === cut;
    const picture = fits ? last : makePicture(frame, cut);
    const { image } = picture;
    const width = node.width * (shortened ? this.#fill : 1) + 2 * bleed;
    const height = node.height + 2 * bleed;
    image.texture = isBlind ? topOf(frame, this.#fill, picture) : frame;
    // PixiJS parses a colour's text each time that it is set, which a sprite would pay with every frame of a clip.
    if (picture.color !== node.color) image.tint = picture.color = node.color;
    if (borders && image instanceof NineSliceSprite) {
      const { left: leftWidth, right: rightWidth, top: topHeight, bottom: bottomHeight } = borders;
      Object.assign(image, { leftWidth, rightWidth, topHeight, bottomHeight, width, height });
    } else {
      picture.stretchX = width / frame.width;
      picture.stretchY = height / frame.height;
    }
    picture.object.pivot.set(
      (node.anchorX * node.width + bleed) / (picture.stretchX || 1),
      ((1 - node.anchorY) * node.height + bleed) / (picture.stretchY || 1),
    );
    if (picture.cut) this.#outline(picture.cut.clear(), image.width, image.height).fill();
    return picture;
  }

  #await(page: PageSource) {
    if (page === this.#awaited) return;
    this.#awaited = page;
    const again = () => {
      if (page === this.#awaited) this.#awaited = undefined;
      this.repaint();
    };
    page.load().then(again, () => this.scheduleOnce(again, RETRY_SECONDS));
  }

  #outline(cut: Graphics, width: number, height: number) {
    if (this.fillMode === 'bar') return cut.rect(0, 0, width * this.#fill, height);
    const corners = [width / 2, height / 2];
    for (let i = 0; i <= 8; i++) {
      const angle = (i / 8) * this.#fill * 2 * Math.PI;
      corners.push(width * (0.5 + Math.sin(angle)), height * (0.5 - Math.cos(angle)));
    }
    return cut.poly(corners);
  }
}

function makePicture(texture: Frame, withCut: boolean): SpritePicture {
  const image = texture.defaultBorders ? new NineSliceSprite({ texture }) : new PixiSprite(texture);
  const cut = withCut ? new Graphics() : undefined;
  const object = cut ? new Container({ children: [image, cut] }) : image;
  if (cut) image.mask = cut;
  return { object, image, cut, color: undefined, stretchX: 1, stretchY: 1 };
}

/** A smaller window on the same page. A mask would break the batch, and cost three more draw calls. */
function topOf(frame: Frame, share: number, picture: SpritePicture) {
  if (!picture.top) {
    const made = new Texture({ orig: new Rectangle(), trim: new Rectangle(), frame: new Rectangle(), dynamic: true });
    picture.image.once('destroyed', () => made.destroy());
    picture.top = made;
  }
  const { top } = picture;
  const { source, orig, trim = orig } = frame;
  if (top.source !== source) top.source = source;
  top.orig.copyFrom(orig);
  top.trim.copyFrom(trim);
  top.frame.copyFrom(frame.frame);
  top.frame.height = top.trim.height = clamp(share * orig.height - trim.y, 0, trim.height);
  top.update();
  return top;
}

/** Fills its node with the node's colour: shades, rules, dots. */
export class Solid extends View {
  radius = 0;

  paint(last: (Picture & { object: Graphics }) | undefined) {
    const picture = last ?? { object: new Graphics(), stretchX: 1, stretchY: 1 };
    const { x, y, width, height } = this.node.rect;
    picture.object
      .clear()
      .roundRect(x, -y - height, width, height, this.radius)
      .fill(this.node.color);
    return picture;
  }
}
