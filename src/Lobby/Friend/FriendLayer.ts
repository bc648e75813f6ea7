/** The hub of the friend overlay: it hears the friend service in every scene, and builds each panel at its first use. */
import { NotificationCenter } from '../../base/events/NotificationCenter.ts';
import { addObservers, removeObservers } from '../../base/events/observers.ts';
import type { Heard } from '../../base/gate/commands.ts';
import { isUnknown } from '../../base/gate/questions.ts';
import { state } from '../../base/global/state.ts';
import type { struct_friend_info, struct_friend_ws_msg, struct_history_msg } from '../../base/model/users.ts';
import { wholeOf } from '../../base/text/json.ts';
import * as Words from '../../base/vocabulary/index.ts';
import { bindLater, Component, ifBuilt, inBackground, node, noteChange, rgb } from '../../engine/index.ts';
import { SlideLayer } from '../../Public/dialogs/SlideLayer.ts';
import { TipNode, tipPrefab } from '../../Public/dialogs/TipScript.ts';
import { ToastLayer, toastPrefab } from '../../Public/dialogs/ToastLayer.ts';
import { type FriendView, friendCommands } from '../../Public/friends/FriendCommands.ts';
import type { struct_invite_info } from '../../Public/friends/records.ts';
import { SendFriendWSMessage } from '../../Public/friends/requests.ts';
import { PresentLayer, presentPrefab } from '../../Public/gifts/PresentLayer.ts';
import { FriendInfoLayer } from './card/FriendInfoLayer.ts';
import { FriendMainLayer } from './FriendMainLayer.ts';
import { Face2FaceAddFriendLayer, Face2FaceGuideLayer } from './faceToFace.ts';
import { InviteLayer } from './InviteLayer.ts';
import { ORDER, WIDTH } from './panel.ts';
import { OpenRoomLayer } from './rooms/OpenRoomLayer.ts';
import { SelectGameLayer } from './rooms/SelectGameLayer.ts';
import { SearchFriendLayer } from './SearchFriendLayer.ts';
import { UserActionLayer } from './UserActionLayer.ts';
import { UserChatLayer } from './UserChatLayer.ts';

/**
 * Destructuring yields the values alone; as a type, NotifyData still has to be written
 * Words.NotifyData.
 */
const { NotifyData, NotifyType } = Words;
/**
 * The panels that refresh() redraws while they are open. UserActionLayer is called apart from
 * them, for it tests by itself whether it is showing, and the chat gets its lines through onLine
 * and onOlderLines.
 */
const LISTS = ['FriendMainLayer', 'SearchFriendLayer', 'InviteLayer', 'FriendInfoLayer'] as const;

/**
 * Stands between the friend commands and the panels. The commands call its view methods, which
 * pass the news to the panels concerned; the panels hold the hub and reach the commands and one
 * another through it. Reading a panel's member builds that panel, so whatever should merely update
 * or close one goes through ifBuilt.
 */
export class FriendLayer extends Component implements FriendView {
  /**
   * This member and those after it are filled by bindLater in friendHub, not by a constructor,
   * hence the exclamation marks.
   */
  FriendMainLayer!: FriendMainLayer;
  SearchFriendLayer!: SearchFriendLayer;
  Face2FaceGuideLayer!: Face2FaceGuideLayer;
  Face2FaceAddFriendLayer!: Face2FaceAddFriendLayer;
  FriendInfoLayer!: FriendInfoLayer;
  UserChatLayer!: UserChatLayer;
  PresentLayer!: PresentLayer;
  UserActionLayer!: UserActionLayer;
  OpenRoomLayer!: OpenRoomLayer;
  SelectGameLayer!: SelectGameLayer;
  InviteLayer!: InviteLayer;
  m_pToastLayer!: ToastLayer;
  m_pTIpNodeComponent!: TipNode;

  /** False at a table where nobody can be kicked or barred. */
  mayKick = true;
  /** True at a table whose gifts cost nothing and change no charm. */
  hasPlainGifts = false;
  /** Whether the scene is covered or at its end, so that nobody sees what comes. */
  isOutOfSight = () => false;

  /**
   * One shared object serves whichever hub is enabled: onEnable makes this hub its listener and
   * onDisable takes it away.
   */
  readonly commands = friendCommands;

