/** The charm room's chat: short lines and bullet comments, each counted, above the history. */
import { NotificationCenter } from '../../base/events/NotificationCenter.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import type { CMD_GF_UserRankChatResp } from '../../base/messages/frame/GlobalFrame.ts';
import { UTF82GBK } from '../../base/text/textCodings.ts';
import { isQuickClicked } from '../../base/util/time.ts';
import { CHARM_CHAT, CHARMCHAT_ITEM, CHARMDANCHAT_ITEM, MSG_UPDATE_SELF_PROPS } from '../../base/vocabulary/index.ts';
import { bind, Component, EditBox, Label, type Node, node, rgb, row } from '../../engine/index.ts';
import type { TipNode } from '../dialogs/TipScript.ts';
import { button, dialog, field, figures, note, palette, roundButton, type } from '../kit/index.ts';
import { chatPanel } from './ChatLayer2.ts';
import { History, history } from './History.ts';

/**
 * Measured on the GBK form, where a Chinese character counts two and an ASCII one counts one: ten
 * Chinese characters fill it, and so do twenty letters. The notice and the rules spell out the ten
 * themselves.
 */
const MAX_BYTES = 20;

/**
 * Ties together what a send needs: the type that goes out with the text, the item whose count is
 * used, and the question asked when that count is zero.
 */
const LINE = {
  type: CHARM_CHAT.line,
  item: CHARMCHAT_ITEM,
  offer: '当前发送聊天次数不足，是否消耗1颗钻石兑换5次聊天次数？',
};
const BULLET = {
  type: CHARM_CHAT.bullet,
  item: CHARMDANCHAT_ITEM,
  offer: '当前发送弹幕次数不足，是否消耗1颗钻石兑换1次弹幕次数？',
};
/**
 * `sender` tells the two apart by identity, so pass these very objects and not copies.
 */
type Kind = typeof LINE | typeof BULLET;

/**
 * Only words: its numbers repeat the limit and the two offers, and have to change with them.
 */
const RULES = `1. 每条发言最多10个汉字。
2. 聊天显示在聊天室里，弹幕会从所有人的屏幕上飘过。
3. 次数用完后，1颗钻石可兑换5次聊天或1次弹幕。
4. 请文明发言，不要发布广告和联系方式。`;

/**
 * A count below zero becomes 0, which `OnClickSend` takes as none left. Unclamped, -1 would be
 * truthy and skip the offer.
 */
const timesLeft = ({ item }: Kind) => Math.max(0, g_the_global_data.getPropCntEndTimeByID(item));

interface CharmSource {
  /** False if it has not gone out. */
  send_user_charm_chat(text: string, type: number): boolean;
  readonly m_pTIpNodeComponent: TipNode;
}

export class CharmChatLayer extends Component {
  source!: CharmSource;
  box!: EditBox;
  history!: History;
  m_pChatNumTxt!: Label;
  m_pDanNumTxt!: Label;

  override onEnable() {
    NotificationCenter.addObserver(MSG_UPDATE_SELF_PROPS, this, this.update_chat_num);
    // Counts may have changed while the page was disabled and not observing, so they are read
    // afresh.
    this.update_chat_num();
  }

  override onDisable() {
    NotificationCenter.removeObserver(MSG_UPDATE_SELF_PROPS, this);
  }

  update_chat_num() {
    this.m_pChatNumTxt.text = timesLeft(LINE);
    this.m_pDanNumTxt.text = timesLeft(BULLET);
  }

  AddChat(record: CMD_GF_UserRankChatResp, text: string) {
    const row = this.history.nextRow();
    // The sender comes before the text, because `SetChat` lays the row out by the speaker's id.
    row.speaker.showSender(record);
    row.SetChat(text);
  }

  OnClickSend(kind: Kind) {
    const { m_pTIpNodeComponent: tip } = this.source;
    const { length } = UTF82GBK(this.box.text);
    // The box itself takes up to 40, so a line that is too long can be typed and is refused here
    // with a reason.
    if (length > MAX_BYTES) return tip.notice('输入的内容不能超过10个汉字！');
    if (!length) return tip.notice('输入的内容不能为空！');
    // Stands after both checks, so a bad line gets its notice even on a quick second click.
    if (isQuickClicked()) return;
    if (timesLeft(kind)) this.on_btn_send_ok(kind.type);
    else tip.confirm(kind.offer, () => this.on_btn_send_ok(kind.type));
  }

  /** The server charges for a line that the player has no count for. */
  private on_btn_send_ok(type: number) {
    // A line that has not gone out stays in the box to be sent again.
    if (this.source.send_user_charm_chat(UTF82GBK(this.box.text), type)) this.box.text = '';
  }
}

/** A `ChatLayer2` whose only page has the `CharmChatLayer`. */
export function charmChatPrefab(source: CharmSource) {
  // Made before the tree, whose buttons call it; `bind` fills its fields below.
  const page = new CharmChatLayer();
  const showRules = (show: boolean) => () => (rules.active = show);
  const rules: Node = dialog(
    'TalkDesc',
    { w: 560, h: 320, title: '聊天室规则', active: false, sound: 'click', onClose: showRules(false) },
    [
      note('Rules', {
        text: RULES,
        size: type.body,
        lineHeight: 36,
        align: 'left',
        x: -236,
        wrap: 472,
        color: palette.ink,
      }),
    ],
  );
  const sender = (name: string, text: string, x: number, kind: Kind) =>
    node(`${name}Group`, { x, y: 118, edge: 'top' }, [
      button(name, {
        text,
        w: 200,
        h: 62,
        size: type.label,
        kind: kind === LINE ? 'primary' : 'secondary',
        sound: 'click',
        onClick: () => page.OnClickSend(kind),
      }),
      row('Left', { y: -44, gap: 4 }, [
        note('Before', { text: '剩余' }),
        figures('Num', { size: type.body }),
        note('After', { text: '次' }),
      ]),
    ]);
  const tree = node('CharmChatLayer', {}, [
    roundButton('Help', {
      mark: 'help',
      x: 170,
      y: 276,
      size: 52,
      edge: 'top',
      sound: 'click',
      onClick: showRules(true),
    }),
    field('Line', { y: 188, w: 412, edge: 'top', hint: '点击输入聊天', maxLength: 2 * MAX_BYTES }),
    sender('ButtonDanMu', '发弹幕', -106, BULLET),
    sender('ButtonSend', '发送', 106, LINE),
    history({ y: -126, h: 360 }, rgb(255, 255, 255)),
  ]);
  // Both groups hold a "Num", so each path starts at its group.
  bind(tree, page, (at) => ({
    source,
    box: at('Line', EditBox),
    history: at('History', History),
    m_pChatNumTxt: at('ButtonSendGroup/Left/Num', Label),
    m_pDanNumTxt: at('ButtonDanMuGroup/Left/Num', Label),
  }));
  // Without a tab there is no tab row, and the page shows because the panel turns to page 0 when
  // attached.
  const panel = chatPanel('聊天室', [{ page: tree }]);
  panel.add(rules);
  return panel;
}
