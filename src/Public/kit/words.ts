/** Text in the house's three faces. */
import { type Children, type Color, type Label, type TextProps, text } from '../../engine/index.ts';
import { palette, type } from './palette.ts';

/** Bold ink, for ivory. On glass and wood give it `color: palette.ivory`. */
export const label = (name: string, props: TextProps = {}, children: Children = []) =>
  text(name, { size: type.body, weight: 700, color: palette.ink, ...props }, children);

/** Text of the second rank, and paragraphs. On glass give it `color: palette.celadon`. */
export const note = (name: string, props: TextProps = {}, children: Children = []) =>
  label(name, { size: type.small, weight: 500, color: palette.inkSoft, ...props }, children);

export interface EdgedProps extends TextProps {
  /** The colour of a thick edge, which words need when they stand on a picture. */
  rim?: Color;
}

const edged = ({ rim, ...props }: EdgedProps, size: number): TextProps => ({
  outline: rim ? { color: rim, width: Math.max(2, size * 0.09), drop: Math.round(size * 0.04) } : undefined,
  ...props,
  size,
});

/** Money, scores and seconds. */
export const figures = (name: string, props: EdgedProps = {}, children: Children = []) =>
  label(name, { font: 'figures', weight: 800, ...edged(props, props.size ?? type.label) }, children);

/** Round letters for titles, names of games and results. */
export const lettering = (name: string, props: EdgedProps = {}, children: Children = []) =>
  label(
    name,
    { font: 'lettering', weight: 400, color: palette.ivory, ...edged(props, props.size ?? type.title) },
    children,
  );

/** Makes a text that is too long for its place smaller. */
export function fitInto(room: number, label: Label, text: string) {
  label.text = text;
  label.node.scale = Math.min(1, room / Math.max(1, label.textWidth));
}
