/** The order of the players on a result screen. */

/** Player indexes by falling score, then with the winners pulled to the front. */
export function rankWinLose(scores: readonly number[], winners: readonly (boolean | number)[]): number[] {
  const rank = scores.map((_, index) => index);
  const swap = (a: number, b: number) => {
    [rank[a], rank[b]] = [rank[b], rank[a]];
  };
  // Not `sort`: ties must fall as they do on the other players' screens, whatever build those run.
  for (let a = 0; a < rank.length; a += 1) {
    for (let b = a + 1; b < rank.length; b += 1) if (scores[rank[a]] < scores[rank[b]]) swap(a, b);
  }
  console.debug(`rankWinLose, before, rankIndex=${rank}`);
  for (let a = 0; a < winners.length; a += 1) {
    const winner = rank.findIndex((player, place) => place >= a && winners[player]);
    if (winner > a) swap(a, winner);
  }
  console.debug(`rankWinLose, after, rankIndex=${rank}`);
  return rank;
}
