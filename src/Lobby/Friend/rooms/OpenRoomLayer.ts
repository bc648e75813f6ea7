/** The first step to a room with friends: who is to come. */

import type { struct_friend_info } from '../../../base/model/users.ts';
import { ScrollView, scroll, Toggle } from '../../../engine/index.ts';
import { friends, positionOf, presenceOf } from '../../../Public/friends/friendState.ts';
import { button, checkbox, note, palette, patch, type, well } from '../../../Public/kit/index.ts';
import { between, FOOT, FriendPanel, ROW_WIDTH } from '../panel.ts';
import { lamp, type RowPart, UserHeadNode, userList } from '../UserItemNode.ts';

/** Who sits in a known room comes before everybody else who is online. */
const rankOf = (friend: struct_friend_info) => Math.sign(presenceOf(friend)) + Math.sign(positionOf(friend).m_iKindID);

/**
 * `chosen` is the one record of who is to come. The boxes in the rows and the strip of heads are
 * two pictures of it, so each change goes through `flip`, which keeps all three in step.
 */
export class OpenRoomLayer extends FriendPanel {
  protected override readonly sound = 'click';
  /**
   * Sorted once when the step begins and kept, so rows do not change places while the player taps.
   */
  private offered: struct_friend_info[] = [];
  private readonly chosen = new Set<number>();

  private readonly tick: RowPart = (shown) => {
    const box = checkbox('Chosen', { x: 194, sound: 'click', onClick: () => this.flip(shown()) });
    return {
      nodes: [patch('Ground', { x: 194, w: 40, h: 40, color: palette.ivory }), box],
      // The box gets its state from the set on each fill, so a row that is filled for another
      // friend shows that friend's choice.
      fill: ({ _int_numid }) => box.need(Toggle).setSilently(this.chosen.has(_int_numid)),
    };
  };

  private readonly m_pSVFriendList = userList('Friends', between(136, -232), {
    parts: [lamp(96, 0), this.tick],
    onTap: (friend) => this.flip(friend),
    isOneLine: true,
  });
  private readonly m_pSVFriendImage = scroll('Heads', { w: ROW_WIDTH - 20, h: 92, axis: 'x' }).need(ScrollView);
  private readonly m_pTxtTip = note('Tip', { text: '选择朋友组局', size: type.label });

  built() {
    return this.frame('OpenRoomLayer', '和朋友开房', [
      well('Strip', { y: 182, w: ROW_WIDTH, h: 76, edge: 'top' }, [this.m_pSVFriendImage.node, this.m_pTxtTip]),
      this.m_pSVFriendList.node,
      this.cancelButton(),
      button('Next', { ...FOOT, x: 116, w: 220, text: '下一步', sound: 'click', onClick: () => this.OnBtnNext() }),
    ]);
  }

  /** Without friends the step is skipped. */
  begin() {
    // A friend with both signs at 1 ranks 2 and stands before one with a single 1, then 0.
    // `toSorted` leaves the shared list alone and keeps equals in their order.
    this.offered = friends().toSorted((a, b) => rankOf(b) - rankOf(a));
    // This return comes before the clearing, so `chosen` may still hold the last visit's picks;
    // `ShowLayerEx` hands over nobody while the window is closed.
    if (!this.offered.length) return this.ShowLayerEx();
    this.chosen.clear();
    for (const head of [...this.m_pSVFriendImage.content.children]) head.destroy();
    this.ShowLayer(true);
    this.showChoice();
  }

  /** Straight to the second step. */
  ShowLayerEx() {
    this.hub.SelectGameLayer.SetValue(this.isOpen ? this.chosen : []);
  }

  OnBtnNext() {
    // Before `close`, because `ShowLayerEx` passes the chosen guests on only while this window is
    // open.
    this.ShowLayerEx();
    this.close();
  }

  private flip(friend: struct_friend_info) {
    const { content } = this.m_pSVFriendImage;
    // `delete` answers whether the friend was in the set, so one call both tests and removes. The
    // head is found by the id as its node's name.
    if (this.chosen.delete(friend._int_numid)) content.child(`${friend._int_numid}`)?.destroy();
    else {
      this.chosen.add(friend._int_numid);
      content.add(UserHeadNode(friend, false));
    }
    this.showChoice();
  }

  private showChoice() {
    this.m_pTxtTip.active = !this.chosen.size;
    this.m_pSVFriendList.show(this.offered);
  }
}
