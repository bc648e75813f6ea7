/** The real client whacks beside two bots, with cuts in between. `MINUTES=60` plays longer than ten. */
import { expect, test } from 'vitest';
import { seeded } from '../localserver/chance.ts';
import { get_self_gold } from '../src/base/global/ownUser.ts';
import { convert_gold_tostring2 } from '../src/base/text/moneyText.ts';
import { sceneName, times } from '../src/engine/index.ts';
import { g_GameData } from '../src/zodiac/logic/GameClientData315.ts';
import * as M from '../src/zodiac/logic/GameMessage315.ts';
import { MALLET_FACTORS } from '../src/zodiac/logic/odds.ts';
import { animalAt, sitDown, standing, table } from './fixtures/zodiacTable.ts';
import { shown, tap, texts } from './stage.ts';

const MINUTES = Number(process.env.MINUTES ?? 10);
const GOLD = 5_000_000;
const BEAT = 0.5;
const REFILL_SECONDS = 1.5;
/** Longer than a refill, a sinking, a pause and a rise. */
const EMPTY_SECONDS = 3;

// Allows 20 real seconds for each minute of play: 200 seconds for the usual ten.
test('no hole stays empty or unhittable, and the gold adds up', { timeout: MINUTES * 20_000 }, async () => {
  const sitting = await sitDown(1, { gold: GOLD });
  // A fixed seed picks the same sequence of holes in every run.
  const random = seeded(27);
  const emptyFor = times(M.HOLE_COUNT, () => 0);
  // Counts the shown nodes except kinds left out by their path, so that the counts at the start
  // and the end can be compared.
  const nodes = () =>
    shown('Canvas')
      .subtree()
      .filter(({ path }) => !/CoinNode|part|Toast|Broadcast|Bless/.test(path)).length;
  const own = { gold: GOLD, taps: 0, echoes: 0, prizes: 0 };

  /** Keeps books of its own from what the server says on the present line. */
  function audit() {
    // Wraps the line that is in use at this moment. A reconnect brings another one, so audit has
    // to run again after each cut, while the sums in own carry on.
    const { line } = sitting;
    const send = line.send.bind(line);
    line.send = (main, sub, body, size) => {
      const chair = sitting.user.chair;
      if (body instanceof M.struct_game_hit_mark && body.int_chair_id === chair) {
        // Mallet types count from 1 and the factors from 0: type 1 costs 100 times the first
        // factor.
        own.gold -= 100 * MALLET_FACTORS[body.int_MalletType - 1];
        own.echoes += 1;
      }
      if (body instanceof M.struct_game_hit_ani && body.int_chair_id === chair) own.gold += body.int_gold;
      if (body instanceof M.struct_game_award_data) {
        own.gold += body.nAwardGold;
        own.prizes += 1;
      }
      return send(main, sub, body, size);
    };
  }

  audit();
  await sitting.wait(3);
  const nodesAtFirst = nodes();
  // A beat is half a second, so ten minutes make 1200 beats.
  for (let beat = 1; beat * BEAT <= MINUTES * 60; beat++) {
    // Cuts the connection every 85 seconds of play, seven times in ten minutes.
    if (beat % 170 === 0) {
      await sitting.reconnect();
      await sitting.until(() => !table().visit.reentry.isCutOff);
      audit();
      // The board that the player comes back to shows as standing what is still to come.
      await sitting.wait(REFILL_SECONDS);
      emptyFor.fill(0);
    }
    if (beat % 400 === 0) tap('Button_right');
    const hole = Math.floor(random() * M.HOLE_COUNT);
    // Only a hole with something standing in it is pressed, since every tap counted here must have
    // its echo from the server in the end.
    if (standing(hole) !== undefined) {
      await sitting.press(animalAt(hole));
      own.taps += 1;
    }
    await sitting.wait(BEAT);

    // Lists the animals that stand in a hole where the server's board has something else. Holes
    // that look empty are not compared.
    expect(
      g_GameData.m_nTotalData.filter((animal, k) => standing(k) === animal && animal !== sitting.serversBoard[k]),
    ).toEqual([]);
    // Each empty beat adds 0.5 and a standing animal sets the hole back to 0. Six empty beats in a
    // row make 3 and pass, a seventh fails.
    for (const k of emptyFor.keys()) emptyFor[k] = standing(k) === undefined ? emptyFor[k] + BEAT : 0;
    expect(Math.max(...emptyFor)).toBeLessThanOrEqual(EMPTY_SECONDS);
    // The gold shown at every player's seat must match the server's account; viewOf turns the
    // server's chair into the seat on this screen.
    for (const { chair, account } of sitting.user.table?.players ?? [])
      expect(texts(table().headNode[table().viewOf(chair)].node)).toContain(convert_gold_tostring2(account.gold));
  }

  expect(own.echoes).toBe(own.taps);
  expect(own.prizes).toBeGreaterThan(0);
  // More nodes than at the start would mean that play leaves some behind.
  expect(nodes()).toBe(nodesAtFirst);
  await sitting.press('Leave');
  // Three separate accounts must agree after leaving: the server's, the client's and the books
  // kept here.
  expect({ scene: sceneName(), held: sitting.me.gold, shown: get_self_gold() }).toEqual({
    scene: 'LobbyScene',
    held: own.gold,
    shown: own.gold,
  });
});
