/** The charm room: a ranking, and no seats. It alone talks to the server, and hands each answer to what shows it. */
import { type MessageTable, onWhole } from '../base/codec/dispatch.ts';
import { g_the_global_data } from '../base/global/class_global_data.ts';
import * as GF from '../base/messages/frame/GlobalFrame.ts';
import { pump } from '../base/pump.ts';
import { GBK2UTF8 } from '../base/text/textCodings.ts';
import * as Words from '../base/vocabulary/index.ts';
import { type Label, type Node, setFrameRate } from '../engine/index.ts';
import { CLICKTYPE } from '../Public/Constant.ts';
import type { CharmHead } from '../Public/charm/CharmHead.ts';
import { charmUser, type struct_user_data } from '../Public/charm/charmUser.ts';
import { CharmChatLayer } from '../Public/chat/CharmChatLayer.ts';
import type { ChatLayer2 } from '../Public/chat/ChatLayer2.ts';
import { nicknameOf, TableScene, type TableTraits } from '../Public/table/index.ts';
import { AudioUtils318 } from './AudioUtils318.ts';
import { BulletComments } from './BulletComments.ts';
import type { CharmEnqureLayer } from './CharmEnqureLayer.ts';
import type { CharmLookOnLayer } from './CharmLookOnLayer.ts';
import type { CharmRecordLayer } from './CharmRecordLayer.ts';
import type { CharmTaskLayer } from './CharmTaskLayer.ts';
import type { CharmUserInfoLayer } from './CharmUserInfoLayer.ts';
import { Throws } from './Throws.ts';

/**
 * `onLoad` sets this rate before the base class loads the scene.
 */
const STEPS_A_SECOND = 30;
/** Asked once: the server sends them again when they change. */
const OPENING_REQUESTS = [GF.SUB_GF_RANK_USER_DATA, GF.SUB_GF_RANK_LIST, GF.SUB_GF_CROWD_RANK, GF.SUB_GF_CROWD_COUNT];

/**
 * Data comes in through `frameMessages` and is passed to a head or a panel; presses come in by
 * name through `buttons`. What the player asks of the server leaves through the `send` methods,
 * and the messages for flying items are handled by `Throws`.
 */
export class GameScene318 extends TableScene {
  readonly traits: TableTraits = { has: [], closingTextIn: 'table', reentryShows: 'overlay' };

  /**
   * Filled by its own message, apart from the ranking. A player who is also ranked therefore has
   * several heads, and `Throws` adds a change of charm to each head it finds with the same user
   * id.
   */
  ownHead!: CharmHead;
  /** Ranks 1 to 15. */
  m_pCharmRankNode: CharmHead[] = [];
  /** The best three of those present. */
  m_pLookRankNode: CharmHead[] = [];
  /**
   * Also the place from which `Throws` starts the items of users who have no visible ranked head.
   */
  m_pOnlineTxt!: Label;
  raiseNode!: Node;

  // Built at their first use
  m_pCharmUserInfoLayer!: CharmUserInfoLayer;
  /**
   * `Throws` reaches this panel through `ifBuilt`, and takes no heads from it while it has not
   * been built.
   */
  m_pCharmEnqureLayer!: CharmEnqureLayer;
  m_pCharmLookLayer!: CharmLookOnLayer;
  m_pCharmTaskLayer!: CharmTaskLayer;
  m_pCharmRecordLayer!: CharmRecordLayer;
  m_pGameCharmChatLayer!: ChatLayer2;

  readonly bullets = new BulletComments(this);

