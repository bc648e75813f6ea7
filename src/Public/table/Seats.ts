/** The seats as the services see them: where a chair's head is, and who sits at a view seat. */
import { times } from '../../engine/index.ts';
import type { TableScene } from './TableScene.ts';

export class Seats {
  constructor(private readonly table: TableScene) {}

  get chairs() {
    return times(this.table.get_server_data().wChairCount, (chair) => chair);
  }

  /** None for a chair that the table does not have or does not show. */
  find(chair: number) {
    const { table } = this;
    if (chair < 0 || chair >= table.get_server_data().wChairCount) return undefined;
    const view = table.viewOf(chair);
    const head = table.headNode[view];
    return head ? { view, at: head.node.toWorld(), isOwn: chair === table.get_self_chair_id() } : undefined;
  }

  /** −1 for a view seat that shows no chair. */
  chairAt(view: number) {
    return this.chairs.findIndex((chair) => this.table.viewOf(chair) === view);
  }

  /** Never a watcher. */
  playerAt(view: number) {
    return this.table._ptr_user_data[this.chairAt(view)];
  }
}
