/** The rows of the settings page and its panels: a sign, words, and a control or an arrow at the right. */
import { type Children, type NodeProps, node, sprite } from '../../engine/index.ts';
import { label, lineMark, listRow, type PressProps, palette, pressable } from '../kit/index.ts';

export const PANEL = 520;
export const COLUMN = PANEL - 48;

interface RowProps extends NodeProps {
  sign: string;
  text: string;
}

const caption = ({ sign, text, w = COLUMN }: RowProps) => [
  sprite('Icon', { picture: `settings/${sign}`, x: 34 - w / 2, w: 36, h: 36 }),
  label('TextNormal', { x: 62 - w / 2, align: 'left', text }),
];

/** A line in a group, without a ground of its own. */
export const line = (name: string, props: RowProps, children: Children) =>
  node(name, { w: COLUMN, h: 56, ...props }, [caption(props), children]);

/** A row that leads somewhere. */
export function wayRow(name: string, props: RowProps & PressProps) {
  const { w = COLUMN } = props;
  const arrow = lineMark('Arrow', { mark: 'next', x: w / 2 - 24, size: 20, color: palette.inkSoft });
  return pressable(listRow(name, { w, h: 60, ...props }, [caption(props), arrow]), props);
}
