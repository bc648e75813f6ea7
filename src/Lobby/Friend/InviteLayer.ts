/** Whom to bring to an empty seat. It only asks: the table invites, copies and shares. */
import { NotificationCenter } from '../../base/events/NotificationCenter.ts';
import { gettimestamp } from '../../base/util/time.ts';
import { COPYROOMNUMMESSAGE, INVITEMESSAGE, ONBTNCOPYINVITEFRIEND } from '../../base/vocabulary/index.ts';
import { row } from '../../engine/index.ts';
import { byStatus, friends, isFetched } from '../../Public/friends/friendState.ts';
import { TYPE_FRIEND_INVITE, TYPE_WX_INVITE } from '../../Public/invitations/Invitations.ts';
import { button, type Kind, label, note, smallButton, type } from '../../Public/kit/index.ts';
import { isAndroid } from '../../platform/index.ts';
import { between, FOOT, FriendListPanel } from './panel.ts';
import { lamp, type RowPart, userList, wealth } from './UserItemNode.ts';

/**
 * In the unit of gettimestamp. A friend invited at 100 cannot be invited again at 104, but can at
 * 105.
 */
const REST_SECONDS = 5;

/**
 * Its events carry the panel itself, and whoever hears INVITEMESSAGE finds the kind of invitation
 * and the friend in its public fields. These must therefore be set before post is called.
 */
export class InviteLayer extends FriendListPanel {
  m_iInviteType = 0;
  /**
   * Belongs to an invitation of the friend kind; OnBtnInvite leaves the last friend's number
   * standing here.
   */
  m_iNumid = 0;
  protected readonly showsLamps = true;
  /** When each friend was last invited. */
  private readonly m_MapNumid2Time = new Map<number, number>();

  /**
   * The friend is read at the tap and not when the row is made, for a row can come to show another
   * friend.
   */
  private readonly inviteButton: RowPart = (shown) => {
    const onClick = () => this.invite(shown()._int_numid);
    return {
      nodes: [smallButton('Invite', { x: 186, y: -2, w: 68, text: '邀请', size: type.small, sound: 'click', onClick })],
      // The button looks the same for everybody, so there is nothing to bring up to date.
      fill() {},
    };
  };

  private readonly m_pLVFriendList = userList('Friends', between(184, -200), {
    parts: [wealth, lamp(80, -17), this.inviteButton],
    // A tap anywhere on the row does what its button does, under the same waiting time.
    onTap: ({ _int_numid }) => this.invite(_int_numid),
    empty: '还没有好友',
  });

  built() {
    const key = (name: string, text: string, kind: Kind, act: () => unknown) =>
      button(name, { w: 144, size: type.label, text, kind, sound: 'click', onClick: act });
    return this.frame('InviteLayer', '邀请好友', [
      label('Heading', { y: 207, edge: 'top', text: '邀请你的朋友加入游戏' }),
      this.m_pLVFriendList.node,
      note('Outside', { ...FOOT, y: -220, text: '邀请微信朋友加入牌局' }),
      row('Buttons', { ...FOOT, gap: 10 }, [
        key('Copy', '复制邀请', 'secondary', () => this.post(ONBTNCOPYINVITEFRIEND)),
        key('Share', isAndroid() ? '邀请好友' : '分享牌局', 'secondary', () => this.post(COPYROOMNUMMESSAGE)),
        key('ChatApp', '微信邀请', 'primary', () => this.OnBtnInvite()),
      ]),
      this.m_pLoadingLayer.node,
    ]);
  }

  override ShowLayer(show: boolean) {
    super.ShowLayer(show);
    if (!show) return;
    this.pollSoon();
    this.refresh();
    // After the refresh, so that the list goes to the start with its new rows in it.
    this.m_pLVFriendList.view.scrollToStart();
  }

  refresh() {
    this.m_pLVFriendList.show(byStatus(friends()), isFetched());
  }

  OnBtnInvite() {
    this.m_iInviteType = TYPE_WX_INVITE;
    this.post(INVITEMESSAGE);
  }

  /**
   * Both the type and the number are in place before the event goes out, and the panel closes
   * after it.
   */
  private invite(userId: number) {
    // Somebody never invited counts as invited at -Infinity, so the difference is infinite and
    // passes. A tap that comes too early returns here, and the panel stays open. The times are
    // kept when the panel closes.
    if (gettimestamp() - (this.m_MapNumid2Time.get(userId) ?? -Infinity) < REST_SECONDS) return;
    this.m_MapNumid2Time.set(userId, gettimestamp());
    this.m_iInviteType = TYPE_FRIEND_INVITE;
    this.m_iNumid = userId;
    this.post(INVITEMESSAGE);
    this.close();
  }

  private post(event: string) {
    NotificationCenter.postNotification(event, this);
  }
}
