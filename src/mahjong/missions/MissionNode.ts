/** The missions of a hand. Their panel comes out of its button, and goes back by itself. */
import { act, Component, type Label, type Node, type Point, type Sprite } from '../../engine/index.ts';
import { GetFanTypeRes } from '../common/fanPictures.ts';
import type { MissionInfo } from '../common/GameData.ts';
import { showMark } from '../HeadNodeUI.ts';
import { MT_SUO, MT_TONG, MT_WAN } from '../MJDef.ts';

const MOVE_SECONDS = 0.2;
const OPEN_SECONDS = 5;
/**
 * Partial, because a hand may name a suit that has no picture; the lookup then gives undefined and
 * GetMahTypeRes turns it into an empty path.
 */
const SUITS: Partial<Record<number, string>> = { [MT_TONG]: 'tongzi', [MT_WAN]: 'wanzi', [MT_SUO]: 'tiaozi' };

/**
 * Pictures exist for two multiples: 64 gives "textures/scmj/mission/64", while 16 gives an empty
 * path.
 */
const GetFanCountRes = (count: number) => (count === 32 || count === 64 ? `textures/scmj/mission/${count}` : '');
const GetMahTypeRes = (suit: number) => (SUITS[suit] ? `textures/scmj/mission/${SUITS[suit]}` : '');

export class MissionNode extends Component {
  static override id = 'MissionNode';

  button!: Node;
  m_pImgBack!: Node;
  openAt!: Point;
  /** The fan, the multiple and the suit. */
  slots!: { node: Node; picture: Sprite; reward: Label }[];
  /** The neighbour's head, which would stick out from under three missions. */
  covered!: Node;

  /**
   * The missions are filled in before the panel opens, since ShowLayer reads from the slots
   * whether all three are in use.
   */
  announce(missions: MissionInfo) {
    this.node.active = true;
    this.SetMissionInfo(missions);
    this.ShowLayer(true);
  }

  SetMissionInfo(info: MissionInfo) {
    const fan = GetFanTypeRes(info.dwFanType);
    const missions = [
      [info.nFanTypeGift, fan && `mahjong/fan/${fan}`],
      [info.nFanCountGift, GetFanCountRes(info.nFanCount)],
      [info.nMahTypeGift, GetMahTypeRes(info.nMahType)],
    ] as const;
    // Matched to the slots by position, so this list must keep their order. A gift of 0 hides its
    // slot.
    for (const [at, [gift, path]] of missions.entries()) {
      const { node, picture, reward } = this.slots[at];
      node.active = gift > 0;
      reward.text = gift;
      showMark(picture, path);
    }
  }

  ShowLayer(open: boolean) {
    const back = this.m_pImgBack;
    const place = open ? this.openAt : this.button.position;
    // Drops the pending timeout together with any unfinished move. Otherwise a panel opened again
    // after 4 seconds would close 1 second later instead of 5.
    back.stopActions();
    back.run(act.together(act.moveTo(MOVE_SECONDS, place), act.scaleTo(MOVE_SECONDS, open ? 1 : 0)));
    // Runs beside the move, so the 5 seconds include the 0.2 of opening.
    if (open) back.run([act.wait(OPEN_SECONDS), act.call(() => this.on_timeout())]);
    // With two missions or fewer the neighbour's head stays visible.
    const covers = open && this.slots.every(({ node }) => node.active);
    this.covered.stopActions();
    this.covered.run(act.fadeTo(MOVE_SECONDS, covers ? 0 : 255));
  }

  on_timeout() {
    this.ShowLayer(false);
  }

  /**
   * Closes without any movement, for the next hand. The actions stop first, or a running fade or
   * timeout would write over the values set here.
   */
  Clear() {
    this.m_pImgBack.stopActions();
    this.m_pImgBack.scale = 0;
    this.covered.stopActions();
    this.covered.opacity = 255;
    this.node.active = false;
  }
}
