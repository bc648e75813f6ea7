/** The latest broadcasts, the newest on top. */
import { addObservers, removeObservers } from '../../base/events/observers.ts';
import { get_broadcast_data } from '../../base/global/scenes.ts';
import type { struct_broadcast_data } from '../../base/lobby_define.ts';
import { MSG_UPDATE_NEW_BROADCAST, type NotifyData } from '../../base/vocabulary/index.ts';
import { bind, Component, type Node } from '../../engine/index.ts';
import { dialog, emptyNote, list } from '../kit/index.ts';
import { BroadcastNodeEx, broadcastRow } from './BroadcastNodeEx.ts';

const MOST_ROWS = 50;

/** It is built at its first opening. Until then the global store has kept the lines for it. */
export class BroadcastLayer extends Component {
  content!: Node;
  emptyNote!: Node;
  /** Older lines that have no row yet, the oldest first. A step makes one, so that opening stays smooth. */
  private backlog: struct_broadcast_data[] = [];

  private readonly events = {
    [MSG_UPDATE_NEW_BROADCAST]: (event?: NotifyData<struct_broadcast_data>) => {
      const line = event?.GetData();
      if (line) this.AddMessage(line);
    },
  };

  override onLoad() {
    // Observed from loading until destruction and not just while shown, so a line that comes while
    // the list is closed still gets its row.
    addObservers(this, this.events);
    this.RecoverMessage();
  }

  override update() {
    const line = this.backlog.pop();
    // Lines are popped from the newest end and each row goes below the one before, which leaves
    // the newest on top. Once there are fifty rows, the older lines still left are popped without
    // getting one.
    if (line && this.content.children.length < MOST_ROWS) this.addRow(line);
  }

  override onDestroy() {
    removeObservers(this, this.events);
  }

  ShowLayer(show: boolean) {
    this.node.active = show;
  }

  AddMessage(line: struct_broadcast_data) {
    // Drops the fiftieth row to make room for the new one on top. With fewer rows there is nothing
    // at index 49 and nothing is destroyed.
    this.content.children.at(MOST_ROWS - 1)?.destroy();
    this.addRow(line, 0);
  }

  private RecoverMessage() {
    for (let line = get_broadcast_data(); line; line = get_broadcast_data()) this.backlog.push(line);
    if (this.backlog.length) this.content.destroyChildren();
    // This can only turn the note off: once hidden it stays hidden, even if the backlog is empty.
    this.emptyNote.active &&= !this.backlog.length;
  }

  private addRow(line: struct_broadcast_data, index?: number) {
    this.emptyNote.active = false;
    this.content.add(broadcastRow(this.content.width), index).need(BroadcastNodeEx).SetChat(line);
  }
}

export function broadcastListPrefab() {
  // Made before the tree, because the handler for closing refers to it. `bind` then gives it its
  // nodes.
  const layer = new BroadcastLayer();
  const frame = { w: 720, h: 520, title: '广播', order: 65, active: false, sound: 'button' } as const;
  const tree = dialog('BroadcastLayer', { ...frame, onClose: () => layer.ShowLayer(false) }, [
    list('List', { y: -6, w: 660, h: 432 }),
    emptyNote('Empty', '还没有广播', { active: true }),
  ]);
  return bind(tree, layer, (at) => ({ content: at('content'), emptyNote: at('Empty') }));
}
