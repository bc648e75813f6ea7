/** The eight charm props, and throwing them: at a table, and where there are no seats. */
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import * as Words from '../../base/vocabulary/index.ts';
import { DIAMONDS, GOLD, type Purse } from './purses.ts';
import type { TableScene } from './TableScene.ts';

/** What the player card posts. */
export interface PresentRequest {
  /** The receiver's user id; 0 for everybody else at the table. */
  m_iNumID: number;
  /** The prop's item id. */
  m_nSelIndex: number;
  m_nSendTimes: number;
}

/** By item id. */
export const PROPS: Partial<Record<number, { animation: number; purse: Purse; price: number }>> = {
  [Words.MLDJ_CUPID_1_TIME]: { animation: 0, purse: DIAMONDS, price: Words.MLDJ_CUPID_DIAMOND },
  [Words.MLDJ_MONEY_1_TIME]: { animation: 1, purse: DIAMONDS, price: Words.MLDJ_MONEY_DIAMOND },
  [Words.MLDJ_CHICKEN_1_TIME]: { animation: 7, purse: DIAMONDS, price: Words.MLDJ_CHICKEN_DIAMOND },
  [Words.MLDJ_GUN_1_TIME]: { animation: 4, purse: DIAMONDS, price: Words.MLDJ_GUN_DIAMOND },
  [Words.MLDJ_ROSE_1_TIME]: { animation: 2, purse: GOLD, price: Words.MLDJ_ROSE_GOLD },
  [Words.MLDJ_BOLT_1_TIME]: { animation: 3, purse: GOLD, price: Words.MLDJ_BOLT_GOLD },
  [Words.MLDJ_WATER_1_TIME]: { animation: 5, purse: GOLD, price: Words.MLDJ_WATER_GOLD },
  [Words.MLDJ_SLIPPER_1_TIME]: { animation: 6, purse: GOLD, price: Words.MLDJ_SLIPPER_GOLD },
};

/** The number of an item's flight. Any other number stands for itself. */
export const flightOf = (item: number) => PROPS[item]?.animation ?? item;

/**
 * Calls `send` now, and for a burst once a second. Props that the player does not own are bought on the way, so he
 * must afford all of them beforehand.
 */
export function throwProps(table: TableScene, request: PresentRequest, send: () => unknown) {
  const { m_iNumID: receiver, m_nSelIndex: item, m_nSendTimes: times } = request;
  const own = table.get_self_user_data();
  const receivers = own && (receiver ? 1 : table.othersAtTable(own).length);
  if (!receivers) return;
  const prop = PROPS[item];
  const missing = receivers * times - Math.max(0, g_the_global_data.getPropCntEndTimeByID(item));
  if (prop && missing > 0 && prop.purse.holds() < missing * prop.price) {
    table.m_pTIpNodeComponent.notice(prop.purse.tooLittle);
    return;
  }
  send();
  // A function of its own, so that two bursts run side by side.
  if (times > 2) table.schedule(() => send(), 1, { times: times - 1 });
}

/** For every throw that the server echoes: an own one that changed nothing has met the daily limit. */
export function tellDailyLimit(table: TableScene, { fromUserId, charmAdd }: { fromUserId: number; charmAdd: number }) {
  if (charmAdd !== 0 || fromUserId !== table.get_self_user_data()?.dwUserID) return;
  table.m_pTastLayer.ShowMsg('单用户魅力值加减已达今日上限');
}
