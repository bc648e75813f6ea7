/** What speaks up over the sea: the alert line and the boss's warning. */
import { act, Component, ease, type Figures, type Label, type Node } from '../engine/index.ts';
import type { NoticeLine } from '../Public/table/index.ts';
import { FishAudioUtils } from './FishAudioUtils.ts';

export class AlertLine extends Component implements NoticeLine {
  alertText!: Label;

  /** In place of the one that shows. */
  ShowMsg(text: string) {
    const { node, alertText } = this;
    alertText.text = text;
    // Otherwise the hide at the end of the earlier line would switch off the new one too soon.
    node.stopActions();
    // Allows 30 for each character up to the label's width, and 40 for the margins: six characters
    // give 220 if the label is at least 180 wide.
    node.setSize(Math.min(30 * text.length, alertText.node.width) + 40, Math.max(55, alertText.node.height + 16));
    node.opacity = 0;
    node.active = true;
    node.run([act.fadeIn(1, ease.soft), act.wait(2), act.fadeOut(1), act.hide()]);
  }
}

export class BossWarning extends Component {
  /** Flashes over the whole screen. */
  alarm!: Node;
  band!: Node;
  boss_mul_text!: Figures;

  showBossComingAni(multiple: number) {
    const { node, alarm, band } = this;
    this.boss_mul_text.text = `${multiple}倍`;
    for (const part of [node, alarm, band]) part.stopActions();
    // The last showing faded the node to 0, so its opacity has to be restored.
    Object.assign(node, { active: true, opacity: 255 });
    alarm.opacity = band.scaleY = 0;
    // Four rounds of 0.3 + 0.7 seconds last as long as the node's 3.5 + 0.5 below.
    alarm.run(act.repeat(4, act.fadeTo(0.3, 90), act.fadeTo(0.7, 10)));
    band.run(act.scaleTo(0.35, { y: 1 }, ease.back));
    node.run([act.wait(3.5), act.fadeOut(0.5), act.hide()]);
    FishAudioUtils.playWarning();
  }
}
