/** What the lobby's daily services share: reading a reply, and booking a reward. */
import { isUnknown } from '../base/gate/questions.ts';
import { type ReplyWords, readWebReply } from '../base/gate/webReply.ts';
import { g_the_global_data, SCENE_ROOM } from '../base/global/class_global_data.ts';
import type { struct_receive_web_msg } from '../base/lobby_define.ts';
import { asWhole, type JsonObject } from '../base/text/json.ts';
import type { Node } from '../engine/index.ts';
import type { BoxHost } from '../Public/dialogs/LoadingLayer.ts';
import type { LobbyHost } from './host.ts';
import { LobbyAudioUtils } from './LobbyAudioUtils.ts';

const TOAST_SECONDS = 5;

/**
 * Hands a granted reply to `take`, which gives false for data of the wrong shape. Every fault ends in the lobby's box,
 * unless its words are empty; after a deed that may have been done all the same, `review` then looks again. Outside the
 * lobby a reply is dropped.
 */
export function takeReply(
  lobby: BoxHost,
  message: struct_receive_web_msg,
  words: ReplyWords,
  take: (data: JsonObject, body: JsonObject) => boolean,
  review?: () => unknown,
) {
  if (g_the_global_data.get_curr_scene() !== SCENE_ROOM) return;
  const reply = readWebReply(message, words);
  const fault = reply.fault ? reply.text : !take(reply.data, reply.body) && words.shape;
  if (fault) lobby.m_pTIpNodeComponent.notice(fault, reply.fault && isUnknown(reply.code) ? review : undefined);
}

/** Adds a reward to the purse and tells of it. False for what is no sum of gold. */
export function bookReward(sum: unknown, tell: (gold: number) => void) {
  const gold = asWhole(sum);
  if (gold === undefined || gold < 0) return false;
  g_the_global_data.set_self_gold(g_the_global_data.get_self_gold() + gold);
  LobbyAudioUtils.playMusic('drop_gold');
  tell(gold);
  return true;
}

export const toast = (lobby: LobbyHost, text: string) => lobby.m_pToastLayer.ShowMsg(text, TOAST_SECONDS);

/** A service's yes or no, which may come as a number too. */
export const asFlag = (value: unknown) =>
  typeof value === 'boolean' ? value : asWhole(value) === undefined ? undefined : asWhole(value) !== 0;

/** Where the dots of the daily panel and of the notices are, "H5" everywhere outside the mini-game runtime. */
export interface DotHost extends Record<`${'day' | 'notice'}Hint${'' | 'H5'}`, Node> {
  readonly m_pNormalRoomLayer: { copyHints(lobby: DotHost): void };
}

/** Lights or clears a dot, in the plaza and above the room list. */
export function setDot(lobby: DotHost, dot: 'day' | 'notice', lit: boolean) {
  lobby[`${dot}Hint`].active = lobby[`${dot}HintH5`].active = lit;
  lobby.m_pNormalRoomLayer.copyHints(lobby);
}
