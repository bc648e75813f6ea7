/** The large pieces in the lobby's middle: their look, and their places in the scrolling band. */
import { type Game, gameOf } from '../../base/vocabulary/games.ts';
import { Atlas, type Children, frameOf, type Node, type NodeProps, sprite, visibleSize } from '../../engine/index.ts';
import { glow, lettering, material, type } from '../../Public/kit/index.ts';

export type TileLook = Game['look'];

export const TILE = { w: 226, h: 172, gap: 14, lineGap: 11 };
export const CARD = { w: 200, h: 350, gap: 14 };
const MARGIN = 24;
/** Tabs and tiles keep to the right edge, in a block this wide; the host has what is left. */
export const BLOCK_WIDTH = 3 * TILE.w + 2 * TILE.gap;

export const lookOfGame = (kind: number) => gameOf(kind)?.look ?? 'jade';

const gamePictures = new Atlas('lobby/game');
/** Some stand outside of the atlas. */
export const gamePicture = (kind: number) => gamePictures.frame(kind) ?? frameOf(`textures/lobby/${kind}`);

/** An ivory piece with a lit wall of colour. Its children are measured from its middle. */
export function tile(name: string, props: NodeProps & { w: number; h: number; look: TileLook }, children: Children) {
  const { w, h, look } = props;
  return sprite(name, { picture: 'lobby/tile', ...props }, [
    sprite('Wall', { picture: `lobby/wall/${look}`, y: 5, w: w - 14, h: h - 24 }),
    glow('Light', { y: h * 0.08, w: w - 16, h: (h - 24) * 0.9, opacity: 105 }),
    children,
  ]);
}

/** Lettering on a wall. */
export const caption = (name: string, props: NodeProps & { look: TileLook; text?: string; size?: number }) =>
  lettering(name, { size: type.title, rim: material[props.look].base, ...props });

const columnsFor = (count: number) => Math.max(3, Math.ceil(count / 2));

/** The first game takes two places where that fills the lines. */
export const startsWide = (count: number) => (count + 1) % columnsFor(count) === 0;

/** Two lines, which begin below the tabs. */
export function arrangeTiles(content: Node) {
  const tiles = content.children.filter(({ active }) => active);
  const lineWidth = columnsFor(tiles.length) * (TILE.w + TILE.gap) - TILE.gap;
  const start = visibleSize.width - MARGIN - BLOCK_WIDTH;
  let [left, line] = [0, 0];
  for (const piece of tiles) {
    if (left + piece.width > lineWidth) [left, line] = [0, line + 1];
    piece.setPosition(start + left + piece.width / 2, 76 - line * (TILE.h + TILE.lineGap));
    left += piece.width + TILE.gap;
  }
  content.width = start + lineWidth + MARGIN;
}

/** One line, in the middle while it fits. */
export function arrangeCards(content: Node) {
  const lineWidth = content.children.length * (CARD.w + CARD.gap) - CARD.gap;
  const start = Math.max(MARGIN, (visibleSize.width - lineWidth) / 2);
  for (const [i, card] of content.children.entries())
    card.setPosition(start + CARD.w / 2 + i * (CARD.w + CARD.gap), 18);
  content.width = lineWidth + 2 * start;
}
