// Takes the user whom the logon server has admitted into the global data, and saves the account for the next start.

import { g_the_game_aux } from '../auxServer/class_game_aux.ts';
import { HEAD_SIZE, sizeof } from '../codec/index.ts';
import { g_the_global_data } from '../global/class_global_data.ts';
import { struct_room_data } from '../lobby_define.ts';
import { MOBILE_TEL_LEN, NAME_LEN, PASS_LEN } from '../messages/def/GlobalDef.ts';
import * as Tail from '../messages/GlobalField.ts';
import type { CMD_GP_LogonSuccess } from '../messages/plaza/CMD_Plaza.ts';
import { g_the_game_room } from '../room/class_game_room.ts';
import { base64_decode, gbkText } from '../text/textCodings.ts';

/** `password` is what this logon was made with. It stays in memory: what is saved is the server's digest. */
export function takeLogonSuccess(reply: CMD_GP_LogonSuccess, data: DataView, size: number, password: string) {
  // An answer to an earlier user would be taken for this one's.
  g_the_game_aux.close();
  const user = g_the_global_data._the_user_data;
  user.reset();
  user._str_password_md5 = '';
  user._int_face_id = reply.wFaceID;
  user._int_sex = reply.cbGender;
  user._int_user_id = reply.dwUserID;
  user._int_experience = reply.dwExperience;
  user._int_user_right = reply.dwUserRight;
  user._long_gold = reply.iGold;
  user._int_user_type = reply.usertype;
  user._int_member_order = reply.cbMember;
  user._int_member_over_time = reply.dbMemberOverTime;
  g_the_global_data.m_nSelfOverTime = reply.dbMemberOverTime;

  Tail.readTail(data, HEAD_SIZE + sizeof(reply), HEAD_SIZE + size, userItems(password));
  user._str_nick_name_utf8 ||= gbkText(user._str_nick_name);

  g_the_global_data.set_local_accout(user._str_account, user._str_password_md5);
  g_the_global_data._str_loading_local_version = g_the_global_data.get_version_value('loading_version', '0');
  g_the_global_data._str_share_local_version = g_the_global_data.get_version_value('share_version', '0');
  user._str_faceurl = g_the_global_data.get_version_value('face_url', '');
  g_the_global_data._vector_room_data.length = 0;
  // The lobby would lead back to it before the gate has told where the player is.
  g_the_game_room.takePosition(new struct_room_data());
}

function userItems(password: string) {
  const user = g_the_global_data._the_user_data;
  const { textItem } = Tail;
  const intItem = (take: (value: number) => unknown) => Tail.numberItem('int', 4, take);
  return {
    [Tail.DTP_USER_REGACCOUNTS]: textItem(NAME_LEN, (text) => (user._str_account = text)),
    [Tail.DTP_USER_NICKNAME]: textItem(NAME_LEN, (text) => (user._str_nick_name = text)),
    [Tail.DTP_USER_UTF8NICKNAME]: textItem(
      Tail.UTF8_NICKNAME_LEN,
      (text) => (user._str_nick_name_utf8 = base64_decode(text)),
    ),
    [Tail.DTP_USER_PHONE]: textItem(MOBILE_TEL_LEN, (text) => (user._str_mobile = text)),
    [Tail.DTP_USER_USE_ITEMS]: textItem(Infinity, g_the_global_data.setSelfUseingDress),
    [Tail.DTP_USER_DIAMOND]: intItem(g_the_global_data.set_self_diamond),
    [Tail.DTP_USER_GIFT]: intItem(g_the_global_data.set_self_gift),
    [Tail.DTP_USER_CHARM]: intItem((charm) => (user._int_charm = charm)),
    [Tail.DTP_BUSINESS_VERSION]: intItem((version) => g_the_global_data.set_business_version(`${version}`)),
    [Tail.DTP_USER_PASS]: textItem(PASS_LEN, (digest) => {
      user._str_password_md5 = digest;
      user._str_password = password;
    }),
  };
}
