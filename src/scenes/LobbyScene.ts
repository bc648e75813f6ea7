/** The lobby's tree. Its windows are bound by their families. */
import {
  bind,
  canvas,
  type Finder,
  finder,
  Label,
  node,
  ScrollView,
  Sprite,
  scroll,
  sprite,
  Toggle,
} from '../engine/index.ts';
import { dailyThings, marquee, offers, player, purse, settingsButton, shelfThings } from '../Lobby/bars/bars.ts';
import { ExpiryTip, expiryTipPrefab } from '../Lobby/bars/ExpiryTip.ts';
import { TopBar } from '../Lobby/bars/TopBar.ts';
import GameLoadingLayer, { gameLoadingPrefab } from '../Lobby/entry/GameLoadingLayer.ts';
import { LobbyAudioUtils } from '../Lobby/LobbyAudioUtils.ts';
import { LobbyScene } from '../Lobby/LobbyScene.ts';
import { friendField, matchField, seatedHost, tabStrip } from '../Lobby/plaza/fields.ts';
import { NormalRoomLayer } from '../Lobby/plaza/NormalRoomLayer.ts';
import { Plaza, TABS } from '../Lobby/plaza/Plaza.ts';
import { RoomListSortLayer, sortLayerPrefab } from '../Lobby/plaza/RoomListSortLayer.ts';
import { overlayMembers, overlays } from '../Public/dialogs/overlays.ts';
import { lake, lettering, type Press, palette, roundButton, shelf } from '../Public/kit/index.ts';
import { withLobbyWindows } from './windows.ts';

export const sheets = ['common', 'lake', 'heads', 'lobby'];

/**
 * The view of one game's rooms, which starts hidden. It has a component of its own, and its
 * buttons call that component's methods; only the first of the purse's two handlers is the
 * lobby's.
 */
function roomListView(press: Press) {
  const view = new NormalRoomLayer();
  // Wraps a method without arguments as a button handler, dropping the sender and the data. The
  // arrow functions passed in keep `view` as `this`.
  const to = (onClick: () => void): Press => ({ sound: 'button', onClick });
  // PanelUser and PanelSet are names that the lobby's own tree uses too. From the lobby, a path
  // must begin with NormalRoomLayer/ to mean the copies in here.
  const tree = node('NormalRoomLayer', { active: false }, [
    node('Title', { x: -428, y: 276, edge: 'top left' }, [
      roundButton('ButtonReturn', {
        y: -3,
        size: 56,
        mark: 'back',
        isExit: true,
        ...to(() => view.OnClickButtonReturn()),
      }),
      lettering('GameName', { x: 44, align: 'left', rim: palette.night }),
    ]),
    node('PanelUser', {}, [
      purse(
        ['Gold'],
        press,
        to(() => view.OnClickButtonBank()),
      ),
    ]),
    node('PanelSet', {}, [settingsButton(to(() => view.OnClickButtonSet()))]),
    dailyThings(
      to(() => view.OnClickButtonDaylist()),
      to(() => view.OnClickButtonNotice()),
    ),
  ]);
  // These paths are looked up from this view's own tree, so the hints found are its own and not
  // the lobby's of the same name. `bind` gives back the node, which lets the result stand directly
  // among the children of the lobby's canvas.
  return bind(tree, view, (at) => ({
    m_pGameName: at('GameName', Label),
    panelSet2: at('PanelSet2'),
    panelSetH5: at('PanelSetH5'),
    m_pImgDayHint: at('PanelSet2/ButtonDay/Hint'),
    m_pImgNoticeHint: at('PanelSet2/ButtonNotice/Hint'),
    m_pImgDayHintH5: at('PanelSetH5/ButtonDay/Hint'),
    m_pImgNoticeHintH5: at('PanelSetH5/ButtonNotice/Hint'),
  }));
}

/**
 * One component on the lobby's PanelUser holds the gold label of the lobby and, as roomListGold,
 * that of the room list, so it can reach both. The gold paths are spelled out in full because the
 * two purses use the same names inside.
 */
const topBar = (at: Finder) =>
  at('PanelUser').addComponent(TopBar, {
    m_pTextNick: at('TextNick', Label),
    m_pTextGold: at('PanelUser/Purse/Counter/TextGold', Label),
    m_pTextDiamond: at('TextDiamond', Label),
    m_pTextCharm: at('TextCharm', Label),
    m_pImgGoldLogo: at('PanelUser/Purse/Counter/ImageGoldLogo'),
    m_pImgDiamondLogo: at('ImageDiamondLogo'),
    m_pImgCharmLogo: at('ImageCharmLogo'),
    roomListGold: at('NormalRoomLayer/PanelUser/Purse/Counter/TextGold', Label),
    m_pImgFace: at('ImageFace', Sprite),
    vipNode: at('ButtonVip'),
    notVipNode: at('ButtonNotVip'),
    m_pVipInfoBg: at('VipInfo', Sprite),
    m_pTxtVipLevel: at('VipInfo/Level', Label),
  });

