/** The pages of the Corvale and Elmsby editions' form. */
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { asWhole } from '../../base/text/json.ts';
import { isWeChatGame } from '../../platform/index.ts';
import { type Choices, CMJ, GOLD_A_DIAMOND, MMJ } from './formats.ts';
import {
  BASES,
  baseOptions,
  HANDS,
  NO_COUNTER,
  type Option,
  oneOf,
  onOrOff,
  type Page,
  playerOptions,
  stored,
  storedHands,
  storedSwitch,
} from './page.ts';

// `style`
const [FOUR, THREE, TWO] = [1, 2, 3];
/**
 * Both a value of `que` and a place in `LACKS`, so the order of that list must not change without
 * this.
 */
const MUST_LACK = 2;
/** By `que`. */
const LACKS = [
  { name: '不缺', text: '不缺：不缺门也能胡牌，缺门不翻倍' },
  { name: '选缺', text: '选缺：不缺门也能胡牌，缺门加1番' },
  { name: '必缺', text: '必缺：缺门才能胡牌，不缺最后会被查花猪（查叫）' },
];
/** The `base` that stands for the number in `custom`. */
export const CUSTOM = 0;
/**
 * Inclusive: a stored base of 100 is kept, and 101 falls back to 1.
 */
export const MOST_BASE = 100;

const isCMJ = ({ mj }: Choices) => mj === CMJ;
const isForFour = ({ style }: Choices) => style === FOUR;
/** `cap` is a place in these, which stays when the variant changes. */
export const capsOf = ({ mj }: Choices) => (mj === MMJ ? [8, 16, 32] : [16, 32, 64]);
/**
 * Works on a copy, so the option passed in stays as it was; a `when` it already had would be
 * replaced. An option without a value counts as -1, which neither list used here contains.
 */
const inCMJOnly = (values: number[]) => (option: Option) =>
  values.includes(option.value ?? -1) ? { ...option, when: isCMJ } : option;

const hasDiamonds = () => g_the_global_data.get_self_diamond() >= g_the_global_data.m_nShowOpenRoomDiamondNum;

/**
 * Gives a base only when the diamonds fall short and the player is either in the WeChat runtime or
 * has gold enough; otherwise the empty object leaves the base out of the result. A stored 0 or 150
 * becomes 1. A number within 1 to 100 that is not in `BASES` becomes `base` 0 with that number in
 * `custom`.
 */
function restoredBase(base: number): Choices {
  const hasGold = g_the_global_data.get_self_gold() >= GOLD_A_DIAMOND * g_the_global_data.m_nShowOpenRoomDiamondNum;
  if (hasDiamonds() || !(isWeChatGame() || hasGold)) return {};
  if (base < 1 || base > MOST_BASE) return { base: 1 };
  return BASES.includes(base) ? { base } : { base: CUSTOM, custom: base };
}

/** MMJ has no table for two, and at its table for four one must lack. */
function withinVariant(choices: Choices): Choices {
  if (isCMJ(choices)) return choices;
  // Whatever is not the table for three ends as a table for four: `style` 3 (two players) with
  // `que` 0 turns into `style` 1 with `que` 2.
  return choices.style === THREE ? choices : { ...choices, style: FOUR, que: MUST_LACK };
}

/**
 * The values of `style` start at 1, so the blank that opens the string of numerals fills place 0
 * and 1 reads "四人". The conditions on rows and options, `follow` and `restored` all keep to the
 * same limits of the two variants and must change together.
 */
