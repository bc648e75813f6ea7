/** What animals and tiles are worth: one table for the local server, the help pages and the multiples panel. */

/** By rank: how often it is drawn, how long it stands, and the coins that its death drops. */
export const RANKS = [
  { weight: 4, seconds: 6, coins: 4 },
  { weight: 3, seconds: 8, coins: 6 },
  { weight: 2, seconds: 10, coins: 8 },
  { weight: 1, seconds: 12, coins: 10 },
];

/** By animal number. `clip` begins the names of its clips. */
export const ANIMALS = [
  { name: '鼠', clip: 'shu', multiple: 2, rank: 0 },
  { name: '牛', clip: 'niu', multiple: 3, rank: 0 },
  { name: '虎', clip: 'hu', multiple: 4, rank: 0 },
  { name: '兔', clip: 'tu', multiple: 5, rank: 0 },
  { name: '龙', clip: 'long', multiple: 6, rank: 1 },
  { name: '蛇', clip: 'she', multiple: 8, rank: 1 },
  { name: '马', clip: 'ma', multiple: 10, rank: 1 },
  { name: '羊', clip: 'yang', multiple: 12, rank: 1 },
  { name: '猴', clip: 'hou', multiple: 15, rank: 2 },
  { name: '鸡', clip: 'ji', multiple: 20, rank: 2 },
  { name: '狗', clip: 'gou', multiple: 30, rank: 3 },
  { name: '猪', clip: 'zhu', multiple: 50, rank: 3 },
];

export const rankOf = (animal: number) => RANKS[ANIMALS[animal].rank];

/** The prices of the five mallets, in bases of the room. */
export const MALLET_FACTORS = [1, 2, 3, 5, 10];

/** The tiles that a kill can bring. */
export const TILES = [0x21, 0x22, 0x23, 0x24, 0x25, 0x26];

export const PRIZES = [
  { name: '四同', multiple: 400, example: [0x26, 0x26, 0x26, 0x26] },
  { name: '顺子', multiple: 80, example: [0x21, 0x22, 0x23, 0x24] },
  { name: '两对', multiple: 50, example: [0x22, 0x22, 0x25, 0x25] },
  { name: '三同', multiple: 40, example: [0x23, 0x23, 0x23, 0x25] },
  { name: '一对', multiple: 5, example: [0x24, 0x24, 0x21, 0x26] },
];

/** Equal for sets of one pattern: "run", or the sizes of the groups of like tiles. */
function patternOf(set: readonly number[]) {
  const sizes = [...new Set(set)].map((tile) => set.filter((other) => other === tile).length);
  const isRun = sizes.length === set.length && Math.max(...set) - Math.min(...set) === set.length - 1;
  return isRun ? 'run' : sizes.sort().join();
}

/** What four tiles pay, in any order. */
export const prizeOf = (set: readonly number[]) => PRIZES.find(({ example }) => patternOf(example) === patternOf(set));
