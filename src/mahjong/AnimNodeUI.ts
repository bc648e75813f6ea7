/**
 * Plays the dice, and the pictures of calls. Each picture has nodes of its own, and so stays at its seat. On a hidden
 * page nothing plays: it would all set out together later.
 */
import {
  act,
  type ClipPlayer,
  Component,
  ease,
  inBackground,
  type Node,
  node,
  type Point,
  type Steps,
  sprite,
  times,
} from '../engine/index.ts';
import { AudioUtils } from './AudioUtils.ts';

const SPARKS = 14;

export class AnimNodeUI extends Component {
  static override id = 'AnimNodeUI';

  player!: ClipPlayer;

  PlayAnimate(clip: string, onEnd: () => void) {
    if (inBackground()) return;
    const { player } = this;
    player.node.active = true;
    player.onEnd = () => {
      this.Clear();
      onEnd();
    };
    player.play(clip);
    AudioUtils.playMusic('shaizi');
  }

  /** A seal comes down, the word springs from it, and its echo flies apart. `at` is in world space. */
  PlayCommonAnimate(at: Point, name: string) {
    const picture = `mahjong/call/${name}`;
    const seal = sprite('Back', { picture: 'mahjong/aniback', scale: 3, opacity: 0 });
    const word = sprite('Word', { picture, scale: 0 });
    const echo = sprite('Echo', { picture, opacity: 0 });
    const leave = [act.wait(0.9), act.fadeOut(0.5)];
    seal.run(act.together(act.fadeIn(0.2), act.scaleTo(0.2, 1), leave));
    word.run(act.together([act.wait(0.2), act.scaleTo(0.2, 1, ease.back)], leave));
    echo.run([act.wait(0.4), act.fadeTo(0, 128), act.together(act.scaleTo(0.2, 3), act.fadeOut(0.2))]);
    this.play(node(name, this.node.toLocal(at), [seal, word, echo]), act.wait(1));
  }

  PlayFadeOutAnimate(at: Point, scale: number, name: string, delay: number, fade: number) {
    const picture = sprite(name, { picture: `textures/scmj/${name}`, scale, ...this.node.toLocal(at) });
    this.play(picture, act.wait(delay), act.fadeOut(fade));
  }

  scatterSparks(at: Point) {
    const sparks = times(SPARKS, (i) => {
      const [turn, reach] = [(2 * Math.PI * i) / SPARKS, i % 2 ? 150 : 210];
      const spark = sprite('Spark', { picture: i % 2 ? 'table/spark' : 'ui/coin', w: 30, h: 30, scale: 0 });
      const flight = act.moveBy(0.9, { x: Math.cos(turn) * reach, y: Math.sin(turn) * reach }, ease.soft);
      spark.run([act.wait(0.3), act.scaleTo(0, 1), act.together(flight, act.fadeOut(0.9, ease.in))]);
      return spark;
    });
    this.play(node('Sparks', this.node.toLocal(at), sparks), act.wait(1.2));
  }

  /** Pictures end by themselves. */
  Clear() {
    this.player.node.active = false;
  }

  private play(picture: Node, ...steps: Steps[]) {
    if (inBackground()) picture.destroy();
    else this.node.add(picture).run([...steps, act.remove()]);
  }
}
