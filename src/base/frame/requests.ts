// The frame's second job: what a table sends. A service answers false, and sends nothing, when it may not be used.

import { cutSize, offsetOf, type WireRecord } from '../codec/index.ts';
import type { tagUserData } from '../messages/def/GlobalDef.ts';
import * as Frame from '../messages/frame/GlobalFrame.ts';
import { g_the_game_room } from '../room/class_game_room.ts';
import { isWatching } from '../room/users.ts';
import { BLESSING_STEP } from '../vocabulary/blessings.ts';
import { FrameSeats } from './seats.ts';

/** In GBK bytes. */
export const MAX_CHAT_BYTES = 500;
const MAX_VOICE_ADDRESS = 255;
const EVERYBODY = 0;

export abstract class FrameRequests extends FrameSeats {
  /** False when the connection is down. */
  send_data(main: number, sub: number) {
    return g_the_game_room.send_data_to_server(main, sub);
  }

  /** Sends the first `size` bytes of the record; without a size, all of it. */
  send_data2(main: number, sub: number, message: WireRecord, size?: number) {
    return g_the_game_room.send_data_to_server2(main, sub, message, size);
  }

  /** A message of the game itself, without a body. */
  send_data3(sub: number) {
    return this.send_data(Frame.MDM_GF_GAME, sub);
  }

  /** A message of the game itself. */
  send_data4(sub: number, message: WireRecord, size?: number) {
    return this.send_data2(Frame.MDM_GF_GAME, sub, message, size);
  }

  send_ready_data(message?: WireRecord | null, size?: number) {
    if (message) return this.send_data2(Frame.MDM_GF_FRAME, Frame.SUB_GF_USER_READY, message, size);
    return this.send_data(Frame.MDM_GF_FRAME, Frame.SUB_GF_USER_READY);
  }

  stand_up(leftGame: boolean) {
    return g_the_game_room.stand_up(leftGame);
  }

  sit_down() {
    return g_the_game_room.sit_down();
  }

  /** In place of `send_ready_data` in rooms that seat their players anew for every hand. */
  sit_and_ready() {
    return g_the_game_room.sit_and_ready();
  }

  /** Changes table. */
  re_sit_down(leaveFirst: boolean) {
    if (leaveFirst) g_the_game_room.stand_up(true);
    g_the_game_room.sit_down();
    return true;
  }

  /** `text` is GBK already. */
  send_user_chat(text: string) {
    return this.sendChat(Frame.SUB_GF_USER_CHAT, new Frame.CMD_GF_UserChat(), text);
  }

  /** Type 1 is a chat line, 2 a bullet comment. */
  send_user_charm_chat(text: string, type = 1) {
    return this.sendChat(Frame.SUB_GF_RANK_CHAT, new Frame.CMD_GF_UserRankChat({ type }), text);
  }

  /** A watcher asks the player whom they watch to show the cards. */
  send_appply_look(chairid: number, userid: number) {
    return this.sendAsOwn(Frame.SUB_GF_APPLYLOOK, (own) => {
      const watchesHim =
        isWatching(own) && own.wChairID === chairid && this.get_user_data(chairid)?.dwUserID === userid;
      return watchesHim && new Frame.CMD_GF_ApplyLook({ chairid, userid });
    });
  }

  /** A player answers a watcher. */
  send_allow_look(userid: number, allow: boolean) {
    return this.sendAsOwn(Frame.SUB_GF_ALLOWLOOK, (own) => {
      const plays = !isWatching(own) && this.get_user_data(own.wChairID) === own;
      return plays && new Frame.CMD_GF_AllowLook({ userid, look: allow ? 1 : 0 });
    });
  }

  send_req_diss() {
    const request = (own: tagUserData) => new Frame.CMD_GF_ReqDissTable({ userid: own.dwUserID });
    return this.sendAsOwn(Frame.SUB_GF_REQ_DISS_TABLE, request, (message) => offsetOf(message, 'msg'));
  }

  /** 1 agrees to dissolve the table, 0 refuses. */
  send_resp_diss(opcode: number) {
    return this.sendAsOwn(
      Frame.SUB_GF_RESP_DISS_TABLE,
      (own) => new Frame.CMD_GF_RespDissTable({ userid: own.dwUserID, opcode }),
    );
  }

