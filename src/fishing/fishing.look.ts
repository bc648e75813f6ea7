/** The fish table in its states, and each species as a strip of poses. */
import { configOf } from '../../localserver/games/fishing/odds.ts';
import { FishSitting, placeOf, table } from '../../test/fixtures/fishTable.ts';
import { inMiniGame } from '../../test/fixtures/lobbyLook.ts';
import { broadcast } from '../../test/fixtures/tablePanels.ts';
import type { Looks } from '../../test/looks.ts';
import { pass, tap } from '../../test/stage.ts';
import { CMD_GR_UserSitReq, MDM_GR_USER, SUB_GR_USER_SIT_REQ } from '../base/messages/game/CMD_Game.ts';
import { MLDJ_ROSE_1_TIME } from '../base/vocabulary/index.ts';
import { canvas, node, onApp, solid, sprite } from '../engine/index.ts';
import { palette } from '../Public/kit/index.ts';
import { FishType } from './logic/GameDefine311.ts';
import * as M from './logic/GameMessage311.ts';
import { isMirrored, pictureIndex, pictureOf, SPECIES } from './logic/species.ts';

/**
 * Sets up named scenes of the fish game to look at. The first five lay out a range of species on a
 * plain canvas, one row for each, without a table. The others seat a player at a simulated table,
 * feed it server messages and taps, and stop at the moment worth seeing. They build on each other:
 * underFire gives a table with shooting under way, upperSeat moves to another table first, and
 * withBoss adds a boss to either.
 */
const POSES = [0, 2, 4, 5, 7, 9];

function strips(first: number, last: number) {
  // The rows share 630 units: nine species get 70 each, four get 157.5.
  const height = 630 / (last - first + 1);
  // Types count from one and the array from zero, so first is lowered; last stays, because slice
  // leaves its end out.
  const strip = SPECIES.slice(first - 1, last).map((species, row) => {
    // The tightest of three limits wins. In a row of 70, a species 300 wide and 100 high gets the
    // least of 1.4, 0.5 and 0.66, so 0.5. The 150 keeps neighbours apart, as the poses stand 158
    // from each other.
    const scale = Math.min(1.4, 150 / species.width, (height - 4) / species.height);
    // Six poses run from -395 to 395, so the strip is centred. A mirrored pose gets a negative
    // second scale.
    const poses = POSES.map((pose, i) =>
      sprite('Pose', {
        picture: pictureOf(species, pictureIndex(species, pose)),
        x: i * 158 - 395,
        scale: [scale, isMirrored(species, pose) ? -scale : scale],
      }),
    );
    // Rows go downwards from the top: with nine of them, the first middle is at 280 and the last
    // at -280.
    return node(species.clip, { y: 315 - (row + 0.5) * height }, poses);
  });
  return canvas([solid('Water', { edge: 'all', color: palette.sea }), strip]);
}

async function underFire(sitting = new FishSitting()) {
  // A sitting that already has its player is left where it is; entering again would undo the seat
  // that upperSeat chose.
  if (!sitting.me) await sitting.enter();
  await sitting.wait(4);
  await sitting.press('LevelUp');
  await sitting.press('AutoFire');
  tap({ x: 600, y: 330 });
  await sitting.wait(4);
  return sitting;
}

async function upperSeat() {
  const sitting = await new FishSitting().enter();
  // The table number after that of the first listed user makes the request ask for a different
  // table. Chair 2 is at the upper edge.
  const [{ table: first }] = sitting.world.roomUsers.values();
  table().clearForNewTable();
  table().send_data2(
    MDM_GR_USER,
    SUB_GR_USER_SIT_REQ,
    new CMD_GR_UserSitReq({ wTableID: (first?.id ?? 0) + 1, wChairID: 2 }),
  );
  await sitting.wait(0.3);
  return underFire(sitting);
}

async function withBoss(sitting: FishSitting) {
  // The warning sign appears only if the stage needs 80 fish or fewer.
  await sitting.hear(M.SUB_S_STAGE_CATCH_FISH_CNT, new M.CMD_S_CatchFishCnt({ catch_fish_cnt: 80, show_warning: 1 }));
  // Index 32 is below 65, so it names a row of the sides, about halfway along. The run time puts
  // the boss in mid-swim from the start.
  const boss = await sitting.announce(9001, FishType.FT_BOSS_JINCHAN, { nPointIndex: [32, 32], nRunTime: 14 });
  await sitting.wait(1);
  await sitting.press('Aim');
  // The announcement may yield no fish, as when Sea refuses it; then there is nothing to tap.
  if (boss) tap(placeOf(boss));
  await sitting.wait(2);
  return sitting;
}

