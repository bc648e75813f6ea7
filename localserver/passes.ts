/** The tokens that the web services have handed out, with which a player may come to the logon server. */
import { digestOf } from './accounts.ts';

/** The user types of accounts that begin with an outside token. */
export const GUEST = 1;
export const CHAT_PLATFORM = 7;
export const PHONE = 100;

export class Passes {
  private readonly digests = new Map<string, string>();

  /** `who` is the guest's open id, the id at the chat platform, or the phone number. It ends an earlier token. */
  grant(userType: number, who: string, token: string) {
    this.digests.set(`${userType}:${who}`, digestOf(token));
  }

  admits(userType: number, who: string, digest: string) {
    return this.digests.get(`${userType}:${who}`) === digest;
  }
}
