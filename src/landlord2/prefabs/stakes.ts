/** The nodes of the multiple, the handicap, the robs and the bottom cards' bonus. */
import { bind, type Finder, finder, Label, node, row, sprite, times } from '../../engine/index.ts';
import { figures, label, lettering, note, PopIn, palette, type } from '../../Public/kit/index.ts';
import { Spring } from '../../Public/table/headParts.ts';
import { MOST_ROBS } from '../logic/GameDefine110.ts';

/** In the order of `BCT_TYPE`. */
const FLAGS = ['danwang', 'duizi', 'shunzi', 'santiao', 'shuangwang', 'quanxiao', 'tonghua'];

/**
 * The name becomes the name of the number's label, and stakeMembers looks it up as BeiNum and
 * RangNum, so a change here has to be made there too.
 */
const figure = (name: string, caption: string, x: number) => [
  note('Caption', { text: caption, x, y: 18, color: palette.celadon }),
  figures(name, { x, y: -12, size: type.button, color: palette.gold }),
];

/** For the right half of the top bar. */
export const gameInfo = () =>
  node('GameInfo', { active: false }, [figure('BeiNum', '倍数', 116), figure('RangNum', '让牌', 180)]);

/**
 * One hint holds two lines of text, each with a number in its middle. It starts hidden, and
 * binding it to PopIn puts that component on the sprite itself, not on its lines.
 */
function hint(name: string, picture: string, given: string, toPlay: string) {
  const words = (text: string) => label('Words', { text, size: type.small, color: palette.ivory });
  // The number label gets no text here. It stays blank until someone writes to it through the
  // labels that stakeMembers hands out.
  const line = (y: number, before: string, number: string, after: string) =>
    row('Line', { y, gap: 4 }, [words(before), figures(number, { size: 24, color: palette.gold }), words(after)]);
  // Both hints use the same two label names, so a search for rangnum has to start below one
  // particular hint.
  const lines = [line(15, given, 'rangnum', '张'), line(-15, toPlay, 'chunum', '张获胜')];
  return bind(sprite(name, { picture, x: -280, y: 34, edge: 'bottom', active: false }, lines), PopIn);
}

/**
 * The robs share one spot, as they get no x of their own. Their nodes count from 0 and their
 * pictures from 1, so num0 shows duel/robs/1. The flags of TopBack are not hidden one by one; only
 * their parent is.
 */
export const stakeSigns = () => [
  hint('RangHint', 'duel/hint/landlord', '让对手', '他再出'),
  hint('BeiRangHint', 'duel/hint/farmer', '被让', '再出'),
  node('QiangCount', { x: -250, y: 44, active: false }, [
    lettering('Robbed', { text: '抢', x: -52, size: type.title, color: '#FFE27A', rim: palette.wine }),
    times(MOST_ROBS, (i) => bind(sprite(`num${i}`, { picture: `duel/robs/${i + 1}`, active: false }), Spring)),
    lettering('Times', { text: '次', x: 52, size: type.title, color: '#FFE27A', rim: palette.wine }),
  ]),
  node('TopBack', { y: 249, edge: 'top', active: false }, [
    FLAGS.map((name) => sprite(name, { picture: `duel/bonus/${name}` })),
    figures('beiSp', { text: '×', x: 16, size: type.body, color: palette.gold }),
    figures('beiNum', { x: 34, size: 22, color: palette.gold }),
  ]),
];

export function stakeMembers(at: Finder) {
  // Searches from the hint's own node, which keeps the equally named labels of the two hints
  // apart.
  const plate = (name: string) => ({
    node: at(name),
    rangnum: finder(at(name))('rangnum', Label),
    chunum: finder(at(name))('chunum', Label),
  });
  // Paths and names must match the nodes built above. RangNum differs from the hints' rangnum only
  // in its capitals. An index into qiangNum is the number in the node's name, so qiangNum[0] is
  // num0.
  return {
    info: at('GameInfo'),
    m_MutipleNum: at('GameInfo/BeiNum', Label),
    m_rangNum: at('RangNum', Label),
    m_rangHintBack: plate('RangHint'),
    m_beiRangHintBack: plate('BeiRangHint'),
    m_qiangCount: at('QiangCount'),
    qiangNum: times(MOST_ROBS, (i) => at(`QiangCount/num${i}`)),
    topBack: at('TopBack'),
    typeFlags: FLAGS.map((name) => at(`TopBack/${name}`)),
    topBei: at('TopBack/beiNum', Label),
  };
}
