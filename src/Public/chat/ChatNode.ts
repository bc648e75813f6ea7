/** What one seat says: a line in its bubble, an emotion, or the mark of a voice message. Each replaces the last. */
import { NotificationCenter } from '../../base/events/NotificationCenter.ts';
import { getLableRealSize } from '../../base/host/interfaceHelpers.ts';
import { setGameChat } from '../../base/pictures/dressDisplay.ts';
import * as Words from '../../base/vocabulary/index.ts';
import {
  act,
  animation,
  bind,
  ClipPlayer,
  Component,
  Label,
  type Node,
  node,
  type Size,
  Sprite,
  sprite,
  visibleSize,
} from '../../engine/index.ts';
import { label, PopIn, palette, pictureButton, type } from '../kit/index.ts';
import { ToolUtils } from '../ToolUtils.ts';
import type { Nook } from '../table/traits.ts';
import { EMOTION_CLIPS, EMOTION_SECONDS } from './emotionClips.ts';
import { MAX_SIGNS } from './pages.ts';

const BUBBLE_SECONDS = 5;
const TEXT_WIDTH = 180;
const LINE_HEIGHT = 22;
const EMOTION_WAY = 100;
/** Room around the text, besides what the fitting leaves. */
const ROOM = { plain: { width: 14, height: 10 }, dressed: { width: 30, height: 25 } };
const VOICE_SIZE = { width: 84, height: 46 };

/** A bubble's near lower corner, from the head's middle: above a head in the screen's lower half, else beside it. */
const ABOVE = { x: 14, y: 50 };
const BESIDE = { x: 56, y: 8 };
/** The row of buttons along the top of a table. */
const TOP_ROW = 78;

/** From the head's middle to a nook's near edge, and the way that leads there. */
const NOOK_GAP = 43;
const NOOK_WAYS = {
  above: { x: 0, y: 1, angle: 0 },
  below: { x: 0, y: -1, angle: 180 },
  right: { x: 1, y: 0, angle: -90 },
};
/** A bubble in a nook hides the name plate there whole. */
const PLATE = { w: 138, h: 60 };
/** What a plain bubble adds to its text. */
const PADDING = { width: 29, height: 20 };

/** By dress, for the left and the right variant. */
const TAIL_NUDGE: Partial<Record<number, [left: number, right: number]>> = {
  [Words.CHAT_BUBBLE_MONTH]: [-3, 3],
  [Words.CHAT_BUBBLE_YEAR]: [-1, 1],
  [Words.CHAT_BUBBLE_YEAR_5]: [-1, 1],
  [Words.CHAT_BUBBLE_LONG]: [2, -2],
  [Words.CHAT_BUBBLE_2025]: [0, 0],
  [Words.CHAT_BUBBLE_ML_KING]: [2, -4],
  [Words.CHAT_BUBBLE_CAISHEN]: [3, -2],
  [Words.CHAT_BUBBLE_MOON]: [2, -3],
};

/** Of a dressed bubble. A tail below it begins inside. */
const BORDER = 4;

/** What was said last lies on top. */
let said = 0;

/** With `left`, the tail is on the left, and all stands to the right of the head. */
export class ChatNode extends Component {
  /** It is followed, not stood in: a bubble must lie above the cards. */
  head!: Node;
  nook: Nook | undefined;
  /** Whether the speaker still has this seat. An empty one may keep its head, and the next player's looks the same. */
  isSpeakerThere = () => true;
  bubble!: Node;
  m_pImgChat!: Sprite;
  m_pImgArrow!: Sprite;
  m_pText!: Label;
  m_pBtnVoice!: Node;
  m_pAimationNode!: ClipPlayer;

  override update() {
    if (this.head.activeInTree && this.isSpeakerThere()) this.follow();
    else this.Clear();
  }

  Clear() {
    this.node.active = this.bubble.active = this.m_pAimationNode.node.active = false;
  }

  SetEmotion(left: boolean, index: number) {
    if (!EMOTION_CLIPS[index]) return;
    const face = this.m_pAimationNode.node;
    this.begin(EMOTION_SECONDS);
    face.active = true;
    face.x = 0;
    face.stopActions();
    if (!this.nook || this.nook.isRoomy) face.run(act.moveTo(0.2, { x: left ? EMOTION_WAY : -EMOTION_WAY }));
    this.m_pAimationNode.play(index);
  }

  SetChat(left: boolean, text: string, dress: number) {
    const nudge = TAIL_NUDGE[dress]?.[left ? 0 : 1];
    const room = nudge === undefined ? ROOM.plain : ROOM.dressed;
    const nook = this.write(text);
    const { width, height } = getLableRealSize(this.m_pText, this.m_pText.textWidth);
    const size = { width: Math.max(56, width + room.width), height: height + room.height };
    this.showBubble(left, BUBBLE_SECONDS, size, this.m_pText.node, nook);
    setGameChat(this.m_pImgChat, this.m_pImgArrow, dress, left);
    const { node: tail } = this.m_pImgArrow;
    if (nudge !== undefined && !tail.angle) tail.setPosition(tail.x + nudge, tail.y + BORDER);
  }