  /**
   * Keyed by the sub-command of the answer. The rows for the own head and for the best three are
   * completed with `online: 1` here, while a ranking row is passed on as it came.
   */
  protected override frameMessages: MessageTable = {
    [GF.SUB_GF_RANK_USER_DATA]: onWhole(GF.CMD_GF_RankUserData, (own) =>
      this.ownHead.SetValue(charmUser({ ...own, online: 1 })),
    ),
    [GF.SUB_GF_RANK_LIST]: onWhole(GF.CMD_GF_RankList, (row) => this.update_charm_rank_data(row)),
    [GF.SUB_GF_CROWD_RANK_RESP]: onWhole(GF.CMD_GF_CrowdTopThree, (best) => this.update_charm_online_3_data(best)),
    [GF.SUB_GF_CROWD_COUNT_RESP]: onWhole(GF.CMD_GF_OnlineCount, ({ totalCount }) => {
      this.m_pOnlineTxt.text = totalCount;
    }),
    [GF.SUB_GF_RANK_ROOM_USER_LIST_RESP]: onWhole(GF.CMD_GF_RankRoomUserListResp, (row) =>
      this.m_pCharmLookLayer.AddItem(row),
    ),
    [GF.SUB_GF_SEARCH_USER_RANK_DATA_RESP]: onWhole(GF.CMD_GF_SearchUserRankDataResp, (holder) =>
      holder.flag === GF.FLAG.NO_EXIST_DATA
        ? this.m_pTIpNodeComponent.notice('当前排名玩家不存在！')
        : this.m_pCharmEnqureLayer.SetValue(holder),
    ),
    [GF.SUB_GF_TASK_LIST_RESP]: onWhole(GF.CMD_GF_TaskList, (tasks) => this.m_pCharmTaskLayer.AddItem(tasks)),
    [GF.SUB_GF_CHARM_LOG_RESP]: onWhole(GF.CMD_GF_CharmLogResp, (log) => this.m_pCharmRecordLayer.AddGameItem(log)),
    [GF.SUB_GF_CHARM_USER_LOG_RESP]: onWhole(GF.CMD_GF_CharmUserLogResp, (page) => {
      // Takes down what `send_use_charmitem_log` put up, for an empty page as well.
      this.m_pLoadingLayer.ShowLoading(false);
      this.m_pCharmRecordLayer.AddItem(page);
    }),
  };

  /**
   * The keys are the `data` strings that `OnClickEvent` receives, so renaming one here cuts off
   * the button that sends it.
   */
  private readonly buttons: Partial<Record<string, () => unknown>> = {
    退出: () => this.LeaveGame(),
    log: () => this.m_pCharmRecordLayer.open(),
    improveCharm: () => (this.raiseNode.active = true),
    CloseImprove: () => (this.raiseNode.active = false),
    聊天室: () => this.m_pGameCharmChatLayer.ShowLayer(true),
    排名: () => this.m_pCharmEnqureLayer.open(),
    福袋: () => {
      // Asked for at every press, since the states of the tasks change while the player is in the
      // room.
      this.questions.ask(this.m_pCharmTaskLayer, GF.SUB_GF_TASK_LIST);
      this.m_pCharmTaskLayer.ShowLayer(true);
    },
    Face: () => {
      // Must be set before a throw is made from the card: `Throws` notes it for the target and
      // later searches the heads of that origin. `SelfClick` leads to `ownHead` alone.
      g_the_global_data.m_nCharmPropFrom = CLICKTYPE.SelfClick;
      this.m_pCharmUserInfoLayer.ShowLayer(true, this.ownHead.user);
    },
    onLine: () => {
      this.m_pCharmLookLayer.ShowLayer(true);
      this.send_rankRoomUserData();
    },
  };

  // Life

  override onAttach() {
    super.onAttach();
    this.use(new Throws(this));
    // These events come from heads and panels, which thus need no reference to the scene to open a
    // user's card or to claim a task's award.
    this.use({
      events: {
        [Words.MSG_MUSIC_VOLUME_UPDATE]: AudioUtils318.playBgMusic,
        [Words.GAMECHARMCLICKHEAD]: (user: struct_user_data) => this.m_pCharmUserInfoLayer.ShowLayer(true, user),
        [Words.GAMECHARMPTAKEAWARD]: (taskId: number) => this.send_charm_taskaward(taskId),
      },
    });
  }

  override onLoad() {
    setFrameRate(STEPS_A_SECOND);
    super.onLoad();
    AudioUtils318.init();
  }

  override onEnable() {
    super.onEnable();
    AudioUtils318.playBgMusic();
  }

  override update(dt: number) {
    pump(dt);
  }

  override onDisable() {
    super.onDisable();
    AudioUtils318.stopBgMusic();
  }

  // The frame's hooks

  override viewOf() {
    // With no seats in the room, the answer is the same for whoever is asked about.
    return -1;
  }

  override onOwnArrival() {
    for (const sub of OPENING_REQUESTS) this.send_data(GF.MDM_GF_FRAME, sub);
  }

  UpdateUserInfo() {
    // The user data may be missing, and then the name on the head stays as it is. Rank and charm
    // come with the rank message instead.
    const own = this.get_self_user_data();
    if (own) this.ownHead.showName(nicknameOf(own.dwUserID));
  }

