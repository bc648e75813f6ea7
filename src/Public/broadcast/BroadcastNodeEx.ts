/** One line of the broadcast list. */
import { NotificationCenter } from '../../base/events/NotificationCenter.ts';
import { NotifyData, NotifyType } from '../../base/events/NotifyData.ts';
import { addObservers, removeObservers } from '../../base/events/observers.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { type struct_broadcast_data, USER_RIGHT_FACE_URL } from '../../base/lobby_define.ts';
import { g_the_face_manager } from '../../base/pictures/class_face_manager.ts';
import { MSG_REVIEW_USER_INFORMATION, MSG_UPDATE_FACE_URL } from '../../base/vocabulary/index.ts';
import { Button, bind, Component, Label, randomInt, rgb, Sprite } from '../../engine/index.ts';
import { head, label, listRow, palette, type } from '../kit/index.ts';

const m_strSystemName = '[系统消息]';
const m_strSystIconPath = 'textures/lobby/wx_share';
/** Of a row, apart from its text. */
const FRAME_HEIGHT = 52;

export class BroadcastNodeEx extends Component {
  m_pTextName!: Label;
  m_pTextMsg!: Label;
  m_pImgHead!: Sprite;
  /**
   * The sender's user id, 0 for the system. Face events are matched against it, and a tap reports
   * it.
   */
  m_iNumid = 0;
  private hasUploadedFace = false;

  private readonly events = {
    [MSG_UPDATE_FACE_URL]: (userId: number, url: string) => {
      // Each listening row hears of every user's new address, so it takes only that of its own
      // sender.
      if (userId === this.m_iNumid) g_the_face_manager.loadHeadImg(this.m_pImgHead, url, false, userId);
    },
  };

  /** The address may have come while the row was hidden. */
  override onEnable() {
    addObservers(this, this.events);
    // Until SetChat has found the sender's flag this is false, and no picture is asked for.
    if (this.hasUploadedFace) g_the_face_manager.getUserUrlFaceImg(this.m_pImgHead, this.m_iNumid);
  }

  override onDisable() {
    // A hidden row hears no events. onEnable makes up for that by asking for the picture again.
    removeObservers(this, this.events);
  }

  SetChat({
    _int_numid: userid,
    _int_faceid: faceid,
    _int_right: right,
    _str_nickname,
    _str_msg,
  }: struct_broadcast_data) {
    const isSystem = userid === 0;
    this.m_iNumid = userid;
    // Kept because onEnable needs the flag later, when the broadcast's record is no longer at
    // hand.
    this.hasUploadedFace = !!(right & USER_RIGHT_FACE_URL);
    this.m_pTextName.text = isSystem ? m_strSystemName : _str_nickname;
    this.m_pTextName.color = isSystem ? rgb(47, 179, 47) : palette.inkSoft;
    this.m_pTextMsg.text = _str_msg;
    this.m_pTextMsg.color = isSystem ? palette.lacquer : palette.ink;
    // Has to follow the setting of the text, since the label's height depends on its wrapped
    // lines. The text begins 38 below the row's top, so the 52 leave 14 under it: a text 56 high
    // makes a row of 108.
    this.node.height = FRAME_HEIGHT + this.m_pTextMsg.node.height;
    if (isSystem) this.m_pImgHead.load(m_strSystIconPath);
    // A broadcast does not tell its sender's gender.
    else g_the_global_data.loadHeadImg(this.m_pImgHead, { userid, faceid, right, sex: randomInt(2) });
  }

  OnClickItem() {
    NotificationCenter.postNotification(MSG_REVIEW_USER_INFORMATION, new NotifyData(NotifyType.NONE, this.m_iNumid));
  }
}

/**
 * The row hangs from the middle of its top edge, so x runs from -w/2 to w/2 and a longer text
 * extends it downwards. With w = 660 the words begin at 84 - 330 = -246, and the message wraps at
 * 556, which ends 20 before the right edge.
 */
export function broadcastRow(w: number) {
  const line = new BroadcastNodeEx();
  const words = { x: 84 - w / 2, align: 'left', anchor: [0, 1] } as const;
  const tree = listRow('Line', { w, anchor: [0.5, 1] }, [
    head('Head', { x: 42 - w / 2, y: -39, size: 60 }),
    label('Name', { ...words, y: -10, size: type.small }),
    label('Message', { ...words, y: -38, weight: 500, lineHeight: 28, wrap: w - 104 }),
  ]);
  tree.addComponent(Button, { onClick: () => line.OnClickItem() });
  return bind(tree, line, (at) => ({
    m_pTextName: at('Name', Label),
    m_pTextMsg: at('Message', Label),
    m_pImgHead: at('Face', Sprite),
  }));
}
