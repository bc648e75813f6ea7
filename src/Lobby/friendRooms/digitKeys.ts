/** The twelve keys of a number pad. */
import { type Button, grid, type NodeProps } from '../../engine/index.ts';
import { type ButtonProps, button, type } from '../../Public/kit/index.ts';

const GAP = 12;

/** The two beside the 0. Every key is "Key_" and its data. */
type SideKeys = readonly [left: ButtonProps, right: ButtonProps];

export function digitKeys(props: NodeProps & { w: number }, [left, right]: SideKeys, onClick: Button['onClick']) {
  const digit = (text: string): ButtonProps => ({ text, data: text, kind: 'secondary', size: type.title });
  const keys = [...[...'123456789'].map(digit), left, digit('0'), right];
  const shared = { w: (props.w - 2 * GAP) / 3, h: 76, kind: 'danger', sound: 'button', onClick } as const;
  return grid(
    'Keys',
    { gap: GAP, lineGap: 4, ...props },
    keys.map((key) => button(`Key_${key.data}`, { ...shared, ...key })),
  );
}
