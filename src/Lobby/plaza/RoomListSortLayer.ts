/** Lets the player put the games in order, by picking them one after the other. */
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import {
  type Button,
  bind,
  Component,
  finder,
  Label,
  node,
  row,
  Sprite,
  sprite,
  Toggle,
  times,
} from '../../engine/index.ts';
import { button, dialog, fitInto, label, note, toggleOf, type } from '../../Public/kit/index.ts';
import { g_pRoomScene } from '../LobbyScene.ts';
import { gameOrder, listedGames } from './roomList.ts';

const PICTURES = 'textures/lobby/roomlist/';
const A_LINE = 5;
const CHOICE = { w: 148, h: 150 };

/**
 * The controls that one offered game has on loan: its toggle, and the sprite that shows its place
 * among the picks.
 */
interface RoomListSort {
  m_pChk: Toggle;
  m_pImgk: Sprite;
}

export class RoomListSortLayer extends Component {
  static override id = 'RoomListSortLayer';

  /** By position. */
  m_pChkGame: Toggle[] = [];
  /**
   * Runs parallel to `m_pChkGame`: `offer` reads both at the same position.
   */
  m_pImgNum: Sprite[] = [];
  /**
   * Keyed by game kind and filled anew at each opening, because a toggle may then stand for
   * another game.
   */
  readonly m_MapRoomListSort = new Map<number, RoomListSort>();
  /** The picks, in their order. They outlast closing the layer. */
  m_VecKindID: number[] = [];

  /**
   * Opening deals the listed games out to the toggles from the first one on. Games beyond the last
   * toggle are cut off, and toggles beyond the last game are hidden: with 7 games on 10 toggles,
   * positions 7 to 9 disappear.
   */
  ShowLayer(show: boolean) {
    this.node.active = show;
    if (!show) return;
    const games = listedGames().slice(0, this.m_pChkGame.length);
    this.m_MapRoomListSort.clear();
    for (const [position, toggle] of this.m_pChkGame.entries()) toggle.node.active = position < games.length;
    for (const [position, kind] of games.entries()) this.offer(kind, position);
    // The picks may date from an earlier opening, so their ticks and numbers are drawn again on
    // the newly dealt toggles.
    this.showPicks();
  }

  /**
   * Whatever is neither OK nor reset closes the layer; the dialog's own `onClose` comes through
   * here too.
   */
  onClick(_sender: Button | null, data: string) {
    if (data === 'OnBtnOK') this.OnBtnOK();
    else if (data === 'OnBtnReset') this.OnBtnReset();
    else this.OnBtnClose();
  }

  OnEventSelect(toggle: Toggle) {
    const kind = this.GetKindIDValue(toggle);
    if (kind !== undefined) this.UpdateControlStatus(kind, toggle.checked);
  }

  /**
   * Looks the map up backwards, by the identity of the toggle. A toggle that no game was dealt to
   * gives undefined, which `OnEventSelect` ignores.
   */
  GetKindIDValue(toggle: Toggle) {
    return [...this.m_MapRoomListSort].find(([, { m_pChk }]) => m_pChk === toggle)?.[0];
  }

  /**
   * The kind is taken out before it may be added, so it cannot stand in the list twice. A new pick
   * goes to the end, and unticking moves the later ones up: from 7, 3, 9, dropping 3 leaves 7, 9,
   * and the number on 9 changes from 3 to 2.
   */
  UpdateControlStatus(kind: number, ticked: boolean) {
    this.m_VecKindID = this.m_VecKindID.filter((picked) => picked !== kind);
    if (ticked) this.m_VecKindID.push(kind);
    this.showPicks();
  }

  /** The games that were not picked follow in their old order, those without a tile too. */
  OnBtnOK() {
    this.ShowLayer(false);
    // With nothing picked, OK only closes the layer and the stored order stays.
    if (!this.m_VecKindID.length) return;
    // A Set keeps the first occurrence of a value, so a picked game is not repeated from the old
    // order: picks 9, 4 before an old order of 4, 7, 9 are stored as "9,4,7".
    g_the_global_data.set_room_list([...new Set([...this.m_VecKindID, ...gameOrder()])].join(','));
    g_pRoomScene.ShowRooms(0, true);
    this.OnBtnReset();
  }