  override on_game_charm_user_chat(chat: GF.CMD_GF_UserRankChatResp, bytes: Uint8Array) {
    const text = GBK2UTF8(bytes);
    // A message without text is dropped, but still reported as handled, like those that are shown.
    if (!text) return true;
    const panel = this.m_pGameCharmChatLayer;
    if (chat.type === Words.CHARM_CHAT.bullet) {
      // An open chat panel is closed first, so that the comment flies through a visible room.
      if (panel.isOpen) panel.ShowLayer(false);
      this.bullets.launch(chat, text);
    } else panel.pages[0].need(CharmChatLayer).AddChat(chat, text);
    return true;
  }

  // For the buttons and panels

  OnClickEvent(_sender: unknown, data: string) {
    // A name without an entry does nothing.
    this.buttons[data]?.();
  }

  override OnPlayBtnSound() {
    AudioUtils318.playMusic('btn');
  }

  override LeaveGame() {
    AudioUtils318.stopBgMusic();
    super.LeaveGame();
  }

  send_rankRoomUserData(pageNum = 1) {
    const { m_pCharmLookLayer: panel, questions } = this;
    const request = new GF.CMD_GF_RankRoomUserList({ pageNum });
    // The last argument compares the page in the panel with the one asked for. If pages 2 and 3
    // were asked for and page 2 alone has come, the question for page 3 stays open and is asked
    // again after a lost line.
    questions.ask(panel, GF.SUB_GF_RANK_ROOM_USER_LIST, request, () => panel.pageBar.page === pageNum);
  }

  /**
   * The rank is sent unchecked. One that nobody holds, such as 501, comes back as `NO_EXIST_DATA`
   * and ends in a notice.
   */
  sendCheckRankUserData(rank: number) {
    const kindId = g_the_global_data.get_kind_id();
    const request = new GF.CMD_GF_SearchUserRankData({ kindId, rank });
    this.questions.ask(this.m_pCharmEnqureLayer, GF.SUB_GF_SEARCH_USER_RANK_DATA, request);
  }

  /**
   * Changes nothing in the room by itself: `Throws` adds the charm when the server answers with an
   * OK flag.
   */
  send_charm_taskaward(taskId: number) {
    this.send_data2(GF.MDM_GF_FRAME, GF.SUB_GF_TASK_REWARD, new GF.CMD_GF_TaskReward({ taskId }));
  }

  send_use_charmitem_log(pageIndex = 1) {
    const { m_pCharmRecordLayer: panel, questions } = this;
    const request = new GF.CMD_GF_CharmUserLog({ userId: this._int_user_id, pageIndex });
    const isShown = () => panel.pageBar.page === pageIndex;
    // The loading layer goes up only if `ask` returns true, because it is the answer that takes it
    // down again.
    if (questions.ask(panel, GF.SUB_GF_CHARM_USER_LOG, request, isShown)) this.m_pLoadingLayer.ShowLoading(true);
  }

  /**
   * Takes no page and shows no loading layer; its answer goes to `AddGameItem`, not to the paged
   * list that `send_use_charmitem_log` fills.
   */
  send_use_charm_user_log() {
    const request = new GF.CMD_GF_CharmLog({ userId: this._int_user_id });
    this.questions.ask(this.m_pCharmRecordLayer, GF.SUB_GF_CHARM_LOG, request);
  }

  /**
   * Neither the flight nor the charm starts here. Both wait for the server to send the item back,
   * which `Throws` receives under the same sub-command. Without own user data there is no sender
   * to name, and nothing is sent.
   */
  send_item(toUserId: number, itemId: number) {
    const own = this.get_self_user_data();
    if (!own) return;
    const item = new GF.CMD_GF_SendRoomItem({ fromUserId: own.dwUserID, toUserId, itemId });
    this.send_data2(GF.MDM_GF_FRAME, GF.SUB_GF_SEND_ROOM_ITEM, item);
  }

  private update_charm_rank_data(row: GF.CMD_GF_RankList) {
    // Rank 1 is at index 0. Ranks 0 and 16 look up indexes -1 and 15, find no head and are
    // ignored.
    const head: CharmHead | undefined = this.m_pCharmRankNode[row.rank - 1];
    if (!head) return;
    head.node.active = true;
    head.SetValue(charmUser(row));
  }

  private update_charm_online_3_data({ size, topData }: GF.CMD_GF_CrowdTopThree) {
    for (const [i, head] of this.m_pLookRankNode.entries()) {
      // With a `size` of 2 the heads at 0 and 1 are filled and the third is hidden. Rows of
      // `topData` from `size` on are not read, and a hidden head keeps its former user.
      head.node.active = i < size;
      if (i < size) head.SetValue(charmUser({ ...topData[i], online: 1 }));
    }
  }
}
