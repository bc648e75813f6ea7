/** The field to write in. */
import { type Children, EditBox, Label, type NodeProps, node, type TextProps } from '../../engine/index.ts';
import { palette, type } from './palette.ts';
import { lineMark, type Mark, well } from './surfaces.ts';
import { note } from './words.ts';

type Handlers = 'onBegan' | 'onChanged' | 'onEnded' | 'onReturn';

export interface FieldProps extends NodeProps, Partial<Pick<EditBox, 'text' | 'maxLength' | 'kind' | Handlers>> {
  /** Shown while it is empty. */
  hint?: string;
  mark?: Mark;
  size?: number;
}

/** 320 x 56 unless set. The node carries the engine's `EditBox`; the hint is the label name/Area/Placeholder. */
export function field(name: string, props: FieldProps = {}, children: Children = []) {
  const { w = 320, h = 56, hint = '', mark, size = type.body, text = '', kind = 'text', maxLength = Infinity } = props;
  const { onBegan, onChanged, onEnded, onReturn } = props;
  const left = mark ? 56 : 20;
  // The room for words is what the mark and margins leave. With a mark and the default size it is
  // 320 - 56 - 16 = 248 by 56 - 20 = 36; Area's middle at (56 - 16) / 2 = 20 then puts its left
  // edge at -104, which is 56 inside the well.
  const [width, height] = [w - left - 16, h - 20];
  const place: TextProps = { x: -width / 2, size, align: 'left' };
  // Text of several lines hangs from the top left corner and wraps at the width of Area; other
  // kinds stay on its middle line.
  if (kind === 'lines') Object.assign(place, { y: height / 2, anchor: [0, 1], wrap: width });
  const written = note('Text', { ...place, color: palette.ink });
  // Takes the same `place` as the written text, so the hint stands exactly where writing begins.
  const placeholder = note('Placeholder', { ...place, text: hint, opacity: 190 });
  const made = well(name, { ...props, w, h }, [
    mark && lineMark('Mark', { mark, x: 31 - w / 2, color: palette.inkSoft }),
    node('Area', { x: (left - 16) / 2, y: -1, w: width, h: height, clip: true }, [placeholder, written]),
    children,
  ]);
  const members = { kind, maxLength, ground: palette.cream, onBegan, onChanged, onEnded, onReturn };
  made.addComponent(EditBox, { label: written.need(Label), placeholder, ...members }).text = text;
  return made;
}
