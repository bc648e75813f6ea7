/** Fish shooting: a sea that runs for as long as a person sits at it. */
import { GS_PLAYING } from '../../../src/base/messages/frame/GlobalFrame.ts';
import * as M from '../../../src/fishing/logic/GameMessage311.ts';
import { type Handlers, on } from '../../channel.ts';
import type { GameModule } from '../../room/game.ts';
import { playBot } from './bot.ts';
import { Gun } from './gun.ts';
import { configOf, SECOND_CONFIG } from './odds.ts';
import { Sea } from './sea.ts';
import { Stages } from './stages.ts';

/** The clock ends a boss and each aimed shot tells of its lock, so the client's word on either is not needed. */
const movesOf = (gun: Gun): Handlers => ({
  [M.SUB_C_USER_FIRE]: on(M.CMD_C_UserFire, (shot) => gun.fire(shot.bulletLevel, shot.angle, shot.nFlag === 1)),
  [M.SUB_C_USER_FIRE_2]: on(M.CMD_C_UserFire_2, (shot) => gun.aim(shot.bulletLevel, shot.angle, shot.fishId)),
  [M.SUB_C_CATCH_FISH]: on(M.CMD_C_CatchFish, (hit) => gun.hit(hit.bulletLevel, hit.nFishID)),
  [M.SUB_C_BULLET_OPERATE]: on(M.CMD_C_BulletOperate, ({ nOperateFlag }) => gun.changeLevel(nOperateFlag ? 1 : -1)),
});

/**
 * Runs once for a table. The guns of all chairs share its one sea and one set of stages, so a
 * catch by anyone counts towards the same stage.
 */
const fishing: GameModule = (table) => {
  const sea = new Sea(table);
  const stages = new Stages(table, sea);
  const seats = new Map<number, { gun: Gun; moves: Handlers; stopBot?: () => void }>();

  return {
    seating: { fill: table.random() < 0.6 ? 4 : 3, outlastsGap: true },
    // A chair without a gun accepts no moves.
    moves: (chair) => seats.get(chair)?.moves ?? {},

    // The bot gets the same gun as a person, and plays it directly instead of through `moves`. The
    // level goes to the whole table, so the others see the new cannon.
    join(player) {
      const gun = new Gun(player, table, sea, stages);
      seats.set(player.chair, {
        gun,
        moves: movesOf(gun),
        stopBot: player.isBot ? playBot(gun, table, sea) : undefined,
      });
      gun.showLevel(table);
    },

    leave(_player, chair) {
      // The bot's timer has to stop here, or it would go on firing a gun that has left the table.
      seats.get(chair)?.stopBot?.();
      seats.delete(chair);
    },

    // Brings one viewer up to date without troubling the others. The configuration goes ahead of
    // the fish, and each fish is announced with the time it has already swum, so it appears in
    // mid-swim.
    restore(viewer) {
      viewer.showScene(GS_PLAYING);
      viewer.tell(M.SUB_S_BASEPOINT, new M.CMD_S_BasePoint({ wBasePoint: 1 }));
      viewer.tell(M.SUB_S_GAME_CONFIG, configOf(table.base));
      viewer.tell(M.SUB_S_GAME_CONFIG_2, SECOND_CONFIG);
      for (const { gun } of seats.values()) gun.showLevel(viewer);
      stages.show(viewer);
      for (const fish of sea.swimmers.values()) sea.announce(fish, viewer);
    },
  };
};

export const games = { [M.KIND_ID]: fishing };

export const tips = { [M.KIND_ID]: '鱼越大奖励越高，也越难捕获。鱼群经过时，正是换大炮的好时机。' };
