/** The tray of tiles, its prize, and the list of what sets pay. */
import { Figures, type Finder, Label, node, Sprite, sprite, times } from '../../engine/index.ts';
import { GetMingMahResPath } from '../../Public/cards/tilePictures.ts';
import {
  figures,
  glass,
  glow,
  label,
  PopIn,
  type Press,
  palette,
  panel,
  patch,
  roundButton,
  tally,
  turningRays,
  type,
} from '../../Public/kit/index.ts';
import { SET_SIZE } from '../logic/GameMessage315.ts';
import { PRIZES } from '../logic/odds.ts';

/** 330 x 310. */
export const prizeList = () =>
  PRIZES.map(({ name, multiple, example }, i) =>
    node(`Prize${i}`, { y: (2 - i) * 62 }, [
      label('Name', { text: name, x: -136, size: type.label }),
      example.map((tile, k) => sprite('Tile', { picture: GetMingMahResPath(tile), x: -76 + k * 38, w: 36, h: 54 })),
      figures('Multiple', { text: `${multiple}倍`, x: 160, align: 'right', color: palette.lacquer }),
    ]),
  );

/**
 * Starts hidden. The five rows of `prizeList` run from y 124 down to -124 in steps of 62. `PopIn`
 * is added afterwards, as `panel` returns a finished node.
 */
export function multiplesPanel() {
  const place = { x: 278, y: -46, w: 376, h: 366, edge: 'bottom right', order: 50, active: false } as const;
  const made = panel('MulBg', place, [node('List', { y: 8 }, prizeList())]);
  made.addComponent(PopIn);
  return made;
}

export function tray(press: Press) {
  // Centres the four places on x -75, -25, 25 and 75. Patches and tiles share it, so each tile
  // lies on its patch; `TileTray` records these positions as the ones its tiles return to.
  const slot = (place: number) => ({ x: (place - 1.5) * 50, w: 44, h: 66 });
  const rays = turningRays({ picture: 'zodiac/rays', scale: 1.25 }, 360, 14);
  // Drawn from back to front: the prize's glow, the glass, the slots, the tiles, then the words.
  // `Bei` and `Award` hold the height of their words, because `TileTray` sets the words' own y to
  // 0 before each showing.
  return node('MjBg', { x: 280, y: -276, edge: 'bottom right', isolated: true }, [
    node('AwardBg', { active: false }, [rays, glow('Glow', { w: 380, h: 190, color: palette.gold })]),
    glass('Back', { w: 220, h: 80 }),
    times(SET_SIZE, (place) => patch('Slot', { ...slot(place), color: palette.celadon, opacity: 50 })),
    roundButton('Button_mul', { icon: 'zodiac/icon/trophy', x: 156, y: -2, data: 'mul', ...press }),
    times(SET_SIZE, (place) => sprite(`Mj${place}`, { ...slot(place), active: false })),
    node('Bei', { y: 122 }, [
      figures('BfontBei', { size: 50, color: palette.ivory, rim: palette.wine, active: false }),
    ]),
    node('Award', { y: 68 }, [tally('BfontAward', { length: 9, size: 46, gilt: true, active: false })]),
  ]);
}

/**
 * The sprites are in order of place, as `TileTray` pairs them with the tiles by index. `board` is
 * not among these members and must be set by the caller.
 */
export const trayMembers = (at: Finder) => ({
  m_pMjSprite: times(SET_SIZE, (place) => at(`Mj${place}`, Sprite)),
  m_pAwardBg: at('AwardBg'),
  m_pBfontAward: at('BfontAward', Figures),
  m_pBfontBei: at('BfontBei', Label),
});
