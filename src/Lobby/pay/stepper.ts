/** The keys that choose how many to buy. */
import { type NodeProps, node } from '../../engine/index.ts';
import { figures, label, roundButton, smallButton, type, well } from '../../Public/kit/index.ts';

/** name/Count between name/Keys. `onStep` keeps the count within its bounds: "max" steps by infinity. */
export function stepper(name: string, { onStep, ...props }: NodeProps & { onStep(by: number): void }) {
  const key = (by: number) => ({
    y: -3,
    kind: 'secondary' as const,
    sound: 'button' as const,
    onClick: () => onStep(by),
  });
  return node(name, props, [
    label('Lead', { x: -204, text: '购买数量', size: type.label }),
    well('Well', { w: 124, h: 52 }, [figures('Count', { size: type.button })]),
    node('Keys', {}, [
      roundButton('dec', { x: -100, size: 52, mark: 'minus', ...key(-1) }),
      roundButton('add', { x: 100, size: 52, mark: 'plus', ...key(1) }),
      smallButton('max', { x: 198, text: '最大', ...key(Infinity) }),
    ]),
  ]);
}
