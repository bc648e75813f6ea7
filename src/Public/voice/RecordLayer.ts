/** The overlay of a held speak button. It decides how a press ends, and tells the host, who records. */
import { NotificationCenter } from '../../base/events/NotificationCenter.ts';
import { g_config } from '../../base/global/class_config.ts';
import { getVIPLevel } from '../../base/global/ownUser.ts';
import * as Words from '../../base/vocabulary/index.ts';
import {
  bind,
  Component,
  inBackground,
  Label,
  type Node,
  type NodeTouch,
  node,
  onApp,
  sprite,
  times,
} from '../../engine/index.ts';
import type { TipNode } from '../dialogs/TipScript.ts';
import { figures, glass, label, palette, pill } from '../kit/index.ts';
import { enteredKind, isFriendRoom } from '../table/room.ts';
import type { NoticeLine } from '../table/TableWindows.ts';
import { Record } from './Record.ts';

/**
 * Seconds a press may last. It also marks a fresh press: while `m_iLeftTime` still equals it, no
 * full second has been counted.
 */
export const LEFT_SPEAKING_TIME = 20;
const COUNTDOWN_FROM = 5;
const DOTS = 3;
const DOT_SECONDS = 0.3;
const WARNING_SECONDS = 0.1;
/**
 * The upward way a finger must exceed to cancel: a slide of 60 still records, 61 gives up.
 */
const CANCEL_WAY = 60;

type Host = Component & { m_pTastLayer?: NoticeLine };
type Source = 'GameLayer' | 'UserChatLayer';

export const isNoChatGame = () => isFriendRoom() && g_config.m_mapNoChatGameID.has(enteredKind());

export class RecordLayer extends Component {
  m_pImgSpeak!: Node;
  m_pImgSpeakWait!: Node[];
  m_pImgWarn!: Node;
  m_pTxtLeftTime!: Label;

  /**
   * Set by an accepted press and cleared by `end`. The handlers that end a press return when it is
   * false, so the first ending counts and a later lift of the same finger posts nothing.
   */
  m_bTouching = false;
  private m_iCount = 0;
  private m_iLeftTime = LEFT_SPEAKING_TIME;
  private m_pTargetSrc: Host | undefined;
  private m_pTargetSender: Node | undefined;
  private m_strSourceLayer: Source = 'GameLayer';
  private box: TipNode | undefined;

  /** Takes the touches of the host's speak button. The private chat gives the box for its refusal. */
  serve(host: Host, button: Node, source: Source = 'GameLayer', box?: TipNode) {
    this.m_pTargetSrc = host;
    this.m_pTargetSender = button;
    this.m_strSourceLayer = source;
    this.box = box;
    button.on('touchstart', this.OnEventStart, this);
    button.on('touchmove', this.OnEventMove, this);
    button.on('touchend', this.OnEventEnd, this);
    button.on('touchcancel', this.OnEventEnd, this);
    onApp('hide', this.abandon, this);
    return this;
  }

  /**
   * Hiding the overlay disables it, so `ShowLayer(false)` leads here too. That is why `end` must
   * come before it: with `m_bTouching` still set, a finished message would be cancelled.
   */
  override onDisable() {
    this.abandon();
  }

  ShowLayer(show: boolean) {
    this.node.active = show;
  }

  OnEventStart() {
    if (this.m_bTouching || !this.DoSomeFilter()) return;
    // A press that was too short leaves a timer that hides its warning. Left running, it would
    // hide the overlay of a quick new press and thereby cancel that recording.
    this.unscheduleAll();
    this.m_bTouching = true;
    this.m_iCount = 0;
    this.m_iLeftTime = LEFT_SPEAKING_TIME;
    for (const part of [this.m_pTxtLeftTime.node, this.m_pImgWarn, ...this.m_pImgSpeakWait]) part.active = false;
    this.m_pImgSpeak.active = true;
    this.ShowLayer(true);
    this.schedule(this.SpeakLeftTime, 1);
    this.schedule(this.PlayerRemainingFrame, DOT_SECONDS, { delay: 1 });
    this.post(Words.MSG_START_AUDIO_RECORD);
  }

  OnEventMove({ detail: touch }: NodeTouch) {
    if (!this.m_bTouching || touch.y - touch.start.y <= CANCEL_WAY) return;
    this.end(Words.MSG_CANCEL_AUDIO_RECORD);
    this.ShowLayer(false);
    this.m_pTargetSrc?.m_pTastLayer?.ShowMsg('取消发送', 3);
  }

