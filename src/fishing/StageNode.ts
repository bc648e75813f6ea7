/** The stage's number, and how near the table has come to its boss. */
import { Component, type Figures, type Node, type Sprite } from '../engine/index.ts';
import { GameData } from './logic/GameData311.ts';

/**
 * Shows the progress towards the boss as a number, a bar and one of two signs. A new stage stores
 * its need in GameData and later counts are measured against it, so setStageInfo comes first. The
 * warning stays until the next stage.
 */
export class StageNode extends Component {
  stage_id!: Figures;
  stage_slider!: Sprite;
  stage_text!: Figures;
  fishSpriteNode!: Node;
  warningSpriteNode!: Node;

  setStageInfo(stage: number, need: number) {
    GameData.stageNeedFish = need;
    this.node.active = true;
    this.stage_id.text = stage;
    this.stage_text.text = `0/${need}`;
    this.stage_slider.fill = 0;
    this.warn(false);
  }

  setCatchFiahCnt(count: number, showWarning: boolean) {
    const need = GameData.stageNeedFish;
    this.stage_text.text = `${count}/${need}`;
    // With a need of 80, a count of 60 fills 0.75; a need of zero fills the bar instead of
    // dividing by zero.
    this.stage_slider.fill = need > 0 ? count / need : 1;
    if (count >= need && showWarning) this.warn(true);
  }

  private warn(isDue: boolean) {
    this.fishSpriteNode.active = !isDue;
    this.warningSpriteNode.active = isDue;
  }
}