  /** What the windows outside the overlay ask of it. */
  private readonly requests: Partial<Record<number, (payload: never) => unknown>> = {
    [NotifyType.LOOKONNODEONCLICKITEM]: (row: { m_iNumID: number }) =>
      this.FriendInfoLayer.ShowLayer(true, row.m_iNumID),
    [NotifyType.PRESENTLAYERONCLICKSEND]: (gift: struct_friend_ws_msg) => this.sendPresent(gift),
  };

  /**
   * Kept in a field so that removeObservers gets the very functions that addObservers got.
   */
  private readonly observers = {
    [Words.FRIENDMESSAGE]: this.OnFriendNotify,
    // A main panel not yet built misses nothing, for its ShowLayer sets the dots at each opening.
    [Words.MSG_UPDATE_FRIEND_RED_FLAG]: () => ifBuilt(this, 'FriendMainLayer')?.OnFriendRedFlag(),
    // A missing id and the id 0 open no card.
    [Words.MSG_REVIEW_USER_INFORMATION]: (news?: Words.NotifyData<number>) => {
      const userId = news?.GetData();
      if (userId) this.FriendInfoLayer.ShowLayer(true, userId);
    },
    [Words.MSG_HIDE_FRIEND_INFO_LAYER]: () => ifBuilt(this, 'FriendInfoLayer')?.close(),
  };

  /**
   * Computed at each reading, so the panels that ask when they open or refresh get the present
   * scene.
   */
  get isInLobby() {
    return state._int_curr_scene === Words.SCENE_ROOM;
  }

  override onEnable() {
    this.commands.listen(this);
    addObservers(this, this.observers);
  }

  override onDisable() {
    removeObservers(this, this.observers);
    this.commands.leave(this);
  }

  override update() {
    this.commands.watchGate();
  }

  ShowLayer() {
    this.FriendMainLayer.ShowLayer(true);
  }

  /**
   * The instanceof test passes over members of ORDER that do not slide, such as the
   * UserActionLayer popup, which is a plain Component. Panels never built stay unbuilt.
   */
  closePanels() {
    for (const name of ORDER) {
      const panel = ifBuilt(this, name);
      if (panel instanceof SlideLayer && panel.isOpen) panel.OnClickSpace();
    }
  }

  /**
   * A notification without a payload is dropped, and so is an id that has no entry in requests.
   */
  OnFriendNotify(news: Words.NotifyData<never>) {
    const payload = news.GetData();
    if (payload !== null) this.requests[news.GetNotifyID()]?.(payload);
  }

  /**
   * The closing, clearing and notice wait in the callback, so the search and its text stay as they
   * are until the commands call it.
   */
  befriend(person: struct_friend_info) {
    this.commands.befriend(person, () => {
      ifBuilt(this, 'SearchFriendLayer')?.close();
      ifBuilt(this, 'FriendMainLayer')?.clearSearch();
      this.tell('你的好友申请已发送，等待对方确认！');
    });
  }

  tell(text: string) {
    this.m_pTIpNodeComponent.notice(text);
  }

  toast(text: string) {
    this.m_pToastLayer.ShowMsg(text, 3, rgb(255, 255, 0));
  }

  /**
   * Closed panels are passed over, since the main, search and invite panels are refreshed again
   * when they are next opened. The popup comes last and returns at once if it is hidden.
   */
  refresh() {
    for (const name of LISTS) {
      const panel = ifBuilt(this, name);
      if (panel?.isOpen) panel.refresh();
    }
    ifBuilt(this, 'UserActionLayer')?.refresh();
  }

  /**
   * The search panel is left out, for its loading overlay waits for the reply to its own request
   * and not for the list.
   */
  onListFetched() {
    for (const name of ['FriendMainLayer', 'InviteLayer'] as const)
      ifBuilt(this, name)?.m_pLoadingLayer.ShowLoading(false);
  }

  /**
   * Switching on builds the member page if need be; switching off closes what exists of the two
   * face-to-face panels.
   */
  onGroup(isOn: boolean) {
    if (isOn) return this.Face2FaceAddFriendLayer.showMembers();
    for (const name of ['Face2FaceAddFriendLayer', 'Face2FaceGuideLayer'] as const) ifBuilt(this, name)?.close();
  }

