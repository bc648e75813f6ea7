/** Every scene by its name. Each is fetched when it is first wanted; its module exports `sheets` and `build`. */
import type { SceneTable } from '../engine/index.ts';

export const scenes: SceneTable = {
  LogonScene: () => import('../LogonScene/scene.ts'),
  LobbyScene: () => import('./LobbyScene.ts'),
  GameScene106: () => import('./GameScene106.ts'),
};
