/** A mallet's swing, and a coin of a kill. */
import { act, type ClipPlayer, Component, type Point, type Sprite } from '../engine/index.ts';
import { OneShot } from './AniNodes.ts';

/**
 * Swings a mallet in the style of its price, and flies a coin from a kill. The path built here
 * serves later changes of style as well as the prefabs' first picture. A coin fades in, spins,
 * flies to its end and removes its own node.
 */
export const malletPicture = (mallet: number) => `textures/game_scene315/chuizi/chuizi${mallet}`;

export class ChuiZiUI extends OneShot {
  picture!: Sprite;

  ChangeChuiZiStyle(mallet: number) {
    this.picture.load(malletPicture(mallet));
  }
}

/** Made for one flight. */
export class CoinUI extends Component {
  m_pAnimation!: ClipPlayer;

  PlayAnimate(start: Point, end: Point, delay: number) {
    const { node, m_pAnimation } = this;
    node.position = start;
    node.opacity = 0;
    node.run([act.wait(delay), act.fadeIn(0.2), act.call(() => m_pAnimation.play('coin'))]);
    // The delay counts twice: with 0.1 the coin spins from 0.3 to 0.9 s and leaves at 1.0.
    m_pAnimation.onEnd = () => node.run([act.wait(delay), act.moveTo(0.2, end), act.fadeOut(0.5), act.remove()]);
  }
}
