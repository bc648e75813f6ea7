/** Brings friends to a table: by an invitation over the gate, or by a text or card for the chat app. */
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import { g_config } from '../../base/global/class_config.ts';
import { state } from '../../base/global/state.ts';
import { CopyAndOpenWX } from '../../base/host/interfaceHelpers.ts';
import { g_the_game_room } from '../../base/room/class_game_room.ts';
import { textOf, wholesOf } from '../../base/text/json.ts';
import { COPYROOMNUMMESSAGE, INVITEMESSAGE, ONBTNCOPYINVITEFRIEND } from '../../base/vocabulary/index.ts';
import { isAndroid, isIOS, isWeChatGame } from '../../platform/index.ts';
import { personOf } from '../friends/friendState.ts';
import { type CardTable, enteredKind, isFriendRoom, type ShareWords, type TableService } from '../table/index.ts';

export const TYPE_WX_INVITE = 1;
export const TYPE_FRIEND_INVITE = 2;

/** What the invitation panel posts. */
interface InviteRequest {
  m_iInviteType: number;
  m_iNumid: number;
}

/**
 * Applies wherever the table's traits give no word of their own. With addressEverywhere, the room
 * message carries the address on Android and in the mini game too, unless it is a friend room.
 */
const USUAL_WORDS: ShareWords = { name: '斗地主', room: '房间号：', onCard: '邀请: ', addressEverywhere: true };

/** At another table the room client may still hold that of a friend table played before. */
const roomNumber = () => (isFriendRoom() ? g_the_game_room._the_table_info2.pass : '');

export class Invitations implements TableService {
  private readonly words: ShareWords;

  constructor(private readonly table: CardTable) {
    // The table's words come last in order to win over the usual ones, key by key.
    this.words = { ...USUAL_WORDS, ...table.traits.shareWords };
  }

  readonly events = {
    [INVITEMESSAGE]: (request: InviteRequest) => this.OnInviteNotify(request),
    [COPYROOMNUMMESSAGE]: () => this.OnCopyRoomNumNotify(),
    [ONBTNCOPYINVITEFRIEND]: () => this.OnCopyInviteFriendNotify(),
  };

  /** Those who were chosen with the room are invited once, and not again after a reconnect. */
  start() {
    const chosen = g_the_game_room._str_invite_users;
    // Cleared before the invitation goes out, so a second start reads an empty string and does
    // nothing.
    g_the_game_room._str_invite_users = '';
    if (chosen) this.InviteFriend(chosen);
  }

  /** `userIds` are joined by ",". */
  InviteFriend(userIds: string) {
    const seat = this.offeredSeat();
    if (!seat) return;
    // Joins the seat's values in the order of its keys, then the room number at a friend table:
    // user 42 gives "106.5.42.0.0.2.251234". Elsewhere it ends with the invited chair.
    const pwd = [...Object.values(seat), ...(isFriendRoom() ? [roomNumber()] : [])].join('.');
    const room = { kindid: seat.gameid, serverid: seat.roomid };
    const guests = wholesOf(userIds);
    const tell = (text: string) => this.table.m_pTastLayer.ShowMsg(text);
    // Somebody who is not in the friend list counts as away, like a friend whose online state is
    // 0.
    const isAway = (id: number) => !personOf(id)?._int_online;
    const warning = `${guests.length > 1 ? '有' : ''}好友不在线，可能收不到邀请`;
    // Shown before the request is made. The warning holds nothing back: guests who are away are
    // invited all the same, and the answer's own text follows when it comes.
    tell(guests.some(isAway) ? warning : '邀请已发送');
    g_the_web_socket.ask('finvite', { ...room, userids: guests, pwd }, this.table, ({ resmsg }) =>
      tell(textOf(resmsg)),
    );
  }

  private OnInviteNotify({ m_iInviteType, m_iNumid }: InviteRequest) {
    // InviteFriend takes a joined text, so a single number is passed as a list of one.
    if (m_iInviteType === TYPE_FRIEND_INVITE) this.InviteFriend(`${m_iNumid}`);
    if (m_iInviteType === TYPE_WX_INVITE) CopyAndOpenWX(state.HTTP_H5_SHARE_URL, this.table.m_pTastLayer);
  }

  private OnCopyRoomNumNotify() {
    const seat = this.offeredSeat();
    if (!seat) return;
    const { name, words } = this;
    const body = this.body(words.addressEverywhere || !(isAndroid() || isWeChatGame()));
    // Android takes title, body and picture as separate arguments, while the branch below joins
    // title and body into one text.
    if (isAndroid()) return CopyAndOpenWX('', null, `${name}邀请 :`, body, g_config.GetShareImgLogo(enteredKind()));
    if (!isWeChatGame()) return CopyAndOpenWX(`${name}邀请:${body}`, this.table.m_pTastLayer);
    // The order of the entries is the order in the query. pass is always present, and stays empty
    // outside a friend room.
    const query = Object.entries({ type: 1, ...seat, pass: roomNumber(), host: 'kavlen' });
    this.table.shareCard(name + words.onCard + body, query.map((pair) => pair.join('=')).join('&'));
  }

  private OnCopyInviteFriendNotify() {
    // Here the address goes out from a plain web page alone; the app and mini game texts end after
    // the plea.
    const isWebPage = !isAndroid() && !isIOS() && !isWeChatGame();
    if (this.offeredSeat()) CopyAndOpenWX(`${this.name}邀请 :${this.body(isWebPage)}`, this.table.m_pTastLayer);
  }

  private get name() {
    return state.m_MapGameName.find(enteredKind()) ?? this.words.name;
  }

  private body(withAddress: boolean) {
    // A friend room is found by its number, so its text never holds the address, whatever
    // withAddress says.
    if (isFriendRoom()) return `${this.words.room}${roomNumber()},${this.table.sharedRule()}`;
    return `您的好友邀请您一起打牌\n${withAddress ? state.HTTP_H5_SHARE_URL : ''}`;
  }

  /** In the order in which an invitation and a share card name it. */
  private offeredSeat() {
    const own = this.table.get_self_user_data();
    // Without own user data there is no seat to offer, and each caller then does nothing.
    if (!own) return undefined;
    const { _int_game_id: gameid, _int_room_id: roomid } = g_the_game_room._the_room_data;
    const { dwUserID: userid, wTableID: tableid, wChairID: chairid } = own;
    // The keys serve twice: their names become query parameters, and their order decides pwd.
    // Renaming or moving one changes what is sent.
    return { gameid, roomid, userid, tableid, chairid, invitechair: this.table.m_nInviteChair };
  }
}
