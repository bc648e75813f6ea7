/** Statements for the Android host's database, and its answers. */
import { AndroidHelper } from '../../android/AndroidHelper.ts';
import { isAndroid } from '../../platform/index.ts';
import { EXEC_SQL_TYPE } from '../lobby_define.ts';
import { asObject, type JsonObject, parseJson } from '../text/json.ts';
import { m_mapTable2Keys } from './tables.ts';

export type SqlValue = string | number;

const { DELETE_TABLE, EXECUTE_SQL, INSERT_TABLE, SELECT_TABLE } = EXEC_SQL_TYPE;

/**
 * Runs one of a table's statements with the values bound, and gives the host's answer. With `EXECUTE_SQL` the name
 * is itself the statement: that is for the remote configuration alone.
 */
export function execute_sql(name: string, kind: number = EXECUTE_SQL, values?: SqlValue | SqlValue[]) {
  if (!isAndroid()) return undefined;
  if (kind === EXECUTE_SQL) return AndroidHelper.execSQL(kind, name);
  const statement = statementOf(name, kind, values);
  if (!statement) return undefined;
  // A whole row may be given where only its key is wanted.
  const bound = [values ?? []].flat().slice(0, statement.split('?').length - 1);
  return AndroidHelper.execSQL(kind, statement, kind === SELECT_TABLE ? get_sql_key(name) : '', bound);
}

function statementOf(table: string, kind: number, values?: SqlValue | SqlValue[]) {
  const data = m_mapTable2Keys.find(table);
  if (kind === INSERT_TABLE && Array.isArray(values)) return data?.insertSql;
  if (kind === DELETE_TABLE) return values === undefined ? data?.deleteSql2 : data?.deleteSql;
  if (kind === SELECT_TABLE) return values === undefined ? data?.seclectSql2 : data?.seclectSql;
  return undefined;
}

/** The table's columns with their types, as JSON. */
export function get_sql_key(table: string) {
  const keys = m_mapTable2Keys.find(table)?.keyArr ?? [];
  const count = keys.length / 2;
  return JSON.stringify(Object.fromEntries(keys.slice(0, count).map((name, i) => [name, keys[count + i]])));
}

/** Gives the answer to a select the form that the table has on the key-value back ends. */
export function get_sql_result(answer: string, table: string): JsonObject | null {
  const result = parseJson(answer);
  // The answer stays out of the log: it may be the account.
  if (result === undefined) console.log(`get_sql_result json parse error, table=${table}`);
  if (Array.isArray(result)) return { val: result };
  const row = asObject(result) ?? null;
  const isSetting = (table === 'config' || table === 'version') && row && 'key' in row && 'value' in row;
  return isSetting ? { [String(row.key)]: row.value } : row;
}
