/** Writing and speaking to one friend. */
import { addObservers, removeObservers } from '../../base/events/observers.ts';
import { state } from '../../base/global/state.ts';
import type { struct_friend_info, struct_history_msg } from '../../base/model/users.ts';
import { Button, EditBox, finder, Label, type Node, node, ScrollView, sprite } from '../../engine/index.ts';
import { ChatNode2, chatRowPrefab } from '../../Public/chat/ChatNode2.ts';
import { linesWith, markUnread, SHOWN_LINES, VOICE } from '../../Public/friends/friendState.ts';
import { ownPerson } from '../../Public/friends/records.ts';
import { button, field, list, palette, patch, roundButton, type } from '../../Public/kit/index.ts';
import { ToolUtils } from '../../Public/ToolUtils.ts';
import { speakObservers } from '../../Public/voice/PushToTalk.ts';
import { Record } from '../../Public/voice/Record.ts';
import { isNoChatGame, RecordLayer, recordLayerPrefab } from '../../Public/voice/RecordLayer.ts';
import { between, FOOT, FriendPanel, ROW_WIDTH } from './panel.ts';

const MOST_SIGNS = 150;

/**
 * Shows the conversation with one partner at a time. talkTo sets the partner and lays out the
 * stored lines, and later lines arrive through AddChat, which drops those of other peers. At most
 * SHOWN_LINES rows are kept, the oldest going first.
 */
export class UserChatLayer extends FriendPanel {
  /**
   * Unset until the first talkTo, so code that may run earlier has to test isOpen first.
   */
  private partner!: struct_friend_info;
  /** The oldest first. */
  private readonly m_qChatNode = new Map<struct_history_msg, ChatNode2>();

  private readonly m_pSVChat = list('Lines', { ...between(216, -222), gap: 10, padding: 10 }).need(ScrollView);
  private readonly box: EditBox = field('Words', {
    x: -22,
    w: 284,
    hint: '说点什么…',
    maxLength: MOST_SIGNS,
    onReturn: () => this.sendAndGoOn(),
  }).need(EditBox);
  private readonly m_pBtnSpeak = button('Speak', {
    x: 32,
    y: -3,
    w: 388,
    h: 64,
    kind: 'secondary',
    size: type.label,
    text: '按住说话',
  });

  /**
   * The partner's number is given as a function, since there is no partner when this field is made
   * and it changes later. The field must stay below m_pBtnSpeak, which it reads at once.
   */
  private readonly voice = speakObservers(this, this.m_pBtnSpeak, () => this.partner._int_numid);

  built() {
    // Reads swap when it is called, which happens in modes below; a call above the declaration of
    // swap would throw.
    const switchTo = (name: string, mark: 'mic' | 'talk') =>
      roundButton(name, { x: -200, y: -3, size: 52, kind: 'secondary', mark, sound: 'click', onClick: swap });
    // One mode starts active and the other not, so turning both over leaves exactly one on show.
    const swap = () => {
      for (const mode of modes) mode.active = !mode.active;
    };
    const send = button('Send', {
      x: 178,
      y: -3,
      w: 98,
      h: 64,
      size: type.label,
      text: '发送',
      sound: 'click',
      onClick: () => this.OnClickSend(),
    });
    const modes: Node[] = [
      node('Writing', FOOT, [switchTo('Voice', 'mic'), this.box.node, send]),
      node('Speaking', { ...FOOT, active: false }, [switchTo('Chat', 'talk'), this.m_pBtnSpeak]),
    ];
    this.frame('UserChatLayer', '', [
      patch('Ground', { ...between(220, -226), w: ROW_WIDTH, color: palette.jadeDeep }),
      this.m_pSVChat.node,
      modes,
    ]);
    this.node
      .add(recordLayerPrefab())
      .need(RecordLayer)
      .serve(this, this.m_pBtnSpeak, 'UserChatLayer', this.hub.m_pTIpNodeComponent);
    return this;
  }

  override onLoad() {
    // Bound to loading and destroying, not to opening and closing, so the voice observers stay
    // while the page is closed.
    addObservers(this, this.voice);
  }

