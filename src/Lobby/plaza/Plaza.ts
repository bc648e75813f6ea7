/** The lobby's middle: three tabs, the games of the first, and the rooms of a game. */
import {
  g_the_global_data,
  PLAZA_DIAMOND,
  PLAZA_GOLD,
  PLAZA_MATCH,
  PLAZA_NULL,
} from '../../base/global/class_global_data.ts';
import { isUnreleased } from '../../base/global/preferences.ts';
import type { struct_room_data } from '../../base/lobby_define.ts';
import { STATION_FRIEND } from '../../base/messages/def/GlobalDef.ts';
import {
  Atlas,
  Component,
  type Label,
  type Node,
  onApp,
  type ScrollView,
  type Sprite,
  type Toggle,
} from '../../engine/index.ts';
import { fadeAway, fadeIn } from '../../Public/kit/index.ts';
import { isWeChatGame } from '../../platform/index.ts';
import { refreshButtons, showRoomForm } from '../buttons.ts';
import type { LobbyScene } from '../LobbyScene.ts';
import { gameNodePrefab } from './GameNode.ts';
import { RoomNode, roomNodePrefab } from './RoomNode.ts';
import * as list from './roomList.ts';
import { arrangeCards, arrangeTiles, gamePicture, startsWide } from './tiles.ts';

/** `selector` is what `ShowRooms` takes for the tab. */
export const TABS = [
  { text: '金币场', name: 'CheckBoxGold', plaza: PLAZA_GOLD, selector: 0 },
  { text: '好友场', name: 'CheckBoxDiamond', plaza: PLAZA_DIAMOND, selector: 1000 },
  { text: '比赛场', name: 'CheckBoxMatch', plaza: PLAZA_MATCH, selector: 1001 },
] as const;
const [GOLD_TAB, FRIEND_TAB] = TABS;

const PIECE_FADE = 0.5;
/** Each piece comes a little after the last, so that no one frame has to letter them all. */
const PIECES_APART = 0.035;
const PANEL_FADE = 0.2;

/** The first card ever costs as much as a whole list, for its fonts and code are cold: better in a quiet frame. */
function rehearseCard() {
  const [card, room] = [roomNodePrefab(), g_the_global_data._vector_room_data.at(0)];
  if (room) card.need(RoomNode).SetRoomData(room);
  card.destroy();
}

export class Plaza extends Component {
  lobby!: LobbyScene;
  /** In the order of `TABS`. */
  tabs: Toggle[] = [];
  m_pSVRoom!: ScrollView;
  m_pBtnRoomSort!: Node;
  firendFieldNode!: Node;
  matchFieldNode!: Node;
  /** What gives way to a room list. */
  topPanels: Node[] = [];
  /** The bar below a room list. */
  m_pImgBottomBack!: Node;
  /** The first is the mini-game runtime's. */
  panelSet2!: Node;
  panelSetH5!: Node;
  joinLogo!: Sprite;
  joinCaption!: Label;
  joinWords!: Label;
  readonly m_pLobbyAtlas = new Atlas('lobby');
  m_charmRoom: struct_room_data | undefined;

  private arrange = arrangeTiles;

  override onLoad() {
    onApp('resize', this.placePieces, this);
    this.scheduleOnce(rehearseCard, PIECE_FADE);
  }

  OnEventPlaza(_sender: Toggle | null, text: string) {
    const tab = TABS.find((tab) => tab.text === text);
    if (tab) {
      this.tabs[TABS.indexOf(tab)].setSilently(true);
      this.ShowRooms(tab.selector, tab === GOLD_TAB);
    }
    g_the_global_data.set_room_default(tab?.plaza ?? PLAZA_NULL);
  }

  /** Selects the tab that the player chose last. */
  OnReturnPlazaNotify() {
    const tab = TABS.find(({ plaza }) => plaza === g_the_global_data.get_room_default());
    if (tab) this.OnEventPlaza(null, tab.text);
  }

  /** Draws a tab, or the rooms of a game kind; for a game, `quick` also swaps the top panels for the room list's. */
  ShowRooms(selector: number, quick: boolean) {
    const tab = TABS.find((tab) => tab.selector === selector);
    this.m_pSVRoom.content.destroyChildren();
    this.m_pBtnRoomSort.active = tab === GOLD_TAB && !isUnreleased();
    if (tab) this.showTab(tab.plaza);
    else if (list.isGameKind(selector)) this.showCards(selector, quick);
    this.placePieces();
    this.m_pSVRoom.scrollToStart();
  }

  refreshFriendTab() {
    const isChosen = g_the_global_data.get_room_default() === PLAZA_DIAMOND;
    if (isChosen && !this.lobby.m_pNormalRoomLayer.node.active) this.ShowRooms(FRIEND_TAB.selector, false);
  }

