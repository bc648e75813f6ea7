/** What the contest's windows are made of. */
import { Button, type Children, type NodeProps, node } from '../../engine/index.ts';
import { dialog, lineMark, note, palette, type TitledProps, type } from '../kit/index.ts';

/** A hidden dialog that a tap beside it closes too. */
export function closingDialog(name: string, props: TitledProps, children: Children) {
  const made = dialog(name, { active: false, ...props }, children);
  made.child('Shade')?.addComponent(Button, { onClick: props.onClose });
  return made;
}

/** What stands in the place of a list without rows, on ivory. */
export const emptyNote = (name: string, text: string, props: NodeProps = {}) =>
  node(name, { active: false, ...props }, [
    lineMark('Mark', { mark: 'search', y: 30, size: 56, color: palette.sand }),
    note('Words', { y: -26, text, size: type.body }),
  ]);
