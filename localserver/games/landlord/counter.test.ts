/*
 * Plays landlord hands in rooms from the fixtures and checks which guests are told the card counts
 * and plays, and when a win is announced elsewhere. Guests send moves as messages, and the
 * assertions read the packets they got back instead of the table's state. Where the moves
 * themselves don't matter, `playTo` leaves them to the server and moves the world's clock on. The
 * last test fixes the deal and plays each group by hand.
 */
import { expect, test } from 'vitest';
import { CMD_GF_DeductItem, CMD_GF_Message } from '../../../src/base/messages/frame/GlobalFrame.ts';
import { SMT_BROADCAST_INFO } from '../../../src/base/messages/game/CMD_Game.ts';
import { DECK } from '../../../src/landlord/logic/cards.ts';
import * as M from '../../../src/landlord3/logic/GameMessage106.ts';
import { cards, faces } from '../../../test/fixtures/cards.ts';
import { type Guest, openRooms, read } from '../../../test/fixtures/roomGuests.ts';
import type { World } from '../../world.ts';

const HOLDER = { gold: 50_000_000, items: { 1001: { count: 1, until: 0 } } };
const YEARLY = { memberOrder: 1, memberUntil: 2 ** 32 };
const RICH_ROOM = 4;

const counts = (guest: Guest) => guest.all(100, M.SUB_S_JIPAIQI_DATA, M.struct_jipaiqi_data);
const plays = (guest: Guest) => guest.all(100, M.SUB_S_RECD_CARDS, M.struct_spec_recdcards);
const has = (guest: Guest, sub: number) => guest.packets.some((packet) => packet.main === 100 && packet.sub === sub);

/** Lets the server play for all until the first of them has heard a message. */
function playTo(world: World, players: Guest[], sub: number) {
  // The table takes up trusteeship only while it has a hand, so everybody must be ready before
  // this is called.
  for (const player of players) player.game(M.SUB_C_TUOGUAN, new M.CMD_C_TuoGuan({ bTuoGuan: 1 }));
  for (let seconds = 0; !has(players[0], sub); seconds++) {
    // Stops a hand that never gets there after 1000 seconds of the world's clock, where the loop
    // would otherwise run on.
    if (seconds > 1000) throw new Error(`No message ${sub}`);
    world.clock.advance(1);
  }
}

test("in a hundred hands every count is the opponents' real cards, and only those who may get any", () => {
  const { enter, world } = openRooms();
  // Three cases at one table: counter and yearly membership, counter alone, neither. The yearly
  // member has chair 0, on which the sums below rely.
  const players = [{ ...HOLDER, ...YEARLY }, HOLDER, { gold: HOLDER.gold }].map((who) =>
    enter(RICH_ROOM, who).sit().look(),
  );
  const [yearly, holder, without] = players;
  const watcher = enter(RICH_ROOM, { ...HOLDER, ...YEARLY })
    .watch(yearly)
    .look();
  for (let hand = 0; hand < 100; hand++) {
    for (const player of players) player.ready();
    playTo(world, players, M.SUB_S_GAME_END);

    // Backwards from what was left at the end, so that the truth owes nothing to the counter's own sums.
    const { bCardCount, bCardData } = yearly.last(100, M.SUB_S_GAME_END, M.CMD_S_GameEnd);
    // The cards left over lie chair after chair. With counts 0, 5 and 3, this takes the eight
    // cards of chairs 1 and 2.
    const others = bCardData.slice(bCardCount[0], bCardCount[0] + bCardCount[1] + bCardCount[2]);
    const laid: string[][] = [[], [], []];
    // Each count is sent after the play it takes in. Going backwards it is therefore compared
    // first, and only then do that play's cards return to `others`.
    for (const packet of yearly.packets.filter(({ main }) => main === 100).toReversed()) {
      // No count is due before play begins, so one that showed cards during the bidding would be
      // compared with zeros and fail.
      if (packet.sub === M.SUB_S_GAME_START) others.length = 0;
      if (packet.sub === M.SUB_S_OUT_CARD) {
        const play = read(M.CMD_S_OutCard, packet);
        laid[play.wOutCardUser].unshift(faces(play.bCardData.slice(0, play.bCardCount)));
        if (play.wOutCardUser !== 0) others.push(...play.bCardData.slice(0, play.bCardCount));
      }
      if (packet.sub !== M.SUB_S_JIPAIQI_DATA) continue;
      // Splitting at a face gives one piece more than it occurs: "A22" split at "2" has three
      // pieces, so two 2s.
      const truth = [...'Ww2AKQJT9876543'].map((face) => faces(others).split(face).length - 1);
      expect(read(M.struct_jipaiqi_data, packet)._byte_less_cards).toEqual(truth);
    }
    // One count at the opening and one after each play.
    expect(counts(yearly)).toHaveLength(1 + laid.flat().length);
    for (const { _chair_id, _card_num, _recd_cards } of plays(yearly).slice(-2))
      expect(_recd_cards.slice(0, _card_num).map((play) => faces(play.filter(Boolean)))).toEqual(laid[_chair_id]);
    // Each count brings two lists of plays, one for each opponent.
    expect(plays(yearly)).toHaveLength(2 * counts(yearly).length);
    // Told once in a hand that there is no counter, however many plays follow.
    expect(counts(without)).toEqual([new M.struct_jipaiqi_data({ _chair_id: 99 })]);
    // The counter alone brings no lists of plays, and a watcher gets nothing in spite of owning
    // everything needed.
    expect([plays(holder), plays(without), plays(watcher), counts(watcher)].flat()).toEqual([]);
    for (const guest of [...players, watcher]) guest.news();
  }
});

