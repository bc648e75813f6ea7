/** The seats as the services see them: where a chair's head is, what a press on it does, and a seat falling empty. */

import type { tagUserData } from '../../base/messages/def/GlobalDef.ts';
import { g_the_game_room } from '../../base/room/class_game_room.ts';
import { HN_MODE_INVITE, HN_MODE_SIT } from '../Constant.ts';
import { isWatching } from './room.ts';
import type { TableScene } from './TableScene.ts';

export class Seats {
  constructor(private readonly table: TableScene) {}

  /** None for a chair that the table does not have, and while the own chair is unknown. */
  find(chair: number) {
    const { table } = this;
    if (chair < 0 || chair >= table.get_server_data().wChairCount) return undefined;
    const view = table.switch_to_view_id(chair);
    const head = table.headNode[view];
    return head ? { view, head, at: head.node.toWorld(), isOwn: chair === table.get_self_chair_id() } : undefined;
  }

  /** A watcher sits down on an empty seat; a player invites a friend to it. */
  pressSeat(view: number) {
    const { table } = this;
    const own = table.get_self_user_data();
    if (!own) return;
    const chair = table.switch_to_chair_id(view);
    const mode = table.headNode[view]?.m_nMode;
    if (mode === HN_MODE_SIT) g_the_game_room.sit_down_from_look(own.wTableID, chair);
    if (mode !== HN_MODE_INVITE) return;
    table.m_nInviteChair = chair;
    table.m_pFriendLayer?.InviteLayer.ShowLayer(true);
  }

  pressHead(view: number) {
    const { table } = this;
    const user = table.get_user_data(table.switch_to_chair_id(view));
    if (user) table.m_pFriendLayer?.FriendInfoLayer.ShowLayer(true, user.dwUserID);
  }

  /** A watcher who leaves from behind a player changes nothing. */
  vacate(user: tagUserData, chair: number) {
    const { table } = this;
    const [seat, own] = [this.find(chair), table.get_self_user_data()];
    if (!seat || !own || table.get_user_data(chair)?.dwUserID !== user.dwUserID) return;
    seat.head.node.active = false;
    const readyMark = table.m_pImgReady[seat.view];
    if (readyMark) readyMark.active = false;
    if (isWatching(own)) seat.head.SetMode(HN_MODE_SIT);
    else if (!seat.isOwn) seat.head.SetMode(HN_MODE_INVITE);
  }
}
