import type { TableScene } from '../table/index.ts';
import { Watching } from './Watching.ts';

export function atTable(table: TableScene) {
  if (table.has('watchers')) table.use(new Watching(table));
}
