/** What the first player finds in the table's panels: a stock of blessings, and both blacklists. */
import { QFDJ_THERIFICATION_1_TIME } from '../../src/base/vocabulary/items.ts';
import { idsOf } from '../people/cast.ts';
import type { Service } from '../service.ts';

export const service: Service = ({ accounts }) => {
  accounts.seedOnce('tablePanels', () => {
    const player = accounts.ready('player1');
    player.items[QFDJ_THERIFICATION_1_TIME] = { count: 2, until: 0 };
    player.blacklist.push(...idsOf('tables').slice(-6, -1));
    for (const account of accounts.filter(({ refusal }) => !!refusal)) account.blacklist.push(player.id);
  });
  return {};
};
