/*
 * Plays the fish table from outside: fingers press the stage, a local server answers, and the
 * tests compare what is shown, sent and heard. Each test enters a room through a FishSitting,
 * mostly alone, so that fish come when the test announces them. Messages from the server are fed
 * in with hear, and overhear collects what the client sends. Time moves only when a test lets it
 * pass, which makes counts of shots exact. The three groups cover firing, the fish and their
 * badges, and the stay at the table from entry to leaving.
 */
import { describe, expect, test, vi } from 'vitest';
import { roomInfo } from '../../localserver/room/rooms.ts';
import { FishSitting, placeOf, table } from '../../test/fixtures/fishTable.ts';
import { listen } from '../../test/fixtures/sitting.ts';
import { PATIENCE_MS } from '../../test/patience.ts';
import { colorAt, isShown, pass, press, resize, shown, tap, texts } from '../../test/stage.ts';
import { US_SIT } from '../base/messages/def/GlobalDef.ts';
import { USER_RIGHT_FACE_URL } from '../base/model/users.ts';
import { g_the_face_manager } from '../base/pictures/class_face_manager.ts';
import { keepOnlySheets } from '../engine/assets.ts';
import { assetSource, rgb, sceneName, times } from '../engine/index.ts';
import { GameData } from './logic/GameData311.ts';
import * as M from './logic/GameMessage311.ts';

/**
 * A spot of water that the tests tap or hold when the shot needs no target.
 */
const SKY = { x: 280, y: 500 };
const [HIT, SHOT, AIMED, LOCK] = [M.SUB_C_CATCH_FISH, M.SUB_C_USER_FIRE, M.SUB_C_USER_FIRE_2, M.SUB_C_AIM_ACTION];

const alone = (gold = 50_000) => new FishSitting().alone().enter(1, { gold });
/**
 * The text on the seat, not the server's number; the tests compare the two.
 */
const ownGold = () => texts('Seat0/Gold')[0];
/**
 * Bullets out of the pool by chair, with those that show their nets.
 */
const flying = () => table().cannons.map(({ runningBullet }) => runningBullet.length);
/**
 * The fish pool first, then the four bullet pools. At rest this is 80 and four times 40, so a
 * lower number means that something is still out or was not handed back.
 */
const pools = () => [table().sea.fishPool.length, ...table().cannons.map(({ bulletPool }) => bulletPool.length)];

/**
 * Locks the cannon on a fresh fish of type 29 and returns it. Finger 1 stays down afterwards.
 */
async function lockOn(sitting: FishSitting, id: number) {
  const fish = await sitting.announce(id, 29, { nRunTime: 13 });
  if (!fish) throw new Error('No fish came');
  // A late fish makes up its way at forty times its speed, so 13 s take about a third of a second.
  pass(0.5);
  await sitting.press('Aim');
  // The other thumb rests on the water.
  press(SKY, 1);
  tap(placeOf(fish));
  return fish;
}

