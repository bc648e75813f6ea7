/*
 * Poses the bill list for pictures. Each look opens the lobby as a given user, taps through to the
 * bills and hands PaymentLayer a made-up page directly, so no list has to come over the gate.
 * Further taps then open what the look is about.
 */
import { lookAtLobby, YEAR_MEMBER } from '../../../test/fixtures/lobbyLook.ts';
import type { Looks } from '../../../test/looks.ts';
import { pass, shown, tap } from '../../../test/stage.ts';
import { PaymentLayer } from './PaymentLayer.ts';

const NAMES = ['小雨点', '青山不老松树常在', '橘子汽水', '老陈'];

const bill = (kindid: number, scores: number[], more = {}) => ({
  kindid,
  passwd: 450_318,
  totalgames: 16,
  playedgames: 12,
  stationId: 5,
  ownerChairId: 1,
  dissChairId: -1,
  logtime: '12-26 20:45',
  ...Object.fromEntries(
    scores.flatMap((score, at) => [
      [`account${at}`, NAMES[at]],
      [`score${at}`, score],
      [`memberOrder${at}`, [60, 0, 3, 0][at]],
    ]),
  ),
  ...more,
});

/**
 * Four, three and two players. The middle bill has scores on both sides of the limit in scoreText:
 * 1234567 becomes 123.5万, while -999999 stays in full.
 */
const LIST = [
  bill(298, [48, -12, -36, 0]),
  bill(106, [1_234_567, -999_999, -234_568], { dissChairId: 1 }),
  bill(110, [-6, 6]),
];

function go(...paths: string[]) {
  for (const path of paths) {
    tap(path);
    pass(0.5);
  }
}

const listing =
  (list: object[], user: object, ...taps: string[]) =>
  async () => {
    await lookAtLobby(user);
    go('CheckBoxDiamond', 'ButtonFBill');
    const reply = { gameType: 1, pageNum: 1, totalCount: list.length * 3, totalScore: list.length * 411_536, list };
    shown('PaymentLayer').need(PaymentLayer).showPage(reply);
    go(...taps);
  };

export default {
  list: listing(LIST, YEAR_MEMBER),
  locked: listing(LIST, {}, 'Date/Key', 'Game/Key'),
  empty: listing([], YEAR_MEMBER),
} satisfies Looks;
