// Plays a sound of the application's own.
import { sound } from '../../engine/sound.ts';

/** An empty path plays nothing. */
export function PlayEffect(path: string, volume: number, loop = false): void {
  if (path) sound.play(path, loop, volume);
}