  OnBtnReset() {
    this.m_VecKindID = [];
    this.showPicks();
  }

  OnBtnClose() {
    this.ShowLayer(false);
  }

  /**
   * The position must lie within the toggles, which the slice in `ShowLayer` ensures. The child
   * names asked for here are those that `sortLayerPrefab` gives its nodes.
   */
  private offer(kind: number, position: number) {
    const toggle = this.m_pChkGame[position];
    const at = finder(toggle.node);
    const log = (error: unknown) => error && console.log(String(error));
    at('Background', Sprite).load(`${PICTURES}${kind}_2`, log);
    at('checkmark', Sprite).load(`${PICTURES}${kind}_1`, log);
    fitInto(CHOICE.w, at('name', Label), g_the_global_data.m_MapGameName.find(kind) ?? '');
    this.m_MapRoomListSort.set(kind, { m_pChk: toggle, m_pImgk: this.m_pImgNum[position] });
  }

  private showPicks() {
    for (const [kind, { m_pChk, m_pImgk }] of this.m_MapRoomListSort) {
      // `indexOf` gives -1 for a game that is not picked, so 0 means no place and the first pick
      // loads `sort_1`.
      const place = this.m_VecKindID.indexOf(kind) + 1;
      // A set that ran `onChange` would come back through `OnEventSelect` and change the picks in
      // the middle of this loop.
      m_pChk.setSilently(place > 0);
      m_pImgk.node.active = place > 0;
      if (place > 0) m_pImgk.load(`${PICTURES}sort_${place}`);
    }
  }
}

/** It has one line of games, or two where the edition has more than five. */
export function sortLayerPrefab() {
  const layer = new RoomListSortLayer();
  const onClick: Button['onClick'] = (sender, data) => layer.onClick(sender, data);
  const sound = 'click';
  const choice = (position: number) =>
    toggleOf(
      node(`CheckBox_${position}`, CHOICE, [
        sprite('Background', { y: 18 }),
        node('On', {}, [sprite('checkmark', { y: 18 })]),
        label('name', { y: -58 }),
        sprite('Image_num', { x: 58, y: 64, active: false }),
      ]),
      { sound, onChange: (toggle) => layer.OnEventSelect(toggle) },
    );
  const lines = gameOrder().length > A_LINE ? 2 : 1;
  // One line makes the dialog 394 high, two make it 556. The lines are placed from the top edge
  // and the buttons from the bottom edge, so both keep their distance from it.
  const h = 232 + lines * 162;
  const frame = { w: 856, h, title: '游戏排序', active: false, order: 90, panelName: 'ImageBack' };
  const tree = dialog('RoomListSortLayer', { ...frame, sound, onClose: onClick }, [
    note('Advice', { y: h / 2 - 68, text: '按喜欢的顺序依次点选，先选的排在前面', size: type.body }),
    times(lines, (line) =>
      row(
        `Line${line}`,
        { y: h / 2 - 182 - line * 162, gap: 14 },
        times(A_LINE, (i) => choice(line * A_LINE + i)),
      ),
    ),
    button('Reset', {
      x: -120,
      y: 78 - h / 2,
      w: 220,
      kind: 'secondary',
      text: '重置',
      data: 'OnBtnReset',
      sound,
      onClick,
    }),
    button('OK', { x: 120, y: 78 - h / 2, w: 220, text: '确定', data: 'OnBtnOK', sound, onClick }),
  ]);
  // Both lists are found by the position in the node's name, which counts on across lines: the
  // second line starts at `CheckBox_5`.
  return bind(tree, layer, (at) => ({
    m_pChkGame: times(lines * A_LINE, (i) => at(`CheckBox_${i}`, Toggle)),
    m_pImgNum: times(lines * A_LINE, (i) => at(`CheckBox_${i}/Image_num`, Sprite)),
  }));
}
