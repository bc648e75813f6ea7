/*
 * Sets up the gift views in fixed states, one for each named look. A look shows a prefab, then
 * drives it through the component's own methods, and where motion matters lets a set time pass.
 * The four flight looks share one scene and differ only in the seconds after which it is frozen.
 */
import type { Looks } from '../../../test/looks.ts';
import { pass, tap } from '../../../test/stage.ts';
import { ClipPlayer, node, times } from '../../engine/index.ts';
import { head, panel } from '../kit/index.ts';
import { GameAnimationLayer, gameAnimationPrefab } from './GameAnimationLayer.ts';
import { GamePropLayer, gamePropPrefab } from './GamePropLayer.ts';
import { PresentLayer, presentPrefab } from './PresentLayer.ts';

/** All eight flights, held still after so many seconds. */
const flights =
  (seconds: number): Looks[string] =>
  (show) => {
    // Two rows of four: head 5 takes column 1 of the lower row, at -190, -130.
    const heads = times(8, (i) => head('Head', { x: [-410, -190, 190, 410][i % 4], y: i < 4 ? 150 : -130 }));
    const layer = gameAnimationPrefab().need(GameAnimationLayer);
    show(node('Flights', {}, [heads, layer.node]));
    // The index picks the prop as well as the target. The upper row gains 1000 charm and the lower
    // loses 200, so both colours of number appear.
    for (const [i, target] of heads.entries()) layer.PlayAnim({ x: 0, y: 0 }, target.toWorld(), i, i < 4 ? 1000 : -200);
    pass(seconds);
    for (const player of layer.node.getComponentsBelow(ClipPlayer)) player.paused = true;
  };

const props =
  (arePlain: boolean): Looks[string] =>
  (show) => {
    const page = gamePropPrefab(arePlain);
    show(panel('Card', { w: 440, h: 470 }, [page]));
    page.need(GamePropLayer).init();
  };

export default {
  props: props(false),
  plainProps: props(true),
  presents: (show) => {
    show(presentPrefab()).need(PresentLayer).ShowLayer(true, 1);
    pass(0.3);
    tap('CheckBoxGift_3');
  },
  aiming: flights(0.55),
  striking: flights(0.85),
  after: flights(1.8),
  numbers: flights(3),
} satisfies Looks;
