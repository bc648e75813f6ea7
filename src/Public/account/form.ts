/** Fields that are filled in one after the other. */
import { MAX_TYPED_PASSWORD } from '../../base/text/password.ts';
import { EditBox, type Node } from '../../engine/index.ts';
import type { FieldProps } from '../kit/index.ts';

export const accountField: FieldProps = {
  mark: 'user',
  hint: '请输入账号',
  kind: 'account',
  maxLength: 31,
  // A keyboard adds a space to the word that it suggests.
  onEnded: (text, box) => (box.text = text.trim()),
};
export const passwordField: FieldProps = {
  mark: 'lock',
  hint: '请输入密码',
  kind: 'password',
  maxLength: MAX_TYPED_PASSWORD,
};
export const phoneField: FieldProps = { mark: 'phone', hint: '请输入手机号', kind: 'digits', maxLength: 11 };
export const codeField: FieldProps = { mark: 'talk', hint: '请输入验证码', kind: 'digits', maxLength: 6 };

/** The tab key goes round the fields. Enter leads to the next one, and submits in the last. */
export function form(submit: () => void, fields: Node[]) {
  const boxes = fields.map((made) => made.need(EditBox));
  for (const [i, box] of boxes.entries()) {
    box.next = boxes[(i + 1) % boxes.length];
    box.previous = boxes.at(i - 1);
    box.onReturn = () => (box === boxes.at(-1) ? submit() : box.next?.beginEditing());
  }
  return fields;
}