  OnBtnRoomListSort() {
    this.lobby.m_pRoomListSortLayer.ShowLayer(true);
  }

  /** The friend-room card's way: back to the games, and a moment later on to the friend tab and its form. */
  leadToFriendRoom(kind: number) {
    this.lobby.m_pNormalRoomLayer.OnClickButtonReturn();
    this.scheduleOnce(() => {
      this.OnEventPlaza(null, FRIEND_TAB.text);
      if (kind !== 0) showRoomForm(this.lobby, kind);
    }, 1);
  }

  /** A player whose place is in a friend room is shown the way back to it. */
  showPosition(room: struct_room_data) {
    const canReturn = room._int_room_id !== 0 && room._int_station === STATION_FRIEND;
    if (canReturn && g_the_global_data._int_curr_plaza !== PLAZA_DIAMOND) this.OnEventPlaza(null, FRIEND_TAB.text);
    this.joinLogo.frame = this.m_pLobbyAtlas.frame(canReturn ? 'logo_return_game' : 'logo_join_game');
    this.joinCaption.text = canReturn ? '返回房间' : '加入游戏';
    this.joinWords.text = canReturn ? '和好友同桌对局' : '输入房号，好友同桌';
  }

  private showTab(plaza: number) {
    g_the_global_data._int_curr_plaza = plaza;
    this.lobby.topBar.showCounterOf(plaza);
    this.panelSet2.active = isWeChatGame();
    this.panelSetH5.active = !isWeChatGame();
    if (this.lobby.m_pNormalRoomLayer.node.active) this.ShowRoomBackType();
    this.showField(plaza);
    if (plaza === PLAZA_GOLD) this.add_room_list();
    if (plaza !== PLAZA_MATCH) return;
    this.m_charmRoom = list.roomsOf(list.CHARM_CONTEST).at(-1);
    this.lobby.m_pcharmKingNode.setVisible(true);
    refreshButtons(this.lobby);
  }

  /** A field that is drawn again, as the friend tab is for every new diamond, does not blink. */
  private showField(plaza: number) {
    const show = (field: Node, isShown: boolean) => {
      if (isShown && !field.active) fadeIn(field, PIECE_FADE);
      field.active = isShown;
    };
    this.m_pSVRoom.node.active = plaza === PLAZA_GOLD;
    show(this.firendFieldNode, plaza === PLAZA_DIAMOND);
    show(this.matchFieldNode, plaza === PLAZA_MATCH);
  }

  private add_room_list() {
    const games = list.listedGames().filter(gamePicture);
    this.arrange = arrangeTiles;
    for (const [i, kind] of games.entries()) this.add(gameNodePrefab(kind, i === 0 && startsWide(games.length)));
  }

  private showCards(kind: number, quick: boolean) {
    const [companion, friendKind] = [list.companionRoom(kind), list.friendRoomKind(kind)];
    this.arrange = arrangeCards;
    this.panelSet2.active = this.panelSetH5.active = false;
    this.showField(PLAZA_GOLD);
    for (const room of list.listedRooms(kind)) {
      const card = this.addCard(room);
      if (list.isSpecial(room)) card.LoadBtnTexture('textures/lobby/room_back_04');
    }
    if (companion && kind === list.LANDLORD) this.addCard(companion).setErRenDDZFrame();
    else if (companion) this.addCard(companion).showOnly('room_ssrddz');
    if (friendKind) {
      const card = this.addCard();
      card.setFriendFrame();
      card.setKindId(friendKind);
    }
    if (quick) this.showRoomListPanels(kind);
  }

  private addCard(room?: struct_room_data) {
    const card = this.add(roomNodePrefab()).need(RoomNode);
    if (room) card.SetRoomData(room);
    return card;
  }

  private add(piece: Node) {
    const { content } = this.m_pSVRoom;
    return content.add(fadeIn(piece, PIECE_FADE, (content.children.length + 1) * PIECES_APART));
  }

  private placePieces() {
    this.arrange(this.m_pSVRoom.content);
  }

  private showRoomListPanels(kind: number) {
    const view = this.lobby.m_pNormalRoomLayer;
    for (const panel of this.topPanels) fadeAway(panel, PANEL_FADE);
    fadeIn(this.m_pImgBottomBack, PANEL_FADE, PANEL_FADE);
    fadeIn(view.node, 1);
    view.SetGameSelected(kind);
    view.copyHints(this.lobby);
  }

  private ShowRoomBackType() {
    this.lobby.m_pNormalRoomLayer.node.active = false;
    fadeAway(this.m_pImgBottomBack, PANEL_FADE);
    for (const panel of this.topPanels) fadeIn(panel, PANEL_FADE, PANEL_FADE);
  }
}
