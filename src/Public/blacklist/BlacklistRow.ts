/** One user of a blacklist. */
import type { CMD_GF_ManageListResp } from '../../base/messages/frame/GlobalFrame.ts';
import { membershipOfMonths } from '../../base/model/membership.ts';
import { g_the_face_manager } from '../../base/pictures/class_face_manager.ts';
import { setGameVipInfo, setTXKView } from '../../base/pictures/dressDisplay.ts';
import { withHttps } from '../../base/pictures/pictureLoader.ts';
import { hasRedName } from '../../base/pictures/userLook.ts';
import { convert_gold_tostring2 } from '../../base/text/moneyText.ts';
import { base64_decode } from '../../base/text/textCodings.ts';
import {
  bind,
  type ClipPlayer,
  Component,
  Label,
  type Node,
  node,
  noteChange,
  rgb,
  row,
  Sprite,
} from '../../engine/index.ts';
import { amount, label, listRow, type Press, palette, smallButton } from '../kit/index.ts';
import { dressMembers, memberBadge, portrait } from '../table/headParts.ts';

/**
 * A row is reused from page to page: `LHInfoLayer` calls `show` for each answer, and `showFace`
 * when a user's picture address changes in between.
 */
export class BlacklistRow extends Component {
  txtNickName!: Label;
  txtGold!: Label;
  txtCharm!: Label;
  imgFace!: Sprite;
  m_pVipInfoBg!: Sprite;
  m_pTxtVipLevel!: Label;
  m_pImgTKX!: Sprite;
  m_pTKXAni!: ClipPlayer;
  deleteBtnNode!: Node;
  /** 0 in an empty row. */
  userId = 0;

  /**
   * With a `page.count` of 2, rows 0 and 1 are filled, while rows 2 and 3 get user 0 and are
   * hidden. A hidden row returns early and keeps its old texts, so its node must not be shown by
   * other means.
   */
  show(page: CMD_GF_ManageListResp, n: 0 | 1 | 2 | 3) {
    const userId = n < page.count ? page.userId[n] : 0;
    // Noted only when a user gives way to another or to nobody. The first filling, from 0, and a
    // repeat of the same user do not count.
    if (this.userId && userId !== this.userId) noteChange(this.node);
    this.node.active = n < page.count;
    this.userId = userId;
    if (!this.node.active) return;
    const months = page.memberOrder[n];
    this.txtNickName.text = base64_decode(page[`nickName${n}`]);
    this.txtNickName.color = hasRedName(membershipOfMonths(months)) ? rgb(255, 0, 0) : rgb(26, 26, 26);
    this.txtGold.text = convert_gold_tostring2(page.gold[n]);
    this.txtCharm.text = convert_gold_tostring2(page.charm[n]);
    this.m_pVipInfoBg.node.active = months > 0;
    setGameVipInfo(this.m_pVipInfoBg, this.m_pTxtVipLevel, months);
    // Both forms of the head frame are hidden first, or the former user's frame could stay on a
    // row that is used again.
    this.m_pImgTKX.node.active = this.m_pTKXAni.node.active = false;
    setTXKView(this.m_pImgTKX, this.m_pTKXAni, page.frameItemId[n]);
    g_the_face_manager.loadListedFace(this.imgFace, this.userId, withHttps(page[`faceUrl${n}`]));
  }

  /**
   * The address is handed on as it comes, while `show` passes its own through `withHttps`.
   */
  showFace(url: string) {
    g_the_face_manager.loadHeadImg(this.imgFace, url, false, this.userId);
  }
}

/**
 * The row starts hidden and waits for its first `show`. The button's data, such as `delete2`, has
 * to match a key in the commands of `LHInfoLayer`.
 */
export function blacklistRow(n: number, w: number, press: Press) {
  // Positions count from the row's middle. At a width of 492 the texts begin at 96 − 246 = −150,
  // to the right of the head, whose centre lies at −198.
  const left = 96 - w / 2;
  const tree = listRow(`User${n}`, { w, h: 84, active: false }, [
    node('Head', { x: 48 - w / 2, y: 1 }, portrait(66)),
    row('Who', { x: left, y: 17, anchor: [0, 0.5], gap: 8 }, [label('Name'), memberBadge({})]),
    amount('Gold', { x: left, y: -17, anchor: [0, 0.5], color: palette.inkSoft }),
    amount('Charm', { x: left + 140, y: -17, anchor: [0, 0.5], money: 'charm', color: palette.inkSoft }),
    smallButton('Delete', { x: w / 2 - 62, kind: 'danger', text: '移除', data: `delete${n}`, ...press }),
  ]);
  // `dressMembers` has to supply the badge and head frame members, as nothing else here sets them.
  return bind(tree, BlacklistRow, (at) => ({
    ...dressMembers(at),
    txtNickName: at('Name', Label),
    txtGold: at('Gold/Label', Label),
    txtCharm: at('Charm/Label', Label),
    imgFace: at('ImageHead', Sprite),
    deleteBtnNode: at('Delete'),
  }));
}
