/** The stake, the tiles left in the wall, the dice as they fell, and how far a series has come. */
import { g_the_game_room } from '../base/room/class_game_room.ts';
import { Component, frameOf, type Label, type Node, type Sprite } from '../engine/index.ts';
import { handsPlayed, isFriendRoom, isMatchRoom } from '../Public/table/index.ts';

const DICE_SECONDS = 2;

export class InfoNode extends Component {
  static override id = 'InfoNode';

  m_pTextBase!: Label;
  m_pImgBaseBack!: Node;
  m_pTextLeft!: Label;
  m_pTextRoomPass!: Label;
  m_pImgRoomPassBack!: Node;
  dice!: Sprite[];

  override onLoad() {
    this.showSeries('局数：', 0);
  }

  /**
   * Also refreshes the count of hands, so a caller need not call `showHands` as well.
   */
  SetBase(base: number) {
    this.showHands();
    this.m_pTextBase.text = `底注${base}`;
    this.m_pImgBaseBack.active = true;
  }

  showHands() {
    this.showSeries('局数:', handsPlayed());
  }

  SetWallCount(count: number) {
    this.m_pTextLeft.text = `剩余${count}张`;
  }

  SetDice(...faces: number[]) {
    // The loop runs over the dice, not the faces: `SetDice(3, 5)` puts `shaizi3` on the first die
    // and `shaizi5` on the second. A picture that is not found empties the die.
    for (const [i, die] of this.dice.entries()) die.frame = frameOf(`mahjong/shaizi${faces[i]}`) ?? null;
    this.scheduleOnce(this.hideDice, DICE_SECONDS);
  }

  Clear() {
    this.m_pImgBaseBack.active = false;
    this.m_pTextLeft.text = '';
    this.hideDice();
  }

  private hideDice() {
    for (const die of this.dice) die.frame = null;
  }

  /**
   * The text is written in every kind of room, but its backing shows only in friend and match
   * rooms. A match ignores `caption` and gives the total from `nJS` instead of the room number.
   */
  private showSeries(caption: string, hands: number) {
    const { nJS, pass } = g_the_game_room._the_table_info2;
    this.m_pImgRoomPassBack.active = isFriendRoom() || isMatchRoom();
    this.m_pTextRoomPass.text = isMatchRoom()
      ? `小组赛总局数:${nJS},当前局数:${hands}`
      : `房号:${pass}${caption}${hands}`;
  }
}
