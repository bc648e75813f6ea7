/** The codes of text messages. No phone receives them here: they appear in the server's log. */
import { randomInt } from 'node:crypto';
import type { Clock } from '../clock.ts';

/** By the `type` of the request. A code is good only for what it was sent for. */
export const PURPOSES = ['binding', 'reset', 'logon'] as const;
type Purpose = (typeof PURPOSES)[number];

const GOOD_SECONDS = 600;
const TRIES = 5;

export class TextCodes {
  private readonly sent = new Map<string, { code: string; until: number; tries: number }>();

  constructor(
    private readonly clock: Clock,
    private readonly log: (line: string) => void,
  ) {}

  /** Ends the code before it. */
  send(phone: string, purpose: Purpose) {
    const code = String(randomInt(100_000, 1_000_000));
    this.sent.set(`${purpose}:${phone}`, { code, until: this.clock.now() + GOOD_SECONDS, tries: TRIES });
    this.log(`  ✉  Text message to ${phone}: your ${purpose} code is ${code}`);
  }

  /** A few wrong codes use the right one up. */
  check(phone: string, purpose: Purpose, code: string) {
    const key = `${purpose}:${phone}`;
    const sent = this.sent.get(key);
    if (!sent) return false;
    const isRight = sent.code === code && this.clock.now() < sent.until;
    if (!isRight && --sent.tries === 0) this.sent.delete(key);
    return isRight;
  }

  /** The right code works once. */
  redeem(phone: string, purpose: Purpose, code: string) {
    return this.check(phone, purpose, code) && this.sent.delete(`${purpose}:${phone}`);
  }
}
