/** The zodiac table. Its seats go by view direction: north, the player's own in the south, and west. */

import { bind, bindLater, canvas, Figures, node, Sprite, times } from '../engine/index.ts';
import { overlays } from '../Public/dialogs/overlays.ts';
import { backdrop, type Press, tally, topRight } from '../Public/kit/index.ts';
import { AimClock } from '../Public/table/AimClock.ts';
import { backArrow } from '../Public/table/backArrow.ts';
import { tableOverlayMembers, USUAL_PLACES } from '../Public/table/index.ts';
import { AutoCollectionLayer, pickerPrefab } from '../zodiac/AutoCollectionLayer.ts';
import { GameScene315 } from '../zodiac/GameScene315.ts';
import { HeadNodeUI315, headPrefab } from '../zodiac/HeadNodeUI315.ts';
import { HelpLayer315, helpPrefab } from '../zodiac/HelpLayer315.ts';
import { Hole } from '../zodiac/Hole.ts';
import { HOLE_COUNT } from '../zodiac/logic/GameMessage315.ts';
import { COIN_PLACES, coinPrefab, holes } from '../zodiac/prefabs/board.ts';
import { autoHitCorner, autoHitExplanation, malletChoice } from '../zodiac/prefabs/controls.ts';
import { multiplesPanel, tray, trayMembers } from '../zodiac/prefabs/tray.ts';
import { ToolbarLayer, toolbarPrefab } from '../zodiac/ToolbarLayer315.ts';
import { withTableWindows } from './windows.ts';

export const sheets = ['common', 'heads', 'dress', 'figures', 'panels', 'tiles', 'zodiac'];

/** Where each face stands, and how far from it the gold of a kill shows. */
const seatPlans = () =>
  [
    { head: topRight(176, 274), scoreY: -62 },
    { head: { x: -430, y: -276, edge: 'bottom left' }, scoreY: 62 },
    { head: { x: -348, y: 274, edge: 'top left' }, scoreY: -62 },
  ] as const;

/**
 * The table is made before the tree because the click handlers close over it, and its members are
 * filled in afterwards, when the named nodes exist to be looked up. Windows come last, since the
 * families of windows expect a finished table.
 */
export function build() {
  const table = new GameScene315();
  // The index into this list is the view seat: 0 north, 1 south, 2 west. The same index names the
  // HeadNode_ and BfontScore nodes and goes to OnClickHead, so reordering the plans moves all of
  // these together.
  const seats = seatPlans();
  // The table brings these parts with it. The binds below fill in these same objects, so a part
  // handed to another part stays shared between them.
  const { board, hitting, autoHit } = table;
  const press: Press = { sound: 'scene', onClick: (sender, data) => table.OnClickEvent(sender, data) };
  const onHead = (seat: number): Press => ({ sound: 'scene', onClick: () => table.OnClickHead(seat) });
  // A winnings tally takes over the head's place and edge, then shifts by 70 across and by scoreY
  // up or down. For the player's own seat that gives x -430 + 70 = -360 and y -276 + 62 = -214,
  // above the head; the upper two seats have theirs below, at y 274 - 62 = 212.
  const tree = canvas([
    backdrop('Meadow', { picture: 'zodiac/meadow', w: 1400, h: 640 }),
    node('Panel_zodiac', { isolated: true }, [holes(), tray(press)]),
    seats.map(({ head }, seat) => headPrefab(seat, head, onHead(seat))),
    malletChoice(press),
    autoHitCorner(press),
    backArrow('Leave', { data: '退出', ...press }),
    node(
      'Winnings',
      { order: 20, isolated: true },
      seats.map(({ head, scoreY }, seat) =>
        tally(`BfontScore${seat}`, {
          ...head,
          x: head.x + 70,
          y: head.y + scoreY,
          length: 8,
          size: 36,
          gilt: true,
          active: false,
        }),
      ),
    ),
    multiplesPanel(),
    autoHitExplanation(press),
    toolbarPrefab(table),
    overlays(),
  ]);
  bind(tree, table, (at) => {
    // The place in the array equals the number in the node's name, so holes[k] is hole_k.
    bind(at('Panel_zodiac'), board, { holes: times(HOLE_COUNT, (k) => at(`hole_${k}`, Hole)) });
    // The tray gets the same board whose holes are bound above, so both work on one state.
    bind(at('MjBg'), table.tray, { ...trayMembers(at), board });
    // The tallies are listed by view seat, like the heads.
    bind(at('Winnings'), hitting, {
      table,
      m_pImageHammer: at('ImageHammer', Sprite),
      m_pTextFontHammer: at('TextFontHammer', Figures),
      m_pBfontScore: seats.map((_, seat) => at(`BfontScore${seat}`, Figures)),
      m_pCoinPrefab: coinPrefab,
      m_pCoinPos: COIN_PLACES,
    });
    // The blessing entry has to follow the spread of USUAL_PLACES, or the usual place would win
    // over this table's own.
    return {
      ...tableOverlayMembers(at),
      places: { ...USUAL_PLACES, blessing: { x: -428, y: 194, edge: 'top left' } as const },
      headNode: seats.map((_, seat) => at(`HeadNode_${seat}`, HeadNodeUI315)),
      m_pToolbarLayer: at('ToolbarLayer', ToolbarLayer),
      m_pMulBg: at('MulBg'),
      playersOnly: [at('Mallets'), at('AutoHit'), at('Button_exchange')],
    };
  });
  // Automatic hitting works through the same `hitting` object that the winnings and the mallet are
  // bound to, not through one of its own.
  bind(tree, autoHit, (at) => ({
    hitting,
    aim_clock: at('ZdzNode', AimClock),
    explanation: at('ZiDongDes'),
  }));
  // The picker goes in as a function that builds it, not as a finished node, so it has no place in
  // the tree above. The help window below is handled alike.
  bindLater(autoHit, { m_pAutoColletionLayer: () => pickerPrefab().need(AutoCollectionLayer) });
  bindLater(table, { m_pHelpLayer: () => helpPrefab().need(HelpLayer315) });
  return withTableWindows(table);
}