describe('firing', () => {
  test('a tap fires once, not twice within the gap, and a held finger until it lifts', async () => {
    const sitting = await alone();
    tap(SKY);
    pass(0.1);
    tap(SKY);
    expect(flying()[0]).toBe(1);
    const finger = press(SKY);
    pass(1.1);
    finger.release();
    await sitting.wait(1);
    // One shot from the taps and five from the held finger. Six shots at 100 each take 600 from
    // 50,000, on the seat and on the server alike.
    expect({ flying: flying()[0], shownGold: ownGold(), gold: sitting.me.gold }).toEqual({
      flying: 6,
      shownGold: '49400',
      gold: 49_400,
    });
  });

  test('a resting thumb leaves taps and aim to the other one, and has the cannon to itself again after it', async () => {
    const sitting = await alone();
    const turns = vi.spyOn(table().cannons[0], 'setCannonByPoint');
    // Lets time pass, then returns the x of each point the cannon was turned to since the last
    // call. The splice empties the record.
    const aims = (seconds: number) => {
      pass(seconds);
      return turns.mock.calls.splice(0).map(([{ x }]) => x);
    };
    // The same spots in the game layer, whose origin is the middle of the screen: 280 - 480 and
    // 700 - 480.
    const [there, here] = [-200, 220];
    const other = { x: 700, y: 400 };
    const thumb = press(SKY);
    press(other, 1).release();
    // The short tap gets one shot, then the resting thumb has the cannon back.
    expect(aims(0.6)).toEqual([here, there, there]);
    const second = press(other, 1);
    // A slight move of the first thumb must not win the aim back while the second finger is down.
    thumb.moveBy({ y: 1 });
    expect(aims(0.25)).toEqual([here]);
    thumb.release();
    expect(aims(0.25)).toEqual([there, here]);
    // Off the screen its touch is cancelled.
    second.moveBy({ x: 2000 });
    second.release();
    // Neither finger is left, so a whole second goes by without a shot.
    expect(aims(1)).toEqual([]);

    await sitting.press('AutoFire');
    const resting = press(SKY);
    press(other, 1).release();
    resting.moveBy({ y: 1 });
    expect(aims(0.3)).toEqual([here]);
    // Ten moves of 5 carry the aim 50 to the right, so under automatic fire a thumb that is
    // dragged does steer.
    for (let i = 0; i < 10; i++) resting.moveBy({ x: 5 });
    resting.release();
    expect(aims(0.25)).toEqual([there + 50]);
  });

  test('a tap on the running banner fires like any other', async () => {
    await alone();
    table().showBroadcast('一条');
    pass(0.5);
    // Taps the middle of the banner itself, which must let the touch through to the water.
    tap(shown('GameBroadcast').toWorld());
    expect(flying()[0]).toBe(1);
  });

  test('automatic fire begins across the table, and the fortieth bullet ends it', async () => {
    const sitting = await alone();
    await sitting.press('AutoFire');
    // At four shots a second the forty bullets are gone after about ten seconds. With no fish
    // about, none of them comes back.
    await sitting.wait(11);
    expect(table().cannons[0].bearing).toBeCloseTo(0);
    expect({ flying: flying()[0], isAutoFire: GameData.isAutoFire, told: texts('Alert') }).toEqual({
      flying: 40,
      isAutoFire: false,
      told: ['让子弹飞一会儿吧'],
    });
    // Until one has hit something, the cannon is empty.
    tap(SKY);
    // The pool is empty, so this tap adds nothing.
    expect(flying()[0]).toBe(40);
    await sitting.announce(1, 35, { nPointIndex: [32, 32] });
    // Waits for the first bullet that has hit the fish and closed its net, since only then is
    // there one to fire again.
    await sitting.until(() => flying()[0] < 40);
    const left = flying()[0];
    tap(SKY);
    expect(flying()[0]).toBe(left + 1);
  });

  test('at a base of 3 the cannon shows, and shots and catches move, three times the gold', async () => {
    const sitting = await alone();
    // Feeds in a change of gold in the server's units, before the base is applied.
    const score = (sub_score: number) => sitting.hear(M.SUB_S_SUB_SCORE, new M.CMD_S_Sub_Score({ sub_score }));
    await sitting.hear(M.SUB_S_BASEPOINT, new M.CMD_S_BasePoint({ wBasePoint: 3 }));
    await sitting.hear(M.SUB_S_BULLET_INFO, new M.CMD_S_BulletInfo({ bulletLevel: 2 }));
    await score(-200);
    // Level 2 costs 200, shown as 600. The change of -200 takes 600 from 50,000.
    expect({ cannon: texts('cannon0'), gold: ownGold() }).toEqual({ cannon: ['600'], gold: '49400' });
    await sitting.announce(1, 16);
    await sitting.catches(1);
    // Three times 800.
    expect(texts('Burst')).toEqual(['+2400']);
  });

  test('without gold the mark shows and nothing is sent; a finger lifted meanwhile fires no more', async () => {
    const sitting = await alone();
    const sent = sitting.overhear();
    const score = (sub_score: number) => sitting.hear(M.SUB_S_SUB_SCORE, new M.CMD_S_Sub_Score({ sub_score }));
    const finger = press(SKY);
    // Leaves 99 gold, one short of a shot at level 1.
    await score(-49_901);
    finger.release();
    expect(isShown('NoMoney0')).toBe(true);
    // Now there is exactly enough for one shot. The mark goes, but the finger has been lifted, so
    // nothing may be sent.
    await score(1);
    pass(1);
    expect({ isToldOfGold: isShown('NoMoney0'), sent }).toEqual({ isToldOfGold: false, sent: [] });
  });

  test('a hit is reported, paid and flown home, and the level follows the server', async () => {
    const sitting = await alone();
    const heard = listen(/Fish/);
    for (const button of ['LevelDown', 'LevelUp', 'LevelUp', 'LevelUp']) {
      await sitting.press(button);
      pass(0.4);
    }
    // Puts the fish and the roll in the server's hands, so that the outcome of the shot is fixed.
    sitting.staging.fish.push({ fishType: 16, traceType: 0, nPointIndex: [72, 72], nDirection: 1 });
    sitting.staging.rolls.push(0);
    await sitting.wait(8);
    tap(SKY);
    await sitting.until(() => isShown('Burst'), 2);
    // 50,000 less the shot of 500, plus 9000 won, makes 58,500.
    expect({ level: texts('cannon0'), won: texts('Burst'), gold: ownGold(), stage: texts('Stage/Track') }).toEqual({
      level: ['500'],
      won: ['+9000'],
      gold: '58500',
      stage: ['1/80'],
    });
    // Four presses of the level buttons give three level sounds. After them come one shot, one net
    // and one burst, in that order.
    expect(heard).toEqual(['lampBegin', 'lampBegin', 'lampBegin', 'fireSuper', 'net', 'dropCoins']);
    // Longer than the 1.81 s of a burst for type 16, so the coins are back as well.
    pass(2);
    expect({ pools: pools(), coins: table().sea.coinPool.length }).toEqual({ pools: [80, 40, 40, 40, 40], coins: 8 });
  });

  test('the lock fires at its fish, pauses when that dies, and gives way to automatic fire after its time', async () => {
    const sitting = await alone();
    const sent = sitting.overhear();
    await sitting.press('AutoFire');
    table().gunner.onClickAim();
    pass(1);
    const fish = await sitting.announce(1, 29, { nRunTime: 13 });
    pass(0.5);
    if (fish) tap(placeOf(fish));
    pass(0.55);
    // Hits are left out, as the order of shots is what counts here. Each aimed shot sends two
    // messages, the aim and then the shot.
    expect(sent.splice(0).filter((sub) => sub !== HIT)).toEqual([LOCK, AIMED, SHOT, AIMED, SHOT]);
    const { bearing } = table().cannons[0];
    await sitting.catches(1);
    sent.length = 0;
    // The fish has been caught, so a tap on it must not bring the lock back to it.
    if (fish) tap(placeOf(fish));
    await sitting.wait(27);
    // The lock still runs in its last second, and without a fish it holds automatic fire back.
    expect({ sent, hasMark: isShown('AimFlag'), clock: texts('AimClock') }).toEqual({
      sent: [],
      hasMark: false,
      clock: ['1'],
    });
    pass(1.25);
    // The end of the lock is sent too. The shots that follow are plain ones, and the barrel stays
    // where the last aimed shot left it.
    expect({ sent, bearing: table().cannons[0].bearing }).toEqual({ sent: [LOCK, SHOT], bearing });
  });

  test('a lock without a fish asks for one', async () => {
    const sitting = await alone();
    // Blanks the alert, acts, and returns what the alert says then. An empty text means that
    // nothing was asked.
    const asks = async (act: () => unknown) => {
      table().m_pTastLayer.ShowMsg('');
      await act();
      return texts('Alert').join();
    };
    const request = '请点击要锁定的鱼';
    expect(await asks(() => sitting.press('Aim'))).toBe(request);
    expect(await asks(() => tap(SKY))).toBe(request);
    const fish = await sitting.announce(1, 29, { nRunTime: 13 });
    pass(0.5);
    expect(await asks(() => fish && tap(placeOf(fish)))).toBe('');
    // With a fish already locked, a tap on the water is no reason to ask.
    expect(await asks(() => tap(SKY))).toBe('');
    expect(await asks(() => sitting.catches(1))).toBe(request);
  });

  test.each([
    [5, '请点击要锁定的鱼'],
    [40, ''],
  ])('after %i s in the background a lock says "%s"', async (seconds, words) => {
    const sitting = await alone();
    await lockOn(sitting, 1);
    table().m_pTastLayer.ShowMsg('');
    await sitting.hide(seconds);
    await sitting.wait(0.5);
    expect(texts('Alert').join()).toBe(words);
  });

  test('on a silent line the cannon rests after two seconds, until anything is heard', async () => {
    const sitting = await alone();
    await sitting.press('AutoFire');
    await sitting.wait(3);
    const sent = sitting.overhear();
    // Here the table's time moves on without a word from the server, which is the silence the test
    // needs.
    pass(9);
    tap(SKY);
    // Two seconds at four shots a second give about eight. The tap during the rest adds none.
    const shots = sent.splice(0).length;
    expect(shots).toBeGreaterThan(6);
    expect(shots).toBeLessThan(10);
    await sitting.hear(M.SUB_S_BASEPOINT, new M.CMD_S_BasePoint({ wBasePoint: 1 }));
    pass(1);
    // Any message will do to wake the cannon, and it is back at its full rate at once.
    expect(sent).toHaveLength(4);
  });

  test('an aimed bullet reports nothing of the fish that has taken over from its target', async () => {
    const sitting = await alone();
    const sent = sitting.overhear();
    const fish = await lockOn(sitting, 1);
    pass(0.27);
    // Tints the fish, so that the white found below also proves that a reused fish starts without
    // the old flush.
    fish.contactFish();
    fish.stopFishDirection();
    // The same object comes out of the pool under another id. This is the case that the id kept in
    // the aim is for.
    expect(await sitting.announce(2, 35, { nPointIndex: [32, 32], nRunTime: 14 })).toBe(fish);
    tap(placeOf(fish));
    pass(0.22);
    // The lock follows a fish and the first bullet has arrived, yet no hit was sent, because id 1
    // is no longer in the sea.
    expect({ aimedAt: table().gunner.aimFish, tint: fish.body.node.color, sent }).toEqual({
      aimedAt: fish,
      tint: '#FFFFFF',
      sent: [LOCK, AIMED, SHOT],
    });
    pass(0.4);
    // The next bullet was fired at id 2 and does count.
    expect(sent).toContain(HIT);
  });

  test('a fish turns red under steady fire', async () => {
    const fish = await lockOn(await alone(), 1);
    // Forty samples over two seconds. The full red lasts only a few hundredths of a second around
    // the middle of a flush, so a single look could miss it.
    const tints = times(40, () => {
      pass(0.05);
      return fish.body.node.color;
    });
    expect(tints).toContain(rgb(250, 50, 50));
  });

  test("others' shots show at their own level only, and report nothing", async () => {
    const sitting = await alone();
    const sent = sitting.overhear();
    await sitting.hear(M.SUB_S_BULLET_INFO, new M.CMD_S_BulletInfo({ chair_id: 1, bulletLevel: 2 }));
    // Empties chair 2, so that a shot told for it has no player behind it.
    table().onSeatVacated(2, 2);
    // The player's own chair, the vacated one with level 0, and a chair that does not exist.
    const fromOddChairs = [{ chair_id: 0, bulletLevel: 1 }, { chair_id: 2, bulletLevel: 0 }, { chair_id: 9 }];
    for (const shot of [{}, { bulletLevel: 1 }, { nFlag: 1 }, ...fromOddChairs])
      await sitting.hear(M.SUB_S_USER_FIRE, new M.CMD_S_UserFire({ chair_id: 1, bulletLevel: 2, angle: -36, ...shot }));
    // Of six messages only the plain one fires: the others have the wrong level, the flag, or an
    // odd chair.
    expect(flying()).toEqual([0, 1, 0, 0]);
    await sitting.announce(1, 35, { nPointIndex: [32, 32], nRunTime: 14 });
    pass(1);
    // The bullet has hit and is back in its pool, but hits are reported by the client that fired.
    expect({ flying: flying(), sent }).toEqual({ flying: [0, 0, 0, 0], sent: [] });
  });
});

