/** Players who stand together type the same four digits, and become friends in one step. */
import { EditBox, Label, ScrollView, scroll } from '../../engine/index.ts';
import { button, field, figures, lineMark, note, palette, pill, type } from '../../Public/kit/index.ts';
import { between, FOOT, FriendPanel, notTwice } from './panel.ts';
import { UserHeadNode } from './UserItemNode.ts';

const TITLE = '面对面加好友';

export class Face2FaceGuideLayer extends FriendPanel {
  /**
   * Must stand above m_pTextNum, whose initialiser hands it over as onReturn. It reads the field
   * only when it runs, and by then both exist.
   */
  private readonly OnBtnOK = notTwice(() => {
    const { text } = this.m_pTextNum;
    // Exactly four digits pass. The text is sent as it is and not as a number, so 0012 keeps its
    // zeros.
    if (/^\d{4}$/.test(text)) this.hub.commands.group.join(text);
    else this.hub.tell('请输入4位数字');
  });
  private readonly m_pTextNum: EditBox = field('Digits', {
    y: -30,
    w: 300,
    h: 72,
    size: type.title,
    hint: '输入4个数字',
    kind: 'digits',
    maxLength: 4,
    onReturn: this.OnBtnOK,
  }).need(EditBox);

  built() {
    return this.frame('Face2FaceGuideLayer', TITLE, [
      [-1, 1].map((side) =>
        pill('Person', { x: 46 * side, y: 156, w: 80, h: 80, color: side < 0 ? palette.jade : palette.amber }, [
          lineMark('Mark', { mark: 'user', size: 52, color: palette.ivory }),
        ]),
      ),
      note('Tip', {
        y: 62,
        size: type.body,
        lineHeight: 30,
        wrap: 326,
        text: '和身边的朋友输入同样的四个数字， 快速互加朋友。',
      }),
      this.m_pTextNum.node,
      button('OK', { y: -124, w: 300, text: '确定', sound: 'click', onClick: this.OnBtnOK }),
    ]);
  }

  /**
   * The next opening starts with an empty box instead of the digits of the last group.
   */
  protected override onClosed() {
    this.m_pTextNum.text = '';
  }
}

export class Face2FaceAddFriendLayer extends FriendPanel {
  private readonly m_pTextID = figures('Number', {
    y: 184,
    size: 56,
    spacing: 12,
    color: palette.jade,
    edge: 'top',
  }).need(Label);
  private readonly heads = scroll('Members', {
    ...between(104, -228),
    w: 432,
    layout: 'grid',
    gap: 10,
    lineGap: 4,
  }).need(ScrollView);

  built() {
    return this.frame('Face2FaceAddFriendLayer', TITLE, [
      this.m_pTextID.node,
      note('Tip', { y: 132, size: type.body, edge: 'top', text: '这些朋友将在游戏里互加好友' }),
      this.heads.node,
      button('AddAll', {
        ...FOOT,
        w: 300,
        text: '互加好友',
        sound: 'click',
        onClick: notTwice(() => this.hub.commands.group.befriendAll()),
      }),
    ]);
  }

  /**
   * Brings the heads into line with the group's members and can be called at every change. Those
   * who have left are removed and newcomers added, while the remaining heads are left alone and
   * need no new portrait.
   */
  showMembers() {
    const { number, m_MapSendUserInfo: members } = this.hub.commands.group;
    const { content } = this.heads;
    if (!this.isOpen) this.ShowLayer(true);
    this.m_pTextID.text = number;
    // Goes through a copy, because destroying a head changes the list of children during the loop.
    for (const head of [...content.children]) if (!members.has(Number(head.name))) head.destroy();
    for (const [id, member] of members) if (!content.child(`${id}`)) content.add(UserHeadNode(member));
  }

  /**
   * Closing the page means leaving the group. The check keeps a second call, when the page is
   * already closed, from sending another leave.
   */
  override OnClickSpace() {
    if (this.isOpen) this.hub.commands.group.leave();
    this.close();
  }
}
