/** The handbook's pages. */
import { bind, grid, Label, type NodeProps, node, scroll, sprite } from '../../engine/index.ts';
import {
  figures,
  label,
  material,
  note,
  palette,
  patch,
  shade,
  titledPanel,
  type,
  well,
} from '../../Public/kit/index.ts';
import { FishHelp } from '../FishHelp.ts';
import { FishType, UIZOrder } from '../logic/GameDefine311.ts';
import { FISH_NAMES } from '../logic/handbook.ts';
import { pictureOf, SPECIES } from '../logic/species.ts';

/**
 * Just fits six entries in a line: 6 × 130 + 5 × 8 = 820. The 32 kinds thus fill five lines and
 * leave two for a sixth.
 */
const WIDTH = 820;

/**
 * The order matters: the place in this list numbers the notes, and the third is handed to the
 * component as text3.
 */
const SPECIALS: [type: number, name: string, text: string][] = [
  [FishType.FT_BLOOD_ZHANGYU, '八爪鱼', '八爪鱼，打死必掉金币，中途打的过程还会掉落金币。'],
  [FishType.FT_BLOOD_SHARK, '机械鱼', '机械鱼，打死必掉金币，中途打的过程还会掉落金币。'],
  [FishType.FT_BOSS_JINCHAN, '金蟾BOSS', ''],
];

/** A creature in a small pool of its own. */
function specimen(fishType: number, { w, h, ...place }: NodeProps & { w: number; h: number }) {
  const species = SPECIES[fishType - 1];
  // Shrinks to fit with a small margin but does not enlarge. In a pool of 118 by 74, a picture of
  // 367 by 139 gets 108 / 367 ≈ 0.29, while one of 83 by 33 stays at 1.
  const scale = Math.min(1, (w - 10) / species.width, (h - 6) / species.height);
  return patch('Pool', { w, h, color: material.sea.light, ...place }, [
    sprite('Picture', { picture: pictureOf(species), scale }),
  ]);
}

/**
 * The place in the list plus one is the fish's type, which picks the picture and names the entry.
 * The ratio is left without a value here; its label goes to the component through the binding.
 */
const entry = (name: string, i: number) =>
  well(`Entry${i + 1}`, { w: 130, h: 134 }, [
    specimen(i + 1, { y: 22, w: 118, h: 74 }),
    label('Name', { text: name, y: -29, size: type.small }),
    figures('Ratio', { y: -51, size: type.body, color: palette.lacquer }),
  ]);

const special = ([fishType, name, text]: (typeof SPECIALS)[number], i: number) =>
  well('Special', { w: WIDTH, h: 120 }, [
    specimen(fishType, { x: -320, w: 164, h: 104 }),
    label('Name', { text: name, x: -220, y: 32, align: 'left', size: type.label }),
    note(`text${i + 1}`, { text, x: -220, y: 12, anchor: [0, 1], align: 'left', size: type.body }),
  ]);

export function handbook() {
  // Made before the tree, because the panel's close button has to call it; the binding below then
  // takes this same object.
  const help = new FishHelp();
  const tree = node('FishHelp', { order: UIZOrder.FISH_HELP_Z_ORDER, active: false }, [
    shade('Shade'),
    titledPanel(
      'Panel',
      { y: -14, w: 880, h: 556, title: '鱼类图鉴', sound: 'scene', onClose: () => help.onClickClose() },
      [
        scroll('List', { y: -7, w: WIDTH, h: 474, gap: 8 }, [
          grid('Kinds', { w: WIDTH, gap: 8, lineGap: 8 }, FISH_NAMES.map(entry)),
          SPECIALS.map(special),
        ]),
      ],
    ),
  ]);
  // The ratios keep the order of the names, so ratio i belongs to type i + 1.
  return bind(tree, help, (at) => ({
    fishHelpNode: at('Panel'),
    ratios: FISH_NAMES.map((_, i) => at(`Entry${i + 1}/Ratio`, Label)),
    text3: at('text3', Label),
  }));
}
