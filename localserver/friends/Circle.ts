/** Friendships, requests, lines and face-to-face groups, for people and played people alike. A text is a refusal. */
import { EventEmitter } from 'node:events';
import type { GateMessage, Line, Words } from '../../src/base/gate/commands.ts';
import type { Account } from '../people/accounts.ts';
import { accountShare } from '../people/shares.ts';
import type { World } from '../world.ts';
import { described } from './people.ts';

/**
 * How one account sees another: a friend, asked and yet to answer, or asking and waiting for an
 * answer. No tie is `undefined` and `FRIEND` is 0, so compare with `===`, not by truth.
 */
export const [FRIEND, ASKED, ASKING] = [0, 1, 2];
const MOST_WAITING = 100;

export const circleOf = accountShare('friends', () => ({
  /** By the other's id. */
  ties: {} as Partial<Record<number, number>>,
  waiting: [] as Line[],
}));

export const tieOf = (own: Account, other: Account) => circleOf(own).ties[other.id];

/** `status` is as `own` sees it. */
export function tie(own: Account, other: Account, status: number) {
  circleOf(own).ties[other.id] = status;
  circleOf(other).ties[own.id] = status === FRIEND ? FRIEND : ASKED + ASKING - status;
}

/**
 * Each is emitted after the change and its messages, so a listener finds the new state.
 */
interface News {
  asked: [from: Account, to: Account];
  said: [from: Account, to: Account, words: Words];
  joined: [num: string];
  invited: [guest: Account, host: Account, pwd: string];
}

/**
 * Ties and waiting lines belong to the accounts, and `set` and `say` save them; the groups live in
 * this object alone.
 */
export class Circle extends EventEmitter<News> {
  /** The digits of each member of a group. */
  private readonly groups = new Map<Account, string>();

  constructor(private readonly world: World) {
    super();
  }

  describe(account: Account) {
    return described(account, this.world.clock.now());
  }

  ask(from: Account, to: Account) {
    if (from === to) return '不能添加自己为好友';
    const status = tieOf(from, to);
    if (status === FRIEND) return '对方已经是您的好友';
    if (status === ASKED) return '已经发送过申请，请等待对方确认';
    // Two requests that cross make a friendship: if A has asked B and B now asks A, B hears of the
    // acceptance here, and A through `answer`.
    if (status === ASKING) {
      this.world.gate.push(from.id, { cmd: 'opreq', userid: to.id, opcode: 1 });
      return this.answer(from, to, true);
    }
    this.set(from, to, ASKED);
    this.world.gate.push(to.id, { cmd: 'addreq', friendinfo: this.describe(from) });
    this.emit('asked', from, to);
  }

  /**
   * Only the one who was asked can answer, and once for each request. A no wipes both ends, so the
   * asker may ask again.
   */
  answer(own: Account, asker: Account, accepts: boolean) {
    if (tieOf(own, asker) !== ASKING) return '该申请已失效';
    this.set(own, asker, accepts ? FRIEND : undefined);
    this.world.gate.push(asker.id, { cmd: 'opreq', userid: own.id, opcode: +accepts });
  }

  /**
   * Ends a friendship or takes back one's own request; the other side gets no message.
   */
  remove(own: Account, other: Account) {
    if (tieOf(own, other) === ASKING) return '请先处理对方的申请';
    this.set(own, other, undefined);
  }

  say(from: Account, to: Account, words: Words) {
    if (tieOf(from, to) !== FRIEND) return '对方还不是您的好友';
    const { gate, accounts } = this.world;
    const line = { userid: from.id, ...words };
    // Without a session the line waits with the receiver, who keeps the newest 100: the 101st
    // pushes out the oldest. `said` is emitted either way.
    if (gate.sessionOf(to.id))
      gate.push(to.id, 'msg' in line ? { cmd: 'fchat', rescode: 0, ...line } : { cmd: 'fsound', rescode: 0, ...line });
    else circleOf(to).waiting = [...circleOf(to).waiting, line].slice(-MOST_WAITING);
    accounts.save();
    this.emit('said', from, to, words);
  }

  /** Only from a seat in that room. */
  invite(host: Account, guest: Account, kindid: number, serverid: number, pwd: string) {
    const { table, room } = this.world.roomUsers.get(host.id) ?? {};
    if (!table || room?.info.kind !== kindid || room.info.id !== serverid || tieOf(host, guest) !== FRIEND) return;
    this.world.gate.push(guest.id, { cmd: 'finvite', userid: host.id, nick: host.nickname, kindid, serverid, pwd });
    this.emit('invited', guest, host, pwd);
  }

  members(num: string | undefined) {
    return [...this.groups].filter(([, digits]) => digits === num).map(([member]) => member);
  }

  join(account: Account, num: string) {
    // The order matters. Leaving first tells the old group; telling the new one before entering it
    // spares newcomers the news of their own arrival; the list made after that holds them too.
    this.leave(account);
    this.tellGroup(num, { cmd: 'find4num', rescode: 0, friendlist: [this.describe(account)] });
    this.groups.set(account, num);
    const friendlist = this.members(num).map((member) => this.describe(member));
    this.world.gate.push(account.id, { cmd: 'find4num', rescode: 0, friendlist });
    this.emit('joined', num);
  }

  leave(account: Account) {
    // Read before the deletion, which loses the number. The group is told after it, so the leaver
    // hears nothing.
    const num = this.groups.get(account);
    if (this.groups.delete(account)) this.tellGroup(num, { cmd: 'find4num', rescode: 0, del: account.id });
  }

  /** Ends the group, unless the member is alone in it. */
  befriendGroup(account: Account) {
    const num = this.groups.get(account);
    const members = this.members(num);
    // Must come before the deletions, as `tellGroup` finds its receivers in `groups`.
    this.tellGroup(num, { cmd: 'add4num', rescode: 0, userids: members.map(({ id }) => id) });
    if (members.length < 2) return;
    for (const member of members) {
      this.groups.delete(member);
      // Goes over each pair from both ends, and overwrites a request still open between them.
      for (const other of members) if (other !== member) this.set(member, other, FRIEND);
    }
  }

  private tellGroup(num: string | undefined, message: GateMessage) {
    for (const { id } of this.members(num)) this.world.gate.push(id, message);
  }

  private set(own: Account, other: Account, status: number | undefined) {
    if (status === undefined) {
      delete circleOf(own).ties[other.id];
      delete circleOf(other).ties[own.id];
    } else tie(own, other, status);
    this.world.accounts.save();
  }
}
