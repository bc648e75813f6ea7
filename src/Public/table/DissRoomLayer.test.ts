/*
 * Checks that an open vote on dissolving the room does not block the player's turn, and that it
 * can still be answered once the turn is played. Each case seats a player at a different table and
 * returns how to play there and, where it differs, how the question arrives. The single test body
 * then opens the question, plays, and refuses, watching the buttons and the messages sent. The
 * vote must be opened before the play, as it is the overlap of the two that is tested.
 */
import { expect, test } from 'vitest';
import { cards } from '../../../test/fixtures/cards.ts';
import { sitDown as sitAtDuel } from '../../../test/fixtures/duelTable.ts';
import { choices, tapCards } from '../../../test/fixtures/landlordPlayer.ts';
import { sitDown as sitAtThree } from '../../../test/fixtures/landlordTable.ts';
import { sitDown as sitAtMahjong, slotOf } from '../../../test/fixtures/mahjongTable.ts';
import { flow } from '../../../test/fixtures/memoryLines.ts';
import type { TableSitting } from '../../../test/fixtures/sitting.ts';
import { isShown, pass, tap } from '../../../test/stage.ts';
import {
  CMD_GF_ReqDissTable,
  MDM_GF_FRAME,
  SUB_GF_REQ_DISS_TABLE,
  SUB_GF_RESP_DISS_TABLE,
} from '../../base/messages/frame/GlobalFrame.ts';
import { UTF82GBK } from '../../base/text/textCodings.ts';

/**
 * Without `ask` the test puts the sitting to an ordinary vote.
 */
interface Arranged {
  sitting: TableSitting;
  play: () => Promise<boolean>;
  ask?: () => Promise<unknown>;
}

/**
 * Counts as played when no choices are left on offer.
 */
const playCards = async () => {
  tapCards(cards('5'));
  tap('btnNode/out');
  await flow();
  return choices() === '';
};

async function atMahjong() {
  const sitting = await sitAtMahjong();
  const sent = await sitting.pretend();
  await sitting.hand('123456789c 1155d 9b');
  await sitting.offer(0);
  // The same tile is tapped twice to discard it, and the proof is that something has been sent.
  const play = async () => {
    tap(slotOf('9b'));
    tap(slotOf('9b'));
    await flow();
    return sent.length > 0;
  };
  return { sitting, play };
}

/** The server's own question about another player's request. */
async function askedByServer() {
  // The user id is not 0, so the table asks for an answer to that user's request and does not
  // offer to start a vote. The text is in GBK because the table decodes it as such.
  const sitting = await (await sitAtThree()).becomeLandlord('55');
  const question = new CMD_GF_ReqDissTable({ userid: 7, msg: UTF82GBK('【老张】申请解散游戏') });
  return { sitting, play: playCards, ask: () => sitting.hearFrame(SUB_GF_REQ_DISS_TABLE, question) };
}

test.each([
  ['three, asked by the server', askedByServer],
  ['three', async () => ({ sitting: await (await sitAtThree()).becomeLandlord('55'), play: playCards })],
  ['two', async () => ({ sitting: await (await sitAtDuel()).becomeLandlord(), play: playCards })],
  ['mahjong', atMahjong],
])('the turn can be played during a vote, and the vote answered after it: %s', async (_, arrange) => {
  const { sitting, play, ask = () => sitting.putToVote() }: Arranged = await arrange();
  await ask();
  pass(0.3);
  // The properties are evaluated in the order written, so the button is looked at once before the
  // play and once after it. Reordering them would change what is tested.
  expect({ mayVote: isShown('Button_Yes'), hasPlayed: await play(), mayStillVote: isShown('Button_Yes') }).toEqual({
    mayVote: true,
    hasPlayed: true,
    mayStillVote: true,
  });
  // Listening begins only after the play, so the list holds just what the press on the refusing
  // button sends: one response and nothing else.
  const answers: number[] = [];
  sitting.line.route(MDM_GF_FRAME, ({ sub }) => void answers.push(sub));
  await sitting.press('Image_Dialog/Button_No');
  expect(answers).toEqual([SUB_GF_RESP_DISS_TABLE]);
});
