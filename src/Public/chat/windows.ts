/*
 * Gives a table its chat, provided the table has one.
 */
import type { TableScene } from '../table/index.ts';
import { TableChat } from './TableChat.ts';

export function atTable(table: TableScene) {
  if (table.has('chat')) table.chat = table.use(new TableChat(table));
}
