/** The tokens that the web services have handed out, with which a player may come to the logon server. */
import { digestOf } from './accounts.ts';

/** The user types of accounts that begin with an outside token. */
export const GUEST = 1;
export const CHAT_PLATFORM = 7;
export const PHONE = 100;

export class Passes {
  private readonly digests = new Map<string, string>();
  private readonly spentLoginCodes = new Set<string>();

  /** `who` is the guest's open id, the id at the chat platform, or the phone number. It ends an earlier token. */
  grant(userType: number, who: string, token: string) {
    this.digests.set(`${userType}:${who}`, digestOf(token));
  }

  /** Whose a simulated host's login code is, while it is unspent. It reads "<open id>.<nonce>". */
  identityOf(loginCode: string) {
    return this.spentLoginCodes.has(loginCode) ? undefined : /^(\w{1,32})\.\w+$/.exec(loginCode)?.[1];
  }

  spend(loginCode: string) {
    this.spentLoginCodes.add(loginCode);
  }

  admits(userType: number, who: string, digest: string) {
    return this.digests.get(`${userType}:${who}`) === digest;
  }
}
