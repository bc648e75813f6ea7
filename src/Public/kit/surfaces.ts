/** What things lie on, and small signs. All surfaces stretch to their `w` and `h`, also when code resizes them. */
import {
  act,
  type Children,
  type NodeProps,
  node,
  type ScrollProps,
  type SpriteProps,
  scroll,
  sprite,
} from '../../engine/index.ts';
import { material, palette, type } from './palette.ts';
import { figures, label } from './words.ts';

const surface =
  (picture: string, usual: NodeProps = {}) =>
  (name: string, props: SpriteProps = {}, children: Children = []) =>
    sprite(name, { picture, ...usual, ...props }, children);

/** A sheet of ivory. Its lowest 17 are base and shadow. It lets no touch through. */
export const panel = surface('ui/panel', { block: true });
/** A hollow in a panel. */
export const well = surface('ui/well');
/** Dark glass for what floats over a scene. */
export const glass = surface('ui/glass');
/** Glass with round ends, up to 60 high. */
export const glassPill = surface('ui/glassPill', { h: 44 });
/** A row of a list on a panel. A chosen one shows "ui/rowChosen". */
export const listRow = surface('ui/row', { h: 74 });
/** A flat patch in any `color`, with small corners. */
export const patch = surface('ui/rounded');
/** A flat patch with round ends, or a disc, up to 80 high. */
export const pill = surface('ui/pill');
/** A soft light in any `color`. */
export const glow = surface('ui/glow');
/** A fine line on a panel. */
export const rule = surface('ui/fill', { h: 2, color: palette.cream });
/** Darkens whatever shape the screen has, and takes its touches. */
export const shade = surface('ui/fill', { w: 4000, h: 4000, color: palette.night, opacity: 153, block: true });

interface PieceProps extends NodeProps {
  look?: keyof typeof material;
}

/** A game piece: a tile, a card of goods, a speech bubble. Its lowest 9 are base and shadow. */
export const piece = (name: string, { look = 'ivory', ...props }: PieceProps, children: Children = []) =>
  sprite(name, { picture: `ui/piece/${look}`, ...props }, children);

/** A word pinned to something, such as 热门 or 准备: name/Label. */
export function chip(name: string, { look = 'lacquer', text, ...props }: PieceProps & { text: string }) {
  const words = label('Label', { text, y: 4, size: type.small, color: material[look].ink });
  return sprite(name, { picture: `ui/chip/${look}`, w: words.width + 26, h: 38, ...props }, [words]);
}

export type Mark =
  | 'back'
  | 'next'
  | 'up'
  | 'down'
  | 'close'
  | 'plus'
  | 'minus'
  | 'menu'
  | 'more'
  | 'check'
  | 'edit'
  | 'refresh'
  | 'user'
  | 'lock'
  | 'phone'
  | 'talk'
  | 'mic'
  | 'eye'
  | 'search'
  | 'help';

/** A line mark in any `color`. */
export const lineMark = (name: string, { mark, size = 28, ...props }: NodeProps & { mark: Mark; size?: number }) =>
  sprite(name, { picture: `ui/mark/${mark}`, w: size, h: size, color: palette.ink, ...props });

/** The red dot that says: something new. With a `count` it is larger and has name/Label. */
export function hintDot(name: string, { count, ...props }: NodeProps & { count?: number | string } = {}) {
  if (count === undefined) return sprite(name, { picture: 'ui/dot', w: 20, h: 20, ...props });
  return sprite(name, { picture: 'ui/dot', w: 34, h: 28, ...props }, [
    figures('Label', { text: count, size: type.small, color: palette.ivory }),
  ]);
}

/** Beads that turn while it is active. */
export function spinner(name: string, { size = 72, ...props }: NodeProps & { size?: number } = {}) {
  const beads = sprite('Beads', { picture: 'ui/spinner', w: size, h: size });
  beads.run(act.forever(act.wait(0.1), act.rotateBy(0, -45)));
  return node(name, { w: size, h: size, ...props }, [beads]);
}

/** Rows that scroll: name/view/content. */
export const list = (name: string, props: ScrollProps, children: Children = []) =>
  scroll(name, { gap: 8, ...props }, children);
