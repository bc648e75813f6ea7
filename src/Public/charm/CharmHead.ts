/** A contestant wherever the contest shows one: face, frame, name and badge, and charm, rank and online mark if it has room. */
import { addObservers, removeObservers } from '../../base/events/observers.ts';
import { membershipOfMonths } from '../../base/model/membership.ts';
import { DEFAULT_FACE } from '../../base/pictures/builtInFaces.ts';
import { g_the_face_manager } from '../../base/pictures/class_face_manager.ts';
import { setTXKView } from '../../base/pictures/dressDisplay.ts';
import { convert_gold_tostring2 } from '../../base/text/moneyText.ts';
import { base64_decode } from '../../base/text/textCodings.ts';
import { MSG_UPDATE_CHARM_FACE_URL, TXK_MOREN } from '../../base/vocabulary/index.ts';
import {
  animation,
  bind,
  ClipPlayer,
  type Color,
  Component,
  Label,
  type Node,
  type NodeProps,
  row,
  Sprite,
  sprite,
} from '../../engine/index.ts';
import { head, label, palette, pill, type } from '../kit/index.ts';
import { ToolUtils } from '../ToolUtils.ts';
import { memberBadge } from '../table/headParts.ts';
import { showMembership } from '../table/memberLook.ts';
import { struct_user_data } from './charmUser.ts';
import { type Ink, paint } from './inks.ts';

const BADGE_GAP = 5;

/** How one place differs from the others. */
export interface HeadLook {
  /** For the name, and for a badge that stands in its line. */
  nameWidth: number;
  /** Of a member's name, until it turns red. */
  memberColor: Color;
  /** Without one, the charm has the colours of the layout. */
  ink?(charm: number): Ink;
  /** A change leaves the charm's colours as they are. */
  keepsInk?: boolean;
  charmPrefix?: string;
  /** For the label "Rank". */
  rankText?(rank: number): string;
}

export class CharmHead extends Component {
  look!: HeadLook;
  m_pHeadSprite!: Sprite;
  m_pHeadBack!: Node;
  m_pImageTXK!: Sprite;
  m_pImageTXKAni!: ClipPlayer;
  m_pTextName!: Label;
  m_pVipSprite!: Sprite;
  m_pVipTxt!: Label;
  m_pCharmTxt?: Label;
  m_pRankTxt?: Label;
  m_pToggFlag?: Node;

  user = new struct_user_data();
  private plainColor!: Color;
  /** A hidden head does not hear that its face has come. */
  private mayLackFace = true;
  private readonly observers = { [MSG_UPDATE_CHARM_FACE_URL]: this.OnFaceUrl };

  override onAttach() {
    this.plainColor = this.m_pTextName.color;
  }

  override onEnable() {
    addObservers(this, this.observers);
  }

  override onDisable() {
    removeObservers(this, this.observers);
    this.mayLackFace = true;
  }

  SetValue(user: struct_user_data) {
    const before = this.user;
    const isOther = user.m_NumId !== before.m_NumId;
    this.user = { ...user };
    if (isOther) g_the_face_manager.getUserLocalFaceImg(this.m_pHeadSprite, DEFAULT_FACE);
    if (isOther || this.mayLackFace || user.m_nFaceUrl !== before.m_nFaceUrl)
      g_the_face_manager.getCharmUrlFaceImg(this.m_pHeadSprite, user.m_NumId, user.m_nFaceUrl);
    this.mayLackFace = !this.node.activeInTree;
    if (user.m_nFrameItemId !== before.m_nFrameItemId) this.setHeadTXK(user.m_nFrameItemId);
    const nameColor = membershipOfMonths(user.m_nVip) ? this.look.memberColor : this.plainColor;
    showMembership(user.m_NumId, this.m_pVipSprite, this.m_pVipTxt, this.m_pTextName, nameColor, user.m_nVip);
    this.showName(base64_decode(user.m_nStrName));
    this.showCharm(true);
    if (this.m_pRankTxt && this.look.rankText) this.m_pRankTxt.text = this.look.rankText(user.m_nRank);
    if (this.m_pToggFlag) this.m_pToggFlag.active = user.m_nOnline > 0;
  }

  AddCharmValue(change: number) {
    this.user.m_nCharm += change;
    this.showCharm(!this.look.keepsInk);
  }

  OnFaceUrl(userId: number, path: string) {
    if (userId === this.user.m_NumId) g_the_face_manager.loadCharmHeadImg(this.m_pHeadSprite, path, false, userId);
  }

  showName(name: string) {
    const badge = this.m_pVipSprite.node;
    const taken = badge.active && badge.parent === this.m_pTextName.node.parent ? badge.width + BADGE_GAP : 0;
    ToolUtils.nameToShort(name, this.m_pTextName, this.look.nameWidth - taken);
  }

  private setHeadTXK(item: number) {
    this.m_pHeadBack.active = item === 0 || item === TXK_MOREN;
    this.m_pImageTXK.node.active = this.m_pImageTXKAni.node.active = false;
    setTXKView(this.m_pImageTXK, this.m_pImageTXKAni, item);
  }

  private showCharm(withInk: boolean) {
    const { m_pCharmTxt: label, look, user } = this;
    if (!label) return;
    label.text = (look.charmPrefix ?? '') + convert_gold_tostring2(user.m_nCharm);
    if (withInk && look.ink) paint(label, look.ink(user.m_nCharm));
  }
}

/** "Portrait": the face in its frames. */
export function portrait({ size, online, ...place }: NodeProps & { size: number; online?: boolean }) {
  const [frame, corner] = [{ w: size, h: size, active: false }, size / 2 - 6];
  return head('Portrait', { size, ...place }, [
    sprite('TXK', frame),
    animation('TXKAni', { ...frame, clips: [] }),
    online &&
      pill('Online', { x: corner, y: -corner, w: 18, h: 18, color: palette.ivory, active: false }, [
        pill('Light', { w: 13, h: 13, color: palette.leaf }),
      ]),
  ]);
}

/** The label "Name" and the badge behind it, from `x` to the right. */
export const nameLine = ({ color, size = type.body, ...place }: NodeProps & { size?: number }) =>
  row('NameLine', { gap: BADGE_GAP, anchor: [0, 0.5], ...place }, [
    label('Name', { size, color: color ?? palette.ink }),
    memberBadge({ y: -2 }),
  ]);

/** For a tree with a `portrait`, a name and a badge. It may have the labels "Charm" and "Rank". */
export function withCharmHead(tree: Node, look: HeadLook) {
  const optional = (name: string) => tree.subtree().find((node) => node.name === name);
  return bind(tree, new CharmHead(), (at) => ({
    look,
    m_pHeadSprite: at('Portrait/Face', Sprite),
    m_pHeadBack: at('Portrait/Frame'),
    m_pImageTXK: at('TXK', Sprite),
    m_pImageTXKAni: at('TXKAni', ClipPlayer),
    m_pTextName: at('Name', Label),
    m_pVipSprite: at('VipInfoBg', Sprite),
    m_pVipTxt: at('VipLevel', Label),
    m_pCharmTxt: optional('Charm')?.need(Label),
    m_pRankTxt: optional('Rank')?.need(Label),
    m_pToggFlag: optional('Online'),
  }));
}
