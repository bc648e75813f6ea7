/** The popup of a row: watch or delete a friend, accept or refuse a request. */
import { NotificationCenter } from '../../base/events/NotificationCenter.ts';
import type { struct_friend_info } from '../../base/model/users.ts';
import { MSG_UPDATE_FRIEND_SEE } from '../../base/vocabulary/index.ts';
import { Button, bind, Component, clamp, finder, Label, type Node, node, visibleSize } from '../../engine/index.ts';
import { type Kind, label, panel, shade, smallButton } from '../../Public/kit/index.ts';
import { ToolUtils } from '../../Public/ToolUtils.ts';
import type { FriendLayer } from './FriendLayer.ts';
import { ASKING, positionOf } from './friendState.ts';
import { clicked, ORDER } from './panel.ts';

const [W, H] = [268, 150];

export class UserActionLayer extends Component {
  private person!: struct_friend_info;

  constructor(private readonly hub: FriendLayer) {
    super();
  }

  built() {
    const { commands } = this.hub;
    const closing = (act?: (id: number) => unknown) =>
      clicked(() => {
        this.node.active = false;
        act?.(this.person._int_numid);
      });
    const key = (name: string, x: number, text: string, kind: Kind, act: (id: number) => unknown) =>
      smallButton(name, { x, y: -20, w: 108, text, kind, onClick: closing(act) });
    const cover = shade('Cover', { block: false, opacity: 50 });
    cover.addComponent(Button, { onClick: closing() });
    const tree = node('UserActionLayer', { active: false, order: ORDER.indexOf('UserActionLayer') }, [
      cover,
      panel('Popup', { w: W, h: H }, [
        label('Title', { y: 36 }),
        node('Friend', {}, [
          key('Delete', -58, '删除', 'danger', (id) => commands.remove(id)),
          key('See', 58, '旁观', 'secondary', (m_iNumid) =>
            NotificationCenter.postNotification(MSG_UPDATE_FRIEND_SEE, { m_iNumid, ...positionOf(this.person) }),
          ),
        ]),
        node('Request', {}, [
          key('Refuse', -58, '拒绝', 'danger', (id) => commands.answerRequest(id, false)),
          key('Accept', 58, '接受', 'primary', (id) => commands.answerRequest(id, true)),
        ]),
      ]),
    ]);
    bind<UserActionLayer>(tree, this);
    return this;
  }

  /** Opens beside the row's button, and whole on the screen. */
  SetValue(person: struct_friend_info, beside: Node) {
    const at = finder(this.node);
    const isRequest = person._int_status === ASKING;
    const { x, y } = this.node.toLocal(beside.toWorld(beside.middle));
    const reach = (visibleSize.height - H) / 2;
    this.person = person;
    this.node.active = true;
    at('Popup').setPosition(x - 160, clamp(y - 35, -reach, reach));
    ToolUtils.nameToShort(isRequest ? '请求成为朋友' : person._str_nickname, at('Title', Label), W - 48);
    at('Request').active = isRequest;
    at('Friend').active = !isRequest;
    at('See', Button).enabled = this.hub.isInLobby && positionOf(person).m_iServerID !== 0;
  }
}
