/** Plays clips: frames in turn, or any pose as a function of time. */

import { Component } from './component.ts';
import { Node } from './node.ts';
import { EPSILON } from './numbers.ts';
import { type PictureSource, Sprite } from './sprite.ts';
import { guarded, report } from './world.ts';

export interface Clip {
  readonly name: string;
  /** In seconds. */
  readonly length: number;
  readonly loop?: boolean;
  /** Shown by the node's sprite, each for the same time. */
  readonly frames?: readonly PictureSource[];
  /** Pictures that the player lays over its node, each on a node of its own, for `pose` to move. */
  readonly parts?: readonly PictureSource[];
  /** Puts the node and its children as they are after a share of the clip, from 0 to 1. */
  readonly pose?: (node: Node, share: number, parts: readonly Node[]) => void;
}

export class ClipPlayer extends Component {
  clips: readonly Clip[] = [];
  /** The name of a clip to play on loading. */
  autoplay: string | undefined;
  speed = 1;
  paused = false;
  /** Comes only when a one-shot clip really reaches its end, never when it was stopped, replaced or hidden. */
  onEnd: ((clip: Clip) => void) | undefined;
  #clip: Clip | undefined;
  #playing = false;
  #loop = false;
  #time = 0;
  #parts: Node[] = [];

  /** The clip played last. */
  get clip() {
    return this.#clip;
  }
  get playing() {
    return this.#playing;
  }

  /** Plays a clip, by name or list position, from its start. After its end it stays on its last frame. */
  play(which: string | number = 0, loop?: boolean) {
    const clip = typeof which === 'number' ? this.clips[which] : this.clips.find(({ name }) => name === which);
    if (this.destroyed) return;
    if (!clip) return report(new Error(`"${this.node.path}" has no clip "${which}"`));
    if (clip.parts !== this.#clip?.parts) this.#layParts(clip);
    this.#clip = clip;
    this.#loop = loop ?? clip.loop ?? false;
    this.#playing = true;
    this.paused = false;
    this.rewind();
  }

  stop() {
    this.#playing = false;
  }

  /** Back to the first frame, playing or not. */
  rewind() {
    this.#time = 0;
    if (this.#clip) this.#show(this.#clip, 0);
  }

  override onLoad() {
    if (this.autoplay !== undefined && !this.#clip) this.play(this.autoplay);
  }

  /** Hiding ends a one-shot clip for good; a looped one goes on when shown again. */
  override onDisable() {
    if (!this.#loop) this.stop();
  }

  override update(dt: number) {
    const clip = this.#clip;
    if (!clip || !this.#playing || this.paused) return;
    this.#time += dt * this.speed;
    const over = this.#time + EPSILON >= clip.length;
    if (over) this.#time = this.#loop && clip.length ? (this.#time + EPSILON) % clip.length : clip.length;
    this.#show(clip, clip.length ? this.#time / clip.length : 1);
    if (!over || this.#loop) return;
    this.stop();
    guarded(this.onEnd, undefined, clip);
  }

  #layParts({ parts = [] }: Clip) {
    for (const part of this.#parts) part.destroy();
    this.#parts = parts.map((picture) => {
      const part = this.node.add(new Node('part'));
      part.addComponent(Sprite).load(picture);
      return part;
    });
  }

  #show({ frames, pose }: Clip, share: number) {
    pose?.(this.node, share, this.#parts);
    if (!frames?.length) return;
    const source = frames[Math.min(frames.length - 1, Math.floor(share * frames.length + EPSILON))];
    this.node.need(Sprite).load(source);
  }
}
