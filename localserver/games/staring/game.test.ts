/*
 * Plays the card game at two levels: through rooms with guests who send and receive packets, and
 * on a bare Hand for the rules and the bots. In the room tests a fixed deal is queued, two guests
 * sit down and get ready, and a clock moved by hand brings the waits to their end. The numbers of
 * the packets that arrive are compared in order, because a client depends on that order. The later
 * tests use chance from seeds or bots, and check what must hold in any hand: who sees which cards,
 * that none is lost, and that the pay adds up to nothing.
 */
import { expect, test } from 'vitest';
import * as GF from '../../../src/base/messages/frame/GlobalFrame.ts';
import { type Cards, m_bCardListData } from '../../../src/staring/logic/cards.ts';
import * as M from '../../../src/staring/logic/GameMessage107.ts';
import { forget, type Guest, openRooms } from '../../../test/fixtures/roomGuests.ts';
import { cards, faces, fixedDeal } from '../../../test/fixtures/staringCards.ts';
import { seeded, shuffled } from '../../chance.ts';
import { choosePlay } from './bot.ts';
import { Hand } from './hand.ts';

const GAME = GF.MDM_GF_GAME;
const HANDS = Number(process.env.HANDS ?? 5);
/**
 * Only packets of the game itself count, and each call gives those that came since the one before,
 * so a call also clears the way for the next check.
 */
const news = (guest: Guest) => [...guest.news().matchAll(/\b100\/(\d+)/g)].map(([, sub]) => sub).join(' ');
const handOf = (guest: Guest) => {
  const { handCards, count } = guest.last(GAME, M.CMD_HAND_CARDS, M.CMD_S_HandCards);
  return handCards.slice(0, count);
};
/**
 * The chair in the packet is wrong on purpose of the check: others must be told the sender's real
 * chair, as the first test sees with chair 0.
 */
const send = (guest: Guest, out_cards: Cards) =>
  guest.game(M.CMD_C_OUT_CARDS, new M.CMD_C_PlayOutCard({ chair: 5, out_cards, out_count: out_cards.length }));
const pass = (guest: Guest) => guest.game(M.CMD_C_NOT_PLAY, new M.CMD_C_NotPlay());

/** Two people, of whom the first is the banker. */
function seat(deal: string, room = 1) {
  const rooms = openRooms();
  const enter = () => rooms.enter(room, { gold: 500_000 }, { kind: M.KIND_ID });
  const fixed = fixedDeal(deal);
  // The deal has to wait in the queue before the guests get ready, as the hand is dealt from
  // there.
  rooms.world.fixedDeals.push(fixed);
  const [a, b] = [enter().sit().look(), enter().sit().look()];
  const dealt = fixed.heaps.flat();
  /** Each face takes the first such card of the deal that is not played yet, beginning with the player's own. */
  const play = (guest: Guest, text: string) => {
    // Heap 6 is the stock, so cards drawn during the hand can be played too. Every face in the
    // text must be found in one of the two.
    const own = [...fixed.heaps[guest === a ? 0 : 1], ...fixed.heaps[6]];
    const take = (face: string) => {
      // A card leaves dealt once it is taken, so "777" finds three different cards and not one
      // card three times.
      const card = own.find((each) => faces([each]) === face && dealt.includes(each)) ?? 0;
      dealt.splice(dealt.indexOf(card), 1);
      return card;
    };
    send(guest, [...text].map(take));
  };
  const wait = (seconds: number) => rooms.world.clock.advance(seconds);
  return { enter, a, b, play, wait };
}

function begin(deal: string, room = 1) {
  const table = seat(deal, room);
  table.a.ready();
  table.b.ready();
  // Nobody reports the end of an animation here, so the clock alone has to carry the hand to the
  // first move.
  table.wait(6);
  forget(table.a, table.b);
  return table;
}

