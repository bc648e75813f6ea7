/** Brings a player back into the room after its connection was lost, however long the gap lasts. */

import type { class_game_frame } from '../../base/frame/class_game_frame.ts';
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import { US_PLAY } from '../../base/messages/def/GlobalDef.ts';
import { SUB_GR_USER_REQ_LOOK_USER } from '../../base/messages/game/CMD_Game.ts';
import { CODE_LOGON_ERROR, CODE_SUCCESS, g_the_game_room } from '../../base/room/class_game_room.ts';
import { TIMED_OUT } from '../../base/wire/listeners.ts';
import { type Node, now } from '../../engine/index.ts';
import { isAndroid } from '../../platform/index.ts';
import type { LoadingLayer } from '../dialogs/LoadingLayer.ts';
import { TipNode, tipPrefab } from '../dialogs/TipScript.ts';
import { backArrow } from './backArrow.ts';
import { lossLine } from './lossLine.ts';
import type { NoticeLine } from './TableWindows.ts';
import type { TableTraits } from './traits.ts';

const RETRY_SECONDS = 3;
/** A try without any answer has failed after this time. */
const PATIENCE_SECONDS = 10;

export const ENTERING = '正在进入游戏房间…';
const RECONNECTED = '重新连接游戏成功';
const HAND_OVER = '上一局已结束';
const ELSEWHERE = '您的账号在其他设备登录，这里已停止连接';

/** What it needs of a scene, which need not have seats. */
interface ReenteringScene extends class_game_frame {
  readonly traits: Pick<TableTraits, 'reentryShows'>;
  m_pLoadingLayer: LoadingLayer;
  m_pTastLayer: NoticeLine;
  haltPlay(): void;
  clearForReentry(): void;
}

export class Reentry {
  /** `retrying` begins with the box that tells of the first failure. */
  private state: 'connected' | 'first try' | 'retrying' | 'given up' = 'connected';
  /** Tells of the failure. It is no other's box, for the scene's own may hold words that nobody has read yet. */
  private box: TipNode | undefined;
  private line: { text: string; node: Node } | undefined;
  private reason = '';
  private lastTryAt = Number.NEGATIVE_INFINITY;
  /** The player whom a watcher was behind. Unless asked for them again, the room would give the watcher a seat. */
  private watched: { id: number; table: number; tablesJoined: number } | undefined;
  private wasPlaying = false;
  /** What is told after the re-entry in place of its success. An empty text tells nothing. */
  private news: string | undefined;

  /** `tellRefusal` gets the room's last word: nothing is tried after it. */
  constructor(
    private readonly scene: ReenteringScene,
    private readonly tellRefusal: (text: string, error: number) => void,
  ) {}

  get isCutOff() {
    return this.state !== 'connected';
  }

  get isTrying() {
    return this.state === 'first try' || this.state === 'retrying';
  }

  /** Whether the player was cut off from a hand, and may still come back to it. */
  get isHandAway() {
    return this.isTrying && this.wasPlaying;
  }

  begin(reason: string, news?: string) {
    const { scene } = this;
    const shows = scene.traits.reentryShows;
    this.state = 'first try';
    this.reason = reason;
    this.news = news;
    const player = scene.is_look_mode() ? scene._ptr_user_data[scene.get_self_chair_id()] : undefined;
    const { tablesJoined } = g_the_game_room;
    this.watched = player ? { id: player.dwUserID, table: player.wTableID, tablesJoined } : undefined;
    this.wasPlaying = scene.get_self_user_data()?.cbUserStatus === US_PLAY;
    scene.haltPlay();
    this.showLine();
    // Whatever the overlay was waiting for is lost with the connection.
    scene.m_pLoadingLayer.ShowLoading(false);
    if (shows === 'overlay') scene.m_pLoadingLayer.ShowLoading(true, 2 * PATIENCE_SECONDS);
    if (shows === 'toast') this.toast(ENTERING);
    // A connection that ends as soon as it is made must not be made without a pause.
    const pause = Math.min(RETRY_SECONDS, RETRY_SECONDS - (now() - this.lastTryAt) / 1000);
    scene.close_game();
    if (pause > 0) scene.scheduleOnce(this.tryOnce, pause);
    else this.tryOnce();
  }