  /** Also for a finger that is lifted beside the button. */
  OnEventEnd(event?: NodeTouch) {
    if (!this.m_bTouching) return;
    // With a lost touch, a hidden page or a button out of the tree, nobody has let go on purpose,
    // so the take is dropped. The countdown calls without an event, which does not count as lost.
    if (event?.detail.isLost || inBackground() || !this.m_pTargetSender?.activeInTree) return this.abandon();
    const isTooShort = this.m_iLeftTime === LEFT_SPEAKING_TIME;
    this.end(isTooShort ? Words.MSG_CANCEL_AUDIO_RECORD : Words.MSG_FINISH_AUDIO_RECORD);
    this.m_pImgWarn.active = isTooShort;
    // Scheduled after `end`, whose `unscheduleAll` would otherwise remove it.
    if (isTooShort) this.scheduleOnce(() => this.ShowLayer(false), WARNING_SECONDS);
    else this.ShowLayer(false);
  }

  /** Whether the player may speak. If not, they learn why. */
  private DoSomeFilter() {
    // Concerns the private chat alone. A press from `GameLayer` goes straight to the membership
    // check.
    if (this.m_strSourceLayer === 'UserChatLayer' && isNoChatGame()) {
      this.box?.notice('为防止作弊，游戏中不允许发送语音聊天');
      return false;
    }
    if (getVIPLevel()) return true;
    NotificationCenter.postNotification(Words.MSG_SHOW_VIP_TIP_NODE);
    return false;
  }

  /** One dot, two, three, none. */
  private PlayerRemainingFrame() {
    // Runs 1, 2, 3, 0. At a count of 2 the dots with index 0 and 1 are lit.
    this.m_iCount = (this.m_iCount + 1) % (DOTS + 1);
    for (const [i, dot] of this.m_pImgSpeakWait.entries()) dot.active = i < this.m_iCount;
  }

  private SpeakLeftTime() {
    this.m_iLeftTime -= 1;
    this.m_pTxtLeftTime.text = this.m_iLeftTime;
    // The fifteenth tick brings 20 down to 5 and shows the figure. The twentieth brings 0 and ends
    // the press as a lift would.
    this.m_pTxtLeftTime.node.active = this.m_iLeftTime <= COUNTDOWN_FROM;
    if (this.m_iLeftTime <= 0) this.OnEventEnd();
  }

  /** The host closes or the page is hidden. A closing host may not listen any more, and the microphone must close. */
  private abandon() {
    // `Record` keeps one latest take for all hosts. Without this check, closing an idle overlay
    // would cancel what is being spoken through another button.
    if (!this.m_bTouching) return;
    this.end(Words.MSG_CANCEL_AUDIO_RECORD);
    Record.cancelRecord();
    this.ShowLayer(false);
  }

  private end(event: string) {
    this.m_bTouching = false;
    this.m_pImgSpeak.active = false;
    this.unscheduleAll();
    this.post(event);
  }

  private post(event: string) {
    NotificationCenter.postNotification(event, this.m_pTargetSender);
  }
}

export function recordLayerPrefab() {
  const card = (name: string, picture: string, text: string, more: Node[] = []) =>
    node(name, { y: 50 }, [
      glass('Glass', { w: 236, h: 220 }),
      glass('Darker', { w: 236, h: 220 }),
      sprite('Picture', { picture, y: 32 }),
      label('Hint', { text, y: -80, color: palette.ivory }),
      more,
    ]);
  // Three dots lie at -26, 0 and 26, centred on the card. The same array becomes
  // `m_pImgSpeakWait`, so its order lights them from left to right.
  const dots = times(DOTS, (i) =>
    pill(`Image_wait_${i}`, { x: 26 * (i - 1), y: -44, w: 14, h: 14, color: palette.gold }),
  );
  const tree = node('RecordLayer', { order: 96, active: false }, [
    card('Speak', 'chat/microphone', '手指上滑，取消发送', [
      ...dots,
      figures('LeftTime', { x: 76, y: 68, size: 48, color: palette.gold }),
    ]),
    card('Warn', 'chat/tooShort', '说话时间太短'),
  ]);
  return bind(tree, RecordLayer, (at) => ({
    m_pImgSpeak: at('Speak'),
    m_pImgSpeakWait: dots,
    m_pImgWarn: at('Warn'),
    m_pTxtLeftTime: at('LeftTime', Label),
  }));
}
