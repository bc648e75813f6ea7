/** The strip that tells which tiles would win after the raised tile is discarded. */
import { Component, designSize, type Label, type Sprite, visibleSize } from '../engine/index.ts';
import { g_GameData } from './common/GameClientData.ts';
import { fitBetween } from './fitBetween.ts';
import { showTile } from './TileRow.ts';

/**
 * Of the table's width, what the buttons beside the player's own name leave free, and a step higher the round ones. A
 * wide screen leaves more on the left, but its round buttons reach further down.
 */
const [LOW, HIGH] = [
  { left: -190, right: 470 },
  { left: -335, right: 345 },
];

/** How much of the right side the round buttons take. */
const ROUND_COLUMNS = 143;

export class MahHuTipNode extends Component {
  static override id = 'MahHuTipNode';

  m_pImgMah!: Sprite;
  m_pTextFan!: Label;
  m_pTextCount!: Label;

  SetJiaoInfo(tile: number, fans: number, left: number) {
    showTile(this.m_pImgMah, tile);
    this.m_pTextFan.text = `${fans}番`;
    this.m_pTextCount.text = `${left}张`;
  }
}

export class HuTips extends Component {
  tips!: MahHuTipNode[];

  /** A tile that leaves the hand unready hides the strip. `rise` is the height of the claims under it. */
  SetHuTip(discard: number, rise: number) {
    const { nJiao, bMah, nTingCount, sJiaoInfo2 } = g_GameData.m_tJiaoInfo2;
    const entry = discard ? bMah.slice(0, nJiao).indexOf(discard) : -1;
    this.node.active = entry >= 0;
    if (entry < 0) return;
    const { tingmah, fan, leftcnt } = sJiaoInfo2[entry];
    for (const [i, tip] of this.tips.entries()) {
      tip.node.active = i < nTingCount[entry];
      if (tip.node.active) tip.SetJiaoInfo(tingmah[i], fan[i], leftcnt[i]);
    }
    const { left, right } = rise ? HIGH : LOW;
    const gained = (visibleSize.width - designSize.width) / 2;
    const besideRound = visibleSize.width / 2 - ROUND_COLUMNS;
    fitBetween(this.node, 0, left - gained, Math.max(right - gained / 2, besideRound));
    // However small it has become, it stands on the same line.
    this.node.y = rise - ((1 - this.node.scaleY) * this.node.height) / 2;
  }
}
