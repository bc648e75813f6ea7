/** Rebuilds the table from the server's scene message, for whoever has just come or come back. */
import { on, type PacketHandler } from '../base/codec/dispatch.ts';
import type { RecordClass, WireRecord } from '../base/codec/index.ts';
import { US_PLAY } from '../base/messages/def/GlobalDef.ts';
import { isFriendRoom, isNoCheatRoom } from '../Public/table/index.ts';
import type { LandlordScene } from './LandlordScene.ts';
import * as M from './logic/messages.ts';
import { DEALT_COUNT } from './logic/vocabulary.ts';
import { backs } from './PlayTurn.ts';

/** The readers of a game's scene bodies. Each passes over a body that is not its own. */
export type Scenes = Record<'free' | 'bidding' | 'playing', PacketHandler>;

/** A body is known by its size. */
export const onExactly = <R extends WireRecord>(type: RecordClass<R>, restore: (scene: R) => void) =>
  on(type, (scene, size) => size === type.fieldSize && restore(scene), type.fieldSize);

/** A body that does not fit the status restores nothing. */
export function restoreTable(table: LandlordScene, scenes: Scenes, status: number, data: DataView, size: number) {
  table.set_game_status(status);
  // The hand may have ended while the player was away.
  if (status === M.GS_WK_FREE) table.hands.endHand();
  table.tricks.stop();
  table.status.UpdateButton(true);
  if (status === M.GS_WK_FREE) restoreFreeTable(table);

  scenes.free(data, size);
  if (status === M.GS_WK_CONFIRMLAND) scenes.bidding(data, size);
  if (status === M.GS_WK_PLAYING) scenes.playing(data, size);
}

function restoreFreeTable(table: LandlordScene) {
  table.status.preOfCheating_HeadNode_visable(false);
  if (table.isAwaited && !isFriendRoom() && !isNoCheatRoom()) table.hands.clockGameFree();
}

/** Backs cover no hand that a watcher has been shown already. */
function showHand({ cardMgr }: LandlordScene, cards: number[], count: number) {
  if (cards.some(Boolean) || cardMgr.gethanddata().length !== count) cardMgr.setSelfHandCards(cards, count);
}

/** `cards` are those of the player's own seat, all zeros while they lie face down. */
export function restoreBidding(table: LandlordScene, step: number, cards: number[], count: number) {
  const faces = cards.filter(Boolean);
  table.status.showDeal();
  table.client.m_wGameStatus = step;
  for (const seat of table.marks) seat.showCardsLeft(DEALT_COUNT);
  showHand(table, faces.length ? faces : cards, count);
  if (isNoCheatRoom()) for (const player of table.players()) player.cbUserStatus = US_PLAY;
  table.UpdateUserInfo();
}

export function restorePlay(table: LandlordScene, scene: M.PlayScene) {
  const { cardMgr, tricks } = table;
  const ownCount = scene.bCardCount[table.client.GetMyChair()] ?? 0;
  const lastPlay = scene.bTurnCardCount ? scene.bTurnCardData.filter(Boolean) : [];
  const lastPlayer = table.seatOf(scene.wLastOutUser);
  table.status.showDeal();
  table.bidding.crown(scene.wLandUser);
  table.status.preOfCheating_HeadNode_visable(true);
  table.UpdateUserInfo();
  for (const [chair, count] of scene.bCardCount.entries()) {
    table.seatOf(chair)?.showCardsLeft(count);
    if (scene.bIsPassCard[chair]) table.seatOf(chair)?.say('BuChu');
  }
  showHand(table, table.isWatching ? backs(ownCount) : scene.bCardData, ownCount);
  cardMgr.setTopCard(scene.bBackCard);
  if (lastPlayer) cardMgr.showOutCard(lastPlayer.view, true, lastPlay);
  table.client.m_bTurnCardCount = scene.bTurnCardCount;
  tricks.setLastPlay(lastPlay);
  tricks.passTurnTo(scene.wCurrentUser);
}
