/** Fields that are filled in one after the other. */
import { MAX_TYPED_PASSWORD } from '../base/password.ts';
import { EditBox, type Node } from '../engine/index.ts';
import type { FieldProps } from './kit/index.ts';

export const accountField: FieldProps = { mark: 'user', hint: '请输入账号', maxLength: 31 };
export const passwordField: FieldProps = {
  mark: 'lock',
  hint: '请输入密码',
  kind: 'password',
  maxLength: MAX_TYPED_PASSWORD,
};
export const phoneField: FieldProps = { mark: 'phone', hint: '请输入手机号', kind: 'digits', maxLength: 11 };
export const codeField: FieldProps = { mark: 'talk', hint: '请输入验证码', kind: 'digits', maxLength: 8 };

/** The tab and enter keys lead from each field to the next; enter in the last one submits. */
export function form(submit: () => void, fields: Node[]) {
  const boxes = fields.map((made) => made.need(EditBox));
  for (const [i, box] of boxes.entries()) {
    box.next = boxes[i + 1];
    box.onReturn = () => (box.next ? box.next.beginEditing() : submit());
  }
  return fields;
}
