/** Red packets: the house's gold in six parts, who has taken them, and the played people who take their share. */
import { PACKET, PACKET_STATE } from '../../src/base/vocabulary/promotion.ts';
import { shuffled } from '../chance.ts';
import type { Account } from '../people/accounts.ts';
import { isPlayed } from '../people/cast.ts';
import { worldShare } from '../people/shares.ts';
import type { World } from '../world.ts';

export interface Packet {
  id: number;
  owner: number;
  sent: number;
  /** In the order in which they are taken. */
  parts: number[];
  claims: { user: number; gold: number; time: number }[];
  /** The owner has had the day of membership. */
  rewarded: boolean;
}

/** The last part waits longer, for a second window. */
const BOT_SECONDS = { next: 15, last: 120 };
const SEEDED_PACKETS = 5;

const storeOf = worldShare('packets', () => ({ packets: [] as Packet[] }));

export const isEmpty = ({ claims }: Packet) => claims.length >= PACKET.parts;
export const hasClaimed = (packet: Packet | undefined, { id }: Account) =>
  !!packet?.claims.some(({ user }) => user === id);

export function stateOf(packet: Packet | undefined) {
  if (packet?.rewarded) return PACKET_STATE.rewarded;
  return packet && isEmpty(packet) ? PACKET_STATE.complete : PACKET_STATE.open;
}

/** Everybody gets the least; the rest is cut at random places. */
function split(random: () => number) {
  const free = PACKET.gold - PACKET.parts * PACKET.leastPart;
  const cuts = Array.from({ length: PACKET.parts - 1 }, () => Math.floor(random() * free)).sort((a, b) => a - b);
  return [...cuts, free].map((cut, i) => PACKET.leastPart + cut - (cuts[i - 1] ?? 0));
}

export class Packets {
  private readonly all: Packet[];
  private readonly random: () => number;

  constructor(private readonly world: World) {
    this.all = storeOf(world.accounts).packets;
    this.random = world.chanceOf('packets');
    for (const packet of this.all) this.awaitBot(packet);
    world.accounts.seedOnce('packets', () => {
      const bots = world.accounts.troupe('packets');
      for (const [n, owner] of bots.slice(0, SEEDED_PACKETS).entries()) {
        const packet = this.send(owner);
        for (const bot of bots.slice(SEEDED_PACKETS, SEEDED_PACKETS + n)) this.claim(packet, bot);
      }
    });
  }

  byId(id: number): Packet | undefined {
    return this.all[id - 1];
  }

  /** The packet that stands in the way of the owner's next. */
  ownOf({ id }: Account) {
    const last = this.all.findLast(({ owner }) => owner === id);
    return last?.rewarded && this.secondsLeft(last) === 0 ? undefined : last;
  }

  secondsLeft(packet: Packet | undefined) {
    return packet ? Math.max(0, Math.ceil(packet.sent + PACKET.hoursBetween * 3600 - this.world.clock.now())) : 0;
  }

  /** The newest first. */
  claimsOf({ id }: Account) {
    const ownIn = ({ owner, claims }: Packet) =>
      claims.flatMap((claim) => (claim.user === id ? { ...claim, owner } : []));
    return this.all
      .flatMap(ownIn)
      .sort((a, b) => a.time - b.time)
      .reverse();
  }

  send(owner: Account) {
    const [id, sent] = [this.all.length + 1, this.world.clock.now()];
    const packet: Packet = { id, owner: owner.id, sent, parts: split(this.random), claims: [], rewarded: false };
    this.all.push(packet);
    this.world.accounts.save();
    this.awaitBot(packet);
    return packet;
  }

  /** Pays the next part, and gives it. */
  claim(packet: Packet, account: Account) {
    const gold = packet.parts[packet.claims.length];
    packet.claims.push({ user: account.id, gold, time: this.world.clock.now() });
    this.world.accounts.book(account, { gold });
    return gold;
  }

  private awaitBot(packet: Packet) {
    const { accounts, clock, company } = this.world;
    if (!company || isPlayed(packet.owner) || isEmpty(packet)) return;
    const isLast = () => packet.claims.length === PACKET.parts - 1;
    const waitsForLast = isLast();
    clock.after(waitsForLast ? BOT_SECONDS.last : BOT_SECONDS.next, () => {
      const bot = shuffled(accounts.troupe('packets'), this.random).find((one) => !hasClaimed(packet, one));
      // A player's claim meanwhile may have left only the last part, or none.
      if (bot && !isEmpty(packet) && isLast() === waitsForLast) this.claim(packet, bot);
      this.awaitBot(packet);
    });
  }
}
