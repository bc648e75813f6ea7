/** A row of the daily panel: a picture, a title, a line of text, and at the right what can be had. */
import { type Children, type Node, row, sprite } from '../../engine/index.ts';
import { type ButtonProps, button, figures, label, listRow, note, palette, type } from '../../Public/kit/index.ts';

export const ROW = { w: 700, h: 100 };
export const TEXT_X = 108 - ROW.w / 2;
const KEY_X = ROW.w / 2 - 96;

/** The picture is ImageLogo and the title TextTitle. */
export const dayRow = (name: string, picture: string, title: string, text: Node, children: Children) => {
  text.setPosition(TEXT_X, -20);
  return listRow(name, ROW, [
    sprite('ImageLogo', { picture, x: 54 - ROW.w / 2, w: 80, h: 80 }),
    label('TextTitle', { x: TEXT_X, y: 20, align: 'left', size: type.label, text: title }),
    text,
    children,
  ]);
};

export const plainText = (text: string) => note('TextContent', { align: 'left', text });

/** Words and gold figures in one line. */
export const sentence = (...parts: Node[]) => row('Sentence', { anchor: [0, 0.5], gap: 3 }, parts);
export const words = (name: string, text: string) => note(name, { text });
export const sum = (name: string, text: number | string) =>
  figures(name, { text, y: 1, size: 22, color: palette.amber });

export const rowKey = (name: string, props: ButtonProps) =>
  button(name, { x: KEY_X, y: -4, w: 164, h: 62, size: 22, kind: 'secondary', ...props });

/** The stamp that takes the button's place. */
export const rowMark = (name: string, picture: string) => sprite(name, { picture, x: KEY_X, angle: 8, active: false });
