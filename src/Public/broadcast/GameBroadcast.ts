/** A table's banner: a bar that slides down for its lines, and up again after the last. */
import { NotificationCenter } from '../../base/events/NotificationCenter.ts';
import { MSG_ON_SCROLL_ITEM_CLICK } from '../../base/vocabulary/index.ts';
import { act, Button, bind, Label, type Node, node, sprite } from '../../engine/index.ts';
import { label, palette, pill, type } from '../kit/index.ts';
import type { TableScene } from '../table/index.ts';
import { Marquee } from './Marquee.ts';

const SLIDE_SECONDS = 0.3;
const [WIDTH, HEIGHT] = [420, 30];
const HIDDEN_Y = HEIGHT + 5;

export class GameBroadcast extends Marquee {
  bgNode!: Node;
  table!: TableScene;
  private stage: 'away' | 'coming' | 'shown' = 'away';

  /** The lines wait for the bar. */
  override update(dt: number) {
    if (this.stage === 'shown') super.update(dt);
  }

  show(words: string, isRed: boolean, isPlayers = false) {
    this.run(words, isRed, isPlayers);
    if (this.stage !== 'away') return;
    this.stage = 'coming';
    this.node.active = true;
    this.slide(true, () => {
      this.stage = 'shown';
    });
  }

  hide() {
    this.stage = 'away';
    this.slide(false, () => {
      this.node.active = false;
    });
  }

  /** Again when there is other room than before for what steps aside. */
  claimRoom() {
    this.table.giveWay(this.stage !== 'away', SLIDE_SECONDS);
  }

  onClick() {
    NotificationCenter.postNotification(MSG_ON_SCROLL_ITEM_CLICK);
  }

  protected override onEmpty() {
    this.hide();
  }

  private slide(isComing: boolean, then: () => void) {
    this.bgNode.stopActions();
    this.bgNode.run([act.moveTo(SLIDE_SECONDS, { y: isComing ? 0 : HIDDEN_Y }), act.call(then)]);
    this.claimRoom();
  }
}

/** Without a list behind it, it lets touches through to the game. */
export function bannerPrefab(table: TableScene) {
  const banner = new GameBroadcast();
  const bar = pill('Bar', { y: HIDDEN_Y, w: WIDTH, h: HEIGHT, color: palette.night }, [
    sprite('Horn', { picture: 'panels/horn', x: 22 - WIDTH / 2, w: 24, h: 24 }),
    node('Strip', { x: WIDTH / 2 - 14, w: WIDTH - 56, h: HEIGHT, anchor: [1, 0.5], clip: true }, [
      label('Item', { align: 'left', size: type.small, weight: 500, color: '#FFFFFF' }),
    ]),
  ]);
  const tree = node(
    'GameBroadcast',
    // Below the fish table's handbook, the lowest of the windows.
    { ...table.places.banner, w: WIDTH, h: HEIGHT, clip: true, isolated: true, order: 13, active: false },
    [table.has('broadcastList') ? bind(bar, Button, { onClick: () => banner.onClick() }) : bar],
  );
  return bind(tree, banner, (at) => ({ table, bgNode: bar, item: at('Item', Label) }));
}