test('a counter that is bought counts at once in play but not in the bidding, and comes with a restore', () => {
  const { enter, world } = openRooms();
  const players = [0, 1, 2].map(() => enter().sit().look());
  const buy = (guest: Guest) => guest.frame(313, new CMD_GF_DeductItem({ itemId: 1001, cnt: 1 }));
  for (const player of players) player.ready();
  expect(counts(buy(players[0]).look())).toEqual([]);
  playTo(world, players, M.SUB_S_GAME_START);
  // Drops the notice from the opening that this player had no counter, which would otherwise be
  // among the counts below.
  players[1].news();
  // One count comes from the purchase and one from the restore.
  expect(counts(buy(players[1]).look()).map(({ _chair_id }) => _chair_id)).toEqual([1, 1]);
});

test('a rule that forbids the counter silences it', () => {
  const { enter, world } = openRooms();
  const owner = enter(5, { ...HOLDER, ...YEARLY }).open('{"jpq":1}');
  const players = [owner, ...[1, 2].map(() => enter(5).join(owner.tableInfo.pass))];
  for (const player of players) player.look().ready();
  playTo(world, players, M.SUB_S_GAME_END);
  // Even the notice of having no counter stays away.
  expect(players.flatMap((player) => [...counts(player), ...plays(player)])).toEqual([]);
});

test.each([
  ['3333 4444 5555 6666 7777', 1],
  ['3456789TJQKA 33 44 55 66', 0],
])('a win with %s is announced at another table %i times', (heap, announced) => {
  const { enter, world } = openRooms({ company: true });
  const own = cards(heap);
  const rest = DECK.filter((card) => !own.includes(card));
  // Three hands of 17, then the three bottom cards. The 20 cards of `own` are split 17 and 3, so
  // the player who takes the bottom holds the whole heap.
  const heaps = [own.slice(0, 17), rest.slice(0, 17), rest.slice(17), own.slice(17)];
  world.fixedDeals.push({ kind: M.KIND_ID, first: 0, heaps });
  const players = [0, 1, 2].map(() => enter().sit().look());
  const stranger = enter().sit().look();
  for (const player of players) player.ready();
  const [landlord, ...farmers] = players;
  landlord.game(M.SUB_C_KANPAI_MENZHUA, new M.CMD_C_KanPai_MenZhua({ bAction: M.ACTION_GRAB_BLIND }));
  // Farmers who hold the rocket or four 2s cannot decline.
  for (const farmer of farmers) for (const bDao of [0, 1]) farmer.game(M.SUB_C_DAO, new M.CMD_C_Dao({ bDao }));
  landlord.game(M.SUB_C_LA, new M.CMD_C_La({ bLa: 0 }));
  // The hand opens 0.9 seconds after the last bid, and no card can be played before.
  world.clock.advance(1);
  // Groups are taken off the front of `own`, so the heap must be written in the order of play.
  for (const { length } of heap.split(' ')) {
    landlord.game(M.SUB_C_OUT_CART, new M.CMD_C_OutCard({ bCardData: own.splice(0, length), bCardCount: length }));
    for (const farmer of farmers) farmer.game(M.SUB_C_PASS_CARD);
  }
  // The result waits 1.6 seconds after the last play.
  world.clock.advance(2);
  expect(has(landlord, M.SUB_S_GAME_END)).toBe(true);
  const notices = stranger.all(101, 300, CMD_GF_Message);
  expect(notices.filter(({ wMessageType }) => wMessageType === SMT_BROADCAST_INFO)).toHaveLength(announced);
});
