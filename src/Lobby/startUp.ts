/** The chores of a lobby that has just come up. */

import { g_the_global_data } from '../base/global/class_global_data.ts';
import { downloads } from '../base/host/downloads.ts';
import { wholeOf } from '../base/text/json.ts';
import { prefetchScene } from '../engine/index.ts';
import { CORVALE, DRUMLOW, ELMSBY } from '../Public/edition.ts';
import { isWeChatGame } from '../platform/index.ts';
import { Broadcast } from './bars/Broadcast.ts';
import type { LobbyWindows } from './LobbyWindows.ts';
import { tableSceneOf } from './plaza/roomList.ts';

const CACHE_DAYS = 7;
/** The kind that most players of an edition go to first. */
const MAIN_GAMES: Partial<Record<number, number>> = { [CORVALE]: 298, [DRUMLOW]: 108, [ELMSBY]: 299 };
const HEALTH_ADVICE =
  '《健康游戏忠告》抵制不良游戏，拒绝盗版游戏。注意自我保护，谨防受骗上当。适度游戏益脑，沉迷游戏伤身。合理安排时间，享受健康生活。';

/** The very first lobby only begins the count. */
export function isCacheClearingDue() {
  const [last, today] = [g_the_global_data.get_cache_clear_day(), g_the_global_data.get_day()];
  if (last === 0) g_the_global_data.set_cache_clear_day(today);
  return last > 0 && today >= last + CACHE_DAYS;
}

export function clearCache() {
  g_the_global_data.set_cache_clear_day(g_the_global_data.get_day());
  g_the_global_data.set_curr_protocol_id(1);
}

export function askDailyStates({ m_pDayLayer: panel }: LobbyWindows) {
  panel.m_pSignNode.HttpGetSignInfo();
  if (isWeChatGame()) panel.m_pDiBaoNode.HttpGetDiBaoInfo();
  else panel.m_pWXShareNode.HttpGetShareInfo();
}

/** Only in the first lobby after a logon. */
export function giveHealthAdvice() {
  if (g_the_global_data.m_nStartTick !== 0) Broadcast.show(HEALTH_ADVICE, false);
}

/** A needed update is urged every time, an optional one once a day. */
export function promptForUpdate(windows: LobbyWindows) {
  // A download goes on when its lobby is left, and this one waits for the end.
  if (downloads()?.isRunning(g_the_global_data._str_apk_local_path)) windows.m_pUpdateLayer.DownloadApk();
  if (g_the_global_data.m_bMustUpdate) return windows.m_pUpdateLayer.ShowLayer(1);
  const [last, today] = [wholeOf(g_the_global_data.get_version_value('notice_update')), g_the_global_data.get_day()];
  if (!g_the_global_data.m_bHasNewVersion || today <= last) return;
  g_the_global_data.set_version_value('notice_update', today);
  windows.m_pUpdateLayer.ShowLayer();
}

/** A failure is told when the player asks for that table. */
export function preloadMainTable() {
  const scene = tableSceneOf(MAIN_GAMES[g_the_global_data.get_kind_id()] ?? 0);
  if (scene) prefetchScene(scene);
}
