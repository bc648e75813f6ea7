/** Finds the families of windows, so that each reaches the lobby and every table without a line in their scenes. */
import type { LobbyScene } from '../Lobby/LobbyScene.ts';
import type { TableScene } from '../Public/table/index.ts';

/** What a `windows.ts` exports. The scene's tree and its own members stand by then; it is not active yet. */
interface Family {
  inLobby?(lobby: LobbyScene): void;
  atTable?(table: TableScene): void;
}

const families = Object.values(
  import.meta.glob<Family>(['../Lobby/**/windows.ts', '../Public/**/windows.ts'], { eager: true }),
);

/** Ends the lobby's `build`, and gives its tree. */
export function withLobbyWindows(lobby: LobbyScene) {
  for (const family of families) family.inLobby?.(lobby);
  return lobby.node;
}

/** Ends a table's `build`, and gives its tree. */
export function withTableWindows(table: TableScene) {
  for (const family of families) family.atTable?.(table);
  return table.node;
}