test('a hand from the deal to the pay, in the order that the table needs', () => {
  // The first 9 of the stock becomes the banker's sixth card, and the second is the one drawn
  // after the first trick.
  const { a, b, play, wait } = seat('3 777 9 | 4 8 T Q A > 9 9');
  expect(news(a)).toBe('29');
  a.ready();
  b.ready();
  a.game(M.CMD_C_BANK_ANI_END);
  expect(news(a)).toBe('10 9 11 12');
  b.game(M.CMD_C_BANK_ANI_END);
  expect([a, b].map((guest) => faces(handOf(guest)))).toEqual(['377799', '48TQA']);
  a.game(M.CMD_C_TAKEFIRST_END_WAIT);
  expect(news(a)).toBe('9 13 14 15');
  wait(3);
  expect(news(a)).toBe('9 18 20 25 23 16');

  play(a, '3');
  expect(b.last(GAME, 103, M.CMD_C_PlayOutCard)).toMatchObject({ chair: 0, cardType: 1, maxCard: 3 });
  expect(b.last(GAME, 16, M.CMD_S_Power)).toMatchObject({ chair: 1, powerid: 5, powerTime: 15 });
  pass(b);
  wait(1);
  // Both are told of the same draw, but only the one who drew sees its face.
  expect([a, b].map((guest) => faces([guest.last(GAME, 22, M.CMD_S_Single_Card).card]))).toEqual(['9', '?']);
  expect(news(a)).toBe('103 13 16 104 17 22 23 25 16');
  play(a, '777');
  expect(news(a)).toBe('103 13 20 16');
  pass(b);
  wait(1);
  const drawn = a.last(GAME, 22, M.CMD_S_Single_Card).card;
  play(a, '999');
  pass(b);
  wait(1);
  const rest = [drawn, a.last(GAME, 22, M.CMD_S_Single_Card).card];
  a.game(M.CMD_TRUST, new M.CMD_S_Trust({ btrust: 1 }));
  expect(new Set(rest).size).toBe(2);
  wait(600);
  const { endScore, endBeiShu, less_count } = a.last(GAME, 21, M.CMD_GameEnd);
  // The one with cards left has lost, and pays 100 for each of them times the multiple. Two threes
  // of a kind were played before, so that multiple is at least 4.
  const loser = less_count[0] ? 0 : 1;
  expect(endBeiShu[loser]).toBeGreaterThanOrEqual(4);
  expect([endScore[loser], endScore[1 - loser]]).toEqual(
    [-1, 1].map((sign) => sign * 100 * less_count[loser] * endBeiShu[loser]),
  );
  expect(a.account.gold).toBe(500_000 + endScore[0]);
});

test.each([
  ['9999wW', 16],
  ['34567w', 1],
])('%s at one go is a spring at %i, and its winner is the next banker', (text, multiple) => {
  // The sixth card lies on top of the stock and goes to the banker, who can then play all six at
  // once. The other hand is left to chance.
  const { a, b, play, wait } = begin(`${text.slice(0, 5)} | > ${text[5]}`);
  play(a, text);
  wait(1.2);
  expect(b.last(GAME, 28, M.CMD_S_Spring).bSpringChair).toEqual([0, 1, 0, 0, 0, 0]);
  // By the formula of the first test, five cards left at 100 each make 500, so 1000 shows that the
  // spring itself doubles.
  expect(b.last(GAME, 21, M.CMD_GameEnd).endScore.slice(0, 2)).toEqual([1000 * multiple, -1000 * multiple]);
  a.ready();
  b.ready();
  expect(b.last(GAME, 11, M.CMD_S_BankMsg).bankChair).toBe(0);
});

test('a wrong move changes nothing, and brings the hand and the turn back', () => {
  const { a, b, play } = begin('3 5 7 9 J | 4 6 8 T Q > K');
  // A card of the other hand, two cards that form no play, no card at all, one card named twice
  // and a pass by the leader: five refusals, each with the hand and the turn.
  for (const wrong of ['4', '35', '']) send(a, cards(wrong));
  send(a, [3, 3]);
  pass(a);
  expect(news(a)).toBe(Array(5).fill('13 16').join(' '));
  // Out of turn only the hand comes back, since the turn is not this guest's to get again.
  send(b, cards('4'));
  expect(news(b)).toBe('13');
  play(a, '3');
  forget(a, b);
  send(b, cards('6'));
  expect([news(a), news(b)]).toEqual(['', '13 16']);
});

test('with an empty stock a joker may not be kept, but behind a 2; two lone jokers are a draw', () => {
  const hand = new Hand([cards('2w'), cards('55W2')], [], 1, false);
  hand.open();
  expect(hand.play(1, cards('55'))).toBeTruthy();
  // An undefined result also proves that the pass was accepted, as a refused one would give false.
  expect(hand.pass(0) && hand.endTrick()).toBeUndefined();
  expect(hand.pass(1)).toBe(false);
  expect(hand.play(1, cards('2')) && hand.pass(0)).toBe(true);
  hand.endTrick();
  // The properties are evaluated from top to bottom, so turn and leader are read after the pass.
  // The lone joker may pass although it leads, and the lead moves on.
  expect({ passes: hand.pass(1), turn: hand.turn, leader: hand.leader }).toEqual({ passes: true, turn: 0, leader: 0 });
  expect(hand.play(0, cards('2')) && hand.pass(1)).toBe(true);
  hand.endTrick();
  // The second lone joker passes as well, so nobody has a turn and nobody pays.
  expect({ passes: hand.pass(0), turn: hand.turn, stakes: hand.stakes() }).toEqual({
    passes: true,
    turn: undefined,
    stakes: [0, 0],
  });
});

