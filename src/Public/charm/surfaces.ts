/** What the contest's windows are made of. */
import { Button, type Children } from '../../engine/index.ts';
import { dialog, pressMembers, type TitledProps } from '../kit/index.ts';

/** A hidden dialog that a tap beside it closes too. */
export function closingDialog(name: string, props: TitledProps, children: Children) {
  const made = dialog(name, { active: false, ...props }, children);
  made.child('Shade')?.addComponent(Button, pressMembers({ sound: props.sound, onClick: props.onClose }));
  return made;
}
