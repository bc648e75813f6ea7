/** A spawned client at a landlord table, which plays by touching its screen. */
import './obey.ts';
import { seeded } from '../../localserver/chance.ts';
import { g_the_global_data } from '../../src/base/global/class_global_data.ts';
import { g_the_game_room } from '../../src/base/room/class_game_room.ts';
import { sceneName } from '../../src/engine/index.ts';
import { choices, table, takeTurn } from '../fixtures/landlordPlayer.ts';
import { Door } from '../fixtures/memoryLines.ts';
import { isShown, pass, tap, until } from '../stage.ts';
import { obey } from './obey.ts';
import { enterRoom, logOn } from './steps.ts';

let whim = Math.random;

export const commands = {
  async sitDown(account: string, kind: number) {
    whim = seeded(await logOn(account));
    enterRoom(new Door(`GameScene${kind}`), kind, 1);
    await until(() => {
      g_the_game_room.update();
      return sceneName() === `GameScene${kind}` && isShown('Player_1/Clock');
    });
  },

  /**
   * Gets ready and plays to the result. Gives the gains by chair as this client shows them, the stake that it showed, its gold, and
   * how many of its moves the server did not answer within half the clock.
   */
  async playHand(speed: number) {
    const { clock, client, seats } = table();
    if (isShown('SettlementLayer')) pass(1);
    tap(isShown('SettlementLayer') ? 'Buttons/ReadyBtn' : 'FreeButtons/ReadyBtn');
    let timeOuts = 0;
    for (;;) {
      await until(() => choices() || isShown('SettlementLayer'), { speed });
      if (!choices()) break;
      // The buttons stay until the server answers, and every answer brings a new clock.
      await until(() => isShown('Player_1/Clock'), { speed });
      const turn = clock.running;
      takeTurn(whim());
      const began = performance.now();
      await until(() => clock.running !== turn, { speed });
      if (performance.now() - began > (500 * (turn?.seconds ?? 0)) / speed) timeOuts += 1;
    }
    const gains = seats.chairs.map((chair) => client.m_nWinLoseGold[table().switch_to_view_id(chair)]);
    const stake = client.m_nGameMul * client.m_nBasePoint;
    return { gains, stake, timeOuts, chair: client.GetMyChair(), gold: g_the_global_data.get_self_gold() };
  },
};

obey(commands);
