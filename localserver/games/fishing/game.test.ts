/*
 * Plays the fishing room through the messages of its guests and checks what they hear and what
 * their purses hold. Most tests start from `emptySea`, where fish enter only when staged and
 * queued rolls decide the hits, so each sum can be worked out by hand. There a fish must be
 * brought before it is hit, and a roll queued before the hit that is to use it. One test checks
 * the odds without a room, and the last runs a stocked sea with bots and keeps its own books
 * beside the server's.
 */
import { expect, test } from 'vitest';
import { MDM_GF_GAME } from '../../../src/base/messages/frame/GlobalFrame.ts';
import * as M from '../../../src/fishing/logic/GameMessage311.ts';
import { type Guest, openRooms, read } from '../../../test/fixtures/roomGuests.ts';
import { seeded } from '../../chance.ts';
import { crossingSeconds, outcomeOf } from './odds.ts';
import { stagingOf } from './staging.ts';

const fire = (guest: Guest, bulletLevel = 1, nFlag = 0) =>
  guest.game(M.SUB_C_USER_FIRE, new M.CMD_C_UserFire({ bulletLevel, nFlag }));
/**
 * The fish type sent is 32 whatever the fish is, so a right payment shows that the server went by
 * its own record.
 */
const hit = (guest: Guest, nFishID: number, bulletLevel = 1) =>
  guest.game(M.SUB_C_CATCH_FISH, new M.CMD_C_CatchFish({ nFishID, fishType: 32, bulletLevel }));
/**
 * Empties the guest's packets, so each call gives only the message numbers since the one before.
 */
const heard = (guest: Guest) => guest.packets.splice(0).flatMap(({ main, sub }) => (main === MDM_GF_GAME ? sub : []));

function emptySea(gold = 50_000) {
  const { world, enter } = openRooms();
  // This has to be set before the first guest sits, because a `Sea` stocks itself while it is
  // being built.
  const staging = Object.assign(stagingOf(world), { isEmpty: true });
  const join = () => enter(1, { gold }, { kind: M.KIND_ID }).sit().look();
  const guest = join();
  let lastId = 0;
  // The advance of 0.25 seconds is one tick of the sea, which lets the staged fish in. `lastId`
  // counts along with the sea's own ids, so it holds only while no other fish enters.
  function bring(fishType: number) {
    staging.fish.push({ fishType });
    world.clock.advance(0.25);
    return ++lastId;
  }
  return { world, staging, guest, join, bring };
}

test('an arrival is told the table in order, with its fish in mid-swim', () => {
  const { world, guest, join, bring } = emptySea();
  bring(30);
  bring(36);
  world.clock.advance(7);
  guest.news();
  const second = join();
  // The first fish has swum for 7.25 seconds, told as 7. The koi came later but has a message of
  // its own, so it is not the last one here.
  expect(second.last(MDM_GF_GAME, M.SUB_S_FISH_INFO, M.CMD_S_FishInfo)).toMatchObject({ nFishID: 1, nRunTime: 7 });
  // There is one 107 for the level of each gun, and the fish come last, as 108 and 119. The guest
  // who was already seated hears only the newcomer's level.
  expect([heard(second), heard(guest)]).toEqual([[7, 106, 118, 107, 107, 114, 115, 108, 119], [107]]);
});

test("a hit needs a paid shot of its level, and pays by the server's own type", () => {
  const { staging, guest, bring } = emptySea();
  const id = bring(5);
  staging.rolls.push(0);
  guest.news();
  hit(guest, id);
  // None of these levels exists, so no shot is charged and the queued roll stays unused.
  for (const level of [0, 7, -1]) hit(fire(guest, level), id, level);
  // The shot of level 1 costs 100 and stays in flight, because the hit claims level 6.
  hit(fire(guest, 1), id, 6);
  expect({ heard: heard(guest), gold: guest.account.gold }).toEqual({ heard: [110, 111], gold: 49_900 });
  // The first hit uses up the flying shot and the queued roll, and earns 400. The second has no
  // shot left and brings nothing.
  hit(hit(guest, id), id);
  expect({ heard: heard(guest), gold: guest.account.gold }).toEqual({ heard: [109, 110, 115], gold: 50_300 });
});

test('gold that runs out ends the lock, and buys no further shot', () => {
  const { guest } = emptySea(1500);
  guest.news();
  // The shot costs 1000 and leaves 500, too little for another of level 6, so 117 ends the lock.
  expect(heard(fire(guest, 6, 1))).toEqual([110, 111, 117]);
  expect({ heard: heard(fire(guest, 6)), gold: guest.account.gold }).toEqual({ heard: [], gold: 500 });
});

test('the octopus pays at the 15th and the 50th hit, and the koi its gifts', () => {
  const { staging, guest, bring } = emptySea();
  const id = bring(33);
  for (let i = 0; i < 50; i++) hit(fire(guest), id);
  const prizes = guest.all(MDM_GF_GAME, M.SUB_S_CATCH_FISH, M.CMD_S_CatchFish);
  // At 100 a shot, the 15th hit pays 15 times the cost and the 50th the other 35 times.
  expect(prizes).toMatchObject([
    { add_score: 1500, show_dead: 0 },
    { add_score: 3500, show_dead: 1 },
  ]);
  // Index 24 is the 25th hit of 50, which leaves half the health.
  expect(guest.all(MDM_GF_GAME, M.SUB_S_BOSS_BLOOD_INFO, M.CMD_S_BossBloodInfo)[24].blood_per).toBe(50);

  const koi = bring(36);
  staging.rolls.push(0);
  hit(fire(guest), koi);
  // The number of gifts is drawn when the koi enters, so the catch has to book the very number
  // that was announced.
  expect(guest.account.gifts).toBe(guest.last(MDM_GF_GAME, M.SUB_S_GIFT_FISH_INFO, M.CMD_S_GiftFishInfo).nGiftNum);
});

