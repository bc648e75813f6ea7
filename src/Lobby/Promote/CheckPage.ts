/** The invitee's page: the field for a friend's code with its pad, and then the way to the reward. */
import type { CMD_AUXI_InviteeInfoResp } from '../../base/messages/plaza/CMD_Plaza.ts';
import { CHARM_GOAL, INVITEE_STATE } from '../../base/vocabulary/promotion.ts';
import { Button, bind, Component, clamp, Label, type Node, node, row, Sprite, sprite } from '../../engine/index.ts';
import {
  button,
  chip,
  figures,
  label,
  note,
  type Press,
  palette,
  pressableWith,
  progress,
  type,
  well,
} from '../../Public/kit/index.ts';
import { digitKeys } from '../friendRooms/digitKeys.ts';

/**
 * The limit holds for typing alone: UpdateNum checks it, while setCode takes a text of whatever
 * length, so the id of a bound inviter is shown whole.
 */
const CODE_DIGITS = 8;

/**
 * The page sends nothing itself. PromoteLayer2 passes the server's answer to show, and the pad's
 * digits to UpdateNum, then reads code back when the player confirms.
 */
export class CheckPage extends Component {
  inputIDLabel!: Label;
  /** Opens the pad, until a code is bound. */
  field!: Button;
  placeholder!: Node;
  keyboardNode!: Node;
  prize!: Node;
  notCheckLabelNode!: Node;
  checkLabelNode!: Node;
  notCheckTipNode!: Node;
  checkTipNode!: Node;
  checkTipNode2!: Node;
  myCharmLabel!: Label;
  leftCharmLabel!: Label;
  charmBar!: Sprite;
  checkTGBtn1!: Node;
  checkTGBtn2!: Node;
  checkTGBtn3!: Node;
  checkButtomTip!: Node;

  /** The inviter who is bound; 0 for none. */
  nOtherPromoteId = 0;
  /** As typed so far. */
  code = '';
  /** The code has been judged, and the next digit begins another. */
  isJudged = false;

  /**
   * Sets every part that depends on the answer, so it can be called again over any earlier state.
   * With a goal of 10000, a bound player whose charm is 3200 sees 6800 still lacking and a bar
   * filled to 0.32.
   */
  show({ inviterUserId, charm, state }: Pick<CMD_AUXI_InviteeInfoResp, 'inviterUserId' | 'charm' | 'state'>) {
    const isBound = inviterUserId !== 0;
    // Charm counts only after binding: a player with no inviter sees the offer even when their
    // charm is past the goal.
    const hasReached = isBound && charm >= CHARM_GOAL;
    this.nOtherPromoteId = inviterUserId;
    this.field.enabled = !isBound;
    // A bound inviter's id stands in the field as the code. With no inviter the field is emptied,
    // so an answer that arrives during typing clears the digits typed so far.
    this.setCode(isBound ? `${inviterUserId}` : '');
    // Only a bound code closes the pad. An answer without an inviter leaves the pad as the player
    // has it.
    if (isBound) this.showPad(false);
    this.notCheckLabelNode.active = this.notCheckTipNode.active = this.checkTGBtn1.active = !isBound;
    this.checkLabelNode.active = isBound;
    this.checkTipNode.active = isBound && !hasReached;
    this.checkTipNode2.active = hasReached;
    this.myCharmLabel.text = `${charm}`;
    // At or past the goal this is zero or negative, but its row lies inside the Missing node,
    // which is hidden by then.
    this.leftCharmLabel.text = `${CHARM_GOAL - charm}`;
    // The clamp keeps a charm beyond the goal from filling the bar past its end.
    this.charmBar.fill = clamp(charm / CHARM_GOAL, 0, 1);
    // The server's state is passed on only at the goal; short of it, or unbound, the page shows
    // the state below.
    this.showReward(hasReached ? state : INVITEE_STATE.below);
  }

  /**
   * Also called alone once the reward has been paid, so the mark replaces the button without
   * another request for the invitee's info.
   */
  showReward(state: number) {
    this.checkTGBtn2.active = state === INVITEE_STATE.reached;
    this.checkTGBtn3.active = state === INVITEE_STATE.rewarded;
    this.checkButtomTip.active = state === INVITEE_STATE.reached || state === INVITEE_STATE.rewarded;
  }