  SetVoice(left: boolean, sec: number) {
    this.showBubble(left, sec, VOICE_SIZE, this.m_pBtnVoice, this.nook);
    this.m_pBtnVoice.scaleX = left ? 1 : -1;
  }

  onClickBtn() {
    NotificationCenter.postNotification(Words.MSG_CLICK_VOICE, this);
  }

  /** Cuts what is too long, for the history has it whole. Answers the nook, unless a roomy one would cut the text. */
  private write(text: string) {
    const { nook, m_pText } = this;
    if (nook) {
      const fits = () => m_pText.node.height <= nook.h - PADDING.height;
      m_pText.style = { wrap: nook.w - PADDING.width, even: true };
      m_pText.text = text;
      if (!nook.isRoomy) ToolUtils.shorten(text, m_pText, '…', fits);
      if (fits()) return nook;
    }
    // Another client may send five times what this client's box takes.
    m_pText.style = { wrap: TEXT_WIDTH, even: true };
    ToolUtils.shorten(text, m_pText, '…', () => m_pText.text.length <= MAX_SIGNS);
    return undefined;
  }

  private begin(seconds: number) {
    this.Clear();
    this.follow();
    this.node.order = ++said;
    this.node.active = true;
    this.scheduleOnce(this.Clear, seconds);
  }

  private follow() {
    if (this.node.parent) this.node.position = this.node.parent.toLocal(this.head.toWorld());
  }

  private showBubble(left: boolean, seconds: number, { width, height }: Size, content: Node, nook: Nook | undefined) {
    const body = this.m_pImgChat.node;
    this.begin(seconds);
    this.m_pImgChat.load('chat/bubble');
    this.m_pImgArrow.load('chat/tail');
    for (const child of body.children) child.active = child === content;
    body.setSize(width, height);
    if (nook) this.fitInto(nook, body, this.m_pImgArrow.node);
    else this.standFree(left ? 1 : -1, body, this.m_pImgArrow.node);
    this.bubble.active = true;
  }

  private fitInto({ side, w, h, rise = 0, shift = 0, plate = PLATE }: Nook, body: Node, tail: Node) {
    const { x, y, angle } = NOOK_WAYS[side];
    const scale = Math.min(1, w / body.width, h / body.height);
    body.setSize(Math.max(body.width, plate.w / scale), Math.max(body.height, plate.h / scale));
    body.scale = scale;
    const way = { x: x * (NOOK_GAP + (scale * body.width) / 2), y: y * (NOOK_GAP + (scale * body.height) / 2) };
    body.setPosition(way.x + shift, way.y + rise);
    // The body's lower edge is its shadow, which a tail must reach over.
    const tip = NOOK_GAP - (side === 'above' ? 1 : 5);
    tail.angle = angle;
    tail.setPosition(x * tip, y * tip + rise);
  }

  private standFree(outwards: number, body: Node, tail: Node) {
    const { width, height } = body;
    const headY = this.head.toWorld().y;
    const ceiling = Math.max(ABOVE.y, visibleSize.height - TOP_ROW - headY);
    const isAbove = headY < visibleSize.height / 2 && ABOVE.y + height <= ceiling;
    const corner = isAbove ? ABOVE : BESIDE;
    const bottom = Math.min(corner.y, ceiling - height);
    body.scale = 1;
    body.setPosition(outwards * (corner.x + width / 2), bottom + height / 2);
    tail.angle = isAbove ? 0 : -90 * outwards;
    if (isAbove) tail.setPosition(outwards * (corner.x + 28), bottom - 1);
    else tail.setPosition(outwards * (corner.x - 5), Math.max(0, bottom + Math.min(height / 2 + 2, 34)));
  }
}

/** Three waves that swell while the message lasts. */
function waves() {
  const picture = sprite('Waves', { picture: 'chat/waves', color: palette.jade });
  picture.run(act.forever(act.fadeTo(0.4, 90), act.fadeIn(0.4)));
  return picture;
}

export function chatNodePrefab(view: number, head: Node, nook?: Nook) {
  const seat = new ChatNode();
  const tree = node(`ChatNode${view}`, { active: false, isolated: true }, [
    bind(
      node('Bubble', {}, [
        sprite('Body', {}, [
          label('Text', { y: 3, size: type.small, lineHeight: LINE_HEIGHT, align: 'left', anchor: [0.5, 0.5] }),
          pictureButton('Voice', { y: 1, w: 84, h: 56, sound: 'click', onClick: () => seat.onClickBtn() }, [waves()]),
        ]),
        sprite('Tail', { w: 24, h: 18 }),
      ]),
      PopIn,
    ),
    animation('Emotion', { clips: EMOTION_CLIPS }),
  ]);
  return bind(tree, seat, (at) => ({
    head,
    nook,
    bubble: at('Bubble'),
    m_pImgChat: at('Body', Sprite),
    m_pImgArrow: at('Tail', Sprite),
    m_pText: at('Text', Label),
    m_pBtnVoice: at('Voice'),
    m_pAimationNode: at('Emotion', ClipPlayer),
  }));
}