describe('the sea', () => {
  test('a fish in mid-swim comes unseen to where a fresh one is after that time', async () => {
    const sitting = await alone();
    // Both fish get the same curve, so their places can be compared.
    const curve = { traceType: 1, nPointIndex: [10, 5, 40, 50], nDirection: 1 };
    const fresh = await sitting.announce(1, 30, curve);
    pass(12.2);
    const late = await sitting.announce(2, 30, { ...curve, nRunTime: 12 });
    pass(0.25);
    // The 12 s to make up for need at least 0.3 s at forty times the speed, and until then the
    // fish is kept transparent.
    expect(late?.node.opacity).toBe(0);
    // Time for the rest of the way and the fade-in of two seconds.
    pass(2.1);
    expect(late?.node.opacity).toBe(255);
    expect(Math.abs((late?.x ?? 0) - (fresh?.x ?? 99))).toBeLessThan(3);
    expect(Math.abs(late?.facing ?? 0)).toBeGreaterThan(90);
  });

  test('odd messages skip only themselves, and a full pool takes no more', async () => {
    const sitting = await alone();
    // Types run from 1 to 36, so these three bring no fish.
    for (const type of [0, 37, -1]) expect(await sitting.announce(1, type)).toBeUndefined();
    await sitting.hear(M.SUB_S_FISH_INFO, new M.CMD_S_FishInfo({ fishType: 1, nFishID: 1 }), 20);
    await sitting.hear(M.SUB_S_BULLET_INFO, new M.CMD_S_BulletInfo({ bulletLevel: 7 }));
    // Ninety announcements, the first six under the same id 5, against a pool of eighty.
    for (let id = 0; id < 90; id++) await sitting.announce(Math.max(id, 5), 1);
    // Chair 4 is one past the last, so this catch must show no coins.
    await sitting.catches(5, { chair_id: 4 });
    expect({ fish: table().sea.keepFishes.length, hasBurst: isShown('Burst'), level: texts('cannon0') }).toEqual({
      fish: 80,
      hasBurst: false,
      level: ['100'],
    });
    for (let id = 5; id < 14; id++) await sitting.catches(id);
    // Leaves time for the bursts to end and for the other fish to swim off.
    pass(13);
    // Nine bursts at once need one more than the eight that lie ready, and the extra one joins the
    // pool.
    expect({ fishLeft: table().sea.fishPool.length, coinsLeft: table().sea.coinPool.length }).toEqual({
      fishLeft: 80,
      coinsLeft: 9,
    });
  });

  test("a catch of others shows a smaller sum than the player's", async () => {
    const sitting = await alone();
    for (const id of [0, 1]) await sitting.announce(id + 1, 16);
    for (const chair_id of [0, 1]) await sitting.catches(chair_id + 1, { chair_id });
    pass(1);
    // After a second the sums have settled at 0.4 of their scale, so their ratio is that of the
    // scales given to coinAdd.
    const [own, other] = table().sea.keepCoins.map(({ diceCount }) => diceCount.node.scale);
    expect(other).toBeLessThan(0.8 * own);
  });

  test.each([5, 30, 55])(
    'after %i s in the background it is as a newcomer sees it, and the cannon fires on',
    async (seconds) => {
      const sitting = await new FishSitting().enter(1, { gold: 900_000 });
      await sitting.press('AutoFire');
      await sitting.wait(3);
      await sitting.hide(seconds);
      // Bullets of other seats are not carried over from the time before.
      expect(flying().slice(1)).toEqual([0, 0, 0]);
      const { gold } = sitting.me;
      await sitting.wait(2);
      expect(sitting.me.gold).not.toBe(gold);
      // Caught fish are still fading out and no longer count as present.
      const shownFish = table().sea.keepFishes.flatMap(({ fishId, bCaught }) => (bCaught ? [] : fishId));
      const told = sitting.news.flatMap((body) =>
        body instanceof M.CMD_S_FishInfo || body instanceof M.CMD_S_GiftFishInfo ? body.nFishID : [],
      );
      // Without this the comparison below could pass on two empty lists.
      expect(told.length).toBeGreaterThan(20);
      const inOneOnly = [...told, ...shownFish].filter((id) => told.includes(id) !== shownFish.includes(id));
      // Allows for one or two fish that come or go just as the lists are taken.
      expect(inOneOnly.length).toBeLessThan(3);
    },
  );

  test('the boss is announced, hushes the guns, and is reported when he has gone', async () => {
    const sitting = await alone();
    const [sent, heard] = [sitting.overhear(), listen(/Fish/)];
    await sitting.hear(M.SUB_S_HINT_BOSS_COMING, new M.CMD_S_HintBossComing({ boss_mul: 120 }));
    expect(texts('BossComing')).toEqual(['120倍']);
    // The run time lies past the end of his walk, so he is kept for the second of his fade-in and
    // then reported as gone.
    await sitting.announce(1, 35, { nRunTime: 99 });
    tap(SKY);
    pass(4.1);
    tap(SKY);
    // Both taps send a shot. Only the second is heard, as the hush of the warning ends after 4 s.
    expect(sent).toEqual([SHOT, M.SUB_C_BOSS_TRACE_FINISH, SHOT]);
    expect({ heard, isAnnounced: isShown('BossComing') }).toEqual({
      heard: ['warming', 'fireNormal'],
      isAnnounced: false,
    });
  });

  test('a shark glides in its first pose until its strokes have come, also after a failed fetch', async () => {
    const { image } = assetSource;
    keepOnlySheets([]);
    const files = vi
      .spyOn(assetSource, 'image')
      .mockImplementation((file) => (file.includes('hunters') ? Promise.reject(new Error('No network')) : image(file)));
    const sitting = await alone();
    const shark = await sitting.announce(1, 30);
    // Collects the different frames of one second in twenty looks.
    const poses = () =>
      new Set(
        times(20, () => {
          pass(0.05);
          return shark?.body.frame?.label;
        }),
      );
    expect([...poses()]).toEqual(['creatures/bigshark/0']);
    // From here the fetch succeeds, and the table must try again by itself.
    files.mockRestore();
    await vi.waitUntil(() => sitting.wait(0.1).then(() => table().sea.hasAllPoses), {
      interval: 1,
      timeout: PATIENCE_MS,
    });
    table().sea.clear();
    await sitting.announce(2, 30);
    expect(poses().size).toBe(6);
  });

  test("a health bar keeps below the upper seats, and goes on to the next wearer as a koi's count", async () => {
    const sitting = await alone();
    const shark = await sitting.announce(1, 34, { traceType: 1, nPointIndex: [12, 4, 4, 12], nRunTime: 15 });
    await sitting.hear(M.SUB_S_BOSS_BLOOD_INFO, new M.CMD_S_BossBloodInfo({ fish_id: 1, blood_per: 40 }));
    pass(1);
    const badge = shark?.badge;
    // The badge follows the shark across, but its height is held at 230, clear of the seats above.
    expect({ health: badge?.bar.fill, x: badge?.node.x, y: badge?.node.y }).toEqual({
      health: 0.4,
      x: shark?.x,
      y: 230,
    });
    await sitting.catches(1);
    pass(1);
    expect(isShown('Badge')).toBe(false);
    await sitting.hear(M.SUB_S_GIFT_FISH_INFO, new M.CMD_S_GiftFishInfo({ fishType: 36, nFishID: 2, nGiftNum: 7 }));
    // The badge is taken over, not made anew, so what the shark left on it has to be hidden or
    // replaced.
    expect({
      isSameBadge: table().sea.fishById(2)?.badge === badge,
      hasBar: isShown('BarBack'),
      count: texts('Badges'),
    }).toEqual({ isSameBadge: true, hasBar: false, count: ['x7'] });
  });

  test('the walls follow a resize, and the open drawer closes', async () => {
    const sitting = await alone();
    await sitting.press('OpenDrawer');
    pass(0.4);
    expect(isShown('OpenDrawer')).toBe(false);
    resize(1400, 640);
    pass(0.2);
    expect(isShown('OpenDrawer')).toBe(true);
    // This spot exists only on the wider screen.
    tap({ x: 1300, y: 130 });
    pass(0.8);
    // The old wall stood 480 from the middle, so an x above 600 shows that the bullet flies on to
    // the new one.
    expect(table().battery.keepBullets[0].shot.x).toBeGreaterThan(600);
    // Gives the stage its usual size back for the tests that follow.
    resize();
  });
});

