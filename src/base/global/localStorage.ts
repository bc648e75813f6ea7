/** One set of table operations over SQLite on Android and over key-value storage everywhere else. */
import { AndroidHelper } from '../../android/AndroidHelper.ts';
import { isAndroid, platform } from '../../platform/index.ts';
import { EXEC_SQL_TYPE } from '../lobby_define.ts';
import { asObject, type JsonObject, parseJson, parseObject } from '../text/json.ts';
import { ReportData } from '../web/ReportData.ts';
import { getAppid } from './identity.ts';
import { execute_sql, get_sql_result, type SqlValue } from './sql.ts';
import { state } from './state.ts';
import { type Table, userTables } from './tables.ts';

const { CREATE_TABLE, DELETE_TABLE, INSERT_TABLE, SELECT_TABLE } = EXEC_SQL_TYPE;
const STORAGE_FAILURE_EVENT = 2;

/** What a write does to a table of the Android database. The other back ends always rewrite the whole table. */
export const SaveMode = { append: 0, replace: 1, replaceAll: 2, replaceOrder: 3, remove: 4 } as const;

export class localStorage {
  /** The table being written. */
  m_strTable = '';
  /** On Android the row's values in column order, elsewhere the whole table. */
  m_rValue: SqlValue[] | JsonObject | null = null;

  /** Takes a create statement on Android and a name elsewhere. */
  CreateTable(table: string) {
    if (isAndroid()) AndroidHelper.execSQL(CREATE_TABLE, table);
    else if (!platform.storage.get(table)) write(table, '{}');
  }

  /** Starts a write. A stored text that is damaged is put aside, and a new table begins. */
  OpenTable(table: Table) {
    this.m_strTable = table;
    if (isAndroid()) this.m_rValue = [];
    else {
      const text = platform.storage.get(table) || 'null';
      const stored = parseJson(text);
      if (stored !== null && !asObject(stored)) write(`${table}_damaged`, text);
      this.m_rValue = asObject(stored) ?? {};
    }
  }

  /** On Android the order of the calls counts, not the name. */
  AddMember(name: string, value: SqlValue | JsonObject[]) {
    if (!Array.isArray(this.m_rValue)) this.m_rValue &&= { ...this.m_rValue, [name]: value };
    else if (!Array.isArray(value)) this.m_rValue.push(value);
  }

  SaveTable(mode: number = SaveMode.append) {
    const { m_strTable: table, m_rValue: value } = this;
    this.m_strTable = '';
    this.m_rValue = null;
    if (Array.isArray(value)) saveRow(table, value, mode);
    else if (value) write(table, JSON.stringify(value));
  }

  /** Only Android selects by the key; the other back ends give the whole table. */
  ParseTable(table: Table, key?: SqlValue | SqlValue[]): JsonObject | null {
    if (isAndroid()) return get_sql_result(execute_sql(table, SELECT_TABLE, key) ?? '', table);
    return parseObject(platform.storage.get(table) ?? '') ?? null;
  }

  GetMember2(object: JsonObject | null, name: string): unknown {
    return object && Object.hasOwn(object, name) ? object[name] : null;
  }

  /** Parks the old user's tables and brings back the new user's, if this device has them. */
  SwitchTable(oldId: number, newId: number) {
    const parked = parkedUsers();
    // First, or the new user's tables might be given up to make room for the old user's.
    writeParked(parked.filter((id) => id !== newId));
    if (!parked.includes(oldId)) {
      this.CopyAndRemoveTable(oldId, true);
      writeParked([...parkedUsers(), oldId]);
    }
    // Also after a damaged list: whose tables are parked shows in their copies.
    this.CopyAndRemoveTable(newId, false);
  }

  CopyAndRemoveTable(userId: number, park: boolean) {
    for (const table of userTables) {
      const [from, to] = park ? [table, `${table}_${userId}`] : [`${table}_${userId}`, table];
      const text = platform.storage.get(from);
      if (text === null) continue;
      // Removing first leaves room for the copy in a full storage.
      platform.storage.remove(from);
      write(to, text);
    }
  }
}

function saveRow(table: string, row: SqlValue[], mode: number) {
  if (mode === SaveMode.replaceAll) execute_sql(table, DELETE_TABLE);
  else if (mode !== SaveMode.append && row.length) execute_sql(table, DELETE_TABLE, row);
  if (mode !== SaveMode.remove) execute_sql(table, INSERT_TABLE, row);
}

/** In the order in which they were parked. */
function parkedUsers(): unknown[] {
  const parked = parseObject(platform.storage.get('numids') ?? '')?.numid;
  return Array.isArray(parked) ? parked : [];
}

const writeParked = (numid: unknown[]) => write('numids', JSON.stringify({ numid }));

/** Takes away the tables of the user who was parked first. Gives what was there, or nothing where nobody is parked. */
function makeRoom() {
  const { storage } = platform;
  const [first, ...others] = parkedUsers();
  if (first === undefined) return [];
  const taken = ['numids', ...userTables.map((table) => `${table}_${first}`)].map(
    (key) => [key, storage.get(key)] as const,
  );
  try {
    storage.set('numids', JSON.stringify({ numid: others }));
  } catch {
    return []; // nothing at all can be written
  }
  for (const [key] of taken.slice(1)) storage.remove(key);
  return taken;
}

/** Gives the error where no room could be made. Whoever was parked then keeps their tables. */
function refusalOf(key: string, text: string): unknown {
  const { storage } = platform;
  try {
    storage.set(key, text);
    return undefined;
  } catch (error) {
    const taken = makeRoom();
    const refusal = taken.length ? refusalOf(key, text) : error;
    if (refusal) for (const [parked, tables] of taken) if (tables !== null) storage.set(parked, tables);
    return refusal;
  }
}

/** A write that is refused even so is lost. The mini-game runtime reports it, but never with an account in it. */
function write(key: string, text: string) {
  const refusal = refusalOf(key, text);
  if (!refusal) return;
  const content = key.startsWith('accouts') ? '' : text;
  ReportData(getAppid(), STORAGE_FAILURE_EVENT, state._the_user_data._int_user_id, key, content, String(refusal));
}