  /**
   * Without a chat panel the line is not shown here; talkTo later fills the panel from the stored
   * lines.
   */
  onLine(line: struct_history_msg, hasFailed = false) {
    ifBuilt(this, 'UserChatLayer')?.AddChat(line, hasFailed);
  }

  /**
   * Older lines belong above those on show, while AddChat can add at the end alone, so the whole
   * page is laid anew.
   */
  onOlderLines(peer: number) {
    const chat = ifBuilt(this, 'UserChatLayer');
    if (chat?.isWith(peer)) chat.showLines();
  }

  /**
   * Three things must hold together: the game is in the foreground, the scene is in sight, and the
   * chat is open with this very peer. The chat panel clears its unread mark by this answer.
   */
  isReading(peer: number) {
    return !inBackground() && !this.isOutOfSight() && !!ifBuilt(this, 'UserChatLayer')?.isWith(peer);
  }

  onInvitation(nickname: string, game: string, invitation: struct_invite_info) {
    // Outside the lobby the text does not ask whether to go; it says that the invitation can be
    // accepted after the game, back in the lobby.
    const ending = this.isInLobby ? '，是否前往？' : '，游戏结束后返回大厅才能接受好友邀请';
    // Both buttons post the same message with the same invitation, and differ in the id alone: a
    // listener must read GetNotifyID to tell yes from no.
    const answer = (id: number) => () =>
      NotificationCenter.postNotification(Words.DIALOGMESSAGE, new NotifyData(id, invitation));
    const [OnDialogYes, OnDialogNo] = [NotifyType.DIALOGLAYERONBTNYES, NotifyType.DIALOGLAYERONBTNNO].map(answer);
    this.m_pTIpNodeComponent.confirm(`${nickname}邀请你进入${game}${ending}`, OnDialogYes, OnDialogNo);
    // It comes unasked, and perhaps in place of an earlier one.
    noteChange(this.m_pTIpNodeComponent.node);
  }

  /**
   * The record calls the gift presentid, but the request's key is pid, so it is renamed on the way
   * in and sent under that name.
   */
  private sendPresent({ userid, presentid: pid }: struct_friend_ws_msg) {
    const granted = ({ todiamond }: Heard<'sendgift'>) => {
      // The card may not exist when the reply comes, so it is updated if built, while the toast
      // appears in either case.
      ifBuilt(this, 'FriendInfoLayer')?.info.UpdatePresent(userid, pid, wholeOf(todiamond));
      this.toast('赠送成功');
    };
    const refused = (reason: string, code: number) => {
      this.commands.refused(reason);
      if (isUnknown(code)) ifBuilt(this, 'FriendInfoLayer')?.review();
    };
    SendFriendWSMessage('sendgift', { userid, pid }, { granted, refused }, this);
  }
}

/** Above a scene's own panels, and below its message box. */
export function friendHub() {
  const hub = node('FriendLayer', { order: 92 }).addComponent(FriendLayer);
  // Each function runs when its member is first read. By then the hub is complete, so a panel can
  // take it in its constructor and refer to other panels without building them.
  bindLater(hub, {
    FriendMainLayer: () => new FriendMainLayer(hub).built(),
    SearchFriendLayer: () => new SearchFriendLayer(hub).built(),
    Face2FaceGuideLayer: () => new Face2FaceGuideLayer(hub).built(),
    Face2FaceAddFriendLayer: () => new Face2FaceAddFriendLayer(hub).built(),
    FriendInfoLayer: () => new FriendInfoLayer(hub).built(),
    UserChatLayer: () => new UserChatLayer(hub).built(),
    // This panel is shared with other parts of the game and takes no hub, so the overlay's width
    // and its place in ORDER are handed over here.
    PresentLayer: () => presentPrefab({ w: WIDTH, order: ORDER.indexOf('PresentLayer') }).need(PresentLayer),
    UserActionLayer: () => new UserActionLayer(hub).built(),
    OpenRoomLayer: () => new OpenRoomLayer(hub).built(),
    SelectGameLayer: () => new SelectGameLayer(hub).built(),
    InviteLayer: () => new InviteLayer(hub).built(),
    m_pToastLayer: () => toastPrefab().need(ToastLayer),
    m_pTIpNodeComponent: () => tipPrefab().need(TipNode),
  });
  return hub;
}