  /**
   * The pad and the prize picture occupy the same place on the page, so exactly one of them is
   * active.
   */
  showPad(shown: boolean) {
    this.keyboardNode.active = shown;
    this.prize.active = !shown;
  }

  /** False when the code is full. */
  UpdateNum(digit: string) {
    // Must come before the length check: a judged code of eight digits would otherwise refuse the
    // digit that is to begin the next one.
    if (this.isJudged) this.setCode('');
    if (this.code.length >= CODE_DIGITS) return false;
    this.setCode(this.code + digit);
    return true;
  }

  /**
   * Code, label and placeholder change together here, so nothing else should write to code. It
   * also clears isJudged, so whoever judges a code sets that flag afterwards.
   */
  setCode(code: string) {
    this.code = this.inputIDLabel.text = code;
    this.placeholder.active = code === '';
    this.isJudged = false;
  }
}

export function checkPagePrefab(press: Press) {
  const sum = (name: string) => figures(name, { color: palette.lacquer });
  const field = well('Field', { y: 58, w: 400, h: 76 }, [
    note('Placeholder', { text: '点击输入推广码', size: type.label }),
    figures('Code', { size: type.name, spacing: 6, color: palette.jade }),
  ]);
  const sideKeys = [
    { text: '重输', data: 'reinput' },
    { text: '完成', data: 'ok', kind: 'primary' },
  ] as const;
  // Alternatives share a place: Unbound and Bound at 124, Bind, Claim and Claimed at -124, and the
  // three texts on charm from -30. The active flags here are those of an unbound player, and show
  // swaps them. Each data string is the name of an action in PromoteLayer2.
  const tree = node('CheckPage', { active: false }, [
    node('Form', { x: -184 }, [
      label('Unbound', { y: 124, size: type.label, text: '请输入好友的推广码' }),
      label('Bound', { y: 124, size: type.label, text: '已绑定好友的推广码', active: false }),
      pressableWith(field, { data: 'inputNumber', ...press }, () => {}),
      label('Offer', { y: -30, text: `游戏魅力值达到${CHARM_GOAL}，即可获得1天月会员` }),
      node('Missing', { active: false }, [
        row('Has', { y: -30, gap: 4 }, [label('Words', { text: '您当前的游戏魅力值为：' }), sum('Charm')]),
        progress('Progress', { y: -80, w: 400 }),
        row('Lacks', { y: -130, gap: 4 }, [
          label('Before', { text: '还差' }),
          sum('Left'),
          label('After', { text: '魅力值就可以领取一天月会员啦。' }),
        ]),
      ]),
      label('Reached', { y: -30, color: palette.jade, text: `恭喜！您的游戏魅力值已达到${CHARM_GOAL}`, active: false }),
      button('Bind', { y: -124, w: 260, text: '确认绑定', data: 'check', ...press }),
      button('Claim', { y: -124, w: 260, text: '领取奖励', data: 'lingquAward', ...press, active: false }),
      chip('Claimed', { y: -124, look: 'jade', text: '已领取', scale: 1.4, active: false }),
    ]),
    sprite('Prize', { picture: 'promotion/offer', x: 236, y: -18 }, [
      sprite('Medal', { picture: 'rewards/month', y: 36, w: 190, h: 190 }),
    ]),
    digitKeys({ x: 236, y: -18, w: 340, active: false }, sideKeys, press.onClick),
    note('Tip', { y: -214, text: '提示：会员用户领取，会员等级不变，到期时间加1天。', active: false }),
  ]);
  // Nodes are found by the names given in the tree above, so a renamed node must be renamed here
  // too.
  return bind(tree, CheckPage, (at) => ({
    inputIDLabel: at('Code', Label),
    field: at('Field', Button),
    placeholder: at('Placeholder'),
    keyboardNode: at('Keys'),
    prize: at('Prize'),
    notCheckLabelNode: at('Unbound'),
    checkLabelNode: at('Bound'),
    notCheckTipNode: at('Offer'),
    checkTipNode: at('Missing'),
    checkTipNode2: at('Reached'),
    myCharmLabel: at('Charm', Label),
    leftCharmLabel: at('Left', Label),
    charmBar: at('Progress/Bar', Sprite),
    checkTGBtn1: at('Bind'),
    checkTGBtn2: at('Claim'),
    checkTGBtn3: at('Claimed'),
    checkButtomTip: at('Tip'),
  }));
}
