/** Two pages of help: the animals, and the tiles. It opens at the page on which it was closed. */
import { bind, Component, type Node, node, sprite } from '../engine/index.ts';
import { dialog, label, listRow, note, roundButton } from '../Public/kit/index.ts';
import { animalPicture } from './AniNodes.ts';
import { malletPicture } from './effects.ts';
import { autoHitSeconds } from './logic/GameClientData315.ts';
import { ANIMALS, MALLET_FACTORS } from './logic/odds.ts';
import { prizeList } from './prefabs/tray.ts';

/**
 * Shows the rules on two pages, of which one is visible at a time. helpPrefab() builds both pages
 * at once, and the arrow on each sends the word that brings up the other. Closing hides the whole
 * layer and leaves the pages' own state alone. Any word but Close, Left and Right would hide both
 * pages. Pictures, factors and times come from the same tables and functions that the game uses.
 */
export class HelpLayer315 extends Component {
  m_pHelp1!: Node;
  m_pHelp2!: Node;

  ShowLayer(show: boolean) {
    this.node.active = show;
  }

  onClickEvent(_sender: unknown, data: string) {
    if (data === 'Close') return this.ShowLayer(false);
    this.m_pHelp1.active = data === 'Left';
    this.m_pHelp2.active = data === 'Right';
  }
}

/**
 * The animals stand in two rows of six: animal 7 comes at x = -1.5 × 124 = -186 in the lower row.
 * Mallets are numbered from 1, so factor 0 belongs to picture 1, at x = -2 × 138 - 14 = -290.
 */
const animalsPage = () => [
  label('Rule', { text: '点击动物挥锤，敲倒即得：锤值 × 倍数。倍数越高，越难敲倒。', y: 194 }),
  ANIMALS.map(({ name }, animal) =>
    listRow(`Animal${animal}`, { x: ((animal % 6) - 2.5) * 124, y: animal < 6 ? 100 : -44, w: 116, h: 136 }, [
      sprite('Picture', { picture: animalPicture(animal), y: -4, scale: 0.7 }),
      label('Name', { text: name, x: -42, y: 50 }),
    ]),
  ),
  MALLET_FACTORS.map((factor, i) =>
    node(`Mallet${i + 1}`, { x: (i - 2) * 138 - 14, y: -166 }, [
      sprite('Picture', { picture: malletPicture(i + 1), x: -44, scale: 0.5, angle: 14 }),
      note('Price', { text: `${factor}倍底分`, x: -14, y: -6, align: 'left' }),
    ]),
  ),
];

/**
 * The times are worked out once, when the module loads, by the function that also sets the length
 * of a run, so text and game agree.
 */
const TILE_RULES = [
  '敲倒动物有机会得到一张麻将牌，动物倍数越高，机会越大。',
  '每把锤子各自集牌，离开后保留。集满四张即开奖，不论先后，奖励为锤值 × 牌型倍数。',
  `自动敲打每次${autoHitSeconds(0)}秒；月会员${autoHitSeconds({ vipType: 'month', level: 1 })}秒，年会员${autoHitSeconds({ vipType: 'year', level: 1 })}秒起。`,
];

/**
 * Each rule takes its height from the list of three, so a fourth rule would need a fourth height.
 */
const tilesPage = () => [
  listRow('Prizes', { x: -186, y: 30, w: 364, h: 340 }, prizeList()),
  TILE_RULES.map((text, i) =>
    label(`Rule${i}`, { text, x: 24, y: [186, 96, -26][i], anchor: [0, 1], align: 'left', wrap: 340, lineHeight: 32 }),
  ),
];

export function helpPrefab() {
  const layer = new HelpLayer315();
  const onClick = (sender: unknown, data: string) => layer.onClickEvent(sender, data);
  const turn = { kind: 'primary', y: -172, size: 56, onClick, sound: 'button' } as const;
  const onClose = () => onClick(layer, 'Close');
  // The second page starts hidden, so the first opening shows the animals. The y given after the
  // spread wins, which puts the Left arrow at -182 instead of -172.
  const tree = dialog('HelpLayer', { w: 840, h: 520, title: '玩法说明', order: 70, active: false, onClose }, [
    node('Help1', {}, [animalsPage(), roundButton('Right', { ...turn, mark: 'next', x: 372, data: 'Right' })]),
    node('Help2', { active: false }, [
      tilesPage(),
      roundButton('Left', { ...turn, mark: 'back', x: -372, y: -182, data: 'Left' }),
    ]),
  ]);
  return bind(tree, layer, (at) => ({ m_pHelp1: at('Help1'), m_pHelp2: at('Help2') }));
}
