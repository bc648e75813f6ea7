/*
 * Shows the More menu in the lobby, by itself or with one entry opened, and lets 0.4 pass after
 * each tap before going on.
 */
import { lookAtLobby } from '../../../test/fixtures/lobbyLook.ts';
import type { Looks } from '../../../test/looks.ts';
import { pass, tap } from '../../../test/stage.ts';

const after =
  (...entries: string[]) =>
  async () => {
    await lookAtLobby({ _int_user_id: 100_286 });
    for (const path of ['ButtonMore', ...entries]) {
      tap(path);
      pass(0.4);
    }
  };

export default {
  menu: after(),
  help: after('BtnHelpBg'),
  games: after('BtnListBg'),
  download: after('BtnDownBg'),
} satisfies Looks;
