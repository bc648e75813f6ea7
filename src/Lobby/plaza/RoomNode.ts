/** The card of a room. It enters the room; the friend-room card leads to the create-room form instead. */
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { struct_room_data } from '../../base/lobby_define.ts';
import { ROOMMODE_NOCHEAT } from '../../base/messages/def/GlobalDef.ts';
import { asText } from '../../base/text/json.ts';
import { gbkText } from '../../base/text/textCodings.ts';
import { Atlas, Button, bind, Component, Label, node, Sprite, sprite } from '../../engine/index.ts';
import { DRUMLOW, ELMSBY, isHomeMahjong } from '../../Public/edition.ts';
import { fitInto, label, lettering, palette, pictureButton } from '../../Public/kit/index.ts';
import { g_pRoomScene } from '../LobbyScene.ts';
import { FIRST_SPECIAL_STATION, ruleOf } from './roomList.ts';
import { CARD } from './tiles.ts';

export class RoomNode extends Component {
  static override id = 'RoomNode';

  m_pTextName!: Label;
  m_pTextDesc!: Label;
  /** Shows where a room has no level badge, which otherwise covers it. */
  m_pImgLogo!: Sprite;
  m_pImgLevel!: Sprite;
  m_pBtnRoom!: Button;
  readonly m_pRoomNodeAtlas = new Atlas('lobby/room');
  /**
   * Decides where a click leads; `setFriendFrame` sets it.
   */
  bFriendNode = false;
  bErenDDZ = false;
  /** The game whose create-room form the friend-room card opens. */
  kindId = 0;
  /**
   * Starts as an empty record, and stays so on a friend-room card, whose click does not read it.
   */
  m_RoomData = new struct_room_data();

  /**
   * Fills an ordinary card. It can turn the level badge and the description on, so a caller that
   * wants a bare picture has to call `showOnly` or one of the frame setters afterwards.
   */
  SetRoomData(room: struct_room_data) {
    this.m_RoomData = room;
    this.node.name = `Room${room._int_game_id}_${room._int_room_id}`;
    this.SetName(room._str_name);
    // A station of 0 counts as 1.
    this.SetLevel(room._int_station || 1, room._int_room_mode);
    const rule = ruleOf(room);
    // The name and the level are already set when the rule cannot be had; on a new card the
    // description then stays hidden, as the prefab made it.
    if (!rule) return console.log('解析失败');
    const description = asText(rule.desc);
    this.m_pTextDesc.text = gbkText(description ?? '');
    this.m_pTextDesc.node.active = description !== undefined;
    // Stands last because it hides what the lines above have shown. Only the presence of `roompic`
    // counts, not its value.
    if ('roompic' in rule) this.showOnly(isHomeMahjong(room._int_game_id) ? 'room_ermj' : 'room_erren');
  }

  SetName(gbkName: string) {
    // Leaves 15 free on either side of the name.
    fitInto(CARD.w - 30, this.m_pTextName, gbkText(gbkName));
  }

  /**
   * The no-cheat mode outranks the station: station 2 in that mode shows `room_6`, otherwise
   * `room_2`. Without that mode, a station from `FIRST_SPECIAL_STATION` on has its badge hidden,
   * which leaves the logo in view.
   */
  SetLevel(station: number, mode: number) {
    const isNoCheat = mode === ROOMMODE_NOCHEAT;
    this.m_pImgLevel.node.active = isNoCheat || station < FIRST_SPECIAL_STATION;
    this.m_pImgLevel.frame = this.m_pRoomNodeAtlas.frame(`room_${isNoCheat ? 6 : station}`);
  }

  setFriendFrame() {
    this.bFriendNode = true;
    this.node.name = 'FriendRoom';
    this.showOnly('room_friend');
    // Has to follow `showOnly`, which sets the button's picture as well; the later call is meant
    // to win.
    if (g_the_global_data.get_kind_id() === DRUMLOW) this.LoadBtnTexture('textures/lobby/room_friend');
  }

  setErRenDDZFrame() {
    this.bErenDDZ = true;
    this.showOnly(g_the_global_data.get_kind_id() === ELMSBY ? 'room_erddz' : 'room_erren');
  }

  setKindId(kind: number) {
    this.kindId = kind;
  }

  /** The other states of the button show the same picture. */
  LoadBtnTexture(path: string) {
    this.m_pBtnRoom.setPictures({ normal: path });
  }

  /**
   * Takes a bare frame name and puts the atlas's folder before it, whereas `LoadBtnTexture` wants
   * the whole path.
   */
  LoadSpriteTexture(frame: string) {
    this.LoadBtnTexture(`${this.m_pRoomNodeAtlas.folder}/${frame}`);
  }

  /**
   * Hides the nodes but keeps their texts. `SetRoomData` sets only the description and the level
   * badge active again, not the name or the logo.
   */
  HideAllInfo() {
    for (const part of [this.m_pTextDesc, this.m_pImgLogo, this.m_pImgLevel, this.m_pTextName])
      part.node.active = false;
  }

  /** For a card whose picture says it all. */
  showOnly(frame: string) {
    this.HideAllInfo();
    this.LoadSpriteTexture(frame);
  }

  /**
   * The friend flag is asked first, so such a card does not enter a room even if it holds room
   * data.
   */
  OnClickButtonRoom() {
    if (this.bFriendNode) g_pRoomScene.plaza.leadToFriendRoom(this.kindId);
    else g_pRoomScene.enter_room(this.m_RoomData);
  }
}

export function roomNodePrefab() {
  const card = new RoomNode();
  const { w, h } = CARD;
  const tree = node('RoomNode', { w, h }, [
    pictureButton(
      'ButtonRoom',
      { picture: 'lobby/room/room_back', w, h, sound: 'button', onClick: () => card.OnClickButtonRoom() },
      [
        sprite('Logo', { picture: 'lobby/room/logo', y: 84 }),
        sprite('Level', { y: 61 }),
        lettering('Name', { y: -15, size: 40, rim: palette.ink }),
        label('Desc', { y: -105, size: 22, wrap: w - 20, lineHeight: 34, active: false }),
      ],
    ),
  ]);
  // The fields are found by node name, so a node renamed above must be renamed here too.
  return bind(tree, card, (at) => ({
    m_pTextName: at('Name', Label),
    m_pTextDesc: at('Desc', Label),
    m_pImgLogo: at('Logo', Sprite),
    m_pImgLevel: at('Level', Sprite),
    m_pBtnRoom: at('ButtonRoom', Button),
  }));
}
