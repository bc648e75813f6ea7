/** What the bids have made of the hand: the robs, the multiple, the handicap with its hint, and the bottom cards' bonus. */
import { act, Component, ease, type Label, type Node } from '../engine/index.ts';
import type { ERDDZScene } from './ERDDZScene.ts';
import { BCT_TYPE, BONUS } from './logic/GameDefine110.ts';
import type { CMD_S_GameMulInfo } from './logic/GameMessage110.ts';

export const NOBODY = -1;

/** Of a figure that changes. */
const PULSE = [act.scaleTo(0.12, 1.7, ease.out), act.scaleTo(0.3, 1, ease.back)];
const STAMP = [act.wait(0.25), act.together(act.fadeIn(0.1), act.scaleTo(0.2, 1, ease.in))];

interface HintPlate {
  node: Node;
  /** The handicap, and the cards that the farmer has yet to play. */
  rangnum: Label;
  chunum: Label;
}

export class Stakes extends Component {
  /** The two figures with their captions. */
  info!: Node;
  m_MutipleNum!: Label;
  m_rangNum!: Label;
  /** The landlord's hint and the farmer's. */
  m_rangHintBack!: HintPlate;
  m_beiRangHintBack!: HintPlate;
  m_qiangCount!: Node;
  qiangNum!: Node[];
  /** Holds the flags, from `BCT_ONE_JOKER` on, and the bonus. */
  topBack!: Node;
  typeFlags!: Node[];
  topBei!: Label;

  /** The chair for which the hint is shown. */
  private hinted = NOBODY;

  constructor(private readonly table: ERDDZScene) {
    super();
  }

  OnSubGameMulinfo({ dwMultiple, bBenefitCardCount }: CMD_S_GameMulInfo) {
    this.table.client.m_nGameMul = dwMultiple;
    this.table.client.m_nBenefitCardCount = bBenefitCardCount;
    this.showFigures();
  }

  showFigures() {
    const { m_nGameMul, m_nBenefitCardCount } = this.table.client;
    for (const [label, value] of [
      [this.m_MutipleNum, m_nGameMul],
      [this.m_rangNum, m_nBenefitCardCount],
    ] as const) {
      if (this.info.active && label.text !== `${value}`) label.node.run(PULSE);
      label.text = value;
    }
    this.info.active = true;
  }

  SetRangHintFlag(chair: number) {
    const { cardMgr, client } = this.table;
    const isLandlord = chair === client.m_nBanker;
    this.SetRangHintFlagNum(chair, isLandlord ? cardMgr.getOtherCardNum() : cardMgr.getSelfCardsNum());
  }

  /** `count` is the farmer's cards. */
  SetRangHintFlagNum(chair: number, count: number) {
    const { m_nBanker, m_nBenefitCardCount } = this.table.client;
    const plate = chair === m_nBanker ? this.m_rangHintBack : this.m_beiRangHintBack;
    this.hinted = chair;
    for (const each of [this.m_rangHintBack, this.m_beiRangHintBack])
      each.node.active = each === plate && chair !== NOBODY;
    plate.rangnum.text = m_nBenefitCardCount;
    plate.chunum.text = count - m_nBenefitCardCount;
  }

  /** The opponent's count comes after their play, which has already given the turn away. */
  refreshHint() {
    this.SetRangHintFlag(this.hinted);
  }

  showQiangCount(robs: number) {
    this.m_qiangCount.active = robs > 0;
    for (const [i, digit] of this.qiangNum.entries()) digit.active = i === robs - 1;
  }

  showTypeFlag(type: BCT_TYPE) {
    const { topBack } = this;
    for (const [i, flag] of this.typeFlags.entries()) flag.active = i + 1 === type;
    this.topBei.text = BONUS[type];
    topBack.active = type !== BCT_TYPE.CT_NULL;
    topBack.stopActions();
    topBack.opacity = 0;
    topBack.scale = 2.6;
    topBack.run(STAMP);
  }

  clear() {
    this.info.active = this.topBack.active = false;
    this.showQiangCount(0);
    this.SetRangHintFlag(NOBODY);
  }
}