/**
 * The toggles are listed in the order of TABS, so an index means the same tab in both. The names
 * in TABS must also be the names of the nodes that the tab strip makes.
 */
const plaza = (at: Finder, lobby: LobbyScene) =>
  at('').addComponent(Plaza, {
    lobby,
    tabs: TABS.map(({ name }) => at(name, Toggle)),
    m_pSVRoom: at('RoomList', ScrollView),
    m_pBtnRoomSort: at('ButtonSort'),
    firendFieldNode: at('FriendField'),
    matchFieldNode: at('MatchField'),
    topPanels: ['PanelUser', 'PanelSet', 'ImageTopBack', 'ImageRoomTypeBack', 'Host'].map((name) => at(name)),
    m_pImgBottomBack: at('ImageBottomBack'),
    panelSet2: at('PanelSet2'),
    panelSetH5: at('PanelSetH5'),
    joinLogo: at('ImageFJoinLogo', Sprite),
    joinCaption: at('ButtonFJoin/Caption', Label),
    joinWords: at('ButtonFJoin/Words', Label),
  });

/**
 * The lobby exists before the tree, for the handlers to close over. Then the tree is built, the
 * toast is moved, the members are bound, and the window families come last.
 */
export function build() {
  const lobby = new LobbyScene();
  // Most buttons end in this one handler and are told apart by their text. The tabs go to
  // OnEventPlaza instead, and the room list has handlers of its own.
  const press: Press = { sound: 'button', onClick: (sender, text) => lobby.onClickBtn(sender, text) };
  // Shop, prop, friend and active buttons are made twice, once on the shelf of PanelSet and once
  // on that of ImageBottomBack, which starts hidden. A lookup of such a button therefore needs the
  // path of its shelf. In the loading layer's callback, `lobby.entry` is read only when a seat is
  // given up, not while the tree is built.
  const tree = canvas([
    lake(),
    sprite('ImageTopBack', { picture: 'lobby/dusk', y: 320, w: 960, h: 130, anchor: [0.5, 1], edge: 'top left right' }),
    shelf(),
    seatedHost(),
    scroll('RoomList', { y: -4, w: 960, h: 410, axis: 'x', layout: 'none', edge: 'left right' }),
    friendField(press),
    matchField(press),
    tabStrip((toggle, text) => lobby.OnEventPlaza(toggle, text), press),
    node('PanelUser', {}, [player(press), purse(['Gold', 'Diamond', 'Charm'], press, press)]),
    node('PanelSet', {}, [
      settingsButton(press),
      offers(press),
      shelfThings(['ButtonShop', 'ButtonProp', 'ButtonFriend', 'ButtonActive', 'ButtonGift', 'ButtonMore'], press),
    ]),
    dailyThings(press, press),
    node('ImageBottomBack', { active: false }, [
      shelfThings(['ButtonShop', 'ButtonProp', 'ButtonFriend', 'ButtonActive', 'ButtonND', 'ButtonBill'], press),
    ]),
    roomListView(press),
    marquee(press),
    sortLayerPrefab(),
    expiryTipPrefab(press),
    gameLoadingPrefab((reason) => lobby.entry.giveUpSeat(reason)),
    overlays(),
    bind(node('大厅音效'), LobbyAudioUtils),
  ]);
  // At its usual height the toast would lie on the tabs, glass on glass.
  finder(tree)('ToastLayer').y = -90;
  // Several hints come in pairs because their button exists twice: day and notice in PanelSet2 and
  // PanelSetH5, friend on the upper and the bottom shelf. Whoever shows or clears a hint must
  // treat both, or the copies disagree when the panels change over. The top bar and the plaza are
  // also added to their nodes here, as the members are gathered.
  bind(tree, lobby, (at) => ({
    ...overlayMembers(at),
    topBar: topBar(at),
    plaza: plaza(at, lobby),
    expiryTip: at('vipOverTimeTip', ExpiryTip),
    m_pGameLoadingLayer: at('GameLoadingLayer', GameLoadingLayer),
    m_pNormalRoomLayer: at('NormalRoomLayer', NormalRoomLayer),
    m_pRoomListSortLayer: at('RoomListSortLayer', RoomListSortLayer),
    dayHint: at('PanelSet2/ButtonDay/Hint'),
    dayHintH5: at('PanelSetH5/ButtonDay/Hint'),
    noticeHint: at('PanelSet2/ButtonNotice/Hint'),
    noticeHintH5: at('PanelSetH5/ButtonNotice/Hint'),
    firendHint1: at('PanelSet/Things/ButtonFriend/Hint'),
    firendHint2: at('ImageBottomBack/Things/ButtonFriend/Hint'),
    m_pPromotionTipAniNode: at('Button_Promote/Badge'),
    m_pRedBagTipAniNode: at('ButtonRedBag/Badge'),
  }));
  // The families may use any member bound above, so nothing should be bound after this. It returns
  // the lobby's node as the finished tree.
  return withLobbyWindows(lobby);
}