describe('the visit', () => {
  test('a shot has no price until the room has told it, whatever it cost in another', async () => {
    const sitting = await new FishSitting().alone().enter(2);
    const before = table();
    // Slows the server down, so that there is a moment when the new table stands but its prices
    // have not come.
    sitting.world.switches.delay = 0.2;
    await sitting.enter(1);
    await sitting.until(() => table() !== before);
    const price = () => table().cannons[GameData.selfSeatId].bulletScore.text;
    const early = price();
    await sitting.wait(0.7);
    expect({ early, late: price() }).toEqual({ early: '', late: `${roomInfo(311, 1).base}` });
  });

  test("an uploaded face comes to its player's seat once its address is known", async () => {
    const { me } = await new FishSitting().alone().enter(1, { rights: USER_RIGHT_FACE_URL });
    const loads = table().heads.seats.map(({ playerHead }) => vi.spyOn(playerHead, 'load').mockReturnValue());
    // The second id belongs to nobody at the table, and its address must not land on a seat.
    for (const userid of [me.id, me.id + 1])
      g_the_face_manager.OnWSMessage('req_faceurl', { userid, faceurl: `https://a.test/${userid}.png` });
    const shownAt = loads.map(({ mock }) => mock.calls.map(([address]) => address));
    expect(shownAt).toEqual([[`https://a.test/${me.id}.png`], [], [], []]);
  });

  test("an arrival does not undo the seat's gold", async () => {
    const sitting = await alone();
    await sitting.hear(M.SUB_S_SUB_SCORE, new M.CMD_S_Sub_Score({ sub_score: -300 }));
    const user = sitting.world.roomUsers.get(sitting.me.id);
    user?.table?.admit(user.room.bring(sitting.world.accounts.troupe('tables')[0]), 2, US_SIT);
    await sitting.wait(0.1);
    // The arrival is seated at chair 2, and the 300 spent before stay spent: 49,700.
    expect({ isSeated: isShown('cannon2'), isWaiting: isShown('Wait2'), ownGold: ownGold() }).toEqual({
      isSeated: true,
      isWaiting: false,
      ownGold: '49700',
    });
  });

  test('a change of table ends all fire, and brings a sea of its own', async () => {
    const sitting = await new FishSitting().enter();
    await sitting.press('AutoFire');
    await sitting.wait(5);
    table().changeTable();
    await sitting.wait(0.5);
    const { length } = table().sea.keepFishes;
    expect(length).toBeGreaterThan(20);
    // The fish in the sea and those in the pool must add up to 80, which shows that none of the
    // old table's are still held.
    expect({ isAutoFire: GameData.isAutoFire, isHere: isShown('Here0'), pools: pools() }).toEqual({
      isAutoFire: false,
      isHere: true,
      pools: [80 - length, 40, 40, 40, 40],
    });
    const { gold } = sitting.me;
    expect(GameData.playerGold[0]).toBe(gold);
    tap(SKY);
    // One shot at the lowest level costs the room's base, so the new seat really fires on the
    // server.
    expect(sitting.me.gold).toBe(gold - roomInfo(311, 1).base);
  });

  test('after a cut the seat, the cannon and automatic fire are as before', async () => {
    const tunes = listen(/Sea/);
    const sitting = await new FishSitting().enter();
    await sitting.press('LevelUp');
    await sitting.press('AutoFire');
    await sitting.wait(5);
    const before = sitting.user.table;
    // Twice, because the second cut meets a table that has itself been restored.
    for (let cuts = 0; cuts < 2; cuts++) {
      await sitting.reconnect();
      expect(flying()).toEqual([0, 0, 0, 0]);
      await sitting.wait(0.5);
    }
    // The single tune shows that the music was not started again by either return.
    expect({
      isSameTable: sitting.user.table === before,
      level: texts('cannon0'),
      isAutoFire: GameData.isAutoFire,
      tunes: tunes.length,
    }).toEqual({ isSameTable: true, level: ['200'], isAutoFire: true, tunes: 1 });
    await sitting.until(() => flying()[0], 1);
    expect(GameData.playerGold[0]).toBe(sitting.me.gold);
  });

  test("after ten minutes among bots every pool fills again, and the seat's gold is the server's", async () => {
    const sitting = await new FishSitting().enter(1, { gold: 900_000 });
    await sitting.press('AutoFire');
    await sitting.wait(600);
    await sitting.press('AutoFire');
    // No new fish are sent, so the sea runs dry and what is in use can come back.
    sitting.staging.isEmpty = true;
    await sitting.wait(50);
    // Bullets bounce about an empty sea until something is in their way.
    for (const id of [1e6, 1e6 + 1]) await sitting.announce(id, 35, { nPointIndex: [32, 32], nDirection: id % 2 });
    await sitting.wait(45);
    const { sea, stage } = table();
    expect({ pools: pools(), coins: sea.keepCoins.length, hasBadge: isShown('Badge') }).toEqual({
      pools: [80, 40, 40, 40, 40],
      coins: 0,
      hasBadge: false,
    });
    expect(Number(stage.stage_id.text)).toBeGreaterThan(2);
    expect(GameData.playerGold[0]).toBe(sitting.me.gold);
  });

  test('a change of table that the gold does not allow is refused, and the seat stays', async () => {
    const sitting = await alone();
    const { table: place } = sitting.user;
    // Changed on the server alone; the client learns of it through the refusal.
    sitting.me.gold = 50;
    table().changeTable();
    await sitting.wait(3.2);
    expect(texts()).toContain('您的金币不足，这里至少需要1000金币');
    expect({ isSameTable: sitting.user.table === place, players: table().players().length }).toEqual({
      isSameTable: true,
      players: 1,
    });
  });

  test('a watcher sees the watched cannon fire, and has none', async () => {
    const sitting = await new FishSitting().watch();
    // Someone else must be firing first, which proves that the shots of the table reach a watcher.
    await sitting.until(() => flying().some(Boolean));
    const sent = sitting.overhear();
    tap(SKY);
    await sitting.wait(1);
    expect({ sent, hasLevels: isShown('Levels') }).toEqual({ sent: [], hasLevels: false });
  });

  test('the drawer leads to the handbook, which no broadcast crosses, and out after a question', async () => {
    const sitting = await alone();
    await sitting.press('OpenDrawer');
    pass(0.4);
    await sitting.press('Handbook');
    pass(0.4);
    expect(texts('Entry32')).toEqual(['金鲨鱼', 'x120']);
    // The text takes the rise off the start: 80 is left of 100 when each stage adds 20.
    expect(texts(shown('text3'))[0]).toContain('80(起始倍数)+20*关卡数');
    table().showBroadcast('一条');
    pass(0.5);
    const banner = shown('GameBroadcast');
    // Looks at the colour where the banner lies, then hides the banner and looks again. The same
    // colour both times means that the handbook covers it.
    const covered = colorAt(banner.toWorld());
    banner.active = false;
    expect(colorAt(banner.toWorld())).toBe(covered);
    await sitting.press('FishHelp/Panel/Close');
    pass(0.4);
    await sitting.press('Leave');
    expect(texts('TipNode')).toContain('确定要离开吗？');
    // The question has not been answered yet, so the table must still be there.
    expect(sceneName()).toBe('GameScene311');
  });
});
