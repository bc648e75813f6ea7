/** Throwing charm props: at a table, and where there are no seats. */
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { g_the_game_room } from '../../base/room/class_game_room.ts';
import { CHARM_PROPS, propOf } from '../../base/vocabulary/index.ts';
import { DIAMONDS, GOLD } from './purses.ts';
import type { TableScene } from './TableScene.ts';

/** What the player card posts. */
export interface PresentRequest {
  /** The receiver's user id; 0 for everybody else at the table. */
  m_iNumID: number;
  /** The prop's item id. */
  m_nSelIndex: number;
  m_nSendTimes: number;
}

const PURSES = { diamonds: DIAMONDS, gold: GOLD };

/** The number of an item's flight. Any other number stands for itself. */
export function flightOf(item: number) {
  const prop = propOf(item);
  return prop ? CHARM_PROPS.indexOf(prop) : item;
}

/**
 * Calls `send` now, and for a burst once a second. Props that the player does not own are bought on the way, so they
 * must afford all of them beforehand. A burst at everybody ends with the table that it was meant for.
 */
export function throwProps(table: TableScene, request: PresentRequest, send: () => unknown) {
  const { m_iNumID: receiver, m_nSelIndex: item, m_nSendTimes: times } = request;
  const own = table.get_self_user_data();
  const receivers = own && (receiver ? 1 : table.othersAtTable(own).length);
  if (!receivers) return;
  const prop = propOf(item);
  const missing = receivers * times - Math.max(0, g_the_global_data.getPropCntEndTimeByID(item));
  if (prop && missing > 0 && PURSES[prop.currency].holds() < missing * prop.price) {
    table.m_pTIpNodeComponent.notice(PURSES[prop.currency].tooLittle);
    return;
  }
  send();
  if (times <= 2) return;
  const { tablesJoined } = g_the_game_room;
  // A function of its own, so that two bursts run side by side.
  table.schedule(() => (receiver || g_the_game_room.tablesJoined === tablesJoined) && send(), 1, { times: times - 1 });
}

/** For every throw that the server echoes: one of the player's own that changed nothing has met the daily limit. */
export function tellDailyLimit(table: TableScene, { fromUserId, charmAdd }: { fromUserId: number; charmAdd: number }) {
  if (charmAdd !== 0 || fromUserId !== table.get_self_user_data()?.dwUserID) return;
  table.m_pTastLayer.ShowMsg('单用户魅力值加减已达今日上限');
}