  /** Also for what came while the page was hidden or the scene covered. */
  override update() {
    if (!this.isOpen) return;
    const { _int_numid: peer } = this.partner;
    // The unread mark goes when the player can really see the page. The hub's refresh then redraws
    // the open lists.
    if (!state.m_sNoticeConv.has(peer) || !this.hub.isReading(peer)) return;
    markUnread([peer], false);
    this.hub.refresh();
  }

  override onDestroy() {
    removeObservers(this, this.voice);
  }

  talkTo(partner: struct_friend_info) {
    // An unsent text survives reopening the same friend, but must not go to another one.
    if (partner._int_numid !== this.partner?._int_numid) this.box.text = '';
    this.partner = partner;
    ToolUtils.nameToShort(partner._str_nickname, finder(this.node)('Header/Title', Label), 310);
    this.ShowLayer(true);
    // Comes after ShowLayer, for AddChat refuses lines while the panel is not open.
    this.showLines();
  }

  /**
   * Empties the page and lays the newest SHOWN_LINES of the stored lines, oldest first.
   */
  showLines() {
    this.keepLines(0);
    for (const line of linesWith(this.partner._int_numid).slice(-SHOWN_LINES)) this.AddChat(line);
  }

  isWith(peer: number) {
    return this.isOpen && this.partner._int_numid === peer;
  }

  /** A line of the player's own comes twice: when it is sent, and with its outcome. */
  AddChat(line: struct_history_msg, hasFailed = false) {
    if (!this.isWith(line._int_numid)) return;
    // Rows are found by the line object itself and not by its content, so the outcome must come
    // with the same object that was sent, or a second row would appear.
    const entry = this.m_qChatNode.get(line) ?? this.addRow(line);
    if (!hasFailed) return;
    // The mark goes 20 units beyond the left side of the bubble: with x 100 and width 200 it
    // stands at -20.
    const { x, y, width } = line._int_chattype === VOICE ? entry.m_pBtnVoice : entry.m_pImgBack;
    entry.node.add(sprite('Failed', { picture: 'friends/failed', x: x - width / 2 - 20, y }));
  }

  OnClickSend() {
    const msg = this.box.text;
    if (isNoChatGame()) return this.hub.tell('为防止作弊，游戏中不允许发送文字聊天');
    if (!msg) return;
    // The box is emptied when say accepts the text; a refused text stays there to be shortened.
    if (this.hub.commands.talk.say(this.partner._int_numid, { msg })) this.box.text = '';
    else this.hub.tell('内容太长，无法发送');
  }

  private sendAndGoOn() {
    this.OnClickSend();
    // The return key keeps the player writing, whereas the button sends without reopening the box.
    this.box.beginEditing();
  }

  private addRow(line: struct_history_msg) {
    const { m_pSVChat: view, partner } = this;
    const isOwn = line._int_fromnumid !== partner._int_numid;
    // Asked before the row is added, for the new row changes where the end is. Somebody reading
    // further up is not pulled down by a partner's line, but is by one of their own.
    const follows = isOwn || view.atEnd;
    // Makes room for one, so that the page holds no more than SHOWN_LINES after the row is added.
    this.keepLines(SHOWN_LINES - 1);
    const entry = view.content.add(chatRowPrefab(palette.celadon)).need(ChatNode2);
    this.m_qChatNode.set(line, entry);
    entry.speaker.showFriend(isOwn ? ownPerson() : partner);
    entry.m_pBtnVoice.need(Button).onClick = () => Record.playRecordByUrl(line._str_path);
    if (line._int_chattype === VOICE) entry.SetVoice(line._str_path, line._int_voicetime);
    else entry.SetChat(line._str_msg);
    // Arranged at once, so that scrollToEnd reckons with the new row.
    view.content.layout?.arrange();
    if (follows) view.scrollToEnd();
    return entry;
  }

  /**
   * A Map is walked in the order of insertion, so the oldest rows go first: with 5 rows and a
   * count of 3, two are destroyed. A count of 0 clears the page.
   */
  private keepLines(count: number) {
    for (const [line, entry] of this.m_qChatNode) {
      if (this.m_qChatNode.size <= count) return;
      entry.node.destroy();
      this.m_qChatNode.delete(line);
    }
  }
}
