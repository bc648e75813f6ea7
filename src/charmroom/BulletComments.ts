/** Bullet comments: banners that cross the screen from right to left. */
import type { CMD_GF_UserRankChatResp } from '../base/messages/frame/GlobalFrame.ts';
import { membershipOfMonths } from '../base/model/membership.ts';
import { hasRedName } from '../base/pictures/userLook.ts';
import * as Words from '../base/vocabulary/index.ts';
import { act, bind, Component, inBackground, Label, Sprite, sprite, visibleSize } from '../engine/index.ts';
import { CharmHead, nameLine, portrait, withCharmHead } from '../Public/charm/CharmHead.ts';
import { charmUser } from '../Public/charm/charmUser.ts';
import { WHITE } from '../Public/charm/inks.ts';
import { label, palette, type } from '../Public/kit/index.ts';
import { ToolUtils } from '../Public/ToolUtils.ts';

const BANNER = { w: 300, h: 62 };
const ROW_PITCH = BANNER.h + 2;
/** The rows begin so far below the middle of the screen, and end below the upper bar. */
const BELOW_MIDDLE = 16;
const UPPER_BAR = 78;
const TEXT_WIDTH = 222;
const TEXT_SIZE = 22;
/** A comment has at most twenty bytes, and no letter is wider than high. */
const WIDEST_TEXT = 20 * TEXT_SIZE;
/** A crossing takes a second for so much of the screen's width. */
const PACE = 60;

function stripOf(months: number) {
  const membership = membershipOfMonths(months);
  if (!membership) return Words.DAN_LEVEL_PT_PATH;
  if (membership.vipType === 'month') return Words.DAN_LEVEL_MONTH_PATH;
  return hasRedName(membership) ? Words.DAN_LEVEL_YEAR_PUR_PATH : Words.DAN_LEVEL_YEAR_PATH;
}

export class DanChatNode extends Component {
  m_pTextChat!: Label;

  /** The strip grows to the right, as far as the comment needs. */
  SetValue(chat: CMD_GF_UserRankChatResp, text: string) {
    this.node.need(CharmHead).SetValue(charmUser({ ...chat, userId: chat.dwSendUserID }));
    this.node.need(Sprite).load(stripOf(chat.memberOrder));
    ToolUtils.nameToShort(text, this.m_pTextChat, WIDEST_TEXT);
    this.node.width = BANNER.w + Math.max(0, this.m_pTextChat.node.width - TEXT_WIDTH);
    this.node.setAnchor(BANNER.w / 2 / this.node.width, 0.5);
  }
}

function bannerPrefab() {
  const tree = sprite('DanChatNode', { ...BANNER, picture: Words.DAN_LEVEL_PT_PATH, order: 60, isolated: true }, [
    portrait({ x: -116, size: 52 }),
    nameLine({ x: -82, y: 14, size: type.small, color: palette.sand }),
    label('Text', { x: -82, y: -13, align: 'left', size: TEXT_SIZE, color: palette.ivory }),
  ]);
  withCharmHead(tree, { nameWidth: TEXT_WIDTH, memberColor: WHITE });
  return bind(tree, DanChatNode, (at) => ({ m_pTextChat: at('Text', Label) })).need(DanChatNode);
}

export class BulletComments {
  /** Those that have crossed. They wait hidden in the scene, and so end with it. */
  readonly m_pDanMuList: DanChatNode[] = [];
  private launched = 0;

  constructor(private readonly room: Component) {}

  /** On a hidden page nothing crosses: it would all set out together later. */
  launch(chat: CMD_GF_UserRankChatResp, text: string) {
    if (inBackground()) return;
    const banner = this.m_pDanMuList.pop() ?? bannerPrefab();
    const { node } = banner;
    const { width, height } = visibleSize;
    const rows = Math.floor((BELOW_MIDDLE + height / 2 - UPPER_BAR) / ROW_PITCH);
    const y = ((this.launched++ % rows) + 0.5) * ROW_PITCH - BELOW_MIDDLE;
    if (!node.parent) this.room.node.add(node);
    node.active = true;
    node.setPosition((width + BANNER.w) / 2, y);
    banner.SetValue(chat, text);
    node.run([
      act.moveTo(width / PACE, { x: -(node.width + width / 2), y }),
      act.wait(0.1),
      act.hide(),
      act.call(() => this.m_pDanMuList.push(banner)),
    ]);
  }
}
