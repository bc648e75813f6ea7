/** The boss's chest or the koi's gift: it shines where the catch was, and flies to the catcher. A second one starts over. */
import { act, Component, type Figures, type Point } from '../engine/index.ts';
import { FishAudioUtils } from './FishAudioUtils.ts';

export class Prize extends Component {
  amount!: Figures;

  fly(text: string, from: Point, to: Point, scale: number) {
    const { node } = this;
    this.amount.text = text;
    node.stopActions();
    Object.assign(node, { position: from, scale, opacity: 0, active: true });
    node.run(act.fadeIn(0.05));
    node.run([
      act.wait(1.5),
      act.together(act.moveTo(0.5, to), act.scaleTo(0.5, 0.6 * scale)),
      act.fadeOut(0.5),
      act.hide(),
    ]);
    FishAudioUtils.playMusic('dropCoins');
  }
}
