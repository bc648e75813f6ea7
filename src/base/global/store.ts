/** What the client keeps on the device: settings, the account, rules, notices, conversations and orders. */
import { isAndroid, platform } from '../../platform/index.ts';
import { getlocaltime, type KeyedMap, MARKECT_TYPE, struct_history_msg, struct_notice_data } from '../lobby_define.ts';
import { type JsonObject, parseObject, rowsIn, textOf, wholeOf, wholesOf } from '../text/json.ts';
import { toDigest } from '../text/password.ts';
import { localStorage, SaveMode } from './localStorage.ts';
import type { SqlValue } from './sql.ts';
import { state } from './state.ts';
import type { Table } from './tables.ts';

export { execute_sql, get_sql_key, get_sql_result } from './sql.ts';
export { m_mapTable2Keys } from './tables.ts';

/**
 * One shared object collects the members of a table between opening and saving, so the steps of
 * one save must not be mixed with those of another.
 */
export const _ptr_sqlite = new localStorage();

type Members = Record<string, SqlValue | JsonObject[]>;

/**
 * Members are single columns or values, or a complete list of rows under `val`. Off Android the
 * callers pass the old rows along with the new ones, since the list is stored as a whole.
 */
function save(table: Table, members: Members, mode: number = SaveMode.append) {
  _ptr_sqlite.OpenTable(table);
  for (const [name, value] of Object.entries(members)) _ptr_sqlite.AddMember(name, value);
  _ptr_sqlite.SaveTable(mode);
}

const member = (table: Table, name: string, key?: SqlValue | SqlValue[]) =>
  _ptr_sqlite.GetMember2(_ptr_sqlite.ParseTable(table, key), name);

const rowsOf = (table: Table, key?: SqlValue[]) => rowsIn(member(table, 'val', key));

/**
 * Android inserts row by row. Elsewhere the list is read, extended and written back once, so new
 * rows come last, which `get_last_notice` relies on.
 */
function append(table: Table, ...rows: Record<string, SqlValue>[]) {
  if (isAndroid()) for (const row of rows) save(table, row);
  else save(table, { val: [...rowsOf(table), ...rows] });
}

// Texts under keys

const read = (table: Table, key: string, fallback: string) => textOf(member(table, key, key), fallback);

/**
 * For the key note and the number 3, Android gets the row key 'note', value '3', and the others a
 * member note with '3'. `get_sql_result` turns such a config or version row back into the second
 * form, so `read` works alike on both.
 */
const write = (table: Table, key: string, value: SqlValue) =>
  save(table, isAndroid() ? { key, value: String(value) } : { [key]: String(value) }, SaveMode.replace);

/**
 * On Android these ids share a table with the settings, so a key used by `set_uuid_value` must not
 * be used by `set_config_value` too.
 */
const serialTable = () => (isAndroid() ? 'config' : 'serial');

export const get_config_value = (key: string, fallback = '') => read('config', key, fallback);
export const set_config_value = (key: string, value: SqlValue) => write('config', key, value);
export const get_version_value = (key: string, fallback = '') => read('version', key, fallback);
export const set_version_value = (key: string, value: SqlValue) => write('version', key, value);
export const get_uuid_value = (key: string, fallback = '') => read(serialTable(), key, fallback);
export const set_uuid_value = (key: string, value: string) => write(serialTable(), key, value);
/**
 * On Android the table of this name holds market orders, so open ids are neither stored nor read
 * there.
 */
export const get_openid_value = (key: string, fallback = '') =>
  isAndroid() ? fallback : read('orderids', key, fallback);

export function set_openid_value(key: string, value: string) {
  if (!isAndroid()) write('orderids', key, value);
}

/**
 * `get_sql_result` reshapes only config and version rows, so on Android the text has to be taken
 * from its column `desc`.
 */
export function get_gameloadingmsg_value(gameId: SqlValue, fallback = '') {
  const key = String(gameId);
  return textOf(member('gameloadingmsg', isAndroid() ? 'desc' : key, key), fallback);
}

export const set_gameloadingmsg_value = (gameId: SqlValue, text: string) =>
  write('gameloadingmsg', String(gameId), text);

// The account

export function get_local_accout(): [account: string, digest: string] {
  const row = _ptr_sqlite.ParseTable('accouts');
  // A row with either a name or a password counts as an account; the older place is consulted only
  // when both are missing or empty.
  const account = row?.username || row?.password ? row : accountInEngineStorage();
  return [textOf(account?.username), textOf(account?.password)];
}

/** Where Android builds kept it before they had the database. */
function accountInEngineStorage() {
  // A missing entry is read as an empty object, so that only text that cannot be parsed is logged.
  // The text itself stays out of the log.
  const account = parseObject(platform.storage.get('accouts') || '{}');
  if (!account) console.log('accouts json parse error');
  return account;
}

/**
 * The password is digested before it reaches the table, and the new row takes the place of any
 * earlier account.
 */
export const set_local_accout = (username: string, password: string) =>
  save('accouts', { username, password: toDigest(password) }, SaveMode.replaceAll);

// Friend-room rules