export default {
  shoals: () => strips(1, 9),
  reef: () => strips(10, 17),
  odd: () => strips(18, 24),
  hunters: () => strips(25, 32),
  giants: () => strips(33, 36),
  arrival: async () => {
    await (await new FishSitting().enter()).wait(1.5);
  },
  // The sitting is thrown away with void, so that the look returns nothing, unlike the strips,
  // which return their canvas.
  sea: async () => void (await underFire()),
  upperSea: async () => void (await upperSeat()),
  miniGameShortage: inMiniGame(async () => {
    await underFire();
    // The flags are switched on directly, so all four seats show them whatever gold the players
    // have.
    for (const seat of table().heads.seats) seat.noMoneyFlag.active = true;
  }),
  warning: async () => {
    await (await underFire()).hear(M.SUB_S_HINT_BOSS_COMING, new M.CMD_S_HintBossComing({ boss_mul: 120 }));
  },
  boss: async () => void (await withBoss(await underFire())),
  upperBoss: async () => void (await withBoss(await upperSeat())),
  prizes: async () => {
    const sitting = await new FishSitting().alone().enter(1, { gold: 1000 });
    await sitting.announce(1, FishType.FT_BOSS_JINCHAN, { nPointIndex: [40, 40], nRunTime: 14 });
    await sitting.announce(2, FishType.FT_BLOOD_ZHANGYU, {
      traceType: 1,
      nPointIndex: [30, 20, 20, 30],
      nRunTime: 4,
      nbBoodPer: 70,
    });
    // The two koi get straight paths at indices 17 and 42, which keeps them apart.
    for (const nFishID of [3, 4]) {
      const koi = {
        fishType: FishType.FT_GIFT_JINLI,
        nPointIndex: [nFishID * 25 - 58, nFishID * 25 - 58],
        nDirection: 1,
        nRunTime: 2,
        nGiftNum: 10,
      };
      await sitting.hear(M.SUB_S_GIFT_FISH_INFO, new M.CMD_S_GiftFishInfo({ ...koi, nFishID }));
    }
    await sitting.hear(M.SUB_S_SUB_SCORE, new M.CMD_S_Sub_Score({ sub_score: -950 }));
    pass(2.2);
    tap({ x: 480, y: 500 });
    // Boss and koi die and show their prizes, 120倍 and +10. The second fish gets show_dead 0: it
    // pays a coin but swims on with its health bar. The koi with id 4 is not caught at all.
    for (const id of [1, 2, 3]) await sitting.catches(id, { show_dead: +(id !== 2), boss_mul: 120, add_score: 15_000 });
    table().m_pTastLayer.ShowMsg('让子弹飞一会儿吧');
  },
  async gift() {
    const sitting = await underFire();
    broadcast('欢迎来到深海，祝您满载而归！');
    await sitting.wait(3);
    // An empty chair 1 gives the user id 0 instead of failing.
    table().send_gift(table().get_user_data(1)?.dwUserID ?? 0, MLDJ_ROSE_1_TIME);
    await sitting.wait(0.5);
  },
  /** The player's own catch between two of others, at the dearest cannon, under a lock without a fish. */
  catches: async () => {
    const sitting = await underFire();
    await sitting.hear(M.SUB_S_BULLET_INFO, new M.CMD_S_BulletInfo({ bulletLevel: 6 }));
    await sitting.hear(M.SUB_S_GAME_CONFIG, configOf(100_000));
    for (const chair_id of [0, 1, 2]) {
      // The indices 71, 77 and 83 lie between 65 and 90, so they name columns of an edge, six
      // apart, and the three fish do not cover each other.
      const path = { nPointIndex: Array(2).fill(71 + 6 * chair_id), nRunTime: 7 };
      await sitting.announce(9000 + chair_id, FishType.FT_WUGUI, path);
    }
    await sitting.press('Aim');
    pass(1);
    for (const chair_id of [0, 1, 2]) await sitting.catches(9000 + chair_id, { chair_id, add_score: 9000 });
    pass(0.6);
  },
  /** A new size closes the drawer, so it is opened again for each picture. */
  drawer: async () => {
    await underFire();
    const { drawer } = table();
    const open = () => drawer.slide(true, 0);
    open();
    onApp('resize', open, drawer);
  },
  settings: async () => {
    await underFire();
    table().OnClickEvent('设置');
  },
  handbook: async () => {
    await new FishSitting().enter();
    table().fishHelp.showNode();
  },
} satisfies Looks;
