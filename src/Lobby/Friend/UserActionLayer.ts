/** The popup of a row: write to a friend, watch or delete them; accept or refuse a request. */
import { NotificationCenter } from '../../base/events/NotificationCenter.ts';
import type { struct_friend_info } from '../../base/model/users.ts';
import { MSG_UPDATE_FRIEND_SEE } from '../../base/vocabulary/index.ts';
import {
  Button,
  bind,
  Component,
  clamp,
  finder,
  Label,
  type Node,
  node,
  row,
  visibleSize,
} from '../../engine/index.ts';
import { ASKING, FRIEND, personOf, positionOf } from '../../Public/friends/friendState.ts';
import { type Kind, label, panel, pressMembers, shade, smallButton } from '../../Public/kit/index.ts';
import { ToolUtils } from '../../Public/ToolUtils.ts';
import type { FriendLayer } from './FriendLayer.ts';
import { ORDER } from './panel.ts';

const H = 150;
/**
 * Three keys make the popup 2 * 22 + 3 * 116 - 8 = 384 wide, and two make it 268.
 */
const [KEY, GAP, MARGIN] = [108, 8, 22];
/** From the row's button to the popup's nearer side. */
const ASIDE = 26;

/**
 * One popup serves all rows. SetValue gives it a person, chooses the keys and places it; the keys
 * act on whoever is in person at the tap. It has no opening or closing slide: its node is simply
 * made active or inactive.
 */
export class UserActionLayer extends Component {
  private person!: struct_friend_info;

  constructor(private readonly hub: FriendLayer) {
    super();
  }

  built() {
    const { commands } = this.hub;
    // Shared by the keys and the cover. The popup hides first and then acts, so it is already gone
    // when the action opens a chat. The cover gives no action, and so a tap outside merely closes.
    const closing = (act?: (id: number) => unknown) => ({
      sound: 'click' as const,
      onClick: () => {
        this.node.active = false;
        act?.(this.person._int_numid);
      },
    });
    const key = (name: string, text: string, kind: Kind, act: (id: number) => unknown) =>
      smallButton(name, { w: KEY, text, kind, ...closing(act) });
    const keys = { y: -20, gap: GAP };
    // It must come before the panel among the children, so that it lies behind the keys.
    const cover = shade('Cover', { block: false, opacity: 50 });
    cover.addComponent(Button, pressMembers({ isExit: true, ...closing() }));
    const tree = node('UserActionLayer', { active: false, order: ORDER.indexOf('UserActionLayer') }, [
      cover,
      panel('Popup', { h: H }, [
        label('Title', { y: 36 }),
        row('Friend', keys, [
          key('Delete', '删除', 'danger', (id) => commands.remove(id)),
          key('See', '旁观', 'secondary', (m_iNumid) =>
            NotificationCenter.postNotification(MSG_UPDATE_FRIEND_SEE, { m_iNumid, ...positionOf(this.person) }),
          ),
          key('Talk', '私聊', 'primary', () => this.hub.UserChatLayer.talkTo(this.person)),
        ]),
        row('Request', keys, [
          key('Refuse', '拒绝', 'danger', (id) => commands.answerRequest(id, false)),
          key('Accept', '接受', 'primary', (id) => commands.answerRequest(id, true)),
        ]),
      ]),
    ]);
    // Ties the finished tree to this component. The handlers above use this.node, but not before a
    // tap.
    bind<UserActionLayer>(tree, this);
    return this;
  }

  /** Opens beside the row's button, and whole on the screen. */
  SetValue(person: struct_friend_info, beside: Node) {
    const at = finder(this.node);
    const isRequest = person._int_status === ASKING;
    const isFriend = person._int_status === FRIEND;
    // The button lives in another tree, so its middle goes through world coordinates into the
    // popup's own.
    const { x, y } = this.node.toLocal(beside.toWorld(beside.middle));
    // The furthest the popup's centre may be from the middle: with 750 units in sight it is (750 -
    // 150) / 2 = 300, and a wanted y of 340 becomes 300.
    const reach = (visibleSize.height - H) / 2;
    // A friend has three keys. A request has two, and so has a person who is not yet a friend, for
    // whom Talk is hidden.
    const width = 2 * MARGIN + (isFriend ? 3 : 2) * (KEY + GAP) - GAP;
    this.person = person;
    // Must be active before the refresh at the end, which does nothing for a hidden popup.
    this.node.active = true;
    at('Popup').setSize(width, H);
    // x is the centre, so half the width is taken off too: at 384 wide it stands 26 + 192 = 218
    // left of the button, with its right side 26 away.
    at('Popup').setPosition(x - ASIDE - width / 2, clamp(y - 35, -reach, reach));
    ToolUtils.nameToShort(isRequest ? '请求成为朋友' : person._str_nickname, at('Title', Label), width - 48);
    at('Request').active = isRequest;
    at('Friend').active = !isRequest;
    at('Talk').active = isFriend;
    this.refresh();
  }

  /** The states may come while it is open, and a fetched list has a new record of everybody. */
  refresh() {
    // This also covers the time before the first SetValue, when there is no person yet.
    if (!this.node.active) return;
    // Somebody no longer in the list keeps the last record, so the keys still have a number to act
    // on.
    this.person = personOf(this.person._int_numid) ?? this.person;
    // Watching needs the lobby, and a friend whose position names a server; 0 means none.
    finder(this.node)('See', Button).enabled = this.hub.isInLobby && positionOf(this.person).m_iServerID !== 0;
  }
}
