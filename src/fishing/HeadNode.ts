/** The four seats' panels and marks, by chair: the table is never turned towards the player's own seat. */
import { addObservers, removeObservers } from '../base/events/observers.ts';
import type { tagUserData } from '../base/messages/def/GlobalDef.ts';
import { DEFAULT_FACE } from '../base/pictures/builtInFaces.ts';
import { g_the_face_manager } from '../base/pictures/class_face_manager.ts';
import { convert_gold_tostring2 } from '../base/text/moneyText.ts';
import { MSG_UPDATE_FACE_URL } from '../base/vocabulary/index.ts';
import { Component, type Figures, type Label, type Node, type Sprite } from '../engine/index.ts';
import { ToolUtils } from '../Public/ToolUtils.ts';
import { nicknameOf } from '../Public/table/room.ts';

const NAME_WIDTH = 94;

export interface Seat {
  panelInfo: Node;
  playerHead: Sprite;
  playerName: Label;
  playerGold: Figures;
  /** Around the player's own panel. */
  ownRim: Node;
  waitFlag: Node;
  noMoneyFlag: Node;
  /** Points out the player's own seat, until its first shot. */
  anim_position: Node;
}

export class HeadNode extends Component {
  seats: Seat[] = [];
  /** By chair: the user whom the seat shows. */
  readonly shownUsers: (number | undefined)[] = [];

  private readonly observers = { [MSG_UPDATE_FACE_URL]: this.OnFaceUrl };

  override onEnable() {
    addObservers(this, this.observers);
  }

  override onDisable() {
    removeObservers(this, this.observers);
  }

  setUserData(chair: number, user: tagUserData, isOwn: boolean) {
    const { dwUserID: userid, wFaceID: faceid, cbGender: sex, dwUserRight: right } = user;
    const seat = this.seats[chair];
    this.shownUsers[chair] = userid;
    ToolUtils.nameToShort(nicknameOf(userid), seat.playerName, NAME_WIDTH);
    // At another table the seat passes from user to user, and an uploaded face may be slow to come.
    g_the_face_manager.loadHeadImg(seat.playerHead, DEFAULT_FACE, true);
    g_the_face_manager.loadHeadImg(seat.playerHead, { userid, faceid, sex, right });
    seat.ownRim.active = isOwn;
    seat.panelInfo.active = true;
    seat.waitFlag.active = false;
  }

  setPlayerGold(chair: number, gold: number) {
    this.seats[chair].playerGold.text = convert_gold_tostring2(gold);
  }

  vacate(chair: number) {
    const seat = this.seats[chair];
    this.shownUsers[chair] = undefined;
    g_the_face_manager.loadHeadImg(seat.playerHead, DEFAULT_FACE, true);
    seat.panelInfo.active = seat.noMoneyFlag.active = seat.anim_position.active = false;
    seat.waitFlag.active = true;
  }

  private OnFaceUrl(userId: number) {
    g_the_face_manager.getUserUrlFaceImg(this.seats[this.shownUsers.indexOf(userId)]?.playerHead, userId);
  }
}
