/** The zodiac table: a meadow that runs for as long as a person sits at it. */
import { GS_PLAYING } from '../../../src/base/messages/frame/GlobalFrame.ts';
import { SMT_EJECT } from '../../../src/base/messages/game/CMD_Game.ts';
import { autoHitSeconds } from '../../../src/zodiac/logic/GameClientData315.ts';
import * as M from '../../../src/zodiac/logic/GameMessage315.ts';
import { ANIMALS, MALLET_FACTORS, RANKS } from '../../../src/zodiac/logic/odds.ts';
import { on } from '../../channel.ts';
import type { GameModule } from '../../room/game.ts';
import { playBot } from './bot.ts';
import { Hitter } from './hitter.ts';
import { Meadow } from './meadow.ts';
import { seedTiles, tileRecord, tilesOf } from './tiles.ts';

const [WARNING_SECONDS, IDLE_SECONDS] = [4 * 60, 5 * 60];

const configOf = (base: number) =>
  new M.struct_game_config({
    int_Mallet_value: MALLET_FACTORS.map((factor) => factor * base),
    int_ani_mul: ANIMALS.map(({ multiple }) => multiple),
    int_stand_time: ANIMALS.map(({ rank }) => RANKS[rank].seconds),
    int_aim_time: autoHitSeconds(0),
  });

/** Warns a person who does not play, and then frees the chair. The result ends the watch. */
function watchIdling(hitter: Hitter) {
  const { player, table } = hitter;
  let wasWarned = false;
  // Looks once a second, and gives back what stops it, which `leave` calls.
  return table.every(1, () => {
    const idle = table.now() - hitter.lastTapAt;
    if (idle >= IDLE_SECONDS) return player.sendAway('您长时间没有敲打动物，已离开游戏。');
    if (idle >= WARNING_SECONDS && !wasWarned) player.notify('您已4分钟没有敲打动物，1分钟后将离开游戏。', SMT_EJECT);
    // Falls back to false after a tap, so each new spell of idling brings one warning of its own,
    // not one every second.
    wasWarned = idle >= WARNING_SECONDS;
  });
}

const zodiac: GameModule = (table) => {
  const meadow = new Meadow(table);
  // By chair. Each entry keeps the means to stop its bot or its watch.
  const seats = new Map<number, { hitter: Hitter; stop: () => void }>();
  seedTiles(table.world.accounts);

  return {
    seating: { outlastsGap: true },
    // Every tap names its mallet, so the word of a change is not needed.
    moves: (chair) => ({
      [M.SUB_C_GAME_HIT_MARK]: on(M.struct_game_hit_mark, (mark) =>
        seats.get(chair)?.hitter.tap(mark.int_mark_id, mark.int_index, mark.int_MalletType),
      ),
    }),

    join(player) {
      const hitter = new Hitter(player, table, meadow);
      // Bots play and people are watched for idling; either way `stop` ends it.
      seats.set(player.chair, { hitter, stop: player.isBot ? playBot(hitter) : watchIdling(hitter) });
    },

    leave(_player, chair) {
      // Stopped before the entry goes, or the timer would run on for a chair that has been left.
      seats.get(chair)?.stop();
      seats.delete(chair);
    },

    restore(viewer) {
      viewer.showScene(GS_PLAYING, new M.CMD_S_StatusPlay());
      viewer.tell(M.SUB_S_GAME_CONFIG, configOf(table.base));
      viewer.tell(M.SUB_S_GAME_TOTAL_DATA, meadow.board);
      // Tiles belong to the account and the room, so they are still there on coming back. Watchers
      // are not sent them.
      if (!viewer.isWatching) viewer.tell(M.SUB_S_GAME_MAH_DATA, tileRecord(tilesOf(viewer.account, table.info.id)));
    },
  };
};

export const games = { [M.KIND_ID]: zodiac };

export const tips = { [M.KIND_ID]: '小动物一探头就敲它！敲出麻将牌，集满四张还有机会赢大奖。' };
