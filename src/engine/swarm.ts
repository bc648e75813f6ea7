/** The view for a crowd of sprites that all move at once. */
import { BatchableSprite, Container, type InstructionSet, Matrix, type Renderer } from 'pixi.js';
import type { Frame } from './assets.ts';
import { channels } from './color.ts';
import { isInSight, type Picture, View } from './drawn.ts';
import type { Node } from './node.ts';
import { Sprite } from './sprite.ts';

/**
 * Draws all below its node anew after each step, straight from the nodes, which so need no PixiJS objects.
 * Only plain sprites show there, and only with their sheets loaded: no text, nine-slice, fill, bleed or clipping.
 */
export class Swarm extends View {
  override readonly drawsChildren = true;

  override onEnable() {
    this.repaint();
  }

  override update() {
    this.repaint();
  }

  paint(last: Picture | undefined) {
    const picture = last ?? { object: new Quads(this.node), stretchX: 1, stretchY: 1 };
    picture.object.renderGroup.structureDidChange = true;
    return picture;
  }
}

/** A render group, so that filling it anew leaves the rest of the scene alone. */
class Quads extends Container {
  readonly #node: Node;
  readonly #origin = new Quad();
  /** Dealt out in the order of drawing: none belongs to a node for longer than a frame. */
  readonly #quads: Quad[] = [];
  #used = 0;

  constructor(node: Node) {
    super({ isRenderGroup: true });
    this.#node = node;
  }

  override collectRenderablesSimple(instructions: InstructionSet, renderer: Renderer) {
    this.#used = 0;
    this.#collect(this.#node, this.#origin, instructions, renderer);
  }

  #collect(parent: Node, above: Quad, instructions: InstructionSet, renderer: Renderer) {
    const children = parent.childrenInDrawOrder;
    for (let i = 0; i < children.length; i++) {
      const node = children[i];
      if (!isInSight(node)) continue;
      this.#quads[this.#used] ??= new Quad();
      const quad = this.#quads[this.#used++];
      quad.pose(node, above);
      const frame = node.view instanceof Sprite ? node.view.frame : null;
      if (frame?.source.resource) renderer.renderPipes.batch.addToBatch(quad.wear(frame, node), instructions);
      if (node.children.length) this.#collect(node, quad, instructions, renderer);
    }
  }
}

/** What PixiJS's batches take of a sprite. Here y grows downwards. */
class Quad extends BatchableSprite {
  override transform = new Matrix();
  override bounds = { minX: 0, minY: 0, maxX: 0, maxY: 0 };
  #alpha = 1;
  #tint = '';
  #bgr = 0;

  override get blendMode() {
    return 'normal' as const;
  }
  override get color() {
    return this.#bgr + ((this.#alpha * 255) << 24);
  }

  pose({ x, y, scaleX, scaleY, angle, opacity }: Node, above: Quad) {
    const { transform } = this;
    const cos = Math.cos((angle * Math.PI) / 180);
    const sin = Math.sin((angle * Math.PI) / 180);
    transform
      .set(cos * scaleX, -sin * scaleX, sin * scaleY, cos * scaleY, x, -y)
      .appendFrom(transform, above.transform);
    this.#alpha = above.#alpha * (opacity / 255);
  }

  wear(frame: Frame, { width, height, anchorX, anchorY, color }: Node) {
    const { bounds } = this;
    const { orig, trim = orig } = frame;
    const stretchX = width / orig.width;
    const stretchY = height / orig.height;
    bounds.minX = trim.x * stretchX - anchorX * width;
    bounds.minY = trim.y * stretchY - (1 - anchorY) * height;
    bounds.maxX = bounds.minX + trim.width * stretchX;
    bounds.maxY = bounds.minY + trim.height * stretchY;
    if (color !== this.#tint) this.#dye(color);
    this.texture = frame;
    return this;
  }

  #dye(tint: string) {
    const [red, green, blue] = channels(tint);
    this.#bgr = (blue << 16) | (green << 8) | red;
    this.#tint = tint;
  }
}
