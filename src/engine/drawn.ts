/**
 * Mirrors nodes into PixiJS, just before a frame is drawn and only where something has changed. A node that has never
 * been shown has no PixiJS object at all, and a childless one has only its picture.
 */
import { Container, Graphics } from 'pixi.js';
import { Component } from './component.ts';
import type { Node } from './node.ts';
import { Change, moves } from './place.ts';

/** What a view draws. Its pivot lies on the node's anchor, and `stretch` brings it to the node's size. */
export interface Picture {
  readonly object: Container;
  stretchX: number;
  stretchY: number;
}

/** A component that draws its node. A node has one at most. */
export abstract class View extends Component {
  /** The picture holds all that is below the node, too. */
  readonly drawsChildren: boolean = false;

  /** Brings the picture of the last call up to date, or makes another; `undefined` draws nothing. */
  abstract paint(last: Picture | undefined): Picture | undefined;

  override onAttach() {
    this.node.view = this;
    this.repaint();
  }

  override onDestroy() {
    if (this.node.view === this) this.node.view = undefined;
    this.repaint();
  }

  protected repaint() {
    this.node.drawn?.mark(Change.picture);
  }
}

/** What waits for its fade costs nothing yet: PixiJS would letter and upload it all the same. */
export const isInSight = (node: Node) => node.active && node.opacity > 0;

const changed: Drawn[] = [];
let erased = false;

export class Drawn {
  /** What the parent holds: the box, or else the picture. */
  outer: Container | undefined;
  #box: Container | undefined;
  #mask: Graphics | undefined;
  #picture: Picture | undefined;
  #painter: View | undefined;
  #changes: number = Change.all;
  /** Whether the parent has had its turn to take `outer`. */
  #held = false;

  private constructor(readonly node: Node) {}

  /** The counterpart of a node, made if need be. */
  static of(node: Node) {
    if (!node.drawn) {
      node.drawn = new Drawn(node);
      node.drawn.refresh();
    }
    return node.drawn;
  }

  mark(change: number) {
    if (!this.#changes) changed.push(this);
    this.#changes |= change;
  }

  /** Frees the PixiJS objects of the subtree; they are made anew if it is shown again. */
  erase() {
    erased = true;
    this.node.drawn = undefined;
    this.node.drawnAt = undefined;
    this.#changes = 0;
    for (const child of this.node.children) child.drawn?.erase();
    this.#picture?.object.destroy({ children: true, context: true });
    this.#dropMask();
    this.#box?.destroy();
  }

  /** The objects that show the node in its own space, whatever its place and its flag are. */
  unposed() {
    if (this.#box) rest(this.#box, 1, 1);
    if (this.#picture) rest(this.#picture.object, this.#picture.stretchX, this.#picture.stretchY);
    return this.outer ? [this.outer] : [];
  }

  refresh() {
    const changes = this.#changes;
    this.#changes = 0;
    if (changes & (Change.picture | Change.children)) this.#rebuild(changes);
    else if (changes) this.#pose();
  }

  #rebuild(changes: number) {
    const { node, outer } = this;
    const swapped = changes & Change.picture ? this.#paint() : false;
    if (node.children.length || node.clip !== false || node.isolated) this.#box ??= new Container();
    this.outer = this.#box ?? this.#picture?.object;
    node.drawnAt = this.outer?.position;
    if (this.#box) {
      this.#box.isRenderGroup = node.isolated;
      if (swapped || changes & Change.children) this.#gather(this.#box);
      if (changes & Change.picture) this.#clip(this.#box);
    }
    this.#pose();
    if (this.outer !== outer && this.#held) node.parent?.drawn?.mark(Change.children);
    this.#held = true;
  }

  /** Says whether the picture is another object now. */
  #paint() {
    const last = this.#picture;
    const { view } = this.node;
    this.#picture = view?.paint(view === this.#painter ? last : undefined);
    this.#painter = view;
    if (this.#picture === last) return false;
    last?.object.destroy({ children: true, context: true });
    return true;
  }

  #gather(box: Container) {
    let index = 0;
    const put = (object: Container | undefined) => {
      if (!object) return;
      if (box.children[index] !== object) {
        object.removeFromParent();
        box.addChildAt(object, index);
      }
      index += 1;
    };
    put(this.#picture?.object);
    if (this.node.view?.drawsChildren) return;
    for (const child of this.node.childrenInDrawOrder) if (child.drawn || isInSight(child)) put(Drawn.of(child).outer);
  }

  #clip(box: Container) {
    const { clip, rect } = this.node;
    if (clip === false) return this.#dropMask();
    this.#mask ??= box.addChild(new Graphics());
    const radius = clip === true ? 0 : clip;
    this.#mask
      .clear()
      .roundRect(rect.x, -rect.y - rect.height, rect.width, rect.height, radius)
      .fill();
    box.mask = this.#mask;
  }

  #dropMask() {
    if (!this.#box || !this.#mask) return;
    this.#box.mask = null;
    this.#mask.destroy();
    this.#mask = undefined;
  }

  #pose() {
    const { node, outer } = this;
    const picture = this.#picture;
    if (!outer) return;
    const alone = picture?.object === outer;
    outer.position.set(node.x, 0 - node.y);
    outer.scale.set(node.scaleX * (alone ? picture.stretchX : 1), node.scaleY * (alone ? picture.stretchY : 1));
    outer.angle = 0 - node.angle;
    outer.alpha = node.opacity / 255;
    outer.visible = isInSight(node);
    if (picture && !alone) rest(picture.object, picture.stretchX, picture.stretchY);
  }
}

function rest(object: Container, scaleX: number, scaleY: number) {
  object.position.set(0, 0);
  object.scale.set(scaleX, scaleY);
  object.angle = 0;
  object.alpha = 1;
  object.visible = true;
}

/** Carries all changes over, and says whether there were any. */
export function refreshDrawn() {
  const any = erased || moves.any || changed.length > 0;
  for (let i = 0; i < changed.length; i++) changed[i].refresh();
  changed.length = 0;
  erased = false;
  moves.any = false;
  return any;
}