test.each(['caught', 'gone'])('eighty catches bring the boss, and the next stage once he is %s', (end) => {
  const { world, staging, guest, bring } = emptySea();
  const strike = (id: number) => staging.rolls.push(0) && hit(fire(guest), id);
  // Between two ticks of the sea.
  world.clock.advance(0.1);
  for (let i = 0; i < 80; i++) strike(bring(1));
  expect(heard(guest).slice(-2)).toEqual([115, 112]);
  world.clock.advance(4.1);
  // The client's word that the boss has finished changes nothing: only his entry, 108, is heard.
  guest.game(M.SUB_C_BOSS_TRACE_FINISH, new M.CMD_C_BossTraceFinish({ fishType: 35 }));
  expect(heard(guest)).toEqual([108]);
  if (end === 'gone') world.clock.advance(39.95);
  // The 80 small fish had the ids 1 to 80, so the boss is 81. If he is gone, the shot is still
  // charged.
  strike(81);
  world.clock.advance(45);
  expect(guest.all(MDM_GF_GAME, M.SUB_S_STAGE_INFO, M.CMD_S_StageInfo)).toMatchObject([
    { stage_id: 2, need_fish_num: 100 },
  ]);
  // 81 shots cost 8,100 and the 80 small fish pay 200 each, which makes 57,900. The boss adds 100
  // times the shot's cost, 10,000.
  expect(guest.account.gold).toBe(end === 'caught' ? 67_900 : 57_900);
});

test('a million hits return what they cost', () => {
  const random = seeded(5);
  let paid = 0;
  // A fish of multiple m pays on rolls below 1 / m, so each hit returns 1 on average.
  for (let i = 0; i < 1e6; i++) paid += outcomeOf(1 + (i % 32), 1, 1, random())?.multiple ?? 0;
  expect(Math.abs(paid / 1e6 - 1)).toBeLessThan(0.03);
});

test('ten minutes with people and bots coming and going: purses add up, stages pass, the sea stays full', () => {
  const { world, enter } = openRooms({ bots: true });
  const join = () => enter(1, { gold: 500_000 }, { kind: M.KIND_ID }).sit().look();
  const [random, host] = [seeded(2), join()];
  // By fish id, the time at which its swim ends, as the host can tell from the messages.
  const living = new Map<number, number>();
  const [species, counts] = [new Set<number>(), [] as number[]];
  // The test's own ledger. Those who leave stay in it, so their accounts are compared at the end
  // too.
  const purses = new Map([[host, 500_000]]);
  const chairs = new Map([[0, host]]);
  let stage = 0;

  function listen(now: number) {
    for (const packet of host.packets.splice(0).filter(({ main }) => main === MDM_GF_GAME)) {
      if (packet.sub === M.SUB_S_STAGE_INFO) stage = read(M.CMD_S_StageInfo, packet).stage_id;
      if (packet.sub === M.SUB_S_GIFT_FISH_INFO && now < 300) species.add(36);
      if (packet.sub === M.SUB_S_FISH_INFO) {
        const { nFishID, fishType, nRunTime, nPointIndex } = read(M.CMD_S_FishInfo, packet);
        living.set(nFishID, now - nRunTime + crossingSeconds(fishType));
        expect(Math.max(...nPointIndex)).toBeLessThan(90);
        if (now < 300) species.add(fishType);
      }
      if (packet.sub !== M.SUB_S_CATCH_FISH) continue;
      // Catches from chairs that are not in `chairs` belong to bots and are left out of the
      // ledger.
      const { chair_id, add_score, fish_id, show_dead } = read(M.CMD_S_CatchFish, packet);
      const catcher = chairs.get(chair_id);
      if (catcher) purses.set(catcher, (purses.get(catcher) ?? 0) + add_score);
      if (show_dead) living.delete(fish_id);
    }
    for (const [id, end] of living) if (end <= now) living.delete(id);
    counts.push(living.size);
  }

  for (let now = 0; now < 600; now += 0.25) {
    // A guest comes at second 10 of each minute and leaves at second 50, so at most one sits
    // beside the host.
    if (now % 60 === 10) {
      // What the bot caught is not the catch of who takes its chair.
      listen(now);
      const guest = join();
      chairs.set(guest.placeOf()?.[1] ?? -1, guest);
      purses.set(guest, 500_000);
    }
    // Each shot costs 200. Over 2,400 rounds that is 480,000, so a purse of 500,000 pays for them
    // all even without a catch.
    for (const guest of chairs.values()) {
      hit(fire(guest, 2), [...living.keys()][Math.floor(random() * living.size)] ?? 0, 2);
      purses.set(guest, (purses.get(guest) ?? 0) - 200);
    }
    // The catches are read before anyone leaves, while `chairs` still names the one who made them.
    listen(now);
    for (const [chair, guest] of chairs) {
      if (guest === host || now % 60 !== 50) continue;
      guest.channel.close();
      chairs.delete(chair);
    }
    world.clock.advance(0.25);
  }

  expect([...purses.keys()].map(({ account }) => account.gold)).toEqual([...purses.values()]);
  expect({ species: species.size, isLater: stage > 3 }).toEqual({ species: 36, isLater: true });
  expect(Math.min(...counts)).toBeGreaterThanOrEqual(25);
  expect(Math.max(...counts)).toBeLessThanOrEqual(45);
});
