/** One row of the bill list: game and room, the players with their results, and the replay button. */
import { addObservers, removeObservers } from '../../base/events/observers.ts';
import { g_config } from '../../base/global/class_config.ts';
import { state } from '../../base/global/state.ts';
import { STATION_FRIEND } from '../../base/messages/def/GlobalDef.ts';
import { g_the_face_manager } from '../../base/pictures/class_face_manager.ts';
import { setGameVipInfo } from '../../base/pictures/dressDisplay.ts';
import { MSG_UPDATE_FACE_URL } from '../../base/vocabulary/index.ts';
import { bind, Component, type Finder, Label, type Node, node, randomInt, Sprite, sprite } from '../../engine/index.ts';
import * as kit from '../../Public/kit/index.ts';
import { ToolUtils } from '../../Public/ToolUtils.ts';
import { memberBadge } from '../../Public/table/headParts.ts';
import { FRIEND_BILLS, POSITIONS, scoreText, struct_payment_data } from './paymentData.ts';

const { palette, type } = kit;
/**
 * By stationId, for bills outside friend rooms; an id not listed leaves the text blank.
 */
const LEVELS: Partial<Record<number, string>> = { 1: '初级房', 2: '中级房', 3: '高级房' };
const NAME_WIDTH = 122;

/**
 * The paths must match the names in playerSlot, where each slot repeats the same child names under
 * its own node.
 */
const slotMembers = (at: Finder, name: string) => ({
  node: at(name),
  nickname: at(`${name}/Name`, Label),
  score: at(`${name}/Score`, Label),
  win: at(`${name}/Win`),
  lose: at(`${name}/Lose`),
  face: at(`${name}/Head/Face`, Sprite),
  badge: at(`${name}/VipInfoBg`, Sprite),
  level: at(`${name}/VipInfoBg/VipLevel`, Label),
});

/**
 * A row is reused from page to page. Its owner calls resetPaymentData, fills m_pPaymentData,
 * activates the node and then calls SetValue, which draws from that data alone.
 */
export class PaymentNode extends Component {
  gameName!: Label;
  room!: Label;
  rounds!: Label;
  time!: Label;
  replayButton!: Node;
  slots!: ReturnType<typeof slotMembers>[];
  m_pOwnFlag!: Node;
  m_pDissFlag!: Node;

  /**
   * Refilled but never replaced, so the replay button can hold on to the row and still find the
   * present bill.
   */
  readonly m_pPaymentData = new struct_payment_data();
  /** By slot; 0 for none. */
  readonly m_pViewUseerids = POSITIONS.map(() => 0);

  /**
   * Kept in a field so that onDisable removes the very same set that onEnable added.
   */
  private readonly observers = { [MSG_UPDATE_FACE_URL]: this.OnFaceUrl };

  override onEnable() {
    addObservers(this, this.observers);
  }

  override onDisable() {
    removeObservers(this, this.observers);
  }

  /**
   * Clearing the ids matters as well: a late picture for a player of the former bill then finds no
   * slot.
   */
  resetPaymentData() {
    this.m_pPaymentData.reset();
    this.m_pViewUseerids.fill(0);
    this.node.active = false;
  }

  SetValue() {
    const bill = this.m_pPaymentData;
    // A friend room is told by its number and its rounds played; other rooms show their level and
    // no rounds.
    const isSeries = bill.stationId === STATION_FRIEND;
    const players = bill.userids.length;
    this.gameName.text = g_config.m_MapPayment.find(bill.kindid) ?? '';
    this.room.text = isSeries ? `房号：${bill.password}` : (LEVELS[bill.stationId] ?? '');
    this.rounds.node.active = isSeries;
    this.rounds.text = `${bill.playedGames}/${bill.totalGames}`;
    this.time.text = `结束：${bill.logtime}`;
    this.replayButton.active = state._vector_replay_gameid.has(bill.kindid);

    // Slots and flags are switched off first, because a bill with two players may follow one with
    // four and showPlayer only switches things on.
    for (const { node } of this.slots) node.active = false;
    this.m_pOwnFlag.active = this.m_pDissFlag.active = false;
    // Puts a randomly picked player first, and with no players passes 0 without drawing a number.
    // It has to come before the loop, which reads the bill by place.
    bill.swapFirstWith(players && randomInt(players));
    // Two players face each other.
    for (const place of bill.userids.keys()) this.showPlayer(place, players === 2 ? 2 * place : place);
  }