export const mahjong: Page = {
  usual: { mj: CMJ, style: FOUR, que: MUST_LACK, bkd: 0, cap: 0, js: 4, base: 1, custom: 1 },
  rows: [
    {
      title: '人数',
      options: oneOf('style', [FOUR, THREE, TWO], (style) => `${' 四三二'[style]}人`).map(inCMJOnly([TWO])),
    },
    {
      title: '扩展规则',
      options: oneOf('que', [2, 0, 1], (que) => LACKS[que].name).map(inCMJOnly([0, 1])),
      when: isForFour,
    },
    { title: '可选规则', options: [onOrOff('bkd', '边卡吊翻倍')], when: isCMJ },
    {
      title: '封顶',
      options: [0, 1, 2].map((cap) => ({
        name: `cap_${cap}`,
        key: 'cap',
        value: cap,
        // Worked out from the choices each time, since the same place means another cap in the
        // other variant: `cap` 1 reads "32倍" under CMJ and "16倍" under MMJ.
        text: (choices) => `${capsOf(choices)[cap]}倍`,
      })),
    },
    HANDS,
    {
      title: '底注',
      options: [
        ...baseOptions('base'),
        {
          name: 'base_custom',
          key: 'base',
          value: CUSTOM,
          text: ({ base, custom }) => (base === CUSTOM ? `自定${custom}` : '自定义'),
        },
      ],
    },
  ],
  note: (choices) => (isForFour(choices) ? LACKS[choices.que ?? 0].text : ''),
  // A change of variant at a table for four sets `que` back to 2; the variant's own limits are
  // applied after that.
  follow: (choices, key) =>
    withinVariant(key === 'mj' && isForFour(choices) ? { ...choices, que: MUST_LACK } : choices),
  restored(record, choices) {
    const mj = stored(record.mj, [CMJ, MMJ], CMJ, choices.mj);
    const style = stored(record.style, [FOUR, THREE, TWO], FOUR, choices.style);
    // The record holds the multiplier, the choices its place, so the variant must be known first.
    // 32 gives place 1 under CMJ but 2 under MMJ; 8 under CMJ gives -1, and the present `cap` is
    // kept.
    const cap = capsOf({ mj }).indexOf(asWhole(record.fd) ?? 16);
    // The limits come last, over values that were each read on their own, so a record of MMJ for
    // two still ends as a table for four.
    return withinVariant({
      mj,
      style,
      que: style === FOUR ? stored(record.que, [0, 1, 2], 0, choices.que) : 0,
      bkd: mj === CMJ ? storedSwitch(record.bkd) : 0,
      cap: cap < 0 ? choices.cap : cap,
      js: storedHands(record, choices),
      ...restoredBase(asWhole(record.base) ?? 1),
    });
  },
};

/**
 * Unlike `cap` in `mahjong`, `fd` holds the multiplier itself and not a place in this list.
 */
const LANDLORD_CAPS = [8, 16, 32];

/**
 * `offersTwo` has no row of its own: it is a flag among the choices that decides whether the
 * option for two players applies.
 */
export const landlord: Page = {
  usual: { players: 3, offersTwo: 1, fd: 8, js: 4, df: 1, jpq: 0 },
  rows: [
    {
      title: '人数',
      options: [
        ...playerOptions('players', [3]),
        { ...playerOptions('players', [2])[0], when: ({ offersTwo }) => !!offersTwo },
      ],
    },
    { title: '封顶', options: oneOf('fd', LANDLORD_CAPS, (cap) => `${cap}倍`), when: ({ players }) => players === 3 },
    HANDS,
    { title: '底分', options: baseOptions('df') },
    { title: '会员特权', options: [NO_COUNTER] },
  ],
  note: ({ players }) => (players === 2 ? '二人斗地主的底分固定为1分' : ''),
  // Where two players are not offered, `players` is set to 3 along with the flag, so the choice
  // cannot rest on an option that does not apply. In the other case neither `players` nor `df` is
  // part of the result. Without a VIP level `jpq` is 0, whatever the record says.
  restored: (record, choices) => ({
    fd: stored(record.fd, LANDLORD_CAPS, 8, choices.fd),
    js: storedHands(record, choices),
    jpq: g_the_global_data.getVIPLevel() ? storedSwitch(record.jpq) : 0,
    ...(isWeChatGame() && !hasDiamonds()
      ? { offersTwo: 0, players: 3, df: stored(record.df, BASES, 1, 1) }
      : { offersTwo: 1 }),
  }),
};
