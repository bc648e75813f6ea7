/** Makes a still picture come alive, for the head frames that are sold as animations. */
import type { Clip, ClipPlayer } from '../engine/index.ts';
import { Sprite } from '../engine/sprite.ts';
import { showPicture } from './picture_loader.ts';

const shimmer: Clip = { name: 'animation', length: 2.4, loop: true };

export function playLively(player: ClipPlayer, path: string) {
  showPicture(player.node.getComponent(Sprite) ?? player.node.addComponent(Sprite), path);
  player.clips = [shimmer];
  player.play('animation');
}
