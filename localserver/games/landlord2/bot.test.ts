/*
 * Plays seeded deals bot against bot, from the first call to the last card, and tallies what
 * occurs; a second test sets up one small hand card by card. Hand judges what the bots choose, and
 * a refused play or pass fails the test. The bids have to be settled before `open`, since they
 * name the landlord, who leads.
 */
import { expect, test } from 'vitest';
import { cards, faces } from '../../../test/fixtures/cards.ts';
import { seeded } from '../../chance.ts';
import { dealHeaps } from '../../room/deal.ts';
import { choosePlay } from '../landlord/bot.ts';
import { chooseBid } from './bot.ts';
import { DECK, Hand, rules } from './hand.ts';

const DEALS = 1200;

test('over a thousand hands every play, bonus and number of robs and a new deal occur, and no side is favoured', () => {
  const random = seeded(110);
  const [plays, bonuses] = [new Set<unknown>(), new Set<number>()];
  const robs = [0, 0, 0, 0, 0];
  let [hands, landlordWins] = [0, 0];
  for (let deal = 0; deal < DEALS; deal++) {
    const hand = new Hand(dealHeaps(DECK, [17, 17, 3, 9], random), deal % 2, 0);
    // The turn becomes undefined when a landlord is settled, but also when both decline to call,
    // and that hand is skipped.
    while (hand.turn !== undefined)
      hand.bid(hand.turn, hand.step === 'call' ? 'call' : 'rob', chooseBid(hand, hand.turn));
    if (hand.unclaimed) continue;
    hand.open();
    for (let chair = hand.landlord; chair !== undefined; chair = hand.turn) {
      const cards = choosePlay(hand, chair);
      if (cards.length) plays.add(rules.playOf(cards)?.type);
      expect(cards.length ? hand.play(chair, cards) : hand.pass(chair)).toBe(true);
    }
    bonuses.add(rules.getTopCardType([...hand.bottom]));
    robs[hand.robs] += 1;
    hands += 1;
    landlordWins += +hand.landlordWon;
  }
  expect({ plays: plays.size, bonuses: bonuses.size, lacksRobs: robs.includes(0) }).toEqual({
    plays: 13,
    bonuses: 8,
    lacksRobs: false,
  });
  expect([hands >= 1000, hands < DEALS]).toEqual([true, true]);
  expect(Math.abs(landlordWins / hands - 0.5)).toBeLessThan(1 / 6);
});

test.each([
  ['W', 'J'],
  ['8', '2'],
])('with %s among the unused cards, which nobody has seen, a bot beats a 5 with %s', (unused, answer) => {
  // Chair 1 calls and leads. If nothing unseen beats the 2, chair 0 plays it and then goes out
  // with the J; an unused W might be in the other hand, so the J goes first.
  const hand = new Hand(['2 J', '5 6 K', '', unused].map(cards), 1, 0);
  hand.bid(1, 'call', true);
  hand.bid(0, 'rob', false);
  hand.open();
  expect(hand.play(1, cards('5'))).toBe(true);
  expect(faces(choosePlay(hand, 0))).toBe(answer);
});
