/** Talking at a table: lines, phrases, emotions and voice messages, at the seats and in the panel's history. */
import { type MessageTable, on } from '../../base/codec/dispatch.ts';
import { offsetOf } from '../../base/codec/index.ts';
import type { Observers } from '../../base/events/observers.ts';
import { g_config } from '../../base/global/class_config.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { DRESS_TYPE, getUsedDressByType } from '../../base/global/ownUser.ts';
import { isUnreleased } from '../../base/global/preferences.ts';
import type { tagUserData } from '../../base/messages/def/GlobalDef.ts';
import { CMD_GF_Voice, SUB_GF_VOICE } from '../../base/messages/frame/GlobalFrame.ts';
import { MSG_CLICK_VOICE, MSG_CLICK_VOICE2 } from '../../base/vocabulary/index.ts';
import { clamp, node } from '../../engine/index.ts';
import { isWeChatGame } from '../../platform/index.ts';
import { roundButton } from '../kit/index.ts';
import { dressOf, enteredKind, isWatching, type TableScene, type TableService } from '../table/index.ts';
import { TABLE_BUTTON } from '../table/places.ts';
import { voiceObservers } from '../voice/PushToTalk.ts';
import { Record, type struct_record_info } from '../voice/Record.ts';
import { LEFT_SPEAKING_TIME, RecordLayer, recordLayerPrefab } from '../voice/RecordLayer.ts';
import { LOST } from '../voice/recorders.ts';
import { ChatLayer2, chatPanel } from './ChatLayer2.ts';
import { ChatNode, chatNodePrefab } from './ChatNode.ts';
import type { ChatNode2 } from './ChatNode2.ts';
import { ChatLayer, emotionPage, talkPage, textPage } from './pages.ts';

/**
 * Where the url begins in a voice message, computed from the message's own layout so that it
 * follows any change of the fields before it.
 */
const VOICE_HEAD = offsetOf(new CMD_GF_Voice(), 'url');
/** Where the voice messages are listed too. */
const TEXTS = 2;
const NO_EMOTIONS = '旁观不能发送表情';
const NO_PHRASES = '旁观不能发送语音';

/** The mini-game runtime has no voice while its version is under review. */
const hasVoice = () => !isWeChatGame() || !isUnreleased();

/**
 * Ties the chat panel, one bubble per seat and the voice recorder to a table. Bubbles are reached
 * through atSeat, which turns a chair into a view; typed lines and voice messages are also listed
 * on the text page, emotions and phrases are not.
 */
export class TableChat implements TableService {
  readonly events: Observers;
  readonly messages: MessageTable = {
    [SUB_GF_VOICE]: on(CMD_GF_Voice, (voice) => this.hearVoice(voice), VOICE_HEAD),
  };

  private readonly phrases: readonly string[];
  private readonly panel: ChatLayer2;
  private readonly lines: ChatLayer;
  /** By view seat. */
  private readonly m_pChatNode: ChatNode[];

  constructor(private readonly table: TableScene) {
    const { places, node: root } = table;
    // A kind without phrases gets an empty list, so PlayChat finds no text for it and shows no
    // bubble.
    this.phrases = g_config.m_MapGameTalk.find(enteredKind()) ?? [];
    // Held apart from the panel because hearLine and ShowVoice write to it directly. It is built
    // in a WeChat game too, where it merely gets no tab.
    this.lines = textPage(table).need(ChatLayer);
    this.panel = root
      .add(
        chatPanel('聊天', [
          { page: emotionPage((index) => this.SendEmotion(index)), tab: ['CheckBoxEmotion', '表情'] },
          { page: talkPage(this.phrases, (index) => this.SendChat(index)), tab: ['CheckBoxTalk', '常用语'] },
          { page: this.lines.node, tab: isWeChatGame() ? undefined : ['CheckBoxChat', '聊天'] },
        ]),
      )
      .need(ChatLayer2);

    // Made in the order of the heads, so that the index of a bubble is its view seat; atSeat
    // relies on this.
    const bubbles = table.headNode.map((head, view) => chatNodePrefab(view, head.node, table.traits.nooks?.[view]));
    root.add(node('Bubbles', { order: 45 }, bubbles));
    this.m_pChatNode = bubbles.map((bubble) => bubble.need(ChatNode));

    // A replay shows what was said, and takes nothing new.
    const usual = { size: TABLE_BUTTON, order: 10, active: !g_the_global_data._bool_replay };
    const onClick = () => this.panel.ShowLayer(true);
    root.add(roundButton('ChatBtn', { ...usual, ...places.chat, mark: 'talk', sound: 'scene', onClick }));
    // This `active` replaces the one spread from `usual`, so the replay's condition has to be
    // repeated here, or a replay would show the microphone.
    const speak = root.add(
      roundButton('VoiceBtn', { ...usual, ...places.voice, mark: 'mic', active: usual.active && hasVoice() }),
    );
    root.add(recordLayerPrefab()).need(RecordLayer).serve(table, speak);

    this.events = {
      ...voiceObservers(table, speak, {
        onReady: (info) => this.OnRecordInfo(info),
        onError: (message) => table.tellInPassing(message),
      }),
      // The first message only opens the text page, where the voice messages are listed; the
      // second plays the message of the row it comes with.
      [MSG_CLICK_VOICE]: () => this.panel.openAt(TEXTS),
      [MSG_CLICK_VOICE2]: (row: ChatNode2) => Record.playRecordByUrl(row.m_strPath),
    };
  }

