/*
 * Plays the zodiac table as its guests do: they enter a room, sit or watch, send taps, and are
 * judged by the messages they get and the gold they hold. A clock moved by hand stands in for
 * waiting, so deaths, new animals and idling come at known moments. The board is asked for again
 * before a tap, because it changes with every kill. The last two tests leave the table out and
 * check the prizes and the odds directly, the latter with seeded chance so that the outcome
 * repeats.
 */
import { expect, test } from 'vitest';
import { MDM_GF_GAME } from '../../../src/base/messages/frame/GlobalFrame.ts';
import * as M from '../../../src/zodiac/logic/GameMessage315.ts';
import { prizeOf } from '../../../src/zodiac/logic/odds.ts';
import { forget, type Guest, openRooms } from '../../../test/fixtures/roomGuests.ts';
import { seeded } from '../../chance.ts';
import type { Account } from '../../people/accounts.ts';
import { drawAnimal, strike } from './luck.ts';
import { tilesOf } from './tiles.ts';

function meadow() {
  const { world, enter } = openRooms();
  const arrive = (who: Partial<Account> = { gold: 1_000_000 }) => enter(1, who, { kind: M.KIND_ID });
  return { world, arrive, sit: (who?: Partial<Account>) => arrive(who).sit().look() };
}

/** Asks for it anew. */
const boardOf = (guest: Guest) =>
  guest.look().last(MDM_GF_GAME, M.SUB_S_GAME_TOTAL_DATA, M.struct_game_total_data).int_total_data;

/**
 * Claims chair 2 whoever sends it, so that a test can see the claim ignored. Returns what
 * `guest.game` gives, which lets taps be nested.
 */
const hit = (guest: Guest, int_mark_id: number, int_index: number, int_MalletType = 1) =>
  guest.game(
    M.SUB_C_GAME_HIT_MARK,
    new M.struct_game_hit_mark({ int_chair_id: 2, int_mark_id, int_index, int_MalletType }),
  );

const gameNews = (guest: Guest) => guest.news().replaceAll(`${MDM_GF_GAME}/`, '');

test('a tap that does not count costs nothing and gets no echo; the chair is the server’s word', () => {
  const { sit, arrive } = meadow();
  const player = sit({ gold: 1000 });
  const watcher = arrive().watch(player).look();
  const [animal] = boardOf(player);
  // Set behind the table's back, just too little for the dearest mallet in the list below.
  player.account.gold = 999;
  forget(player);
  // In turn: the wrong animal, a hole below and one beyond the board, a mallet below and one
  // beyond the range, and a mallet that 999 does not pay for.
  for (const [named, hole, mallet] of [
    [(animal + 1) % 12, 0, 1],
    [animal, -1, 1],
    [animal, 10, 1],
    [animal, 0, 0],
    [animal, 0, 6],
    [animal, 0, 5],
  ])
    hit(player, named, hole, mallet);
  hit(watcher, animal, 0);
  player.game(M.SUB_C_CHANGE_CHUIZI, new M.struct_change_chuizi({ int_chuizi_style: 2 }));
  expect({ news: player.news(), gold: player.account.gold }).toEqual({ news: '', gold: 999 });

  // The same tap with nothing wrong does count, and is echoed with the sender's real chair.
  hit(player, animal, 0);
  expect(watcher.last(MDM_GF_GAME, M.SUB_C_GAME_HIT_MARK, M.struct_game_hit_mark).int_chair_id).toBe(0);
});

