/** The daily panel: what the lobby offers each day, in one list. It opens by itself until the player has signed in. */
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import type { ReplyWords } from '../../base/gate/webReply.ts';
import { g_the_global_data as data } from '../../base/global/class_global_data.ts';
import { isUnreleased } from '../../base/global/preferences.ts';
import { HTTP_Get_GAMELIST, type struct_receive_web_msg } from '../../base/lobby_define.ts';
import { rowsIn } from '../../base/text/json.ts';
import { act, type Button, Component, type Label, type Node, type Point, type ScrollView } from '../../engine/index.ts';
import { followAccount } from '../../Public/officialAccount.ts';
import { isWeChatGame } from '../../platform/index.ts';
import type { LobbyHost } from '../host.ts';
import { LobbyAudioUtils } from '../LobbyAudioUtils.ts';
import { type DotHost, setDot, takeReply } from '../services.ts';
import type { DiBaoNode } from './DiBaoNode.ts';
import { type struct_mission_node_info, taskOf, taskRow } from './GameMissionNode.ts';
import type { SignNode } from './SignNode.ts';
import type { WXShareNode } from './WXShareNode.ts';

const SECONDS = 0.2;

const WORDS: ReplyWords = {
  relay: '获取任务列表失败({flag})',
  parse: '解析任务列表失败...({flag})',
  shape: '解析任务列表时发生错误...',
};

export interface DayHost extends LobbyHost, DotHost {
  reloadFlag: number;
  scheduleOnce(deed: () => void, seconds: number): void;
  showRecommend(): void;
  onClickBtn(sender: Button, text: string): void;
}

export class DayMissionLayer extends Component {
  static override id = 'DayMissionLayer';

  lobby!: DayHost;
  shade!: Node;
  m_pBack!: Node;
  /** Where the body rests when it is open. */
  m_vBig!: Point;
  m_pScrollView!: ScrollView;
  m_pSignNode!: SignNode;
  m_pWXShareNode!: WXShareNode;
  m_pDiBaoNode!: DiBaoNode;
  m_pGZHNode!: Node;
  m_pGZHGoldLabel!: Label;

  m_nGZHGiftBag = 10_000;
  /** The titles of the tasks that have rows. */
  readonly m_mapTaskID2Name = new Map<number, string>();

  /** The lobby's day button, out of which the body grows. */
  private get m_vSmall() {
    const dot = isWeChatGame() ? this.lobby.dayHint : this.lobby.dayHintH5;
    const button = dot.parent ?? dot;
    return this.node.toLocal(button.toWorld(button.middle));
  }

  ShowLayer(show: boolean) {
    const body = this.m_pBack;
    const moveTo = (place: Point, scale: number) =>
      act.together(act.moveTo(SECONDS, place), act.scaleTo(SECONDS, scale));
    body.stopActions();
    this.shade.active = show;
    if (!show) return void body.run([moveTo(this.m_vSmall, 0), act.call(() => (this.node.active = false))]);
    if (!this.node.active) [body.position, body.scale] = [this.m_vSmall, 0];
    this.node.active = true;
    this.UpdateNode();
    body.run(moveTo(this.m_vBig, 1));
    LobbyAudioUtils.playMusic('slide_open');
  }

  UpdateNode() {
    this.m_pSignNode.hideTipContent();
    this.m_pSignNode.UpdateSignInfo();
    this.m_pSignNode.refresh();
    this.showFollowRow();
  }

  showFollowRow() {
    this.m_pGZHNode.active = isWeChatGame() && data.get_config_value('subscribe') !== '1';
    this.m_pGZHGoldLabel.text = this.m_nGZHGiftBag;
  }

  /** Whether the player has yet to sign in today. The panel opens for that by itself, but for later looks. */
  CheckDone(opens = true) {
    const isDue = !this.m_pSignNode.m_bSignToday;
    setDot(this.lobby, 'day', isDue);
    if (isDue && opens) this.ShowLayer(true);
    return isDue;
  }

  OnClickEvent(_event: Button | null, command: string) {
    if (command === 'close') this.ShowLayer(false);
    if (command === 'gzh') this.follow();
    if (command === 'hidetip') this.m_pSignNode.hideTipContent();
  }

  HttpGetGameList() {
    g_the_web_socket.sendWeb(data.make_url3(HTTP_Get_GAMELIST), this, this.on_http_gamelist);
  }

  on_http_gamelist(_: null, message: struct_receive_web_msg) {
    takeReply(this.lobby, message, WORDS, (_data, { resdata }) => {
      this.m_mapTaskID2Name.clear();
      if (!Array.isArray(resdata)) return true;
      for (const task of isUnreleased() ? [] : rowsIn(resdata).map(taskOf)) this.AddGameMissionItem(task);
      if (!this.m_mapTaskID2Name.has(data.get_mission_id())) data.set_mission_id(0);
      return true;
    });
  }

  AddGameMissionItem(task: struct_mission_node_info) {
    const { content } = this.m_pScrollView;
    this.m_mapTaskID2Name.set(task.id, task.title);
    if (content.child(`${task.id}`)) return;
    const row = taskRow(this, `${task.id}`);
    content.add(row.node);
    row.SetValue(task);
    // An entry without an id has 0, which also says that none is pending.
    if (!task.id || data.get_mission_id() !== task.id) return;
    if (task.noaward === 1) data.set_mission_id(0);
    else row.HttpUpGameTask();
  }

  private follow() {
    const close = this.alive(() => this.ShowLayer(false));
    followAccount(this.lobby.m_pToastLayer).then(close, console.debug);
  }
}
