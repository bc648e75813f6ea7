/** Lets the player hold a node and drag it anywhere on the screen, and remembers where it was left. */
import { get_config_value, set_config_value } from '../../base/global/store.ts';
import { asNumber, parseObject } from '../../base/text/json.ts';
import {
  Component,
  clamp,
  type Node,
  type NodeProps,
  type NodeTouch,
  onApp,
  type Point,
  visibleSize,
  wayOf,
} from '../../engine/index.ts';
import { note, palette, pill } from '../kit/index.ts';

/** In milliseconds. */
const longPressThreshold = 200;
const nMoveNodeScale = 1.1;
/** How far a finger that has held it goes before it follows: a slow tap is none the less a tap. */
const slack = 12;

/** Its node's parent stands in the middle of the screen. A child "changan" shows until a place has been stored. */
export class Movable extends Component {
  /** Of the stored place. */
  key = '';
  private isDragged = false;
  private pressedAt: Point = { x: 0, y: 0 };
  private hint: Node | undefined;

  /** Whether the latest touch has moved it, and so was no tap. */
  get wasMoved() {
    return this.node.x !== this.pressedAt.x || this.node.y !== this.pressedAt.y;
  }

  override onAttach() {
    const { node } = this;
    this.hint = node.child('changan');
    node.on('touchstart', this.press, this);
    node.on('touchmove', this.follow, this);
    node.on('touchend', this.store, this);
    node.on('touchcancel', this.drop, this);
  }

  override onLoad() {
    onApp('resize', this.restore, this);
  }

  override onEnable() {
    this.restore();
  }

  /** Without a readable stored place it stays where it is. */
  restore() {
    const stored = get_config_value(this.key);
    if (this.hint) this.hint.active = !stored;
    const place = parseObject(stored);
    const [x, y] = [asNumber(place?.x), asNumber(place?.y)];
    if (x !== undefined && y !== undefined && !this.isDragged) this.moveTo({ x, y });
  }

  private moveTo({ x, y }: Point) {
    const { node } = this;
    const [reachX, reachY] = [(visibleSize.width - node.width) / 2, (visibleSize.height - node.height) / 2];
    node.setPosition(clamp(x, -reachX, reachX), clamp(y, -reachY, reachY));
  }

  private press() {
    this.pressedAt = this.node.position;
    this.scheduleOnce(this.lift, longPressThreshold / 1000);
  }

  private lift() {
    this.isDragged = true;
    this.node.scale = nMoveNodeScale;
  }

  private follow({ detail: touch }: NodeTouch) {
    const { parent } = this.node;
    if (!this.isDragged || !parent || (wayOf(touch) < slack && !this.wasMoved)) return;
    this.moveTo(parent.toLocal(touch));
    if (this.hint) this.hint.active = false;
  }

  private release() {
    this.unschedule(this.lift);
    this.isDragged = false;
    this.node.scale = 1;
  }

  /** A mouse may drag it over the window's edge, and let go outside. */
  private drop() {
    if (this.isDragged && this.wasMoved) this.store();
    else this.release();
  }

  private store() {
    this.release();
    set_config_value(this.key, JSON.stringify({ x: Math.floor(this.node.x), y: Math.floor(this.node.y) }));
  }
}

export const holdHint = (props: NodeProps) =>
  pill('changan', { w: 90, h: 24, color: palette.night, ...props }, [
    note('Label', { text: '长按拖动', color: palette.celadon }),
  ]);
