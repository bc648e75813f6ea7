/** The lobby's marquee, which stays once it has had a line. */
import type { struct_broadcast_data } from '../../base/lobby_define.ts';
import { find } from '../../engine/index.ts';
import { lineOf, Marquee } from '../../Public/broadcast/Marquee.ts';

export class Broadcast extends Marquee {
  static override id = 'Broadcast';

  /** Does nothing in a scene without a marquee. */
  static show(words: string, system: boolean, isPlayers = false) {
    const marquee = find('Canvas/BroadcastNode')?.getComponent(Broadcast);
    if (!marquee) return;
    marquee.node.active = true;
    marquee.run(words, system, isPlayers);
  }

  static showLine(line: struct_broadcast_data) {
    Broadcast.show(...lineOf(line));
  }
}
