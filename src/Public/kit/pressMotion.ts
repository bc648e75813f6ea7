/** Eases a button down under the finger and back. It is no action, so a screen that stops those cannot strand it. */
import { type ButtonState, Component, ease, mix } from '../../engine/index.ts';
import { motion } from './palette.ts';

export class PressMotion extends Component {
  /** Shows how far the button is pressed, from 0 to 1. */
  show!: (share: number) => void;
  #share = 0;
  #from = 0;
  #to = 0;
  #elapsed = 0;

  follow(state: ButtonState) {
    [this.#from, this.#to, this.#elapsed] = [this.#share, state === 'pressed' ? 1 : 0, 0];
    if (this.#share === this.#to || state === 'disabled' || !this.node.activeInTree) return this.#arrive();
    this.show(this.#share);
    this.schedule(this.#step);
  }

  override onDisable() {
    if (this.#share) this.follow('normal');
  }

  #step(dt: number) {
    this.#elapsed += dt;
    if (this.#elapsed >= motion.press) return this.#arrive();
    this.#share = mix(this.#from, this.#to, ease.soft(this.#elapsed / motion.press));
    this.show(this.#share);
  }

  #arrive() {
    this.unschedule(this.#step);
    this.#share = this.#to;
    this.show(this.#share);
  }
}
