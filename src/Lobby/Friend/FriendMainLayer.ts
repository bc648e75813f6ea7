/** The overlay's main panel: adding a friend, the conversations and the friends. */
import { EditBox, finder, node, Toggle } from '../../engine/index.ts';
import * as Friends from '../../Public/friends/friendState.ts';
import { button, hintDot, roundButton, tabs } from '../../Public/kit/index.ts';
import { ownDiamonds } from '../../Public/ownDiamonds.ts';
import { addFriendPage } from './AddFriendLayer.ts';
import { between, FOOT, FriendListPanel, ROW_WIDTH } from './panel.ts';
import { city, lamp, latestLine, type RowPart, userList, wealth } from './UserItemNode.ts';

/**
 * These ids are not tab positions: the friends page is 2 but stands first in PAGES. Tabs give a
 * position, and the rest of the class compares ids.
 */
const [INFOPAGE_CONVR, INFOPAGE_CARDFRIEND, INFOPAGE_ADDFREIEND] = [1, 2, 3];
/** In the order of the tabs. */
const PAGES = [
  [INFOPAGE_CARDFRIEND, 'CardFriendLayer', 'TabFriends', '好友'],
  [INFOPAGE_CONVR, 'ConversationLayer', 'TabConversations', '消息'],
  [INFOPAGE_ADDFREIEND, 'AddFriendLayer', 'TabAdd', '添加'],
] as const;

/**
 * Three pages share one frame, and m_iCurrPageIndex says which is on show. SwitchPage sets it and
 * then refreshes; refresh fills the list of that page alone, so a hidden list may be out of date
 * until its tab is chosen.
 */
export class FriendMainLayer extends FriendListPanel {
  m_iCurrPageIndex = INFOPAGE_ADDFREIEND;

  /**
   * Two buttons lie on the same spot and fill shows one of them: the check for somebody who is
   * asking to be a friend, the dots for anybody else. Both open the same popup. The friend is read
   * through shown() at the tap, so that a row given another friend acts for the new one.
   */
  private readonly actionButton: RowPart = (shown) => {
    const keys = (['secondary', 'primary'] as const).map((kind, i) => {
      // keys is still being made here; it is read when the tap comes, and then gives the popup the
      // button to open beside.
      const onClick = () => this.hub.UserActionLayer.SetValue(shown(), keys[i]);
      return roundButton(i ? 'Answer' : 'Action', {
        x: ROW_WIDTH / 2 - 32,
        y: -3,
        size: 46,
        kind,
        mark: i ? 'check' : 'more',
        sound: 'click',
        onClick,
      });
    });
    const fill = () => {
      keys[1].active = shown()._int_status === Friends.ASKING;
      keys[0].active = !keys[1].active;
    };
    return { nodes: keys, fill };
  };

  /**
   * It ends 80 units higher than the conversations do, at -232 against -312, which leaves room for
   * the diamonds and the room button.
   */
  private readonly m_pLVCardFriend = userList('Friends', between(156, -232), {
    parts: [wealth, lamp(96), city, this.actionButton],
    onTap: ({ _int_numid }) => this.hub.FriendInfoLayer.ShowLayer(true, _int_numid),
    empty: '还没有好友，去添加一位吧',
  });
  private readonly m_pLVConver = userList('Conversations', between(156, -312), {
    parts: [latestLine],
    onTap: (friend) => this.hub.UserChatLayer.talkTo(friend),
    empty: '还没有消息',
  });
  private readonly m_pImgHintCardFriend = hintDot('HintFriends', { x: -100, y: 20 });
  private readonly m_pImgHintConvr = hintDot('HintConversations', { x: 50, y: 20 });
  private readonly m_pBtnOpenRoom = button('OpenRoom', {
    ...FOOT,
    x: 116,
    w: 220,
    text: '和朋友开房',
    sound: 'click',
    onClick: () => this.hub.OpenRoomLayer.begin(),
  });

  built() {
    const names = PAGES.map(([, , name, text]) => [name, text] as const);
    // The tab hands over its position as text: '0' becomes PAGES[0][0], the friends page with id
    // 2. In the same way chosen: 2 below is the adding page, in step with the starting value of
    // m_iCurrPageIndex.
    const onChange = (_tab: unknown, data: string) => this.SwitchPage(PAGES[Number(data)][0]);
    return this.frame('FriendMainLayer', '我的好友', [
      tabs('Tabs', { y: 194, w: ROW_WIDTH, edge: 'top', tabs: names, chosen: 2, sound: 'click', onChange }, [
        this.m_pImgHintCardFriend,
        this.m_pImgHintConvr,
      ]),
      node('CardFriendLayer', {}, [
        this.m_pLVCardFriend.node,
        ownDiamonds({ ...FOOT, x: -132, y: -270 }),
        this.m_pBtnOpenRoom,
      ]),
      node('ConversationLayer', {}, [this.m_pLVConver.node]),
      addFriendPage(this.hub),
      this.m_pLoadingLayer.node,
    ]);
  }

  /**
   * The friends page is the one whose rows have a lamp, so the answer changes with the page.
   */
  protected get showsLamps() {
    return this.m_iCurrPageIndex === INFOPAGE_CARDFRIEND;
  }

  /**
   * Each opening starts at the adding page, whatever was on show before. The room button is set
   * here because it depends on the scene.
   */
  override ShowLayer(show: boolean) {
    super.ShowLayer(show);
    if (!show) return;
    this.m_pBtnOpenRoom.active = this.hub.isInLobby;
    this.SwitchPage(INFOPAGE_ADDFREIEND);
    this.OnFriendRedFlag();
  }

  SwitchPage(id: number) {
    // The names in PAGES are parts of these paths, so they must match the nodes made in built and
    // in addFriendPage.
    const at = finder(this.m_pImgInfoBack);
    // Set before pollSoon and refresh, for showsLamps and refresh both read it.
    this.m_iCurrPageIndex = id;
    for (const [page, name, tab] of PAGES) {
      at(`Image_base/${name}`).active = page === id;
      // Set silently, since an ordinary change would call onChange and so come back into this
      // method.
      at(`Image_base/Tabs/${tab}`, Toggle).setSilently(page === id);
    }
    this.pollSoon();
    this.refresh();
  }

  refresh() {
    const isWhole = Friends.isFetched();
    if (this.m_iCurrPageIndex === INFOPAGE_CARDFRIEND)
      this.m_pLVCardFriend.show(Friends.byStatus(Friends.everybody()), isWhole);
    if (this.m_iCurrPageIndex === INFOPAGE_CONVR) {
      // Must come before the conversations are read, or those with strangers would still be
      // listed.
      Friends.dropStrangersConversations();
      this.m_pLVConver.show(Friends.conversations(), isWhole);
    }
  }

  OnFriendRedFlag() {
    this.m_pImgHintConvr.active = Friends.hasNews(Friends.NEW_CHAT);
    this.m_pImgHintCardFriend.active = Friends.hasNews(Friends.NEW_REQUEST);
  }

  clearSearch() {
    finder(this.node)('SearchID', EditBox).text = '';
  }
}
