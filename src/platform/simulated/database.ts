/** The simulated Android host's SQLite database: a file in the writable folder, and one more for each parked user. */
import initSqlJs, { type Database, type SqlJsStatic, type SqlValue } from 'sql.js';
import type { Files } from '../types.ts';
import { page } from '../web.ts';

const SQLITE_OPEN = 0;
const SELECT_TABLE = 2;
const SQLITE_CLOSE = 7;
const SWITCH_DB = 8;

/** A select of these tables is answered with one object, of all others with a list. */
const ONE_ROW = /\bfrom\s+\W?(accouts|config|version|payrecords2|orderids|gameloadingmsg)\b/i;

export async function loadSqlite(): Promise<SqlJsStatic> {
  if (!page) return initSqlJs();
  const { default: wasm } = await import('sql.js/dist/sql-wasm.wasm?url');
  return initSqlJs({ locateFile: () => wasm });
}

export class HostDatabase {
  private opened: Database | null = null;

  constructor(
    private readonly sqlite: SqlJsStatic,
    private readonly files: Files,
  ) {}

  /** Opened on first use, for the script creates its tables before it asks to open. */
  private get database() {
    this.opened ??= new this.sqlite.Database(this.files.read(this.path())?.slice());
    return this.opened;
  }

  private path(user?: string) {
    return `${this.files.writablePath}databases/${user === undefined ? 'store' : `user_${Number(user)}`}.db`;
  }

  /** A select gives JSON and anything else "0". What fails gives the empty text. */
  execute(kind: number, statement: string, keys: string, values: string): string {
    try {
      if (kind === SELECT_TABLE) return this.select(statement, JSON.parse(keys || '{}'), JSON.parse(values));
      if (kind === SQLITE_OPEN) this.database.run('select count(*) from sqlite_master');
      else if (kind === SQLITE_CLOSE) this.close();
      else if (kind === SWITCH_DB) this.switchUser(statement, keys);
      else this.change(statement, JSON.parse(values));
      return '0';
    } catch {
      return '';
    }
  }

  close() {
    this.opened?.close();
    this.opened = null;
  }

  private select(statement: string, types: Record<string, string>, values: SqlValue[]) {
    const [{ columns = [], values: found = [] } = {}] = this.database.exec(statement, values);
    const typed = (column: string, value: SqlValue) => (types[column] === 'int' ? Number(value) : String(value ?? ''));
    const rows = found.map((row) => Object.fromEntries(columns.map((column, i) => [column, typed(column, row[i])])));
    return JSON.stringify(ONE_ROW.test(statement) ? (rows[0] ?? {}) : rows);
  }

  private change(statement: string, values: SqlValue[]) {
    this.database.run(statement, values.length ? values : undefined);
    this.files.write(this.path(), this.database.export());
  }

  private switchUser(from: string, to: string) {
    this.close();
    this.move(this.path(), this.path(from));
    this.move(this.path(to), this.path());
  }

  private move(source: string, target: string) {
    const bytes = this.files.read(source);
    if (bytes) this.files.write(target, bytes);
    this.files.remove(source);
  }
}