  /** An address that does not fit is refused: cut short it would name another file. */
  send_voice(url: string, sec: number) {
    if (url.length > MAX_VOICE_ADDRESS) return false;
    const voice = (own: tagUserData) =>
      new Frame.CMD_GF_Voice({ chair: own.wChairID, userid: own.dwUserID, sec, urllen: url.length, url });
    return this.sendAsOwn(Frame.SUB_GF_VOICE, voice, (message) => cutSize(message, 'url'));
  }

  /** User id 0 gives to everybody else at the table. */
  send_gift(userId: number, gift: number) {
    return this.give(
      userId,
      Frame.SUB_GF_SENDGIFT,
      ({ wChairID: from, dwUserID: fromuserid }, { wChairID: to, dwUserID: touserid }) =>
        new Frame.CMD_GF_SendGift({ from, to, gift, fromuserid, touserid }),
    );
  }

  send_Charm_gift(userId: number, itemId: number) {
    return this.give(
      userId,
      Frame.SUB_GF_SEND_TABLE_ITEM,
      (own, { wChairID: toChairId, dwUserID: toUserId }) =>
        new Frame.CMD_GF_SendTableItem({
          fromChairId: own.wChairID,
          toChairId,
          fromUserId: own.dwUserID,
          toUserId,
          itemId,
        }),
    );
  }

  send_open_blessing() {
    return this.sendAsOwn(
      Frame.SUB_GF_OPEN_BLESSING,
      (own) =>
        new Frame.CMD_GF_OpenBlessing({ chairId: own.wChairID, userId: own.dwUserID, type: BLESSING_STEP.begins }),
    );
  }

  /** Spends items: a blessing, a card counter, or kick cards on a user. */
  send_deduct_item(itemId: number, cnt: number, toUserId = 0, toChairId = -1) {
    return this.sendAsOwn(
      Frame.SUB_GF_DEDUCT_ITEM,
      (own) =>
        new Frame.CMD_GF_DeductItem({ chairId: own.wChairID, userId: own.dwUserID, itemId, cnt, toChairId, toUserId }),
    );
  }

  /** Takes a user off the player's blacklist; `page` is the one shown. */
  lahei_manage_user({ userid, page }: { userid: number; page: number }) {
    this.sendAsOwn(
      Frame.SUB_GF_MANAGE_USER,
      () => new Frame.CMD_GF_ManageUser({ type: Frame.BARRED_BY_ME, isAdd: 0, targetUserId: userid, pageNum: page }),
    );
  }

  private sendAsOwn<R extends WireRecord>(
    sub: number,
    make: (own: tagUserData) => R | false,
    size?: (message: R) => number,
  ) {
    const own = this.get_self_user_data();
    const message = own && make(own);
    if (message) this.send_data2(Frame.MDM_GF_FRAME, sub, message, size?.(message));
    return Boolean(message);
  }

  /** On the way to a table, where only the room knows the player, nobody would hear it. */
  private sendChat(sub: number, chat: Frame.CMD_GF_UserChat | Frame.CMD_GF_UserRankChat, text: string) {
    const own = this.get_user_data_by_user_id(this._int_user_id);
    if (!own || text.length > MAX_CHAT_BYTES) return false;
    Object.assign(chat, { dwSendUserID: own.dwUserID, szChatMessage: text, wChatLength: text.length + 1 });
    return this.send_data2(Frame.MDM_GF_FRAME, sub, chat, cutSize(chat, 'szChatMessage'));
  }

  private give(userId: number, sub: number, make: (own: tagUserData, receiver: tagUserData) => WireRecord) {
    const own = this.get_self_user_data();
    if (!own) return false;
    const receivers = userId === EVERYBODY ? this.othersAtTable(own) : [this.get_user_data_by_user_id(userId)];
    for (const receiver of receivers) if (receiver) this.send_data2(Frame.MDM_GF_FRAME, sub, make(own, receiver));
    return userId === EVERYBODY || receivers[0] !== null;
  }

  /** Who receives what is given to the whole table. */
  othersAtTable(own: tagUserData) {
    const byChair = Array.from({ length: this._the_server_info.wChairCount }, (_, chair) => this.get_user_data(chair));
    return byChair.filter((user) => user && user.dwUserID !== own.dwUserID);
  }
}
