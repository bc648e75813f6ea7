/** Builders for scenes and prefabs: each makes a node from a name, its props and its children. */
import { designSize, visibleSize } from './app.ts';
import { type Clip, ClipPlayer } from './clips.ts';
import type { Color } from './color.ts';
import { Blocker } from './controls.ts';
import { Label } from './label.ts';
import { Edge, type Edges, Layout } from './layout.ts';
import { Node } from './node.ts';
import { ScrollView } from './scrollView.ts';
import { type PictureSource, Solid, Sprite } from './sprite.ts';
import type { LabelStyle } from './textStyle.ts';

/** A function that builds a fresh tree each time. */
export type Prefab = () => Node;
/** Lists may nest and have holes, so that loops and conditions can stand among the children. */
export type Children = readonly (Node | Children | false | undefined)[];

export interface NodeProps {
  x?: number;
  y?: number;
  w?: number;
  h?: number;
  anchor?: readonly [x: number, y: number];
  scale?: number | readonly [x: number, y: number];
  angle?: number;
  opacity?: number;
  color?: Color;
  order?: number;
  active?: boolean;
  clip?: boolean | number;
  isolated?: boolean;
  /** The screen edges to keep to. With "all", a node without a size is as large as the screen. */
  edge?: Edges;
  /** A screen that is wider than the design draws the node larger, up to this, and spreads what stands abreast. */
  widest?: number;
  /** Lets no touch through. */
  block?: boolean;
}

const plainProps = ['x', 'y', 'angle', 'opacity', 'color', 'order', 'active', 'clip', 'isolated'] as const;

/** Those of the named members that are set. */
function given<Props, Key extends keyof Props>(props: Props, keys: readonly Key[]) {
  const picked: { [K in Key]?: Props[K] } = {};
  for (const key of keys) if (props[key] !== undefined) picked[key] = props[key];
  return picked;
}

function addAll(parent: Node, children: Children) {
  for (const child of children) {
    if (child instanceof Node) parent.add(child);
    else if (child) addAll(parent, child);
  }
}

/** `equip` comes before the edge is taken, for it may give the node its size. */
function make(name: string, props: NodeProps, children: Children, equip?: (made: Node) => unknown) {
  const { w, h, anchor, scale, edge, widest = 1, block } = props;
  const made: Node = Object.assign(new Node(name), given(props, plainProps));
  if (w !== undefined) made.width = w;
  if (h !== undefined) made.height = h;
  if (edge === 'all') made.suggestSize(designSize.width, designSize.height);
  if (anchor) made.setAnchor(...anchor);
  if (scale !== undefined) [made.scaleX, made.scaleY] = typeof scale === 'number' ? [scale, scale] : scale;
  addAll(made, children);
  equip?.(made);
  if (edge || widest > 1) made.addComponent(Edge, { edges: edge ?? 'none', widest });
  if (block) made.addComponent(Blocker);
  return made;
}

export const node = (name: string, props: NodeProps = {}, children: Children = []) => make(name, props, children);

/** The top of a scene: (0, 0) is the middle of the screen. */
export const canvas = (children: Children) => node('Canvas', { w: visibleSize.width, h: visibleSize.height }, children);

export interface SpriteProps extends NodeProps, Partial<Pick<Sprite, 'bleed' | 'fillMode' | 'fill'>> {
  /** Without one the sprite is empty until code gives it a frame. */
  picture?: PictureSource;
}

export const sprite = (name: string, props: SpriteProps = {}, children: Children = []) =>
  make(name, props, children, (made) => {
    const view = made.addComponent(Sprite, given(props, ['bleed', 'fillMode', 'fill']));
    if (props.picture) view.load(props.picture);
  });

/** A rectangle of one colour. */
export const solid = (name: string, props: NodeProps & { radius?: number }, children: Children = []) =>
  make(name, props, children, (made) => made.addComponent(Solid, given(props, ['radius'])));

export interface TextProps extends Omit<NodeProps, 'w' | 'h'>, Partial<LabelStyle> {
  text?: string | number;
}

const styleProps = ['size', 'weight', 'font', 'lineHeight', 'spacing', 'align', 'outline', 'wrap', 'even'] as const;
const anchorOf = { left: [0, 0.5], center: [0.5, 0.5], right: [1, 0.5] } as const;

/** A label. Unless it has an anchor, x is the side that it is aligned to. */
export const text = (name: string, props: TextProps = {}, children: Children = []) =>
  make(name, { ...props, anchor: props.anchor ?? anchorOf[props.align ?? 'center'] }, children, (made) => {
    const label = made.addComponent(Label);
    label.style = given(props, styleProps);
    label.text = props.text ?? '';
  });

interface AnimationProps extends SpriteProps {
  clips: readonly Clip[];
  autoplay?: string;
}

/** A sprite with a clip player. */
export function animation(name: string, props: AnimationProps, children: Children = []) {
  const made = sprite(name, { picture: props.clips[0]?.frames?.[0], ...props }, children);
  made.addComponent(ClipPlayer, given(props, ['clips', 'autoplay']));
  return made;
}

const layoutProps = ['gap', 'lineGap', 'padding', 'reverse', 'fit'] as const;
interface LayoutProps extends NodeProps, Partial<Pick<Layout, (typeof layoutProps)[number]>> {}

const layout =
  (kind: Layout['kind']) =>
  (name: string, props: LayoutProps = {}, children: Children = []) =>
    make(name, props, children, (made) => {
      // Across its line, a layout without a size is as large as its largest child.
      const largest = (side: 'width' | 'height') => Math.max(0, ...made.children.map((child) => child[side]));
      made.suggestSize(largest('width'), largest('height'));
      made.addComponent(Layout, { kind, ...given(props, layoutProps) });
    });

export const row = layout('row');
export const column = layout('column');
/** Its `w` decides where the lines break. */
export const grid = layout('grid');

export interface ScrollProps extends LayoutProps {
  w: number;
  h: number;
  axis?: 'x' | 'y';
  /** How the content lines up its children: unless set, along the axis. With "none", code places and sizes. */
  layout?: Layout['kind'] | 'none';
  onScroll?: ScrollView['onScroll'];
}

/** A scroll view: name/view/content. The content's anchor is the middle of its upper, or left, side. */
export function scroll(name: string, props: ScrollProps, children: Children = []) {
  const { w, h, axis = 'y', layout: kind = axis === 'y' ? 'column' : 'row', onScroll } = props;
  const shape: LayoutProps = { w, h, anchor: axis === 'y' ? [0.5, 1] : [0, 0.5], ...given(props, layoutProps) };
  const content = (kind === 'none' ? node : layout(kind))('content', shape, children);
  const view = node('view', { w, h, anchor: props.anchor }, [content]);
  content.position = view.middle;
  const made = node(name, props, [view]);
  view.setSize(made.width, made.height);
  const scroller = made.addComponent(ScrollView, { content, axis, onScroll });
  // The window follows its node, which an edge may stretch.
  made.layout = {
    arrange() {
      const { offset } = scroller;
      view.setSize(made.width, made.height);
      scroller.offset = offset;
    },
  };
  return made;
}
