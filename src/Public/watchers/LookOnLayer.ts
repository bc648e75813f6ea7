/** Who watches the table. A player allows those behind their own chair to see the hand. */
import { NotificationCenter } from '../../base/events/NotificationCenter.ts';
import type { tagUserData } from '../../base/messages/def/GlobalDef.ts';
import { FRIENDMESSAGE, LOOKONMESSAGE, NotifyData, NotifyType } from '../../base/vocabulary/index.ts';
import { bind, Component, type Node, node, rgb, row, Toggle } from '../../engine/index.ts';
import { Speaker, withSpeaker } from '../chat/Speaker.ts';
import { SlideLayer, slidePanel } from '../dialogs/SlideLayer.ts';
import { checkbox, emptyNote, label, list, note, palette, patch, pressable } from '../kit/index.ts';
import { memberBadge, portrait } from '../table/headParts.ts';
import { isWatching } from '../table/room.ts';

export class LookOnNode extends Component {
  user!: tagUserData;
  m_cbLookOn!: Toggle;

  get m_iNumID() {
    return this.user.dwUserID;
  }

  get m_bIsAllowLookOn() {
    return this.m_cbLookOn.checked;
  }

  OnItemSelected() {
    NotificationCenter.postNotification(LOOKONMESSAGE, this);
  }

  /** The friend hub opens the watcher's card. */
  OnClickItem() {
    NotificationCenter.postNotification(FRIENDMESSAGE, new NotifyData(NotifyType.LOOKONNODEONCLICKITEM, this));
  }
}

function lookOnRow(user: tagUserData) {
  const entry = new LookOnNode();
  const tree = patch(`${user.dwUserID}`, { w: 404, h: 92, color: palette.jadeDeep }, [
    node('Head', { x: -156 }, portrait(64)),
    row('NameLine', { x: -114, anchor: [0, 0.5], gap: 6 }, [label('Name'), memberBadge({ y: -2 })]),
    checkbox('Allow', {
      text: '看牌',
      x: 124,
      ink: palette.celadon,
      sound: 'click',
      onChange: () => entry.OnItemSelected(),
    }),
  ]);
  withSpeaker(pressable(tree, { sound: 'click', onClick: () => entry.OnClickItem() }), rgb(255, 255, 255))
    .need(Speaker)
    .showUser(user);
  return bind(tree, entry, (at) => ({ user, m_cbLookOn: at('Allow', Toggle) }));
}

interface Watched {
  get_self_user_data(): tagUserData | null;
  readonly _list_look_user_data: readonly tagUserData[];
}

export class LookOnLayer extends SlideLayer {
  protected override readonly sound = 'click';
  m_pSrc!: Watched;
  content!: Node;
  nobody!: Node;

  private get rows() {
    return this.content.children.map((child) => child.need(LookOnNode));
  }

  override ShowLayer(show: boolean) {
    super.ShowLayer(show);
    const own = this.m_pSrc.get_self_user_data();
    if (!show || !own) return;
    const watchers = this.m_pSrc._list_look_user_data.filter(({ wTableID }) => wTableID === own.wTableID);
    // By the record: who has left and come back has a new one, and is allowed nothing.
    for (const { user, node } of this.rows) if (!watchers.includes(user)) node.destroy();
    for (const user of watchers) if (!this.content.child(`${user.dwUserID}`)) this.content.add(lookOnRow(user));
    for (const { user, m_cbLookOn } of this.rows)
      m_cbLookOn.node.active = !isWatching(own) && user.wChairID === own.wChairID;
    this.nobody.active = !watchers.length;
  }

  /** Silently, as the server has done. */
  untickAll() {
    for (const { m_cbLookOn } of this.rows) m_cbLookOn.setSilently(false);
  }
}

export function lookOnPrefab(table: Watched) {
  const tree = slidePanel('LookOnLayer', { title: '旁观列表', order: 70 }, [
    note('Hint', { text: '勾选后，您身后的旁观者可以看到您的手牌', y: 204, edge: 'top' }),
    list('List', { y: -66, w: 412, h: 488, edge: 'top bottom' }),
    emptyNote('Nobody', '还没有人旁观', { mark: 'eye', active: true }),
  ]);
  return bind(tree, LookOnLayer, (at) => ({ m_pSrc: table, content: at('content'), nobody: at('Nobody') }));
}
