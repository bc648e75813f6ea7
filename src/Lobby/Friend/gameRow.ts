/** A game in a list: its token and its name. */
import { type Children, sprite } from '../../engine/index.ts';
import { label, listRow, type } from '../../Public/kit/index.ts';
import { ROW_WIDTH } from './panel.ts';

/**
 * Builds the list row of one game: kind names the row and picks its icon, so kind 107 gives row
 * 107 with picture Icon_107, and children come after the name.
 */
export const gameRow = (kind: number, name: string, nameY: number, children: Children) =>
  listRow(`${kind}`, { w: ROW_WIDTH, h: 96 }, [
    sprite('Icon', { picture: `textures/lobby/friend/Icon_${kind}`, x: -164, w: 108, h: 84 }),
    label('Name', { x: -98, y: nameY, align: 'left', size: type.label, text: name }),
    children,
  ]);
