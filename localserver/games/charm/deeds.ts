/** What the whole room sees somebody do: a throw, a line, a bullet comment. */
import { cutSize, encode } from '../../../src/base/codec/index.ts';
import * as GF from '../../../src/base/messages/frame/GlobalFrame.ts';
import type { CharmProp } from '../../../src/base/vocabulary/props.ts';
import type { Account } from '../../people/accounts.ts';
import { isPlayed } from '../../people/cast.ts';
import { changeCharm, charmLogOf } from '../../people/charm.ts';
import { looksOf } from '../../people/pages.ts';
import type { GameTable } from '../../room/game.ts';
import { wallet } from '../../room/messages.ts';
import { tell } from './standings.ts';

const KEPT_THROWS = 200;

/**
 * Books before it tells, since the echo carries the charm that counted: at the day's limit that is
 * 0, and the room still sees the throw.
 */
export function land(table: GameTable, thrower: Account, target: Account, { item: itemId, charm }: CharmProp) {
  const charmAdd = changeCharm(table.world, thrower, target, charm);
  // Throws at oneself, at played people or beyond the limit leave no entry.
  if (charmAdd && thrower !== target && !isPlayed(target.id)) {
    const log = charmLogOf(target);
    // The newest comes first, and the 201st pushes out the oldest.
    log.throws = [{ from: thrower.id, charm: charmAdd }, ...log.throws].slice(0, KEPT_THROWS);
  }
  const echo = new GF.CMD_GF_SendRoomItem({ fromUserId: thrower.id, toUserId: target.id, itemId, charmAdd });
  for (const viewer of table.present) {
    tell(viewer, GF.SUB_GF_SEND_ROOM_ITEM, echo);
    // The booking may have changed the target's charm, so the target alone gets a fresh wallet.
    if (viewer.account === target) viewer.send(wallet(viewer));
  }
}

/** The text is GBK. */
export function speak(table: GameTable, speaker: Account, type: number, szChatMessage: string) {
  const words = { dwSendUserID: speaker.id, type, szChatMessage, wChatLength: szChatMessage.length + 1 };
  // `words` comes last, so it wins over a field of the same name in the looks.
  const message = new GF.CMD_GF_UserRankChatResp({ ...looksOf(table.world, speaker), ...words });
  // Encoded once, outside the loop, as all viewers get the same bytes.
  const body = encode(message, cutSize(message, 'szChatMessage'));
  for (const viewer of table.present) tell(viewer, GF.SUB_GF_RANK_CHAT_RESP, body);
}
