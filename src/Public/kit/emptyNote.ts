/** What stands in the place of a list without rows. */
import { type NodeProps, node, sprite } from '../../engine/index.ts';
import { palette, type } from './palette.ts';
import { lineMark, type Mark } from './surfaces.ts';
import { note } from './words.ts';

interface EmptyProps extends NodeProps {
  /** Above the words; without one, a faint `mark`. */
  picture?: string;
  mark?: Mark;
  /** On a dark ground, where faint words are enough. */
  dark?: boolean;
}

/** Hidden unless `active` is given. */
export function emptyNote(name: string, text: string, { picture, mark = 'search', dark, ...props }: EmptyProps = {}) {
  if (dark)
    return node(name, { active: false, ...props }, [
      note('Words', { text, size: type.label, color: palette.celadon, opacity: 150 }),
    ]);
  const sign = picture ? sprite('Sign', { picture }) : lineMark('Sign', { mark, size: 64, color: palette.sand });
  sign.y = 24;
  const words = note('Words', { y: -sign.height / 2, text, size: type.label });
  return node(name, { active: false, ...props }, [sign, words]);
}
