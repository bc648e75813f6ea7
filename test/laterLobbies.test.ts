/**
 * Whatever a visit has been through, its lobby and the windows there show what they show after a fresh start of the
 * same account. `MOVES=40` compares as often on each host, `SEED=2` after other happenings.
 */
import { isDeepStrictEqual } from 'node:util';
import { expect, test } from 'vitest';
import { seeded, shuffled } from '../localserver/chance.ts';
import { Circle, FRIEND, tie } from '../localserver/friends/Circle.ts';
import { Packets } from '../localserver/packets/Packets.ts';
import { g_the_global_data } from '../src/base/global/class_global_data.ts';
import { logOnAgain } from '../src/base/logon/logOnAgain.ts';
import { sceneName, setBackground } from '../src/engine/index.ts';
import { sceneRoot } from '../src/engine/scenes.ts';
import type { PlatformKind } from '../src/platform/index.ts';
import { allLooks } from './fixtures/allLooks.ts';
import { DEEDS, openExchange, purseOf, type Way, walkUpTo } from './fixtures/deeds.ts';
import { dice } from './fixtures/dice.ts';
import { submitAccount } from './fixtures/logonVisit.ts';
import { Monkey } from './fixtures/monkey.ts';
import { useSteadyVisit } from './fixtures/steadyVisit.ts';
import { isInReach, isShown, resize, tap, texts } from './stage.ts';

const ROUNDS = Number(process.env.MOVES ?? 4);
const SEED = Number(process.env.SEED ?? 1);
const HOSTS = ['web', 'android', 'ios', 'minigame'] as const;
/** The first is a member with some of everything; the other is none, and can afford it. */
const ACCOUNTS = ['player1', 'quota'] as const;
/** Plays on the same device in between. */
const GUEST = 'player3';

/** What is read after each step from the bare lobby. Not every host has all. */
const TOUR: Way[] = [
  ['CheckBoxDiamond'],
  ['CheckBoxMatch'],
  ['CheckBoxDiamond', 'ButtonFCreate'],
  ['Game106'],
  ['Head/Press'],
  ['ButtonVip'],
  ['ButtonNotVip'],
  ['ButtonBank'],
  ['ButtonSet'],
  ['ButtonShop', 'Tab_diamond', 'Tab_dress', 'Tab_prop', 'Tab_vip', 'libao'],
  ['ButtonFriend', 'TabFriends', 'TabConversations'],
  ['ButtonActive'],
  ['ButtonMore'],
  ['ButtonDay'],
  ['ButtonNotice'],
  ['Button_Promote'],
  ['ButtonRedBag'],
  [openExchange, 'Tab_PhoneCard', 'Tab_History'],
];

const TABLES: Way[] = [
  ['CheckBoxDiamond', 'ButtonFCreate', 'Sure'],
  ...[298, 106, 311, 315].map((kind) => [`Game${kind}`, `Room${kind}_1`]),
];

const without = (these: Iterable<string>, those: Set<string>) => [...these].filter((looks) => !those.has(looks));

/** Gives one after the other in a random order, and begins anew after the last. */
function deck<T>(cards: readonly T[], random: () => number) {
  let left: T[] = [];
  return () => {
    if (!left.length) left = shuffled(cards, random);
    return left.splice(0, 1)[0];
  };
}

/** One player's visits on one device. It keeps a diary, to tell with a fault. */
class Player {
  private diary: string[] = [];
  private readonly dice;
  private readonly account;
  private readonly visit;
  private readonly monkey;
  private readonly world;
  private readonly own;
  private readonly purse;
  /** The room in which they play, as the client was last told. */
  private position: number | undefined;
  private readonly nextHappening;
  private readonly nextDeed;

  constructor(host: PlatformKind, seed: number) {
    this.dice = dice(seed);
    this.account = this.dice.pick(ACCOUNTS);
    // The platform has taken a game off the lobby.
    const configuration = { extrainfo: JSON.stringify({ delroomlist: '107' }) };
    const quiet = { signed: true, broadcasts: false, company: false };
    this.visit = useSteadyVisit(host, { seed, delay: 0.1, configuration, ...quiet });
    this.monkey = new Monkey(this.visit, seed);
    this.world = this.visit.network.world ?? this.monkey.fail('There are no servers');
    this.own = this.world.accounts.ready(this.account);
    this.purse = purseOf(this.visit, this.account);
    this.sendPacket();
    this.speakAfterLogIns();
    const { gate } = this.world;
    gate.on('userdata', ({ account }) => {
      if (account === this.own) this.position = gate.positions.get(account.id);
    });
    const random = seeded(seed);
    this.nextHappening = deck(Object.keys(this.happenings), random);
    this.nextDeed = deck(DEEDS, random);
  }

