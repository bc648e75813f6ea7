/** The players that the servers know, and every change of their wealth. */
import { UR_REALNAME, USER_RIGHT_BINDMOBILE } from '../../src/base/model/users.ts';
import { md5 } from '../../src/base/text/textCodings.ts';
import { itemFamily } from '../../src/base/vocabulary/items.ts';
import type { Files } from '../files.ts';
import { idsOf, isPlayed, playedPerson, type Troupe } from './cast.ts';
import { READY_ACCOUNTS, READY_PASSWORD, type ReadyAccount, type ReadyName } from './readyAccounts.ts';
import type { Shares } from './shares.ts';

export interface Wealth {
  gold: number;
  safeBox: number;
  diamonds: number;
  charm: number;
  gifts: number;
  tickets: number;
  /** All that was ever paid. */
  pay: number;
}

/** Times are seconds since 1970, texts plain Unicode. */
export interface Account extends Wealth {
  id: number;
  name: string;
  digest: string;
  nickname: string;
  /** 0 a woman, 1 a man. */
  gender: number;
  face: number;
  /** The uploaded picture, relative to the page. */
  faceUrl: string;
  rights: number;
  userType: number;
  phone: string;
  /** A guest's open id, or the id at the chat platform. */
  outsideId: string;
  experience: number;
  wins: number;
  losses: number;
  draws: number;
  flees: number;
  /** The level, with bit 7 set for a monthly membership. */
  memberOrder: number;
  memberUntil: number;
  /** By item id. `until` is 0 for an item that does not run out. */
  items: Record<number, { count: number; until: number }>;
  /** The worn items, one of each family. */
  dress: number[];
  blacklist: number[];
  /** Reached through `accountShare`. */
  shares: Shares;
  /** Why the logon server turns this account away. */
  refusal?: { code: number; text: string };
}

interface Saved {
  accounts: Account[];
  /** By the id of a played person. */
  played: Record<number, Shares>;
  shares: Shares;
  /** The names of the seeds that have run. */
  seeded: string[];
}

const FILE = 'accounts.json';
const FIRST_ID = 100_001;
const SAVE_DELAY_MS = 200;
/** After a write that the disk has refused. */
const RETRY_DELAY_MS = 10_000;
const DEFAULT_DRESS = [5001, 6001, 7001, 8001, 9001];

export const digestOf = md5;

/** A newcomer, not yet known to anybody. */
export function newAccount(id: number, given: Partial<Account> = {}): Account {
  return {
    id,
    name: `user${id}`,
    digest: digestOf(crypto.randomUUID()),
    nickname: `玩家${id}`,
    gender: id % 2,
    face: 0,
    faceUrl: '',
    rights: UR_REALNAME,
    userType: 0,
    phone: '',
    outsideId: '',
    gold: 60_000,
    safeBox: 0,
    diamonds: 20,
    charm: 0,
    gifts: 0,
    tickets: 0,
    pay: 0,
    experience: 0,
    wins: 0,
    losses: 0,
    draws: 0,
    flees: 0,
    memberOrder: 0,
    memberUntil: 0,
    items: Object.fromEntries(DEFAULT_DRESS.map((item) => [item, { count: 1, until: 0 }])),
    dress: [...DEFAULT_DRESS],
    blacklist: [],
    shares: {},
    ...structuredClone(given),
  };
}

/** Puts an item on in place of the one of its family, which it gives, or 0. */
export function wear(account: Account, item: number) {
  const old = account.dress.find((worn) => itemFamily(worn) === itemFamily(item)) ?? 0;
  account.dress = [...account.dress.filter((worn) => worn !== old), item];
  return old;
}

function load(files: Files): Saved {
  try {
    const saved: Saved | Account[] = JSON.parse(files.read(FILE)?.toString() ?? '[]');
    // The oldest files are a bare list.
    if (Array.isArray(saved)) return { accounts: saved, played: {}, shares: {}, seeded: [] };
    if (!Array.isArray(saved.accounts)) throw new Error('It has no list of accounts');
    return saved;
  } catch (error) {
    throw new Error(`.local/${FILE} cannot be read: mend it, or delete .local/ to start afresh. ${error}`);
  }
}

/** The membership as the client is told it: none once it has run out. */
export function membership({ memberOrder, memberUntil }: Account, now: number) {
  const secondsLeft = Math.max(0, Math.floor(memberUntil - now));
  return { order: secondsLeft ? memberOrder : 0, secondsLeft };
}

/** The rights as clients are told them. */
export const rightsOf = ({ rights, phone }: Account) => rights | (phone ? USER_RIGHT_BINDMOBILE : 0);