export function get_rule_value(kind: number, fallback = '') {
  // Memory comes first, then the device, where the last matching row wins. The comparison is
  // strict: an id stored as text would not match.
  return state.m_mapRuleData.find(kind) ?? textOf(rowsOf('gamerule').findLast(({ id }) => id === kind)?.rule, fallback);
}

export function set_rule_value(kind: number, rule: string) {
  // An empty rule cannot clear a stored one, and a rule already in memory costs no write.
  if (!kind || !rule || state.m_mapRuleData.find(kind) === rule) return;
  state.m_mapRuleData.add(kind, rule);
  if (isAndroid()) return save('gamerule', { id: kind, rule }, SaveMode.replace);
  const rules = rowsOf('gamerule');
  const known = rules.findLast(({ id }) => id === kind);
  // `known` is an element of `rules`, so changing it here is enough for the save below to include
  // it.
  if (known) known.rule = rule;
  else rules.push({ id: kind, rule });
  save('gamerule', { val: rules });
}

// Announcements

const noticeOf = ({ id, type, title, content, date }: JsonObject): struct_notice_data =>
  Object.assign(new struct_notice_data(), {
    _int_id: wholeOf(id),
    _int_type: wholeOf(type),
    _str_title: textOf(title),
    _str_content: textOf(content),
    _str_date: textOf(date),
  });

/** The Android database sets the date itself, in UTC. */
export const set_last_notice = (id: number, type: number, title: string, content: string) =>
  append('notice2', { id, type, title, content, date: getlocaltime() });

/**
 * Without any notice this gives a record with id 0 and empty texts instead of null.
 */
export const get_last_notice = () => noticeOf(rowsOf('notice2').at(-1) ?? {});
/**
 * The empty list is not the same as no key: `execute_sql` picks a different select for a given
 * list than for undefined.
 */
export const get_all_notice = () => rowsOf('notice2', []).map(noticeOf);

// Conversations

const historyRow = (line: struct_history_msg) => ({
  numid: line._int_numid,
  chattype: line._int_chattype,
  voicetime: line._int_voicetime,
  msg: line._str_msg,
  chattime: line._int_chattime,
  fromnumid: line._int_fromnumid,
  path: line._str_path,
});

export const add_history_msg = (...lines: struct_history_msg[]) => append('chathistory', ...lines.map(historyRow));

/** In place of all that was said to one peer. */
export function set_history_msg(...lines: struct_history_msg[]) {
  // The peer is taken from the first line, so at least one is needed and all should be of the same
  // peer. Deleting must come first, or the new lines would go too.
  delete_history_msg(lines[0]._int_numid);
  add_history_msg(...lines);
}

export function get_history_msg(conversations: KeyedMap<struct_history_msg[]>) {
  // The caller's map is emptied before filling, so that loading again does not double the lines.
  conversations.clear();
  for (const row of rowsOf('chathistory')) {
    const line: struct_history_msg = Object.assign(new struct_history_msg(), {
      _int_numid: wholeOf(row.numid),
      _int_chattype: wholeOf(row.chattype),
      _int_voicetime: wholeOf(row.voicetime),
      _str_msg: textOf(row.msg),
      _int_chattime: wholeOf(row.chattime),
      _int_fromnumid: wholeOf(row.fromnumid),
      _str_path: textOf(row.path),
    });
    // Lines are added in stored order, so each conversation keeps the sequence in which it was
    // written.
    conversations.add(line._int_numid, [...(conversations.find(line._int_numid) ?? []), line]);
  }
}

/** The peers whose lines nobody has read yet. */
export const get_unread_peers = () => wholesOf(get_config_value('unread_peers'));
/**
 * Peers 7 and 8 are stored as '7,8'. The whole list is replaced, so pass all unread peers.
 */
export const set_unread_peers = (peers: readonly number[]) => set_config_value('unread_peers', peers.join(','));

/**
 * Android removes the rows by peer; elsewhere the remaining rows are written back. A peer without
 * lines changes nothing.
 */
export function delete_history_msg(peerId: number) {
  if (isAndroid()) return save('chathistory', { numid: peerId }, SaveMode.remove);
  save('chathistory', { val: rowsOf('chathistory').filter(({ numid }) => numid !== peerId) });
}

// Orders of the one app market whose answer may lack the order id

const keepsOrders = () => isAndroid() && state.m_MarkectType === MARKECT_TYPE.MT_HUAWEI;

/**
 * An order is found by product and token together, so one product may have several unsettled
 * orders. A new id for the same pair replaces the old one.
 */
export function set_orderid2(pid: string, token: string, orderid: string) {
  if (keepsOrders()) save('orderids', { pid, token, orderid }, SaveMode.replaceOrder);
}

export const get_orderid2 = (pid: string, token: string) =>
  keepsOrders() ? textOf(member('orderids', 'orderid', [pid, token])) : '';

/**
 * Called for a settled order; afterwards `get_orderid2` gives '' for the pair.
 */
export function del_orderid2(pid: string, token: string) {
  if (keepsOrders()) save('orderids', { pid, token }, SaveMode.remove);
}
