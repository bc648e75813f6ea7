/** The pages of the Drumlow edition's form. */
import type { JsonObject } from '../../base/text/json.ts';
import type { Choices } from './formats.ts';
import {
  BASES,
  baseOptions,
  HANDS,
  NO_COUNTER,
  oneOf,
  onOrOff,
  type Page,
  playerOptions,
  type Row,
  stored,
  storedHands,
  storedSwitch,
} from './page.ts';

const BASE: Row = { title: '底分', options: baseOptions('df') };
/**
 * Spread first into the `usual` of each page here, so a page adds its own keys and would win over
 * `js` or `df` if it named them too.
 */
const USUAL = { js: 4, df: 1 };
/**
 * The order and the length both matter: `cantonese` cuts the options made from these after the
 * third, so 1, 2 and 4 stand in one row and 6, 8 and 10 in the next.
 */
const HORSES = [1, 2, 4, 6, 8, 10];
// `sjrs`
const [FOUR, TWO] = [1, 2];

/** Hands, base, and the switches that are named. */
const restoredUsual = (record: JsonObject, choices: Choices, switches: string[]): Choices => ({
  js: storedHands(record, choices),
  df: stored(record.df, BASES, 1, 1),
  ...Object.fromEntries(switches.map((key) => [key, storedSwitch(record[key])])),
});

/**
 * `style` is a code and not a head count: 1 stands for three players and 2 for two.
 */
const drumlow: Page = {
  usual: { ...USUAL, style: 1 },
  rows: [
    { title: '人数', options: oneOf('style', [1, 2], (style) => (style === 1 ? '三人' : '二人')) },
    HANDS,
    BASE,
    { title: '玩法', options: [onOrOff('cz', '查叫'), onOrOff('wf', '无风'), onOrOff('zm', '自摸加底')] },
  ],
  restored: (record, choices) => ({
    ...restoredUsual(record, choices, ['cz', 'wf', 'zm']),
    style: stored(record.style, [1, 2], 0, choices.style),
  }),
};

/**
 * The table for two is asked about first, because `pjyf` can still be 1 from before while its own
 * switch does not apply there. With `sjrs` 2 and `pjyf` 1 the text is the one for two and says
 * nothing of draws.
 */
function winLoseHelp({ sjrs, pjyf }: Choices) {
  if (sjrs === TWO) return '输赢翻倍：二人对战，每局的输赢加倍';
  return pjyf ? '输赢翻倍：每局的输赢加倍，平局的得分不加倍' : '输赢翻倍：每局的输赢加倍';
}

const cards: Page = {
  usual: { ...USUAL, sjrs: FOUR },
  rows: [
    {
      title: '人数',
      options: [
        { name: 'sjrs_1', key: 'sjrs', value: FOUR, text: '四人' },
        { name: 'sjrs_2', key: 'sjrs', value: TWO, text: '二人', help: () => '二人：两位玩家对战，没有平局' },
      ],
    },
    HANDS,
    BASE,
    {
      title: '玩法',
      columns: 2,
      options: [
        onOrOff('syfb', '输赢翻倍', { help: winLoseHelp }),
        onOrOff('pjyf', '平局有分', { help: () => '平局有分：打成平局时也计分', when: ({ sjrs }) => sjrs !== TWO }),
      ],
    },
    {
      title: '奖励',
      columns: 2,
      options: [
        onOrOff('wjcg', '五奖冲关', { help: () => '五奖冲关：一局拿到五个奖，另有奖励' }),
        onOrOff('bwa', '八王'),
      ],
    },
    { title: '会员特权', options: [NO_COUNTER] },
  ],
  // The switches listed are read from the record under the same keys that the choices use.
  restored: (record, choices) => ({
    ...restoredUsual(record, choices, ['bwa', 'jpq', 'pjyf', 'syfb', 'wjcg']),
    sjrs: stored(record.sjrs, [FOUR, TWO], 0, choices.sjrs),
  }),
};

/**
 * Made once and cut in two later, so both rows set the same key `ma`, and a choice in one row
 * replaces that in the other. A count of 4 reads "4马".
 */
const horses = oneOf('ma', HORSES, (count) => `${count}马`);

const cantonese: Page = {
  usual: { ...USUAL, playcount: 4, ma: 1 },
  rows: [
    { title: '人数', options: playerOptions('playcount', [4, 3, 2]) },
    HANDS,
    BASE,
    { title: '买马', options: horses.slice(0, 3) },
    { title: '', options: horses.slice(3) },
  ],
  // This form has no switches, hence the empty list, which adds nothing to `js` and `df`.
  restored: (record, choices) => ({
    ...restoredUsual(record, choices, []),
    ma: stored(record.ma, HORSES, 1, 0),
    playcount: stored(record.playcount, [4, 3, 2], 4, choices.playcount),
  }),
};

const landlord: Page = {
  usual: { ...USUAL, players: 3 },
  rows: [
    { title: '人数', options: playerOptions('players', [3, 2]) },
    HANDS,
    BASE,
    { title: '会员特权', options: [NO_COUNTER] },
  ],
  restored: (record, choices) => restoredUsual(record, choices, ['jpq']),
};

/**
 * Integer keys are enumerated in ascending order, whatever order they are written in: a loop over
 * this meets 102 first and 212 last.
 */
export const pages205 = { 205: drumlow, 108: cards, 212: cantonese, 102: landlord };
