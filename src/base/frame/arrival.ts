// Makes the frame's own record of a user from the bytes in which the room announces them.
import { decode, sizeof } from '../codec/index.ts';
import { NAME_LEN, tagUserData, tagUserInfoHead } from '../messages/def/GlobalDef.ts';
import * as Tail from '../messages/GlobalField.ts';
import { isAtTable, scoreOf } from '../room/users.ts';

export function readArrival(bytes: Uint8Array, size: number) {
  const head = decode(tagUserInfoHead, bytes);
  const user = new tagUserData({ ...head, ...scoreOf(head.UserScoreInfo), gametime: 0 });
  if (!isAtTable(user)) user.wChairID = 0;
  Tail.readTail(bytes, sizeof(head), size, {
    [Tail.DTP_USER_NICKNAME]: Tail.textItem(NAME_LEN, (text) => (user.szName = text)),
    [Tail.DTP_USER_GROUP_NAME]: Tail.textItem(NAME_LEN, (text) => (user.szGroupName = text)),
    [Tail.DTP_USER_COMPANION]: Tail.numberItem('uchar', 1, (value) => (user.cbCompanion = value)),
  });
  return user;
}
