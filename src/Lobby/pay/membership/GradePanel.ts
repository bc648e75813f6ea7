/** The player's membership level, and how levels grow. */
import { g_the_global_data } from '../../../base/global/class_global_data.ts';
import type { Membership } from '../../../base/model/membership.ts';
import { g_the_face_manager } from '../../../base/pictures/class_face_manager.ts';
import { hasRedName, ownHead } from '../../../base/pictures/userLook.ts';
import { bind, Component, Label, type Node, node, Sprite } from '../../../engine/index.ts';
import { button, dialog, head, label, lineMark, listRow, note, palette, type } from '../../../Public/kit/index.ts';
import { ToolUtils } from '../../../Public/ToolUtils.ts';
import { badge, letterBadge } from './terms.ts';

const NICK_WIDTH = 380;

/**
 * A panel that sends nothing: it is filled from the global data when it opens, and does not follow
 * changes while it stays open.
 */
export class GradePanel extends Component {
  m_pImgHead!: Sprite;
  m_pTxtNickName!: Label;
  m_pBtnOpenVip!: Node;
  m_pBtnAddVip!: Node;
  m_pVipInfoBg!: Node;
  m_pNotVipWorldNode!: Node;
  m_pVipWorldNode!: Node;

  showGradeNode() {
    const member = g_the_global_data.getVIPLevel();
    this.node.active = true;
    g_the_face_manager.loadHeadImg(this.m_pImgHead, ownHead());
    ToolUtils.nameToShort(g_the_global_data._the_user_data._str_nick_name_utf8, this.m_pTxtNickName, NICK_WIDTH);
    // The colour is set both ways, because the panel is reused and would otherwise keep the red of
    // an earlier membership.
    this.m_pTxtNickName.color = hasRedName(member) ? palette.lacquer : palette.ink;
    // The two pairs are opposites, so one button and one line of text are shown at a time. They
    // may therefore lie on the same spot.
    this.m_pBtnOpenVip.active = this.m_pNotVipWorldNode.active = !member;
    this.m_pBtnAddVip.active = this.m_pVipWorldNode.active = !!member;
    // For a player without membership the badge is left as it was; it lies inside the Vip node,
    // which has just been hidden.
    if (member) letterBadge(this.m_pVipInfoBg, member);
  }

  close() {
    this.node.active = false;
  }
}

/**
 * Steps of the ladder from left to right. Month 11 is followed by year 1, as the twelfth month
 * makes a yearly member, and year 5 is where the red name begins; both are told in the rules below
 * them. The positions in milestone are reckoned for five entries.
 */
const MILESTONES: Membership[] = [
  { vipType: 'month', level: 1 },
  { vipType: 'month', level: 11 },
  { vipType: 'year', level: 1 },
  { vipType: 'year', level: 5 },
  { vipType: 'year', level: 12 },
];

function milestone(level: Membership, i: number) {
  // The middle entry, index 2, stands at 0, and the five run from -216 to 216 in steps of 108.
  const made = badge(`Milestone${i}`, { x: (i - 2) * 108, y: 34 });
  letterBadge(made, level);
  // The arrow lies halfway between a badge and the one before it: for index 1 at -162, between
  // -216 and -108. The first badge has none before it and gets false in its place.
  return [made, i > 0 && lineMark(`Next${i}`, { mark: 'next', x: (i - 2.5) * 108, y: 37, color: palette.sand })];
}

export function gradePrefab() {
  const panel = new GradePanel();
  const close = () => panel.close();
  // Neither button buys anything: closing the panel uncovers the offers on the page beneath. Both
  // are built at the same place, and showGradeNode picks the one to show.
  const toOffers = (name: string, text: string) =>
    button(name, { y: -164, w: 240, text, sound: 'button', onClick: close });
  const tree = dialog(
    'gradeNode',
    { w: 640, h: 480, title: '会员等级', active: false, sound: 'button', onClose: close },
    [
      head('Head', { x: -220, y: 132, size: 104 }),
      label('Nick', { x: -148, y: 156, size: type.button, align: 'left' }),
      note('NotVip', { x: -148, y: 110, text: '您还不是会员', size: type.body, align: 'left' }),
      node('Vip', { x: -148, y: 110 }, [
        note('Lead', { text: '当前会员等级：', size: type.body, align: 'left' }),
        badge('Badge', { x: 176, y: -3 }),
      ]),
      listRow('Ladder', { y: -24, w: 560, h: 156 }, [
        MILESTONES.map(milestone),
        note('Rules', {
          y: -32,
          lineHeight: 28,
          text: '每购买1个月升1级，满12个月成为年会员\n每购买1年，年会员升1级；年5起昵称变为红色',
        }),
      ]),
      toOffers('ButtonOpenVip', '开通会员'),
      toOffers('ButtonAddVip', '续费会员'),
    ],
  );
  // Head/Face is a path into what head() builds, so it depends on the names used there as well as
  // on those above.
  return bind(tree, panel, (at) => ({
    m_pImgHead: at('Head/Face', Sprite),
    m_pTxtNickName: at('Nick', Label),
    m_pBtnOpenVip: at('ButtonOpenVip'),
    m_pBtnAddVip: at('ButtonAddVip'),
    m_pVipInfoBg: at('Badge'),
    m_pNotVipWorldNode: at('NotVip'),
    m_pVipWorldNode: at('Vip'),
  }));
}
