/** One entry of a chat's history: another user's on the left, the player's own on the right. */
import { NotificationCenter } from '../../base/events/NotificationCenter.ts';
import { getLableRealSize } from '../../base/host/interfaceHelpers.ts';
import { MSG_CLICK_VOICE2 } from '../../base/vocabulary/index.ts';
import { bind, type Color, Component, Label, Layout, type Node, node, row, sprite } from '../../engine/index.ts';
import { figures, label, material, palette, pictureButton, type } from '../kit/index.ts';
import { memberBadge, portrait } from '../table/headParts.ts';
import { isOwnUser } from '../table/memberLook.ts';
import { Speaker, withSpeaker } from './Speaker.ts';

/**
 * Places in a row are counted from its middle, so its sides lie at -194 and 194.
 */
export const ROW_WIDTH = 388;
const HEAD = 56;
/** From the row's side to name and bubble, and from its top to the bubble. */
const [INDENT, NAME_LINE] = [HEAD + 10, 32];
const WHITE = '#FFFFFF';

export class ChatNode2 extends Component {
  speaker!: Speaker;
  head!: Node;
  nameLine!: Layout;
  m_pImgBack!: Node;
  m_pText!: Label;
  m_pBtnVoice!: Node;
  m_pTextVoiceTime!: Label;

  /**
   * Worked out anew whenever the entry is filled, so it holds for the current sender only.
   */
  m_bSelf = false;
  /** The address of a voice entry's message. */
  m_strPath = '';

  /** The `speaker` shows the sender by now. */
  SetChat(text: string) {
    // Drops the address that an earlier voice message may have left in this entry.
    this.m_strPath = '';
    this.m_pText.text = text.trimEnd();
    const { width, height } = getLableRealSize(this.m_pText, 0.6 * ROW_WIDTH);
    // The bubble follows the measured text: 100 by 24 gives 110 by 30. It must have its size
    // before `arrange`, which reckons with it.
    this.m_pImgBack.setSize(width + 10, height + 6);
    this.arrange(this.m_pImgBack);
  }

  SetVoice(url: string, sec: number) {
    this.m_strPath = url;
    // The voice bubble keeps its fixed size, so nothing is measured here.
    this.m_pTextVoiceTime.text = sec;
    this.arrange(this.m_pBtnVoice);
  }

  /**
   * Posts the entry itself, through which an observer can reach `m_strPath`.
   */
  onClickBtn() {
    NotificationCenter.postNotification(MSG_CLICK_VOICE2, this);
  }

  private arrange(bubble: Node) {
    this.m_bSelf = isOwnUser(this.speaker.m_iNumid);
    const { nameLine } = this;
    // Turns a distance from the sender's side into an x: 66 gives 128 for the player's own entry
    // and -128 for another's.
    const from = (way: number) => (this.m_bSelf ? 1 : -1) * (ROW_WIDTH / 2 - way);
    for (const each of [this.m_pImgBack, this.m_pBtnVoice]) each.active = each === bubble;
    // Set in both cases, so that an entry filled again for another sender does not keep the gold.
    bubble.color = this.m_bSelf ? material.gold.light : WHITE;
    // The bubble's top stays at -32. One of 110 by 30 has its middle at x 73 or -73 and y -47.
    bubble.setPosition(from(INDENT + bubble.width / 2), -NAME_LINE - bubble.height / 2);
    this.head.x = from(HEAD / 2);
    // It grows away from the head when the name's font comes late.
    nameLine.node.setAnchor(this.m_bSelf ? 1 : 0, 0.5);
    nameLine.node.x = from(INDENT);
    // Reversed, the name still stands next to the head and the badge beyond it.
    nameLine.reverse = this.m_bSelf;
    nameLine.arrange();
    // The row hangs from its top edge, so a taller bubble extends it downwards: 32 + 30 makes 62.
    this.node.height = NAME_LINE + bubble.height;
  }
}

export function chatRowPrefab(nameColor: Color) {
  const entry = new ChatNode2();
  const tree = node('ChatNode2', { w: ROW_WIDTH, anchor: [0.5, 1] }, [
    node('Head', { y: -HEAD / 2 - 6 }, portrait(HEAD)),
    row('NameLine', { y: -15, gap: 6 }, [label('Name', { size: type.small, weight: 500 }), memberBadge({ y: -2 })]),
    sprite('Bubble', { picture: 'chat/bubble' }, [
      label('Text', { y: 2, weight: 500, align: 'left', anchor: [0.5, 0.5] }),
    ]),
    pictureButton(
      'Voice',
      { picture: 'chat/bubble', w: 128, h: 44, sound: 'click', onClick: () => entry.onClickBtn() },
      [
        sprite('Waves', { picture: 'chat/waves', x: -36, y: 2, color: palette.jade }),
        figures('Time', { x: 26, y: 2, size: type.body, align: 'right' }),
        label('Unit', { text: '秒', x: 40, y: 2, size: type.small, weight: 500 }),
      ],
    ),
  ]);
  // `withSpeaker` runs first, as the entry then looks up the `Speaker` on the tree's own root.
  return bind(withSpeaker(tree, nameColor), entry, (at) => ({
    speaker: at('', Speaker),
    head: at('Head'),
    nameLine: at('NameLine', Layout),
    m_pImgBack: at('Bubble'),
    m_pText: at('Text', Label),
    m_pBtnVoice: at('Voice'),
    m_pTextVoiceTime: at('Time', Label),
  }));
}