  /**
   * Compares by slot, not by place in the bill, since the two differ when there are two players.
   */
  OnFaceUrl(userId: number, url: string) {
    for (const [at, { face }] of this.slots.entries())
      if (this.m_pViewUseerids[at] === userId) g_the_face_manager.loadHeadImg(face, url, false, userId);
  }

  /**
   * `place` counts in the bill's arrays and `at` in the slots: of two players, the second has
   * place 1 but slot 2.
   */
  private showPlayer(place: number, at: number) {
    const [bill, slot] = [this.m_pPaymentData, this.slots[at]];
    const score = bill.vWinLose[place];
    this.m_pViewUseerids[at] = bill.userids[place];
    slot.node.active = true;
    ToolUtils.nameToShort(bill.vUserNickName[place], slot.nickname, NAME_WIDTH);
    slot.score.text = scoreText(score);
    // A score of 0 counts as a win, so exactly one of the two plates shows.
    slot.win.active = score >= 0;
    slot.lose.active = score < 0;
    slot.badge.node.active = bill.memberOrder[place] > 0;
    setGameVipInfo(slot.badge, slot.level, bill.memberOrder[place]);
    g_the_face_manager.loadListedFace(slot.face, bill.userids[place], bill.faceURL[place]);

    // Only friend bills mark the owner and the one who dissolved the room; the flags stay hidden
    // for others.
    if (bill.gameType !== FRIEND_BILLS) return;
    if (place === bill.ownerChairId) pin(this.m_pOwnFlag, slot.node);
    if (place === bill.dissChairId) pin(this.m_pDissFlag, slot.node);
  }
}

/**
 * The row has one mark of each kind, a sibling of the slots, so it is moved rather than copied.
 * Slot 1 stands at x 4, which puts the mark at -38; its y stays.
 */
function pin(mark: Node, slot: Node) {
  mark.active = true;
  mark.x = slot.x - 42;
}

function playerSlot(at: number) {
  // Shared by both plates, which lie on the same spot under the score.
  const plate = { y: -42, w: 112, h: 26 };
  // Slots stand 132 apart, so slot 0 is at -128 and slot 2 at 136.
  return node(`playerNode${at}`, { x: -128 + at * 132 }, [
    kit.head('Head', { y: 27, size: 60 }),
    memberBadge({ x: 38, y: 9, scale: 0.8 }),
    kit.label('Name', { y: -16, size: type.small }),
    kit.pill('Win', { ...plate, color: palette.lacquer }),
    kit.pill('Lose', { ...plate, color: palette.jade }),
    kit.figures('Score', { y: plate.y, size: type.body, color: palette.ivory }),
  ]);
}

export function paymentRow(name: string, y: number, onReplay: (bill: struct_payment_data) => void) {
  // Made before the tree because the button's handler refers to it; bind is then given this same
  // instance.
  const row = new PaymentNode();
  const left = { x: -410, align: 'left' } as const;
  const tree = kit.listRow(name, { y, w: 864, h: 124, active: false }, [
    kit.label('Text_GameName', { ...left, y: 33, size: type.label }),
    kit.label('Text_roomNumber', { ...left, y: -2, color: palette.jade }),
    kit.figures('Text_round', { x: -216, y: -2, align: 'right', size: type.body }),
    kit.note('Text_Time', { ...left, y: -34 }),
    kit.rule('Rule', { x: -200, w: 2, h: 92, color: palette.sand }),
    POSITIONS.map(playerSlot),
    sprite('OwnFlag', { picture: 'replay/owner', y: 44 }),
    sprite('DissFlag', { picture: 'replay/dissolver', y: 14 }),
    kit.roundButton(
      'Button_record',
      {
        x: 382,
        y: 10,
        size: 62,
        kind: 'primary',
        icon: 'replay/play',
        sound: 'button',
        // The bill is looked up at the press, not when the row is built, when it is still empty.
        onClick: () => onReplay(row.m_pPaymentData),
      },
      [kit.label('Caption', { y: -48, size: type.small, text: '回放' })],
    ),
  ]);
  return bind(tree, row, (at) => ({
    gameName: at('Text_GameName', Label),
    room: at('Text_roomNumber', Label),
    rounds: at('Text_round', Label),
    time: at('Text_Time', Label),
    replayButton: at('Button_record'),
    slots: POSITIONS.map((slot) => slotMembers(at, `playerNode${slot}`)),
    m_pOwnFlag: at('OwnFlag'),
    m_pDissFlag: at('DissFlag'),
  }));
}
