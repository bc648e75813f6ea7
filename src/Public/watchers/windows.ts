/*
 * Gives a table its Watching service if it has 'watchers', but not in a replay.
 */
import { state } from '../../base/global/state.ts';
import type { TableScene } from '../table/index.ts';
import { Watching } from './Watching.ts';

export function atTable(table: TableScene) {
  if (table.has('watchers') && !state._bool_replay) table.use(new Watching(table));
}
