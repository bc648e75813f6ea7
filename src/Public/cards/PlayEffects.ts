/** Celebrates the great plays: a clip at the player's seat, its noise, and for bombs a blow to the whole table. */
import { act, type ClipPlayer, Component, ease, inBackground, type Node } from '../../engine/index.ts';
import { type Noise, playNoise } from './noises.ts';

export interface Effect {
  clip: string;
  noise?: Noise;
  /** Seconds until the table shakes. */
  blowAfter?: number;
}

const QUAKE = [16, -14, 11, -9, 6, -4, 2, 0].map((way, i) => act.moveTo(0.045, { x: way, y: i % 3 ? way / 2 : -way }));
const FLASH = [act.fadeTo(0.04, 170), act.fadeOut(0.4, ease.out), act.hide()];

export class PlayEffects extends Component {
  /** By the game's type of play. */
  effects!: Partial<Record<number, Effect>>;
  /** By view seat. */
  players!: ClipPlayer[][];
  /** What a blow shakes, and the light that it throws over the screen. */
  shaken!: Node;
  flash!: Node;

  override onLoad() {
    for (const player of this.players.flat()) player.onEnd = () => this.aniClose();
  }

  /** Behind a hidden page a play passes unseen: its blow would shake the table when it has long been beaten. */
  play(view: number, type: number) {
    const effect = this.effects[type];
    const player = this.players[view].find(({ clips }) => clips.some(({ name }) => name === effect?.clip));
    if (!effect || !player || inBackground()) return;
    this.aniClose();
    player.node.active = true;
    player.play(effect.clip);
    if (effect.noise) playNoise(effect.noise);
    if (effect.blowAfter !== undefined) this.scheduleOnce(this.blow, effect.blowAfter);
  }

  aniClose() {
    for (const { node } of this.players.flat()) node.active = false;
  }

  private blow() {
    this.shaken.stopActions();
    this.shaken.run(QUAKE);
    this.flash.stopActions();
    this.flash.active = true;
    this.flash.run(FLASH);
  }
}
