/** The list of a player's bills, by sort, game and days. */
import type { BillPlayer } from '../../src/base/gate/commands.ts';
import { STATION_FRIEND } from '../../src/base/messages/def/GlobalDef.ts';
import { wholeOf } from '../../src/base/text/json.ts';
import { gameOf } from '../../src/base/vocabulary/games.ts';
import type { Bill } from '../room/bills.ts';
import { midnight, playPast } from '../room/past.ts';
import type { Service } from '../service.ts';

const PAGE_SIZE = 3;
const POSITIONS = [0, 1, 2, 3];
const GOLD_SORT = 2;
/** By `dateType`: the first and the last day, counted back from today. */
const RANGES: Record<number, [first: number, last: number]> = { 1: [0, 0], 2: [1, 1], 3: [6, 0], 4: [14, 0] };
/** The filter has one entry for games that share a heading. */
const headingOf = (kind: number) => gameOf(kind)?.billedAs ?? kind;

function timeText(seconds: number) {
  const at = new Date(seconds * 1000);
  const [month, day, hour, minute] = [at.getMonth() + 1, at.getDate(), at.getHours(), at.getMinutes()].map((part) =>
    String(part).padStart(2, '0'),
  );
  return `${month}-${day} ${hour}:${minute}`;
}

function entryOf({ players, ...bill }: Bill) {
  const positionOf = (userId?: number) => players.findIndex(({ id }) => id === userId);
  const columns = POSITIONS.flatMap((at) => {
    const { nickname = '', score = 0, faceUrl = '', id = 0, memberMonths = 0 } = players[at] ?? {};
    const fields: BillPlayer = { account: nickname, score, faceurl: faceUrl, userid: id, memberOrder: memberMonths };
    return Object.entries(fields).map(([name, value]) => [name + at, value]);
  });
  return {
    kindid: bill.kind,
    passwd: bill.number,
    msec: bill.key,
    totalgames: bill.length,
    playedgames: bill.played,
    ownerChairId: positionOf(bill.owner),
    dissChairId: positionOf(bill.dissolver),
    stationId: bill.station,
    logtime: timeText(bill.endedAt),
    ...Object.fromEntries(columns),
  };
}

export const service: Service = (world) => {
  const awaitingPast = new Set(['player1', 'player2']);
  function givePast(name: string) {
    const account = awaitingPast.delete(name) && world.accounts.byName(name);
    if (account) playPast(world, account);
  }
  if (world.switches.past) awaitingPast.forEach(givePast);
  return {
    gate: {
      frecordlistNew(request, session) {
        const { account } = session;
        givePast(account.name);
        const [gameType, kind] = [wholeOf(request.gameType) || 1, wholeOf(request.gameKindId)];
        const [first, last] = RANGES[wholeOf(request.dateType)] ?? RANGES[1];
        const [from, to] = [first, last - 1].map((daysAgo) => midnight(world.clock.now(), daysAgo));
        const bills = world.bills
          .of(account.id)
          .filter(({ station }) => (station === STATION_FRIEND) !== (gameType === GOLD_SORT))
          .filter((bill) => !kind || headingOf(bill.kind) === headingOf(kind))
          .filter(({ endedAt }) => endedAt >= from && endedAt < to);
        const own = bills.flatMap(({ players }) => players.filter(({ id }) => id === account.id));
        const pageNum = Math.max(0, wholeOf(request.pageNum));
        session.send({
          cmd: 'frecordlistNew',
          gameType,
          pageNum,
          totalCount: bills.length,
          totalScore: own.reduce((sum, { score }) => sum + score, 0),
          list: bills.slice(pageNum * PAGE_SIZE, (pageNum + 1) * PAGE_SIZE).map(entryOf),
        });
      },
    },
  };
};
