/** Who watches the table. A player allows those behind their own chair to see the hand. */
import { NotificationCenter } from '../../base/events/NotificationCenter.ts';
import type { tagUserData } from '../../base/messages/def/GlobalDef.ts';
import { FRIENDMESSAGE, LOOKONMESSAGE, NotifyData, NotifyType } from '../../base/vocabulary/index.ts';
import { bind, Component, type Node, node, rgb, row, Toggle } from '../../engine/index.ts';
import { Speaker, withSpeaker } from '../chat/Speaker.ts';
import { type Row, type RowList, rowList } from '../dialogs/RowList.ts';
import { SlideLayer, slidePanel } from '../dialogs/SlideLayer.ts';
import { checkbox, emptyNote, label, note, palette, patch, pressable } from '../kit/index.ts';
import { memberBadge, portrait } from '../table/headParts.ts';
import { isWatching } from '../table/room.ts';

/**
 * One row of the list. It keeps no leave of its own: the tick is read from the layer's `allowed`,
 * so a row can be given another watcher without carrying over the last one's tick.
 */
export class LookOnNode extends Component implements Row<tagUserData> {
  user!: tagUserData;
  m_cbLookOn!: Toggle;

  constructor(private readonly layer: LookOnLayer) {
    super();
  }

  get m_iNumID() {
    return this.user.dwUserID;
  }

  get m_bIsAllowLookOn() {
    return this.layer.allowed.has(this.user);
  }

  SetValue(user: tagUserData) {
    this.user = user;
    this.node.need(Speaker).showUser(user);
    // Only a watcher behind the player's own chair can be given leave, so the others have no box.
    this.m_cbLookOn.node.active = this.layer.isBehindPlayer(user);
    // Silently, because a change that reached OnItemSelected would post LOOKONMESSAGE and send the
    // leave to the server again.
    this.m_cbLookOn.setSilently(this.m_bIsAllowLookOn);
  }

  OnItemSelected({ checked }: Toggle) {
    if (checked) this.layer.allowed.add(this.user);
    else this.layer.allowed.delete(this.user);
    // Posted after the set has changed: the listener reads m_bIsAllowLookOn, which looks into that
    // same set.
    NotificationCenter.postNotification(LOOKONMESSAGE, this);
  }

  /** The friend hub opens the watcher's card. */
  OnClickItem() {
    NotificationCenter.postNotification(FRIENDMESSAGE, new NotifyData(NotifyType.LOOKONNODEONCLICKITEM, this));
  }
}

/**
 * The handlers name `entry` before bind has tied it to the tree. That works because they run only
 * on a press.
 */
function lookOnRow(layer: LookOnLayer) {
  const entry = new LookOnNode(layer);
  const tree = patch('LookOnNode', { w: 404, h: 92, color: palette.jadeDeep }, [
    node('Head', { x: -156 }, portrait(64)),
    row('NameLine', { x: -114, anchor: [0, 0.5], gap: 6 }, [label('Name'), memberBadge({ y: -2 })]),
    checkbox('Allow', {
      text: '看牌',
      x: 124,
      ink: palette.celadon,
      sound: 'click',
      onChange: (box) => entry.OnItemSelected(box),
    }),
  ]);
  withSpeaker(pressable(tree, { sound: 'click', onClick: () => entry.OnClickItem() }), rgb(255, 255, 255));
  return bind(tree, entry, (at) => ({ m_cbLookOn: at('Allow', Toggle) })).need(LookOnNode);
}

/**
 * The part of the table that the list reads. Both members are read afresh at each refresh, since a
 * new arrival can replace the records.
 */
interface Watched {
  get_self_user_data(): tagUserData | null;
  readonly _list_look_user_data: readonly tagUserData[];
}

export class LookOnLayer extends SlideLayer {
  protected override readonly sound = 'click';
  m_pSrc!: Watched;
  list!: RowList<tagUserData>;
  hint!: Node;
  nobody!: Node;
  /** Who may see the hand. By the record: who has left and come back has a new one, and is allowed nothing. */
  readonly allowed = new Set<tagUserData>();

  override ShowLayer(show: boolean) {
    super.ShowLayer(show);
    if (show) this.refresh();
  }

  /**
   * False while the player has no record, and false for one who is only watching, as a watcher has
   * no hand to show.
   */
  isBehindPlayer({ wChairID }: tagUserData) {
    const own = this.m_pSrc.get_self_user_data();
    return !!own && !isWatching(own) && wChairID === own.wChairID;
  }

  /** Silently, as the server has done. After a gap the watchers' new records follow the player's own. */
  untickAll() {
    // Cleared at once, but the rows are drawn again later, when the new records are there to be
    // shown.
    this.allowed.clear();
    this.scheduleOnce(this.refresh);
  }

  private refresh() {
    const own = this.m_pSrc.get_self_user_data();
    if (!own) return;
    const watchers = this.m_pSrc._list_look_user_data.filter(({ wTableID }) => wTableID === own.wTableID);
    // Compared by identity, so a watcher who returns under the same id with a new record loses the
    // leave. Deleting from a Set during its own iteration is allowed.
    for (const user of this.allowed) if (!watchers.includes(user)) this.allowed.delete(user);
    this.list.show(watchers);
    // The hint speaks of the player's own hand, so one who only watches does not get it.
    this.hint.active = !isWatching(own);
    this.nobody.active = !watchers.length;
  }
}

export function lookOnPrefab(table: Watched) {
  const layer = new LookOnLayer();
  const list = rowList<tagUserData>(
    'List',
    { y: -64, w: 412, h: 492, edge: 'top bottom' },
    { pitch: 100, keyOf: ({ dwUserID }) => dwUserID, make: () => lookOnRow(layer) },
  );
  const tree = slidePanel('LookOnLayer', { title: '旁观列表', order: 70 }, [
    note('Hint', { text: '勾选后，您身后的旁观者可以看到您的手牌', y: 204, edge: 'top' }),
    list.node,
    emptyNote('Nobody', '还没有人旁观', { mark: 'eye', active: true }),
  ]);
  return bind(tree, layer, (at) => ({ m_pSrc: table, list, hint: at('Hint'), nobody: at('Nobody') }));
}
