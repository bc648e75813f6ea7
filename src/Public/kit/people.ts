/** Heads and money. Heads need the sheet "heads". */
import { type Children, type NodeProps, node, row, sprite } from '../../engine/index.ts';
import { type PressProps, roundButton } from './buttons.ts';
import { palette, type } from './palette.ts';
import { glassPill } from './surfaces.ts';
import { type EdgedProps, figures } from './words.ts';

interface HeadProps extends NodeProps {
  size?: number;
  face?: string;
}

/** The sprites name/Face and name/Frame. A worn frame is a picture of the same size as the plain one. */
export function head(name: string, props: HeadProps = {}, children: Children = []) {
  const { size = 76, face = 'textures/lobby/man' } = props;
  const inner = (size * 64) / 76;
  return node(name, { w: size, h: size, ...props }, [
    sprite('Face', { picture: face, w: inner, h: inner }),
    sprite('Frame', { picture: 'textures/lobby/userinfo/morenkuang', w: size, h: size }),
    children,
  ]);
}

export type Money = 'coin' | 'diamond' | 'charm' | 'ticket';

/** A sign and the figures name/Label, which stay centred together whatever the figures are. */
export function amount(name: string, props: EdgedProps & { money?: Money }) {
  const { money = 'coin', size = type.body, text, color = palette.ink, rim, ...place } = props;
  return row(name, { gap: size * 0.25, ...place }, [
    sprite('Icon', { picture: `ui/${money}`, w: size * 1.25, h: size * 1.25 }),
    figures('Label', { text, size, color, rim }),
  ]);
}

interface CounterProps extends NodeProps {
  money?: Money;
  text?: string;
  /** Gives it the button "More". */
  onMore?: PressProps['onClick'];
  /** Of that button. */
  sound?: PressProps['sound'];
}

/** What the player owns, on glass: name/Label. 176 x 44 unless set. */
export function counter(name: string, props: CounterProps = {}, children: Children = []) {
  const { w = 176, money = 'coin', text, onMore, sound } = props;
  return glassPill(name, { ...props, w }, [
    sprite('Icon', { picture: `ui/${money}`, x: 18 - w / 2, w: 46, h: 46 }),
    figures('Label', { text, x: 47 - w / 2, align: 'left', color: palette.ivory }),
    onMore &&
      roundButton('More', { kind: 'secondary', mark: 'plus', size: 35, x: w / 2 - 22, y: -2, sound, onClick: onMore }),
    children,
  ]);
}
