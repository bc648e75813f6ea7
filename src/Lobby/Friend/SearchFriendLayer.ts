/** The user who was searched for by number. */
import type { Heard } from '../../base/gate/commands.ts';
import type { struct_friend_info } from '../../base/model/users.ts';
import { asObject } from '../../base/text/json.ts';
import { Button } from '../../engine/index.ts';
import { ASKED, FRIEND, statusOf } from '../../Public/friends/friendState.ts';
import { personFrom } from '../../Public/friends/records.ts';
import { SendFriendWSMessage } from '../../Public/friends/requests.ts';
import { smallButton } from '../../Public/kit/index.ts';
import { between, FriendPanel } from './panel.ts';
import { type RowPart, userList } from './UserItemNode.ts';

/**
 * Opened by search, not by ShowLayer alone: search puts in an empty list, shows the panel and
 * sends the request, and the reply fills the list. The row's button passes the person on to the
 * hub.
 */
export class SearchFriendLayer extends FriendPanel {
  /** Each search has a list of its own, so that a late reply to an earlier one shows nothing. */
  private found: struct_friend_info[] = [];
  private readonly m_pLoadingLayer = this.busyOverlay();

  private readonly addButton: RowPart = (shown) => {
    const add = smallButton('Add', {
      x: 166,
      y: -2,
      text: '添加',
      sound: 'click',
      onClick: () => this.hub.befriend(shown()),
    });
    // The state is looked up by number each time, as the found record is not updated. A stranger
    // gets a working button, somebody already asked a disabled one, and a friend none.
    const fill = () => {
      const status = statusOf(shown()._int_numid);
      add.active = status !== FRIEND;
      // It stays, so that a second tap does not go to the row.
      add.need(Button).enabled = status !== ASKED;
    };
    return { nodes: [add], fill };
  };

  private readonly m_pSVSearchFriend = userList('Found', between(220, -312), {
    parts: [this.addButton],
    onTap: ({ _int_numid }) => this.hub.FriendInfoLayer.ShowLayer(true, _int_numid),
    isOneLine: true,
  });

  built() {
    return this.frame('SearchFriendLayer', '添加朋友', [this.m_pSVSearchFriend.node, this.m_pLoadingLayer.node]);
  }

  search(userid: number) {
    const found: struct_friend_info[] = [];
    // True for the latest search alone. If 12 is searched and then 34, the late reply for 12 finds
    // another list in this.found and leaves the loading overlay on for 34.
    const answered = () => found === this.found && this.m_pLoadingLayer.ShowLoading(false);
    const granted = ({ friendinfo }: Heard<'findid'>) => {
      answered();
      const wire = asObject(friendinfo);
      // A reply without a person leaves the list empty. A late one adds to its own list, which is
      // no longer shown.
      if (wire) found.push(personFrom(wire));
      this.refresh();
    };
    // Replaced before the panel is shown and refreshed, so the earlier result does not appear
    // again.
    this.found = found;
    this.ShowLayer(true);
    this.refresh();
    this.m_pLoadingLayer.awaitNext();
    // A late refusal leaves the overlay alone, but its reason is still shown.
    const refused = (reason: string) => {
      answered();
      this.hub.toast(reason);
    };
    SendFriendWSMessage('findid', { userid }, { granted, refused }, this.hub);
  }

  refresh() {
    this.m_pSVSearchFriend.show(this.found);
  }
}
