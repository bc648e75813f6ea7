/*
 * Puts three-player hands into set positions and checks the answer that `choosePlay` gives to one
 * lead. Chair 2 bids for the landlord's place, then step and turn are set directly, which skips
 * the rest of the bidding. The first group of the leader's cards is what gets led.
 */
import { expect, test } from 'vitest';
import { cards, faces } from '../../../test/fixtures/cards.ts';
import { choosePlay } from '../landlord/bot.ts';
import { Hand } from './hand.ts';

// An empty answer is a pass. Against a last K the A covers the 8, or the landlord would go out on
// it; against KK the 8 may stand, as a single card cannot take both.
test.each([
  ['covers a low card', '8 4', '3 5 A', 'K', 'A'],
  ['bombs to keep the landlord in', '8 4', '3 5 6666', 'K', '6666'],
  ['spares a card that nobody can top', 'W 4', '3 5 6666', 'K', ''],
  ['spends no card that stops nothing', '8 4', '3 5 T', 'K', ''],
  ['lets it stand before two last cards', '8 4', '3 5 A', 'KK', ''],
  ['covers a pair on which the landlord could go out', '88 4', '3 5 JJ', '99', 'JJ'],
  ['lets a pair stand that no other can top', '88 4', '3 5 JJ', '9T', ''],
  ['raises a low pair early on', '88 4 5 6', '3 5 JJ', 'K Q 7', 'JJ'],
  ['spends no 2 and no bomb on a low card', '8 4 5 6', '3 5 2 6666', 'W Q 7', ''],
  ['lets a high card stand early on', 'J 4 5 6', '3 5 Q', 'K Q 7', ''],
])('a farmer who plays between a partner and the landlord %s', (_, partners, own, landlords, answer) => {
  const hand = new Hand([partners, own, landlords, ''].map(cards), 2);
  hand.bid(2, 'look', true);
  Object.assign(hand, { step: 'play', turn: 0 });
  expect(hand.play(0, cards(partners.split(' ')[0]))).toBe(true);
  expect(faces(choosePlay(hand, 1))).toBe(answer);
});

// What is unseen counts as one heap: the landlord's 666 and the 6 of chair 1 together could be a
// bomb, so the J is played and the 2 kept.
test.each([
  ['takes the lead with what nothing unseen beats, and goes out', '2 J', '5 K 3', '2'],
  ['keeps the lead for several plays', '22 9', '5 K Q', '2'],
  ['fears a joker that is unseen', '2 J', '5 K W', 'J'],
  ['fears a bomb that nobody may hold whole', '2 J', '5 K 666', 'J'],
])('whoever counts cards %s', (_, own, landlords, answer) => {
  const hand = new Hand([own, '6 7 8', landlords, ''].map(cards), 2);
  hand.bid(2, 'look', true);
  Object.assign(hand, { step: 'play', turn: 2 });
  expect(hand.play(2, cards(landlords.split(' ')[0]))).toBe(true);
  expect(faces(choosePlay(hand, 0))).toBe(answer);
});
