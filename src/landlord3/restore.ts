/** Rebuilds the table from the server's scene message, for whoever has just come or come back. */
import { decodeBody, sizeof } from '../base/codec/index.ts';
import { US_PLAY, US_READY } from '../base/messages/def/GlobalDef.ts';
import { isFriendRoom, isNoCheatRoom } from '../Public/table/index.ts';
import type { DDZScene } from './DDZScene.ts';
import { g_GameData } from './logic/GameClientData106.ts';
import { DEALT_COUNT } from './logic/GameDefine106.ts';
import * as M from './logic/GameMessage106.ts';
import { backs } from './PlayTurn.ts';

/** A body is known by its size; one that does not fit the status restores nothing. */
export function restoreTable(table: DDZScene, status: number, data: DataView, size: number) {
  // These first steps run whatever the body turns out to be. Status, tricks and buttons are
  // settled before any branch below puts a hand back.
  table.set_game_status(status);
  // The hand may have ended while the player was away.
  if (status === M.GS_WK_FREE) table.hands.endTrusteeship();
  table.tricks.stop();
  table.status.UpdateButton(true);
  if (status === M.GS_WK_FREE) restoreFreeTable(table);

  // The free body is known by its size alone, under any status, and brings only the base score.
  // The other two need both their status and their size.
  if (size === sizeof(M.CMD_S_StatusFree)) {
    g_GameData.m_nBasePoint = decodeBody(M.CMD_S_StatusFree, data, size).lBaseScore;
    table.status.showBase(g_GameData.m_nBasePoint);
  } else if (status === M.GS_WK_CONFIRMLAND && size === sizeof(M.CMD_S_StatusScore)) {
    restoreBidding(table, decodeBody(M.CMD_S_StatusScore, data, size));
  } else if (status === M.GS_WK_PLAYING && size === sizeof(M.CMD_S_StatusPlay)) {
    restorePlay(table, decodeBody(M.CMD_S_StatusPlay, data, size));
  }
}

function restoreFreeTable(table: DDZScene) {
  // When the player's own data is missing, they count as ready, and so no clock is started for
  // them.
  const isIdle = (table.get_self_user_data()?.cbUserStatus ?? US_READY) < US_READY;
  table.status.preOfCheating_HeadNode_visable(false);
  if (isIdle && !isFriendRoom() && !isNoCheatRoom()) table.hands.clockGameFree();
}

function restoreBidding(table: DDZScene, scene: M.CMD_S_StatusScore) {
  // Zeros are dropped from the faces. If nothing is left, as with a hand of zeros only, the array
  // is passed on as it came, so that bCardCount still has entries to go with it.
  const faces = scene.bCardData.filter(Boolean);
  restoreHand(table, scene);
  g_GameData.m_wGameStatus = scene.wGameStatus;
  // This scene carries a single card count, the player's own, so the marks show the size of the
  // deal.
  for (const seat of table.marks) seat.showCardsLeft(DEALT_COUNT);
  table.cardMgr.setSelfHandCards(faces.length ? faces : scene.bCardData, scene.bCardCount);
  if (scene.wGameStatus >= M.SUB_S_ZHUALAND) restoreLandlord(table, scene.wLandUser);
  if (isNoCheatRoom()) for (const player of table.players()) player.cbUserStatus = US_PLAY;
  table.UpdateUserInfo();
  if (table.mayAct(scene.wCurrentUser)) table.bidding.resume(scene);
}

function restorePlay(table: DDZScene, scene: M.CMD_S_StatusPlay) {
  const { cardMgr, tricks } = table;
  // A chair outside the array gives a count of 0 instead of undefined.
  const ownCount = scene.bCardCount[g_GameData.GetMyChair()] ?? 0;
  // With a turn count of 0 there is no play to beat, whatever the card array still holds.
  const lastPlay = scene.bTurnCardCount ? scene.bTurnCardData.filter(Boolean) : [];
  const lastPlayer = table.seatOf(scene.wLastOutUser);
  restoreHand(table, scene);
  restoreLandlord(table, scene.wLandUser);
  table.status.preOfCheating_HeadNode_visable(true);
  table.UpdateUserInfo();
  for (const [chair, count] of scene.bCardCount.entries()) {
    table.seatOf(chair)?.showCardsLeft(count);
    if (scene.bIsPassCard[chair]) table.seatOf(chair)?.say('BuChu');
  }
  // A watcher gets as many backs as the chair has cards, never the faces in the message.
  cardMgr.setSelfHandCards(table.isWatching ? backs(ownCount) : scene.bCardData, ownCount);
  cardMgr.setTopCard(scene.bBackCard);
  if (lastPlayer) cardMgr.showOutCard(lastPlayer.view, true, lastPlay);
  g_GameData.m_bTurnCardCount = scene.bTurnCardCount;
  tricks.setLastPlay(lastPlay);
  // The turn is passed last, when the hand, the landlord and the play to beat are all in place.
  tricks.passTurnTo(scene.wCurrentUser);
}

/**
 * Both scenes carry these two fields, so bidding and play share the step. The index in
 * dwGameMultiple is the chair.
 */
function restoreHand(table: DDZScene, { bIsMenZhua, dwGameMultiple }: M.CMD_S_StatusScore | M.CMD_S_StatusPlay) {
  g_GameData.m_bIsMenZhua = !!bIsMenZhua;
  table.status.showDeal();
  for (const [chair, multiple] of dwGameMultiple.entries()) table.hands.setMultiple(chair, multiple);
}

function restoreLandlord(table: DDZScene, chair: number) {
  // The mask keeps the low byte: chairs 0 to 255 stay as they are, and -1 becomes 255. The flag
  // below gets the chair unmasked.
  g_GameData.m_nBanker = chair & 0xff;
  table.bidding.ShowLandFarmerFlag(chair);
}
