/** The result panel of a landlord hand. */
import { baseHeadNodeImgUI } from '../../baseHeadImg/baseHeadNodeImgUI.ts';
import {
  act,
  animation,
  bind,
  type Children,
  type Clip,
  ClipPlayer,
  Component,
  clamp,
  ease,
  finder,
  Label,
  type Node,
  node,
  row,
  sprite,
  times,
} from '../../engine/index.ts';
import {
  button,
  closeButton,
  figures,
  label,
  material,
  motion,
  note,
  type Press,
  palette,
  panel,
  patch,
  rule,
  shade,
  turningRays,
  type,
  well,
} from '../../Public/kit/index.ts';
import { dressMembers, memberBadge, portrait } from '../../Public/table/headParts.ts';
import type { LandlordScene } from '../LandlordScene.ts';
import type { ResultPanel, ResultRow } from '../ResultPanel.ts';
import { ClockFace } from '../TableClock.ts';
import { clockFace } from './seat.ts';

/** The cards that the others were left with stay in plain view for so long. */
const LOOK_SECONDS = 0.7;
/**
 * Shared by the breakdown and the fields that reach its labels. At 32 a line the fifth stands at
 * 91 - 128 = -37; a sixth would fall at -69, below the rule at -60.
 */
const LINES = 5;
/** The three lines on the left. */
export const resultLine = (line: number) => ({ x: -114, y: 102 - 82 * line, order: line, w: 444, h: 74 });

/** The panel comes in after a look at the table, and its banner drops. */
class Entrance extends Component {
  banner!: Node;
  confetti!: ClipPlayer;

  /**
   * Showing the panel again starts afresh: actions still under way are stopped before the panel is
   * shrunk and hidden and the banner lifted, or they would go on changing the same values.
   */
  override onEnable() {
    const { node, banner } = this;
    for (const each of [node, banner]) each.stopActions();
    node.scale = 0;
    node.opacity = 0;
    banner.y = 140;
    // Jumps from 0 to 0.9 at once, and then grows to full size while fading in.
    const grow = [
      act.scaleTo(0, 0.9),
      act.together(act.scaleTo(motion.dialog, 1, ease.soft), act.fadeIn(motion.dialog)),
    ];
    node.run([act.wait(LOOK_SECONDS), act.call(() => this.confetti.play()), grow]);
    // Waits just as long as the panel, so that the drop begins with its growth.
    banner.run([act.wait(LOOK_SECONDS), act.moveTo(motion.banner, { y: 0 }, ease.back)]);
  }
}

const PAPERS = [palette.gold, palette.lacquer, '#7FD6A8', material.sea.light, '#E3B8F5', palette.ivory];
/** A number from 0 to 1 that looks like chance, and is the same for the same `n`. */
const scatter = (n: number) => Math.abs(Math.sin(n * 127.1) * 43758.5) % 1;

/**
 * Holds no state: a paper's place follows from its index and the share of the clip alone, so the
 * rain is the same at each showing.
 */
const confetti: Clip = {
  name: 'animation',
  length: 4,
  parts: times(70, () => 'ui/fill'),
  pose(_node, share, papers) {
    for (let i = 0; i < papers.length; i++) {
      // Papers start up to 0.3 late and fall for 0.45 to 0.7 of the clip, so even the latest and
      // slowest is down by 0.3 + 0.7 = 1. In 4 seconds that is a delay of up to 1.2 and a fall of
      // 1.8 to 2.8. The offsets 50 and 99 give one paper different numbers for delay, speed and
      // place.
      const fall = clamp((share - 0.3 * scatter(i)) / (0.45 + 0.25 * scatter(i + 50)));
      papers[i].opacity = fall > 0 && fall < 1 ? 255 : 0;
      papers[i].color = PAPERS[i % PAPERS.length];
      papers[i].setPosition((scatter(i + 99) - 0.5) * 1300 + 24 * Math.sin(fall * 14 + i), 400 - 800 * fall);
      papers[i].scaleX = 3.2;
      // The cosine passes through zero and turns negative, so the paper seems to flip over as it
      // falls.
      papers[i].scaleY = 2.2 * Math.cos(fall * 30 + i);
      papers[i].angle = fall * 540 + i * 40;
    }
  },
};

const rays = () => turningRays({ picture: 'table/result/rays', y: 200, w: 860, h: 860 });

/**
 * View 1 is the player's own, hence its different colour. The result is anchored at its right end,
 * so a longer score grows to the left and the icons keep their place.
 */
function player(view: number, line: number) {
  const color = view === 1 ? palette.jade : palette.jadeDeep;
  const icon = (name: string, picture: string) => sprite(name, { picture, w: 28, h: 28 });
  return patch(`Player${view}`, { ...resultLine(line), color }, [
    bind(node('Portrait', { x: -180 }, portrait(62)), baseHeadNodeImgUI),
    sprite('Hat', { picture: 'table/hat/landlord', x: -184, y: 34, scale: 0.7 }),
    row('Who', { x: -136, anchor: [0, 0.5], gap: 6 }, [label('Name', { size: 22 }), memberBadge({ y: -2 })]),
    row('Result', { x: 204, anchor: [1, 0.5], gap: 6 }, [
      figures('Score', { size: type.button }),
      icon('GoldIcon', 'ui/coin'),
      icon('ScoreIcon', 'table/score'),
    ]),
  ]);
}