test('a watcher gets the hand as backs until they are allowed, and only one who waits for a chair may speak', () => {
  const { enter, a, b, play } = begin('3 5 7 9 J | 4 > K');
  play(a, '3');
  const watcher = enter().watch(a).look();
  expect(faces(handOf(watcher))).toBe('?????');
  expect(news(watcher)).toBe('29 10 9 11 27 19 13 14 23 25 20 18 26 24 16');
  a.frame(GF.SUB_GF_ALLOWLOOK, new GF.CMD_GF_AllowLook({ userid: watcher.id, look: 1 }));
  expect(faces(handOf(watcher))).toBe('579JK');
  const waiting = enter().join(`107.1.${a.id}.0.0.4`).look();
  // All three claim chair 2. The watcher is not heard, and the others are heard under their real
  // chairs, 4 and 0.
  for (const guest of [watcher, waiting, a])
    guest.game(110, new M.struct_play_emotion({ _int_chair_id: 2, _int_index: 1 }));
  expect(b.all(GAME, 110, M.struct_play_emotion).map((said) => said._int_chair_id)).toEqual([4, 0]);
});

test.each([1, 2, 3])('in room %i no card is shown to the wrong eyes, also after an arrival in mid-hand', (room) => {
  const { world, enter } = openRooms({ bots: true });
  const arrive = () => enter(room, { gold: 90_000_000 }, { kind: M.KIND_ID });
  const player = arrive().sit().look();
  const watcher = arrive().watch(player).look();
  const ends = () => player.all(GAME, M.CMD_GAME_END, M.CMD_GameEnd).length;
  const told = (guest: Guest) => [
    ...guest.all(GAME, 13, M.CMD_S_HandCards).map(({ chair, handCards }) => ({ chair, cards: handCards })),
    ...guest.all(GAME, 22, M.CMD_S_Single_Card).map(({ chair, card }) => ({ chair, cards: [card] })),
  ];
  // Zeros are backs, so a chair counts as open as soon as one of its cards shows a face.
  const openChairs = (guest: Guest) =>
    new Set(told(guest).flatMap(({ chair, cards }) => (cards.some(Boolean) ? chair : [])));

  for (let hand = 0; hand < HANDS; hand++) {
    forget(player, watcher);
    player.ready();
    for (let waits = 0; !ends(); waits++) {
      if (waits > 400) throw new Error('The hand does not end');
      player.game(M.CMD_TRUST, new M.CMD_S_Trust({ btrust: 1 }));
      // Each look asks for the whole table again, which tests an arrival at many moments of the
      // hand.
      for (const guest of [player, watcher]) guest.look();
      world.clock.advance(3);
    }
    // The 0 stands for the empty places in the lists of lying cards, which would otherwise count
    // as never played.
    const played = [0, ...player.all(GAME, 103, M.CMD_C_PlayOutCard).flatMap(({ out_cards }) => out_cards)];
    const lying = watcher.all(GAME, M.CMD_OUT_CARDS, M.CMD_S_OutCards).flatMap(({ out_cards }) => out_cards.flat());
    // Without this the checks below could pass on empty lists.
    expect([told(watcher).length > 0, lying.some(Boolean)]).toEqual([true, true]);
    expect([[...openChairs(player)], [...openChairs(watcher)]]).toEqual([[0], []]);
    expect(lying.filter((card) => !played.includes(card))).toEqual([]);
  }
});

test('bots end every hand, and no card is lost or doubled', () => {
  const random = seeded(7);
  for (let round = 0; round < 600; round++) {
    // Rounds go through two to six chairs, with six cards for chair 0 and five for the others.
    // Every third round has a stock of 3 at most, so that it soon runs out.
    const deck = shuffled(m_bCardListData, random);
    const dealt = Array.from({ length: 2 + (round % 5) }, (_, chair) => deck.splice(0, chair ? 5 : 6));
    const hand = new Hand(dealt, deck.splice(0, round % 3 ? 54 : 3), 0, round % 2 === 0);
    hand.open();
    for (let moves = 0; hand.turn !== undefined; moves++) {
      const { turn } = hand;
      const play = hand.play(turn, choosePlay(hand, turn));
      if (moves > 1000 || !(play || hand.pass(turn))) throw new Error(`Stuck with ${hand.cards.map(faces)}`);
      // What was not dealt and what is played gather in deck, so that deck, stock and hands
      // together must make the full set at the end.
      deck.push(...(play?.out_cards ?? []));
      // No turn, a play still to beat and no winner mean that the trick is over but the hand is
      // not. Ending the trick sets up the next turn.
      if (hand.turn === undefined && hand.toBeat && hand.winner === undefined) hand.endTrick();
    }
    expect([...deck, ...hand.stock, ...hand.cards.flat()].sort()).toEqual(m_bCardListData.toSorted());
    expect(hand.stakes().reduce((sum, stake) => sum + stake)).toBe(0);
  }
});

// Each card takes 20 off the cost, so 99 at 9 - 40 = -31 goes before a lone 3 at 3 - 20 = -17, and
// a run of three before both. In the last hand a K costs 13 - 20 = -7, a 2 costs 50 - 20 = 30, and
// the 4s and the joker are dearer still.
test.each([
  ['3 5 6 7 9 9', '765'],
  ['3 9 9 K W', '99'],
  ['444 K 2 W', 'K'],
])('with %s a bot leads %s', (text, lead) => {
  const hand = new Hand([cards(text), cards('33333')], [1], 0, true);
  hand.open();
  expect(faces(choosePlay(hand, 0))).toBe(lead);
});
