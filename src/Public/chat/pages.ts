/** The three pages of a table's chat panel: emotions, phrases, and typed lines above the history. */
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import type { tagUserData } from '../../base/messages/def/GlobalDef.ts';
import { UTF82GBK } from '../../base/text/textCodings.ts';
import { bind, Component, column, EditBox, grid, node, rgb, sprite, times } from '../../engine/index.ts';
import { isWeChatGame } from '../../platform/index.ts';
import { button, field, label, listRow, pictureButton, pressable, type } from '../kit/index.ts';
import { isNoCheatRoom } from '../table/room.ts';
import { Record } from '../voice/Record.ts';
import { emotionPicture, MAX_EMOTION_COUNT } from './emotionClips.ts';
import { History, history } from './History.ts';

/**
 * A longer phrase list is cut to this many rows; a shorter one simply gives fewer.
 */
const MAX_CHAT_COUNT = 7;
/** So many of the longest signs fit a message. */
export const MAX_SIGNS = 100;
const BELOW_TABS = { y: 146, anchor: [0.5, 1], edge: 'top' } as const;

/**
 * What goes to `send` is the picture's position, from 0 to MAX_EMOTION_COUNT - 1.
 */
export const emotionPage = (send: (index: number) => void) =>
  grid(
    'EmotionLayer',
    { ...BELOW_TABS, w: 400 },
    times(MAX_EMOTION_COUNT, (i) =>
      pictureButton(`ImageEmotion_${i}`, { w: 100, h: 75, sound: 'click', onClick: () => send(i) }, [
        sprite('Face', { picture: emotionPicture(i), w: 68, h: 68 }),
      ]),
    ),
  );

/**
 * Only a phrase's position goes to `send`, never its words, so whoever turns the index back into
 * text needs the same order. With nine phrases, indexes 0 to 6 get a row and the last two get
 * none.
 */
export const talkPage = (phrases: readonly string[], send: (index: number) => void) =>
  column(
    'TalkLayer',
    { ...BELOW_TABS, gap: 7 },
    phrases
      .slice(0, MAX_CHAT_COUNT)
      .map((text, i) =>
        pressable(
          listRow(`ImageChat_${i}`, { w: 400, h: 58 }, [
            label(`TextChat_${i}`, { text, x: -178, size: 22, align: 'left' }),
          ]),
          { sound: 'click', onClick: () => send(i) },
        ),
      ),
  );

interface LineSource {
  /** In GBK. False if it has not gone out. */
  send_user_chat(text: string): boolean;
  OnShowTipMessage(text: string): void;
}

export class ChatLayer extends Component {
  source!: LineSource;
  box!: EditBox;
  history!: History;

  /** The line shows when the table relays it back. While the table is cut off it waits in its box. */
  OnClickSend() {
    // Converted before the checks, since `send_user_chat` takes GBK; the box itself keeps the text
    // as it was typed.
    const line = UTF82GBK(this.box.text);
    if (!line) return;
    // This leaves before the box is cleared, so the refused line stays there.
    if (isNoCheatRoom()) return this.source.OnShowTipMessage('防作弊房间不允许发送文字聊天');
    if (this.source.send_user_chat(line)) this.box.text = '';
  }

  AddChat(user: tagUserData, text: string) {
    this.rowOf(user).SetChat(text);
  }

  AddVoice(user: tagUserData, url: string, sec: number) {
    this.rowOf(user).SetVoice(url, sec);
    // In WeChat a voice message plays as it arrives; elsewhere only when the `autoRecord` setting
    // is '1'. Its row is filled in either way.
    if (isWeChatGame() || g_the_global_data.get_config_value('autoRecord', '') === '1') Record.playRecordByUrl(url);
  }

  /**
   * Call it once for each message, because every call asks the history for its next row. The
   * speaker is set here, and the caller then fills in the words or the voice.
   */
  private rowOf(user: tagUserData) {
    const row = this.history.nextRow();
    row.speaker.showUser(user);
    return row;
  }
}

export function textPage(source: LineSource) {
  const page = new ChatLayer();
  // The return key and the button share this one path. It reads the page's fields only when
  // pressed, by which time `bind` below has filled them.
  const send = () => page.OnClickSend();
  const tree = node('ChatLayer', {}, [
    field('Line', { x: -56, y: 118, w: 300, edge: 'top', hint: '点击输入聊天', maxLength: MAX_SIGNS, onReturn: send }),
    button('ButtonSend', { x: 154, y: 115, w: 104, h: 62, edge: 'top', size: type.label, text: '发送', onClick: send }),
    history({ y: -114, h: 384 }, rgb(239, 242, 242)),
  ]);
  return bind(tree, page, (at) => ({ source, box: at('Line', EditBox), history: at('History', History) }));
}