export class Accounts {
  /** Reached through `worldShare`. */
  readonly shares: Shares;
  private readonly accounts = new Map<number, Account>();
  /** The played people who have been asked for. */
  private readonly played = new Map<number, Account>();
  private readonly saved: Saved;
  private saving: NodeJS.Timeout | undefined;
  private closed = false;
  private refused = false;
  private lastId = FIRST_ID - 1;

  constructor(
    private readonly files: Files,
    private readonly onWealth: (account: Account) => void,
    private readonly began: number,
    private readonly report: (error: unknown) => void = console.error,
  ) {
    this.saved = load(files);
    this.shares = this.saved.shares;
    // Laid over a newcomer, so that a file from before a new member was added still loads whole.
    for (const account of this.saved.accounts) this.add(newAccount(account.id, account));
    for (const [name, { memberDays = 0, ...ready }] of Object.entries<ReadyAccount>(READY_ACCOUNTS)) {
      const memberUntil = memberDays && Math.floor(began) + memberDays * 86_400;
      if (!this.byName(name)) this.create({ name, digest: digestOf(READY_PASSWORD), memberUntil, ...ready });
    }
  }

  /** Finds the played people too, which no other search does. */
  byId(id: number) {
    return isPlayed(id) ? (this.played.get(id) ?? this.bringOn(id)) : this.accounts.get(id);
  }

  troupe(troupe: Troupe) {
    return idsOf(troupe).flatMap((id) => this.byId(id) ?? []);
  }

  ready(name: ReadyName) {
    const account = this.byName(name);
    if (!account) throw new Error(`The ready account ${name} is gone`);
    return account;
  }

  /** Runs `seed` unless one of that name has run on these accounts, in this start or an earlier one. */
  seedOnce(name: string, seed: () => void) {
    if (this.saved.seeded.includes(name)) return;
    seed();
    this.saved.seeded.push(name);
    this.save();
  }

  byName(name: string) {
    return this.find((account) => account.name === name);
  }

  byPhone(phone: string) {
    return this.find((account) => phone !== '' && account.phone === phone);
  }

  /** A player may log on by the account's name or by its phone number. */
  byLogonName(name: string) {
    return this.byName(name) ?? this.byPhone(name);
  }

  find(matches: (account: Account) => boolean) {
    return [...this.accounts.values()].find(matches);
  }

  filter(matches: (account: Account) => boolean) {
    return [...this.accounts.values()].filter(matches);
  }

  /** The account, if the digest is its own. */
  verify(id: number, digest: string) {
    const account = this.accounts.get(id);
    return account?.digest === digest.toLowerCase() && !account.refusal ? account : undefined;
  }

  create(given: Partial<Account> = {}) {
    const account = newAccount(this.lastId + 1, given);
    this.add(account);
    this.save();
    return account;
  }

  /** Adds the amounts and tells the player. All or nothing: false when one would leave less than nothing, which only charm may be. */
  book(account: Account, amounts: Partial<Wealth>, { quietly = false } = {}) {
    const totals = (Object.entries(amounts) as [keyof Wealth, number][]).map(
      ([key, amount]) => [key, account[key] + amount] as const,
    );
    if (totals.some(([key, total]) => !Number.isSafeInteger(total) || (total < 0 && key !== 'charm'))) return false;
    for (const [key, total] of totals) account[key] = total;
    this.save();
    if (!quietly) this.onWealth(account);
    return true;
  }

  /** Call it after changing an account by hand. A burst of changes is written once. */
  save(delay = SAVE_DELAY_MS) {
    if (!this.closed) this.saving ??= setTimeout(() => this.flush(), delay);
  }

  flush() {
    if (!this.saving) return;
    clearTimeout(this.saving);
    this.saving = undefined;
    this.saved.accounts = [...this.accounts.values()];
    for (const { id, shares } of this.played.values()) if (Object.keys(shares).length) this.saved.played[id] = shares;
    try {
      this.files.write(FILE, Buffer.from(JSON.stringify(this.saved, undefined, 1)));
      this.refused = false;
    } catch (error) {
      if (!this.refused) this.report(`Until the accounts can be saved, a restart forgets what changes. ${error}`);
      this.refused = true;
      this.save(RETRY_DELAY_MS);
    }
  }

  /** The last write. The file then belongs to the next server, and what ends late here must not overwrite it. */
  close() {
    this.closed = true;
    this.flush();
  }

  private bringOn(id: number) {
    const person = playedPerson(id, this.began);
    if (!person) return undefined;
    const account = newAccount(id, { ...person.given, shares: this.saved.played[id] ?? {} });
    for (const item of person.wears) {
      account.items[item] = { count: 1, until: 0 };
      wear(account, item);
    }
    this.played.set(id, account);
    return account;
  }

  private add(account: Account) {
    this.accounts.set(account.id, account);
    this.lastId = Math.max(this.lastId, account.id);
  }
}