  private readonly happenings: Record<string, () => unknown> = {
    'lines break': () => [...this.visit.network.lines].map((line) => line.close()),
    'lines fall silent': () => [...this.visit.network.lines].map((line) => (line.isSilent = true)),
    'the page is hidden': () => this.lookAway(this.dice.pick([3, 50, 700])),
    'at a table': () => this.play(this.dice.pick(TABLES)),
    'an answer is lost': () => this.loseAnswer(),
    'another account': () => this.changeAccount(),
  };

  /** It has been emptied and rewarded, so that the next has to wait. */
  private sendPacket() {
    const packets = new Packets(this.world);
    const packet = packets.send(this.own);
    while (packet.claims.length < packet.parts.length) packets.claim(packet, this.world.accounts.ready('player3'));
    packet.rewarded = true;
  }

  /** So that every visit has lines to read. */
  private speakAfterLogIns() {
    const { gate } = this.world;
    const greeted = new WeakSet<object>();
    gate.on('userdata', (session) => {
      if (!greeted.has(session)) gate.lobbyChat('大家好');
      greeted.add(session);
    });
  }

  /** What may change meanwhile: a friend room that stands empty is closed, and gives its fee back. */
  facts() {
    return { ...this.purse(), position: this.position };
  }

  beginDiary(title: string) {
    this.diary = [title, this.account];
    return this.diary;
  }

  async start() {
    this.diary.push('a fresh start');
    await this.visit.launch(this.account);
    await this.visit.wait(15);
  }

  async live() {
    for (let count = 1 + this.dice.below(4); count > 0; count--) {
      await this.happen(this.nextHappening());
      await this.visit.wait(this.dice.pick([0.2, 1, 5]));
      if (this.dice.below(2)) await this.goHome();
    }
    await this.happen('an answer is lost');
    // A hand that was left is played on.
    await this.goHome();
    await this.visit.until(() => !this.world.roomUsers.get(this.own.id)?.table?.isPlaying, 600);
    await this.visit.wait(15);
  }

  private async happen(name: string) {
    this.diary.push(name);
    await this.happenings[name]();
  }

  /** What the lobby shows, and all that opens there. */
  async read() {
    const seen = new Set<string>();
    for (const way of TOUR) await this.lookAround(way, seen);
    await this.goHome();
    return seen;
  }

  /** Adds what shows after each step from the bare lobby, as far as the way goes. */
  private async lookAround(way: Way, seen: Set<string>) {
    await this.goHome();
    for (const looks of allLooks()) seen.add(looks);
    await this.open(way, async () => {
      await this.visit.wait(2);
      for (const looks of allLooks()) seen.add(looks);
    });
  }

  /** As far as the way goes. */
  private async open(way: Way, afterStep = () => this.visit.wait(0.6)) {
    for (const step of way) {
      if (typeof step !== 'string') step();
      else if (isInReach(step)) tap(step);
      else return false;
      await afterStep();
    }
    return true;
  }

  /** To the bare lobby and its games, also by a new logon. */
  private async goHome() {
    const { visit, monkey } = this;
    await monkey.goHome();
    while (visit.isOut()) {
      if (visit.hasEnded()) await this.start();
      else await visit.until(() => sceneName() === 'LobbyScene');
      await monkey.goHome();
    }
    await this.open(['CheckBoxGold']);
  }

  private async lookAway(seconds: number) {
    this.diary.push(`… for ${seconds} s`);
    setBackground(true);
    await this.visit.passUnseen(seconds);
    setBackground(false);
  }

  private async play(way: Way) {
    await this.goHome();
    this.diary.push(`… by ${way.join(', ')}`);
    await this.open(way);
    await this.visit.wait(this.dice.pick([1, 5, 20]));
    await this.open(['FreeButtons/ReadyBtn']);
    await this.visit.wait(this.dice.pick([1, 5, 20]));
  }

