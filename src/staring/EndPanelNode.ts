/** The result of a hand: a row for each player. */
import { Component, type Label, type Node } from '../engine/index.ts';
import type { CardRow } from '../Public/cards/CardRow.ts';
import { palette } from '../Public/kit/index.ts';
import { ToolUtils } from '../Public/ToolUtils.ts';
import type { Cards } from './logic/cards.ts';

const NAME_WIDTH = 150;

export interface PlayerResult {
  name: string;
  multiple: number;
  turns: number;
  score: number;
  left: Cards;
  isSpring: boolean;
  isOwn: boolean;
}

export interface ResultRow extends Record<'name' | 'multiple' | 'turns' | 'score', Label> {
  node: Node;
  left: CardRow;
  spring: Node;
  crown: Node;
  highlight: Node;
}

export class EndPanelNode extends Component {
  m_pPanel!: ResultRow[];
  /** Fits the panel to so many rows. */
  fit!: (rows: number) => void;

  /**
   * Rows past the last result are hidden and keep their old texts: with 3 results in a panel of 4
   * rows, row 3 goes dark. Results beyond the last row of m_pPanel are not shown.
   */
  show(results: readonly PlayerResult[]) {
    this.fit(results.length);
    this.node.active = true;
    this.m_pPanel.forEach((row, k) => {
      row.node.active = k < results.length;
      if (row.node.active) fill(row, results[k]);
    });
  }

  onClickClose() {
    this.node.active = false;
  }
}

function fill(row: ResultRow, { name, multiple, turns, score, left, isSpring, isOwn }: PlayerResult) {
  ToolUtils.nameToShort(name, row.name, NAME_WIDTH);
  row.multiple.text = multiple;
  row.turns.text = turns;
  row.score.text = score;
  // A score of 20000 is written in lacquer, −10000 in jade and 0 in inkSoft. The crown below
  // follows the same sign, so 0 earns none.
  row.score.color = score > 0 ? palette.lacquer : score < 0 ? palette.jade : palette.inkSoft;
  row.left.show(left);
  // The flag alone is not enough: a player with no cards left gets no spring, even if the flag is
  // set for that chair.
  row.spring.active = isSpring && left.length > 0;
  row.crown.active = score > 0;
  row.highlight.active = isOwn;
}
