/** The life that bots bring to a card table: they answer what a person says, and come to watch their second hand. */
import { US_LOOKON } from '../../src/base/messages/def/GlobalDef.ts';
import { BOT_VOICES, idsOf } from '../people/cast.ts';
import { gbk } from '../texts.ts';
import type { Expression } from './game.ts';
import type { Table } from './table.ts';
import { askForCards, isNoCheat, sayLine, sayVoice } from './talk.ts';
import type { User } from './user.ts';

/** They fit any table and any words, a greeting too, and between hands as well. */
const LINES = [
  '哈哈，跟你打牌真开心',
  '边耍边摆龙门阵，安逸',
  '今天手气一般，手下留情',
  '要得要得',
  '这盘看我的',
  '你打得多好的',
];
const GREETINGS = ['我来看两把，学习一下', '路过，给大家加个油', '这桌好热闹'];
/** How many answers there are of each kind. The friendly emotions come first. */
const CHOICES = { line: LINES.length, voice: 3, emotion: 13, phrase: 7 };
/** Far from those who fill the chairs, so that a watcher changes nobody's seat. */
const ONLOOKERS = idsOf('tables').slice(-100);
const SECONDS = { answer: 1.6, voice: 2, come: 3, ask: 2, greet: 4 };

export class Company {
  private isAnswering = false;
  /** The latest answer of each kind. */
  private readonly answered = { line: 0, voice: 0, emotion: 0, phrase: 0 };
  /** By person: the hands begun since they sat down. */
  private hands = new Map<User, number>();
  private onlookers: User[] = [];

  constructor(private readonly table: Table) {}

  answerLine() {
    this.answer((bot) => sayLine(this.table, bot, gbk(LINES[this.another('line')])));
  }

  /** Once the person's own message has been heard out. */
  answerVoice(seconds: number) {
    const address = ({ account }: User) => `${BOT_VOICES}reply_${this.another('voice')}_${account.gender}.mp3`;
    this.answer((bot) => sayVoice(this.table, bot, address(bot), SECONDS.voice), seconds);
  }

  answerInKind(kind: Expression, echo: (chair: number, index: number) => void) {
    this.answer((bot) => echo(bot.chair, this.another(kind)));
  }

  handBegins() {
    const { table } = this;
    const { people, hands: hand } = table;
    this.hands = new Map(people.map((person) => [person, (this.hands.get(person) ?? 0) + 1]));
    if (!table.world.company || isNoCheat(table) || people.length !== 1 || this.hands.get(people[0]) !== 2) return;
    const inHand = (seconds: number, fn: () => void) =>
      table.after(seconds, () => table.isPlaying && table.hands === hand && people[0].table === table && fn());
    inHand(SECONDS.come, () => {
      const [person] = people;
      const [asker, greeter] = [person, this.pick(table.players.filter(({ isBot }) => isBot))].map(
        (watched) => watched && this.bringBehind(watched),
      );
      if (asker) inHand(SECONDS.ask, () => asker.table && askForCards(table, asker, person));
      if (greeter) inHand(SECONDS.greet, () => greeter.table && sayLine(table, greeter, gbk(this.pick(GREETINGS))));
    });
  }

  handEnds() {
    for (const onlooker of this.onlookers.splice(0)) onlooker.table?.release(onlooker);
  }

  private bringBehind({ chair }: User) {
    const { table } = this;
    const id = this.pick(ONLOOKERS.filter((id) => !table.room.users.has(id) && !table.bars(id)));
    const account = table.world.accounts.byId(id ?? 0);
    if (!account) return undefined;
    const onlooker = table.room.bring(account);
    table.admit(onlooker, chair, US_LOOKON);
    this.onlookers.push(onlooker);
    return onlooker;
  }

  /** One answer at a time, however much is said. */
  private answer(say: (bot: User) => void, wait = 0) {
    const { table } = this;
    if (!table.world.company || this.isAnswering) return;
    this.isAnswering = true;
    table.after(wait + SECONDS.answer, () => {
      this.isAnswering = false;
      const bots = table.players.filter(({ isBot }) => isBot);
      if (bots.length) say(this.pick(bots));
    });
  }

  /** Never the answer just given. */
  private another(kind: keyof typeof CHOICES) {
    const count = CHOICES[kind];
    this.answered[kind] = (this.answered[kind] + 1 + this.below(count - 1)) % count;
    return this.answered[kind];
  }

  private below(count: number) {
    return Math.floor(this.table.world.chanceOf('talk')() * count);
  }

  private pick<T>(list: readonly T[]) {
    return list[this.below(list.length)];
  }
}