test('a fourth tile is paid in one net change, told in order, and the dead animal takes no more taps', () => {
  const { world, sit } = meadow();
  const player = sit({ id: world.accounts.ready('player1').id });
  const other = sit();
  // Three tiles are held for the first mallet, so the next one completes a set.
  const [held] = tilesOf(player.account, 1);
  expect(player.last(MDM_GF_GAME, M.SUB_S_GAME_MAH_DATA, M.struct_game_mah_data).nCount).toEqual([3, 2, 0, 0, 0]);

  let [gold, animal] = [0, 0];
  // A tap that wins a tile puts another array in the row, so comparing the arrays themselves finds
  // it. Gold and animal are noted before each tap, and after the loop they belong to the one that
  // won.
  while (tilesOf(player.account, 1)[0] === held) {
    world.clock.advance(0.3);
    [gold, [animal]] = [player.account.gold, boardOf(player)];
    forget(player, other);
    hit(player, animal, 0);
  }
  const { int_gold } = other.last(MDM_GF_GAME, M.SUB_S_GAME_HIT_ANI, M.struct_game_hit_ani);
  const { nAwardGold } = player.last(MDM_GF_GAME, M.SUB_S_GAME_AWARD_DATA, M.struct_game_award_data);
  const { sub_score } = other.last(MDM_GF_GAME, M.SUB_S_SUB_SCORE, M.CMD_S_Sub_Score);
  // At 100 a tap these are the prizes of 40 and 400 times.
  expect([4000, 40_000]).toContain(nAwardGold);
  // The 100 is the price of the tap, taken off in the same sum that the table is told and the
  // account gets.
  expect([sub_score, player.account.gold - gold]).toEqual(new Array(2).fill(int_gold + nAwardGold - 100));
  // The player hears of the tap, the kill, the tiles, the prize and the net sum, in that order;
  // the other player hears nothing of tiles or prize.
  expect(gameNews(player)).toMatch(/^106 4 5 6 7 \d+\/\d+/);
  expect(gameNews(other)).toMatch(/^106 4 7 \d+\/\d+/);

  // The board names the next animal as soon as the old one dies, but neither can be hit until it
  // stands.
  const [coming] = boardOf(player);
  forget(player);
  hit(hit(player, animal, 0), coming, 0);
  expect(player.news()).toBe('');
  world.clock.advance(1.5);
  const refreshes = player.all(MDM_GF_GAME, M.SUB_S_GAME_REFLSH_ONE_DATA, M.struct_game_reflsh_one_data);
  expect(refreshes.filter(({ int_index }) => !int_index)).toMatchObject([{ int_reflash_data: coming, type: 1 }]);
});

test('four idle minutes bring a warning, and five close the table; a tap starts the count anew', () => {
  const { world, sit } = meadow();
  const player = sit();
  world.clock.advance(241);
  expect(player.notice).toEqual({ closes: false, text: expect.stringContaining('4分钟') });
  hit(player, boardOf(player)[0], 0);
  // 298 seconds after the tap is short of five minutes, though 539 have passed since sitting down.
  // Three more make 301.
  world.clock.advance(298);
  expect(player.notice.closes).toBe(false);
  world.clock.advance(3);
  expect(player.notice.closes).toBe(true);
});

test.each([
  [[1, 1, 1, 1], 400],
  [[5, 3, 6, 4], 80],
  [[1, 6, 6, 1], 50],
  [[2, 5, 2, 2], 40],
  [[1, 2, 4, 4], 5],
  [[1, 2, 3, 5], undefined],
])('the tiles %j pay %s', (values, multiple) => {
  // Order does not matter to a prize: 5, 3, 6, 4 counts as a run.
  expect(prizeOf(values.map((value) => 0x20 + value))?.multiple).toBe(multiple);
});

test('a million taps return about 97 in 100', () => {
  const [random, taps] = [seeded(315), 1_000_000];
  let [held, won]: [number[], number] = [[], 0];
  for (let i = 0; i < taps; i++) {
    // Without a new tile the held ones stay as they are.
    const { kill, tiles = held, prize } = strike(drawAnimal(random), held, random);
    // A full set is given up whether it won or not, as at the table.
    held = tiles.length < M.SET_SIZE ? tiles : [];
    // Counted in prices of one tap, so the sum divided by the taps is the share that comes back.
    won += kill + (prize?.multiple ?? 0);
  }
  expect(won / taps).toBeGreaterThan(0.95);
  expect(won / taps).toBeLessThan(0.995);
});
