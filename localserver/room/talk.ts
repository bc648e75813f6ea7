/** What is said at a table, by people and by bots, and who may see whose cards. */
import { cutSize, encode } from '../../src/base/codec/index.ts';
import { ROOMMODE_NOCHEAT } from '../../src/base/messages/def/GlobalDef.ts';
import * as GF from '../../src/base/messages/frame/GlobalFrame.ts';
import type { Table } from './table.ts';
import type { User } from './user.ts';

export const isNoCheat = ({ info }: Table) => info.mode === ROOMMODE_NOCHEAT;

/** The line is GBK. */
export function sayLine(table: Table, { id }: User, szChatMessage: string) {
  // `wChatLength` counts UTF-16 units and one more, not GBK bytes: two Chinese characters give 3,
  // though they take four bytes.
  const line = new GF.CMD_GF_UserChat({ dwSendUserID: id, szChatMessage, wChatLength: szChatMessage.length + 1 });
  table.send([GF.MDM_GF_FRAME, GF.SUB_GF_USER_CHAT, encode(line, cutSize(line, 'szChatMessage'))]);
}

export function sayVoice(table: Table, { id, chair }: User, url: string, sec: number) {
  const voice = new GF.CMD_GF_Voice({ chair, userid: id, sec, url, urllen: url.length });
  table.send([GF.MDM_GF_FRAME, GF.SUB_GF_VOICE, encode(voice, cutSize(voice, 'url'))]);
}

export function allowLook(table: Table, watcher: User, mayLook: boolean) {
  // Set first, since `showWatcher` gets nothing but the watcher to tell the new leave by.
  watcher.mayLook = mayLook;
  table.game.showWatcher?.(watcher);
}

const BOT_ALLOWS_SECONDS = 2;

export function askForCards(table: Table, watcher: User, watched: User) {
  const request = new GF.CMD_GF_ApplyLook({ chairid: watched.chair, userid: watched.id });
  watched.send([GF.MDM_GF_FRAME, GF.SUB_GF_APPLYLOOK, request]);
  // Asked when the two seconds are over, not now: by then the watcher may have gone or moved
  // behind another, or the seat may have a new player, who was never asked.
  const isStillBehind = () => table.watchers.has(watcher) && table.seats[watcher.chair] === watched;
  if (watched.isBot) table.after(BOT_ALLOWS_SECONDS, () => isStillBehind() && allowLook(table, watcher, true));
}
