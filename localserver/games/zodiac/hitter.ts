/** A seated player's taps: what they cost and win, and who hears of it in what order. */
import { SMT_BROADCAST_INFO } from '../../../src/base/messages/game/CMD_Game.ts';
import * as M from '../../../src/zodiac/logic/GameMessage315.ts';
import { MALLET_FACTORS } from '../../../src/zodiac/logic/odds.ts';
import type { GameTable, Viewer } from '../../room/game.ts';
import { strike } from './luck.ts';
import type { Meadow } from './meadow.ts';
import { tileRecord, tilesOf } from './tiles.ts';

/**
 * In multiples of the price: from here on everybody present hears of the prize.
 */
const GREAT_PRIZE = 80;

export class Hitter {
  /**
   * Starts at the moment of sitting down, so a person who never taps is timed from then.
   */
  lastTapAt: number;

  constructor(
    readonly player: Viewer,
    readonly table: GameTable,
    readonly meadow: Meadow,
  ) {
    this.lastTapAt = table.now();
  }

  affords(mallet: number) {
    return this.player.account.gold >= this.priceOf(mallet);
  }

  /** One that does not count costs nothing, and gets no echo. */
  tap(animal: number, hole: number, mallet: number) {
    const { player, table } = this;
    // All checks come before chance is asked and before `lastTapAt` moves, so taps that do not
    // count do not put off the idling limit either.
    if (!M.isMallet(mallet) || !this.meadow.isAlive(animal, hole) || !this.affords(mallet)) return;
    const price = this.priceOf(mallet);
    const rows = tilesOf(player.account, table.info.id);
    const { kill, tiles, prize } = strike(animal, rows[mallet - 1], table.random);
    const blow = { int_chair_id: player.chair, int_mark_id: animal, int_index: hole };
    this.lastTapAt = table.now();

    table.tell(M.SUB_C_GAME_HIT_MARK, new M.struct_game_hit_mark({ ...blow, int_MalletType: mallet }));
    if (kill) {
      // The hole is closed before anybody else's tap is handled, so one animal pays only once.
      this.meadow.kill(hole);
      const won = { int_gold: price * kill, int_mallet_type: mallet };
      table.tell(M.SUB_S_GAME_HIT_ANI, new M.struct_game_hit_ani({ ...blow, ...won }));
    }
    if (tiles) {
      // Stored and told with the fourth tile still in it, so the player sees the full set before
      // it is cleared.
      rows[mallet - 1] = tiles;
      player.tell(M.SUB_S_GAME_MAH_DATA, tileRecord(rows, hole));
    }
    const nAwardMul = prize?.multiple ?? 0;
    // A full set without a prize is cleared too, and told as an award of 0.
    if (tiles?.length === M.SET_SIZE) {
      rows[mallet - 1] = [];
      player.tell(M.SUB_S_GAME_AWARD_DATA, new M.struct_game_award_data({ nAwardMul, nAwardGold: price * nAwardMul }));
    }
    // One net change, so that a last coin that wins opens no shortage box.
    const gold = price * (kill + nAwardMul - 1);
    // At a price of 100, a kill worth 5 with a prize of 40 books 100 × (5 + 40 - 1) = 4400, and a
    // miss books -100.
    player.book({ gold });
    table.tell(M.SUB_S_SUB_SCORE, new M.CMD_S_Sub_Score({ chair_id: player.chair, sub_score: gold }));
    player.showScore();

    if (!prize || nAwardMul < GREAT_PRIZE) return;
    const news = `恭喜${player.account.nickname}集齐${prize.name}，赢得${nAwardMul}倍大奖${price * nAwardMul}金币！`;
    for (const viewer of table.present) viewer.notify(news, SMT_BROADCAST_INFO);
  }

  private priceOf(mallet: number) {
    // Mallets count from 1 and their factors from 0.
    return this.table.base * MALLET_FACTORS[mallet - 1];
  }
}