  /**
   * Sends without showing anything here; the bubble is the work of PlayEmotion, which goes by
   * chair.
   */
  SendEmotion(index: number) {
    if (this.mayExpress(NO_EMOTIONS)) this.table.chatGame?.sendEmotion(index);
  }

  SendChat(index: number) {
    if (this.mayExpress(this.table.traits.chatsBySeat ? NO_EMOTIONS : NO_PHRASES))
      this.table.chatGame?.sendPhrase(index);
  }

  PlayEmotion(chair: number, index: number) {
    this.atSeat(chair, (bubble, left) => bubble.SetEmotion(left, index));
  }

  /**
   * An empty chair is passed over. For a known user the phrase is spoken even if its index has no
   * text; showChatBubbleById then drops the undefined text.
   */
  PlayChat(chair: number, index: number) {
    const user = this.table.get_user_data(chair);
    if (!user) return;
    this.table.chatGame?.speak(user.cbGender, index);
    this.showChatBubbleById(user.dwUserID, chair, this.phrases[index]);
  }

  hearLine(user: tagUserData, text: string) {
    // A line break costs one byte and a whole line, and would push a bubble off the screen.
    const line = text.replace(/\s+/g, ' ');
    if (!line) return;
    // A watcher's line is listed only: a bubble at its chair number would look like the words of
    // that seat.
    if (!isWatching(user)) this.showChatBubbleById(user.dwUserID, user.wChairID, line);
    this.lines.AddChat(user, line);
  }

  /**
   * Players may, and watchers are told the refusal. The exception is a table with chatsBySeat,
   * where a watcher may too if the table's user for that chair is this very object. Without own
   * user data the answer is a silent no.
   */
  private mayExpress(refusal: string) {
    const { table } = this;
    const own = table.get_self_user_data();
    if (!own) return false;
    if (!isWatching(own) || (table.traits.chatsBySeat && table.get_user_data(own.wChairID) === own)) return true;
    table.m_pTastLayer.ShowMsg(refusal);
    return false;
  }

  /**
   * Finds the bubble for a chair and lets `show` fill it; a chair without a view does nothing.
   * `left` is false for the views in rightHandViews, which is view 0 alone unless the table says
   * otherwise.
   */
  private atSeat(chair: number, show: (bubble: ChatNode, left: boolean) => void) {
    const { table } = this;
    const { seats, traits, visit } = table;
    const view = seats.find(chair)?.view;
    if (view === undefined) return;
    const bubble = this.m_pChatNode[view];
    // It may also be held by a watcher, who plays from the next hand on.
    const holder = () => table.get_user_data(seats.chairAt(view))?.dwUserID;
    // Fixed at the moment of speaking, whereas holder() is asked anew at each check. Someone else
    // who takes the chair thus does not count as the speaker.
    const speaker = holder();
    // Without a connection nobody is known to the table, though nobody has left.
    bubble.isSpeakerThere = () => visit.reentry.isCutOff || holder() === speaker;
    show(bubble, !(traits.rightHandViews ?? [0]).includes(view));
  }

  private showChatBubbleById(userId: number, chair: number, text: string | undefined) {
    // Dress 0 stands for the table's plain bubbles, whatever the user wears.
    const dress = this.table.traits.hasPlainBubbles ? 0 : getUsedDressByType(DRESS_TYPE.bubble, dressOf(userId));
    if (text) this.atSeat(chair, (bubble, left) => bubble.SetChat(left, text, dress));
  }

  /**
   * An own message is shown only once send_voice has accepted it; otherwise the player is told
   * that it is lost.
   */
  private OnRecordInfo({ url, sec }: struct_record_info) {
    const own = this.table.get_self_user_data();
    if (own && this.table.send_voice(url, sec)) this.ShowVoice(own, url, sec);
    else this.table.tellInPassing(LOST);
  }

  /**
   * Messages from users unknown to the table are dropped, and so are own ones, which OnRecordInfo
   * has already shown. A length of 0 is raised to 1.
   */
  private hearVoice({ userid, url, sec }: CMD_GF_Voice) {
    const user = this.table.get_user_data_by_user_id(userid);
    // The length is the sender's word.
    if (user && userid !== this.table._int_user_id) this.ShowVoice(user, url, clamp(sec, 1, LEFT_SPEAKING_TIME + 1));
  }

  /**
   * Every voice message gets a row, but only a player's also marks a seat.
   */
  private ShowVoice(user: tagUserData, url: string, sec: number) {
    if (!isWatching(user)) this.atSeat(user.wChairID, (bubble, left) => bubble.SetVoice(left, sec));
    this.lines.AddVoice(user, url, sec);
  }
}