  /** The room's `on_enter_room_connect`: its answer has the whole time again. */
  connected() {
    this.scene.scheduleOnce(this.timeOut, PATIENCE_SECONDS);
  }

  /** The room's `on_enter_room_finish`. */
  answered(code: number, text: string, error: number) {
    if (code === CODE_SUCCESS) return;
    if (code !== CODE_LOGON_ERROR) return this.failed(text);
    this.end('given up');
    this.tellRefusal(text, error);
  }

  /** The room's `StartGame`. */
  succeeded() {
    const { scene } = this;
    this.end('connected');
    if (this.outcome) this.toast(this.outcome);
    scene.clearForReentry();
    this.keepWatchedTable();
    g_the_game_room.set_game_frame_callback(scene);
  }

  /** The player leaves. The next scene may be slow to come, and no try must enter the room meanwhile. */
  giveUp() {
    if (this.isCutOff) this.end('given up');
  }

  /** The server's own word on a hand that has ended comes later, and takes the place of this one. */
  private get outcome() {
    const isHandOver = this.wasPlaying && g_the_game_room.own?.cbUserStatus !== US_PLAY;
    return this.news ?? (isHandOver ? HAND_OVER : RECONNECTED);
  }

  /** The room takes a watcher who comes back for a new one, but behind the same player it is the same table. */
  private keepWatchedTable() {
    const { watched } = this;
    const [own, player] = [g_the_game_room.own, g_the_game_room.select_user_data(watched?.id ?? 0)];
    if (!watched || !own || player?.wTableID !== watched.table) return;
    if (own.wTableID === player.wTableID && own.wChairID === player.wChairID)
      g_the_game_room.tablesJoined = watched.tablesJoined;
  }

  private readonly tryOnce = () => {
    const { scene } = this;
    this.showLine();
    // The player's other device may sit here by now, and would be thrown out.
    if (g_the_web_socket.isElsewhere) {
      scene.m_pLoadingLayer.ShowLoading(false);
      return scene.scheduleOnce(this.tryOnce, RETRY_SECONDS);
    }
    this.lastTryAt = now();
    scene.scheduleOnce(this.timeOut, PATIENCE_SECONDS);
    scene.re_enter_game(scene);
    if (this.watched) g_the_game_room.set_action_type(SUB_GR_USER_REQ_LOOK_USER, this.watched.id);
  };

  /** The same words stay as they are, for a finger may be on their button. */
  private showLine() {
    const { scene, reason } = this;
    const [text, onLeave] = g_the_web_socket.isElsewhere ? [ELSEWHERE, () => scene.LeaveGame()] : [reason];
    if (this.line?.text === text) return;
    this.line?.node.destroy();
    this.line = { text, node: scene.node.add(lossLine(text, onLeave)) };
  }

  /** The line would report its end later, which is no failure of the next try. */
  private readonly timeOut = () => {
    this.scene.close_game();
    this.failed(TIMED_OUT);
  };

  private failed(text: string) {
    const { scene } = this;
    if (this.state === 'first try') {
      this.state = 'retrying';
      scene.m_pLoadingLayer.ShowLoading(false);
      this.tellFailure(text);
    }
    scene.unschedule(this.timeOut);
    if (this.state === 'retrying') scene.scheduleOnce(this.tryOnce, RETRY_SECONDS);
  }

  /** The Android host's box could not be closed again, and would cover a hand that has recovered. */
  private tellFailure(text: string) {
    const { scene } = this;
    if (isAndroid()) return this.toast(text);
    this.box = scene.node.add(tipPrefab()).need(TipNode);
    // The box's shade keeps all taps from the table's own arrow.
    this.box.node.add(backArrow('WayOut', { onClick: () => scene.LeaveGame() }));
    this.box.notice(text);
  }

  private end(state: 'connected' | 'given up') {
    const { scene } = this;
    this.state = state;
    this.box?.node.destroy();
    this.line?.node.destroy();
    this.box = this.line = undefined;
    scene.m_pLoadingLayer.ShowLoading(false);
    scene.unschedule(this.tryOnce);
    scene.unschedule(this.timeOut);
  }

  private toast(text: string) {
    this.scene.m_pTastLayer.ShowMsg(text);
  }
}