/**
 * Looks inside one line only, as the lines share their names. baseHeadNodeImgUI is found on
 * Portrait because `player` bound it there.
 */
function rowOf(line: Node): ResultRow {
  const at = finder(line);
  return {
    ...dressMembers(at),
    nickName: at('Name', Label),
    score: at('Score', Label),
    scoreIcon: at('ScoreIcon'),
    goldIcon: at('GoldIcon'),
    landlordHat: at('Hat'),
    baseHeadNodeUI: at('Portrait', baseHeadNodeImgUI),
  };
}

const breakdown = () =>
  well('Breakdown', { x: 228, y: 20, w: 216, h: 238 }, [
    times(LINES, (i) => [
      label(`Text${i}`, { x: -86, y: 91 - i * 32, align: 'left', color: palette.inkSoft }),
      figures(`Textmul${i}`, { x: 86, y: 91 - i * 32, align: 'right', size: 22 }),
    ]),
    rule('Rule', { y: -60, w: 180, color: palette.sand }),
    label('Total', { text: '倍数', x: -86, y: -89, align: 'left', size: type.label }),
    figures('BeiNum', { x: 86, y: -89, align: 'right', size: type.title, color: palette.lacquer }),
  ]);

/**
 * The left group is anchored at its left end and the right one at its right, so longer numbers
 * grow towards the middle.
 */
const footer = () => [
  row('Base', { x: -328, y: -127, anchor: [0, 0.5] }, [
    note('Caption', { text: '底分：', size: type.body }),
    figures('DiFen'),
  ]),
  row('Assets', { x: 328, y: -127, anchor: [1, 0.5], gap: 6 }, [
    note('Caption', { text: '剩余资产：', size: type.body }),
    sprite('ShengSp', { picture: 'ui/coin', w: 26, h: 26 }),
    sprite('ShengFenSp', { picture: 'table/score', w: 26, h: 26 }),
    figures('ShengNum'),
  ]),
];

/** Leads to the bill of a series that is over. */
export const billButton = (table: LandlordScene) =>
  button('BillBtn', {
    text: '查看账单',
    w: 230,
    data: 'bill',
    sound: 'scene',
    isExit: true,
    // Goes to the table, while the close, share and ready buttons go to the result layer.
    onClick: (sender, name) => table.onClickBtns(sender, name),
    active: false,
  });

/** A game may add things of its own. */
export function resultPanel(layer: ResultPanel, seats: number, toBill: Node, own: Children = []) {
  const press: Press = { sound: 'scene', onClick: (sender, data) => layer.OnClickEvent(sender, data) };
  const tree = node('SettlementLayer', { order: 50, active: false, isolated: true }, [
    shade('Shade', { opacity: 200 }),
    rays(),
    node('ImageBack', { y: -22 }, [
      panel('Panel', { y: 10, w: 720, h: 372 }),
      // The player's own row stands first.
      times(seats, (view) => player(view, (view + seats - 1) % seats)),
      breakdown(),
      footer(),
      node('Banner', {}, [
        sprite('Win', { picture: 'table/result/win', y: 214 }),
        sprite('Lose', { picture: 'table/result/lose', y: 214 }),
        times(3, (i) => sprite(`Star${i + 1}`, { picture: `table/result/stars${i + 1}`, y: 300 })),
      ]),
      closeButton('CloseBtn', { x: 340, y: 182, data: 'close', ...press }),
      row('Buttons', { y: -230, gap: 12 }, [
        clockFace({ y: 2 }),
        button('ShareBtn', { kind: 'secondary', text: '分享', data: 'share', ...press }),
        button('ReadyBtn', { text: '再来一局', w: 230, data: 'ready', ...press }),
        toBill,
      ]),
      own,
    ]),
    animation('Confetti', { clips: [confetti] }),
  ]);
  // The entrance sits on the root beside the layer, so the shade and the confetti scale with the
  // panel.
  bind(tree, Entrance, (at) => ({ banner: at('Banner'), confetti: at('Confetti', ClipPlayer) }));
  // Rows are kept by view, not by line, so the player's own top line is rows[1]. imgStars starts
  // at 0 with Star1.
  return bind(tree, layer, (at) => ({
    rows: times(seats, (view) => rowOf(at(`Player${view}`))),
    imgWin: at('Win'),
    imgLose: at('Lose'),
    imgStars: times(3, (i) => at(`Star${i + 1}`)),
    celebration: [at('Rays'), at('Confetti')],
    textm: times(LINES, (i) => at(`Text${i}`, Label)),
    textmul: times(LINES, (i) => at(`Textmul${i}`, Label)),
    basePoint: at('DiFen', Label),
    beiNum: at('BeiNum', Label),
    shengNum: at('ShengNum', Label),
    shengGold: at('ShengSp'),
    shengFen: at('ShengFenSp'),
    shareBtn: at('ShareBtn'),
    readyBtn: at('ReadyBtn'),
    billBtn: toBill,
    closeBtn: at('CloseBtn'),
    clock: at('Clock', ClockFace),
  }));
}