  /** Does something and never hears of it. The window that stays open then shows what it shows when opened anew. */
  private async loseAnswer() {
    const { visit, diary } = this;
    const { screen } = visit.device;
    const [name, way, deed] = await this.findDeed();
    diary.push(`… to ${name}`);
    const [before, lobby] = [this.purse(), sceneRoot()];
    tap(deed);
    await visit.until(() => !isDeepStrictEqual(this.purse(), before), 3).catch(() => diary.push('… it was refused'));
    for (const line of visit.network.lines) line.isSilent = true;
    const isTold = () => [...texts(), screen.dialog?.text].some((text) => text?.includes('结果未知'));
    await visit.until(isTold, 15).catch(() => diary.push('… and nobody says so'));
    if (!isTold()) return;
    await this.agree();
    await visit.wait(30);
    await this.agree();
    const facts = this.facts();
    if (sceneRoot() !== lobby || sceneName() !== 'LobbyScene') return;
    // Only who gives up the form for a new name is told whether they have it.
    const left = allLooks().filter((looks) => !looks.includes('Player/TextNick'));
    const anew = new Set<string>();
    // The lobby behind it may have turned to the friend rooms, where one waits.
    for (const other of [['CheckBoxDiamond'], way.slice(0, -1)]) await this.lookAround(other, anew);
    if (isDeepStrictEqual(this.facts(), facts)) expect.soft(without(left, anew), diary.join('\n')).toEqual([]);
  }

  /** With what a message box says. */
  private async agree() {
    const { screen } = this.visit.device;
    if (screen.dialog) screen.press('确定');
    else await this.open(['btn_sure']);
  }

  /** Up to its last step. */
  private async findDeed() {
    for (;;) {
      const [name, way] = this.nextDeed();
      await this.goHome();
      const deed = await walkUpTo(this.visit, way, 3).catch(() => undefined);
      if (deed) return [name, way, deed] as const;
    }
  }

  /** So that it shows if anything of theirs stays: a talk with a friend of both, a request, and a friend room's rule. */
  private async liveAsGuest() {
    const { accounts } = this.world;
    const circle = new Circle(this.world);
    const [, friend] = accounts.troupe('regulars');
    const guest = accounts.ready(GUEST);
    for (const account of [this.own, guest]) tie(account, friend, FRIEND);
    circle.say(friend, guest, { msg: '在吗？' });
    circle.ask(this.dice.pick(accounts.troupe('friends')), guest);
    await this.open(['CheckBoxDiamond', 'ButtonFCreate', 'js_8/Toggle', 'Sure']);
    await this.visit.wait(3);
  }

  private async changeAccount() {
    for (const account of [GUEST, this.account]) {
      await this.goHome();
      if (await this.open(['ButtonSet', 'Button_SwitchAccount'])) {
        await this.visit.until(() => isShown('agree'));
        await this.visit.go('agree');
        submitAccount(account);
      } else {
        // In the mini-game runtime only binding leads to another account.
        g_the_global_data.set_local_accout(account, '123456');
        logOnAgain();
        await this.visit.until(() => sceneName() === 'LogonScene');
      }
      await this.visit.until(() => sceneName() === 'LobbyScene');
      await this.visit.wait(3);
      if (account === GUEST) await this.liveAsGuest();
    }
  }
}

test.for(HOSTS.map((host, i) => ({ host, seed: SEED * 100 + i })))(
  'on $host a later lobby shows what a fresh one shows',
  { timeout: 60_000 + ROUNDS * 30_000 },
  async ({ host, seed }) => {
    const player = new Player(host, seed);
    resize();
    await player.start();
    await player.read();
    for (let round = 1; round <= ROUNDS; round++) {
      const diary = player.beginDiary(`${host}, seed ${seed}, round ${round}`);
      await player.live();
      const before = player.facts();
      const later = await player.read();
      await player.start();
      const fresh = await player.read();
      if (!isDeepStrictEqual(player.facts(), before)) continue;
      // Of the days that a referral adds to a membership only the next logon tells.
      const isTold = (looks: string) => !diary.join().includes('referrals') || !/到期日|有效期/.test(looks);
      const differences = { later: without(later, fresh).filter(isTold), fresh: without(fresh, later).filter(isTold) };
      expect.soft(differences, diary.join('\n')).toEqual({ later: [], fresh: [] });
    }
  },
);
