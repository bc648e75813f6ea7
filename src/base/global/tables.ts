/** The tables of the local store, and their statements for the Android host's SQLite. */
import { isAndroid } from '../../platform/index.ts';
import { KeyedMap } from '../lobby_define.ts';

type Columns = Record<string, 'int' | 'string'>;

/** The statements of one table. Values are always bound to the question marks. */
export interface SQLData {
  /** The column names, followed by their types in the same order. */
  keyArr: string[];
  insertSql: string;
  /** By key; empty where the table has none. */
  deleteSql: string;
  seclectSql: string;
  /** Without a key. */
  deleteSql2?: string;
  seclectSql2?: string;
}

const keyed: Columns = { key: 'string', value: 'string' };
const columnsOf = {
  accouts: { username: 'string', password: 'string' },
  gamerule: { id: 'int', rule: 'string' },
  notice2: { id: 'int', type: 'int', title: 'string', content: 'string', date: 'string' },
  config: keyed,
  version: keyed,
  payrecords2: { userid: 'int', receipt: 'string', orderid: 'string' },
  chathistory: {
    numid: 'int',
    chattype: 'int',
    voicetime: 'int',
    msg: 'string',
    chattime: 'int',
    fromnumid: 'int',
    path: 'string',
  },
  orderids: { pid: 'string', token: 'string', orderid: 'string' },
  gameloadingmsg: { gameid: 'string', desc: 'string' },
} satisfies Record<string, Columns>;

type SqlTable = keyof typeof columnsOf;
export type Table = SqlTable | 'serial';

/** The tables that the key-value back ends keep apart for each user. */
export const userTables = [
  'accouts',
  'gamerule',
  'notice2',
  'config',
  'version',
  'payrecords2',
  'chathistory',
] as const;

/** "key" and "desc" are SQL words. */
const quoted = (column: string) => `\`${column}\``;
const names = (table: SqlTable) => Object.keys(columnsOf[table]);
const select = (table: SqlTable, tail: string) => `select ${names(table).map(quoted).join(', ')} from ${table} ${tail}`;
const matching = (key: string[]) => `where ${key.map((column) => `${quoted(column)} = ?`).join(' and ')}`;

function describe(table: SqlTable, key: string[], special: Partial<SQLData> = {}) {
  const marks = names(table).map(() => '?');
  m_mapTable2Keys.add(table, {
    keyArr: [...names(table), ...Object.values(columnsOf[table])],
    insertSql: `insert into ${table} values (${marks.join(', ')})`,
    deleteSql: key.length ? `delete from ${table} ${matching(key)}` : '',
    seclectSql: key.length ? select(table, matching(key)) : '',
    ...special,
  });
}

export const m_mapTable2Keys = new KeyedMap<SQLData>();
describe('accouts', [], { seclectSql2: select('accouts', 'where rowid = 1'), deleteSql2: 'delete from accouts' });
describe('gamerule', ['id'], { seclectSql2: select('gamerule', 'order by rowid') });
describe('notice2', [], {
  insertSql: "insert into notice2 values (?, ?, ?, ?, date('now'))",
  seclectSql: select('notice2', 'order by rowid'),
  seclectSql2: select('notice2', 'order by rowid desc limit 1'),
  deleteSql2: 'delete from notice2',
});
describe('config', ['key']);
describe('version', ['key']);
describe('payrecords2', ['userid', 'receipt'], { seclectSql: select('payrecords2', 'where userid = ? and rowid = 1') });
describe('chathistory', ['numid'], { seclectSql: '', seclectSql2: select('chathistory', 'order by rowid') });
describe('orderids', ['pid', 'token']);
describe('gameloadingmsg', ['gameid']);

function create(table: SqlTable, condition = '') {
  const columns = Object.entries(columnsOf[table]).map(
    ([column, type]) => `${quoted(column)} ${type === 'int' ? 'integer' : 'text'}`,
  );
  const index = columnsOf[table] === keyed ? [`create unique index idx_${table}_key on ${table} (\`key\`)`] : [];
  return [`create table ${condition}${table} (${columns.join(', ')})`, ...index];
}

const createStatements = [
  ...userTables.flatMap((table) => create(table)),
  ...create('orderids', 'if not exists '),
  ...create('gameloadingmsg', 'if not exists '),
];

/** What the start-up creates: statements on Android, names elsewhere. */
export const tableList = (): readonly string[] => (isAndroid() ? createStatements : userTables);
