/** The pad on which the number of a friend room, or the password of a match, is typed. */
import { NotificationCenter } from '../../base/events/NotificationCenter.ts';
import { MSG_MATCH_PASS_INPUT_FINISH, MSG_UPDATE_KEYBOARD_FINISH } from '../../base/vocabulary/index.ts';
import { type Button, bind, Component, Label, type Node, row, Sprite, sprite, times } from '../../engine/index.ts';
import { dialog, figures, note, palette, type, well } from '../../Public/kit/index.ts';
import { LobbyAudioUtils } from '../LobbyAudioUtils.ts';
import { digitKeys } from './digitKeys.ts';
import { ROOM_NUMBER_LENGTH } from './formats.ts';

export const MAX_PASSWORD_LEN = ROOM_NUMBER_LENGTH;
export const MAX_MATCH_PASS_LEN = 8;

const ROOM = {
  length: MAX_PASSWORD_LEN,
  title: 'textures/lobby/join_room',
  prompt: '请 输 入 房 间 号:',
  event: MSG_UPDATE_KEYBOARD_FINISH,
};
const MATCH = {
  length: MAX_MATCH_PASS_LEN,
  title: 'textures/lobby/join_match',
  prompt: '请 输 入 比 赛 密 码:',
  event: MSG_MATCH_PASS_INPUT_FINISH,
};

/**
 * One pad serves both uses, and `m_bIsMatch` chooses the length, the texts, the row of slots and
 * the event. The listener is handed the pad itself and reads the input from `m_strPassword`.
 */
export class KeyboardLayer extends Component {
  m_pJionRoom!: Sprite;
  m_pTextTip!: Label;
  m_pFriendPassBg!: Node;
  m_pMatchPassBg!: Node;

  m_bIsMatch = false;
  /** The latest complete input. */
  m_strPassword = '';
  /**
   * What the slots show now. It can be shorter than `m_strPassword`, which keeps the last full
   * input after a deletion.
   */
  private typed = '';

  private get mode() {
    return this.m_bIsMatch ? MATCH : ROOM;
  }

  ShowLayer(show: boolean, isMatch = false) {
    // Set before anything is drawn, because `Clear` writes into the row that this flag selects.
    // Hiding without the second argument puts the pad back in room mode.
    this.m_bIsMatch = isMatch;
    this.node.active = show;
    LobbyAudioUtils.playMusic(show ? 'slide_open' : 'slide_close');
    if (!show) return;
    this.UpdateControl();
    this.Clear();
  }

  onClickInputPassEvent(_sender: unknown, data: string) {
    if (data === 'del') this.Delete();
    else if (data === 'reinput') this.Clear();
    else if (data === 'close') this.ShowLayer(false);
    else this.UpdateNum(data);
  }

  /** A number that is still there when it is full has been refused, and the next digit begins another. */
  UpdateNum(digit: string) {
    const { length, event } = this.mode;
    // In match mode the eighth digit completes the input and posts it. A ninth finds eight already
    // there and starts over as the only digit.
    this.showTyped(this.typed.length < length ? this.typed + digit : digit);
    if (this.typed.length < length) return;
    // Must precede the notification, whose receivers read this field, as `OnFriendJoinRoom` does.
    this.m_strPassword = this.typed;
    NotificationCenter.postNotification(event, this);
  }

  Delete() {
    // Works on a full input too, so a refused number can be corrected at its end. On an empty one
    // it changes nothing.
    this.showTyped(this.typed.slice(0, -1));
  }

  Clear() {
    this.showTyped('');
  }

  UpdateControl() {
    this.m_pFriendPassBg.active = !this.m_bIsMatch;
    this.m_pMatchPassBg.active = this.m_bIsMatch;
    this.m_pJionRoom.load(this.mode.title);
    this.m_pTextTip.text = this.mode.prompt;
  }

  private showTyped(typed: string) {
    this.typed = typed;
    const slots = (this.m_bIsMatch ? this.m_pMatchPassBg : this.m_pFriendPassBg).getComponentsBelow(Label);
    // `charAt` past the end gives an empty text, which clears the slots not yet filled. The labels
    // have to come in reading order.
    for (const [at, slot] of slots.entries()) slot.text = typed.charAt(at);
  }
}

export function keyboardPrefab() {
  const pad = new KeyboardLayer();
  const onClick: Button['onClick'] = (sender, data) => pad.onClickInputPassEvent(sender, data);
  const [width, gap] = [456, 8];
  const slots = (name: string, slotName: string, count: number) =>
    row(
      name,
      { y: 144, gap },
      times(count, (at) =>
        well(`${slotName}${at}`, { w: (width + gap) / count - gap, h: 72 }, [
          figures('Digit', { size: type.name, color: palette.jade }),
        ]),
      ),
    );
  // The title is left empty because the `JoinRoom` picture, loaded according to the mode, takes
  // its place.
  const frame = { w: 540, h: 552, title: '', order: 60, active: false, sound: 'button' } as const;
  const tree = dialog('KeyboardLayer', { ...frame, onClose: (sender) => onClick(sender, 'close') }, [
    sprite('JoinRoom', { y: 279, order: 1 }),
    note('TextTip', { y: 210, size: type.body }),
    slots('FriendPassBg', 'Image_Num_', MAX_PASSWORD_LEN),
    slots('MatchPassBg', 'Image_M_Num_', MAX_MATCH_PASS_LEN),
    digitKeys(
      { y: -72, w: width },
      [
        { text: '重输', data: 'reinput' },
        { text: '删除', data: 'del' },
      ],
      onClick,
    ),
  ]);
  return bind(tree, pad, (at) => ({
    m_pJionRoom: at('JoinRoom', Sprite),
    m_pTextTip: at('TextTip', Label),
    m_pFriendPassBg: at('FriendPassBg'),
    m_pMatchPassBg: at('MatchPassBg'),
  }));
}
