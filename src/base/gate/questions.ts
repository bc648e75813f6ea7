/**
 * What is asked over the gate. Every question ends with an answer: the service's, or else the client's own, which says
 * that nothing went out or that the result is unknown.
 */
import { guarded, ticksOf } from '../../engine/component.ts';
import { living } from '../wire/listeners.ts';

/**
 * - `reads` changes nothing: it waits for a line, and is asked again when that breaks.
 * - `acts` goes out at once or fails at once, and never comes later by surprise.
 * - `speaks` is the same, but may be repeated while its answer is out.
 * - `tells` is the same, but gets no answer once it is out.
 */
export type Manner = 'reads' | 'acts' | 'speaks' | 'tells';

// The client's own answers, in place of a relay's flag or a service's code
export const NOT_SENT = -10_001;
export const UNKNOWN = -10_002;
export const ELSEWHERE = -10_003;

const OWN_WORDS: Partial<Record<number, string>> = {
  [NOT_SENT]: '网络未连接，操作没有提交，请稍后再试',
  [UNKNOWN]: '没有收到答复，结果未知，请先查看是否已经成功',
  [ELSEWHERE]: '您的账号在其他设备登录，操作没有提交',
};

/** Nothing for a code that came from outside. */
export const ownWords = (code: number) => OWN_WORDS[code];

/** Nothing went out, so nothing can have been done. */
export const isUnsent = (code: number | undefined) => code === NOT_SENT || code === ELSEWHERE;

/** It went out, and may have been done all the same. */
export const isUnknown = (code: number | undefined) => code === UNKNOWN;

/** Sooner than the busy overlay, which would ask to try again. */
const PATIENCE = ticksOf(9);
/** An answer that is later than this never comes. */
const OBLIVION = ticksOf(30);

export interface Question {
  /** As it travels. The same is not sent again while its answer is out, and its latest asker gets the answer. */
  text: string;
  manner: Manner;
  /** What its answer is known by, where that has no id. */
  topic?: string;
  /** After the end of its scene a question that only reads does not go out any more. */
  asker: object | null;
  /** Takes one of the client's own answers. */
  fail(code: number): void;
}

interface Open<Q> {
  /** None once it has been answered, while another answer may still come. */
  question: Q | undefined;
  topic: string | undefined;
  /** The line by which it went out; none until then. */
  line: number | undefined;
  sentAt: number;
}

export class Questions<Q extends Question> {
  /** In the order in which they went out, for so come the answers that have no id. */
  private readonly open = new Map<number, Open<Q>>();
  private nextId = 0;
  /** In ticks. */
  private time = 0;

  constructor(
    /** The line that can carry questions now, if any. Each line has a number of its own. */
    private readonly line: () => number | undefined,
    private readonly send: (question: Q, id: number) => void,
  ) {}

  ask(question: Q) {
    for (const [id, entry] of this.open) {
      if (entry.question?.text !== question.text || question.manner === 'speaks') continue;
      entry.question = question;
      if (question.manner === 'reads' && this.isOverdue(entry)) this.carry(id, entry);
      return;
    }
    const entry = { question, topic: question.topic, line: undefined, sentAt: 0 };
    const id = this.nextId++;
    this.open.set(id, entry);
    this.carry(id, entry);
  }

  /** Ends the question with that id, and gives it. */
  take(id: number) {
    const entry = this.open.get(id);
    this.open.delete(id);
    return entry?.question;
  }

  /** The same for the one that has waited longest for an answer about the topic. */
  takeOldest(topic: string) {
    for (const [id, entry] of this.open)
      if (entry.topic === topic && entry.line !== undefined && !this.isOverdue(entry, OBLIVION)) return this.take(id);
    return undefined;
  }

  /** Once a frame. Failures are told here and never in `ask`, whose caller may not have shown its overlay yet. */
  update(ticks: number) {
    this.time += ticks;
    if (!this.open.size) return;
    const [line, end] = [this.line(), this.nextId];
    for (const [id, entry] of this.open) {
      // A listener may ask again at once.
      if (id >= end) break;
      const { question } = entry;
      const isCarried = entry.line !== undefined && entry.line === line;
      // While an answer may come, its place is kept, or it would be taken for the next one's.
      const isOver = !isCarried || this.isOverdue(entry, OBLIVION);
      if (question?.manner === 'reads') {
        const isWanted = !question.asker || living(question.asker);
        if (isWanted && !isCarried) this.carry(id, entry);
        else if (!isWanted && isOver) this.open.delete(id);
      } else if (!isCarried || this.isOverdue(entry)) {
        entry.question = undefined;
        if (isOver) this.open.delete(id);
        guarded(question?.fail, question, entry.line === undefined ? NOT_SENT : UNKNOWN);
      }
    }
  }

  private carry(id: number, entry: Open<Q>) {
    const line = this.line();
    if (line === undefined || !entry.question) return;
    const isAgain = entry.line === line && !this.isOverdue(entry, OBLIVION);
    [entry.line, entry.sentAt] = [line, this.time];
    if (isAgain) {
      // Asked twice over one line, it is answered twice. The first answer will do.
      this.open.set(this.nextId++, { ...entry, question: undefined });
    } else {
      this.open.delete(id);
      this.open.set(id, entry);
    }
    if (entry.question.manner === 'tells') this.open.delete(id);
    this.send(entry.question, id);
  }

  private isOverdue({ line, sentAt }: Open<Q>, patience = PATIENCE) {
    return line !== undefined && this.time - sentAt >= patience;
  }
}
