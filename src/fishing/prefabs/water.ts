/** The sea without its creatures: light that drifts, weed that sways, bubbles that rise. */
import { bind, Component, type Node, sprite, times } from '../../engine/index.ts';
import { backdrop } from '../../Public/kit/index.ts';

const SHAFTS = [-470, -190, 120, 400];
/**
 * Each pair is the x and the scale of one weed.
 */
const WEEDS = [
  [-410, 1],
  [-385, 0.7],
  [-610, 0.9],
  [-70, 0.45],
  [400, 0.65],
  [428, 1.05],
  [620, 0.85],
];
const BUBBLES = 10;
/**
 * Both the height of the backdrop and the way a bubble rises before it starts again.
 */
const DEPTH = 720;

class Current extends Component {
  shafts: Node[] = [];
  weeds: Node[] = [];
  bubbles: Node[] = [];
  private time = 0;

  /**
   * Every pose is worked out from the total time, not added to the last one, so uneven frames
   * build up no error. The terms with `i` keep neighbours out of step.
   */
  override update(dt: number) {
    this.time += dt;
    const { time, shafts, weeds, bubbles } = this;
    for (let i = 0; i < shafts.length; i++) {
      // Swings between 3 and 13 degrees.
      shafts[i].angle = 8 + 5 * Math.sin(time * 0.22 + i * 1.9);
      shafts[i].opacity = 50 + 26 * Math.sin(time * 0.5 + i * 2.4);
    }
    for (let i = 0; i < weeds.length; i++) weeds[i].angle = 7 * Math.sin(time * 1.1 + i * 0.9);
    for (let i = 0; i < bubbles.length; i++) {
      // Odd bubbles rise on the right, even ones on the left.
      bubbles[i].x = (i % 2 ? 440 : -450) + 9 * i + 10 * Math.sin(time * 1.6 + i);
      // The remainder sends a bubble from the top, 360, back to -360. Bubble 2 starts at 380 - 360
      // = 20 and rises 48 a second.
      bubbles[i].y = ((time * (38 + 5 * i) + i * 190) % DEPTH) - DEPTH / 2;
    }
  }
}

export function water() {
  const shafts = SHAFTS.map((x) => sprite('Shaft', { picture: 'sea/shaft', x, y: 390, anchor: [0.5, 1], opacity: 50 }));
  const weeds = WEEDS.map(([x, scale]) => sprite('Weed', { picture: 'sea/weed', x, y: -282, anchor: [0.5, 0], scale }));
  const bubbles = times(BUBBLES, (i) => sprite('Bubble', { picture: 'sea/bubble', scale: 0.4 + (i % 4) * 0.2 }));
  const tree = backdrop('Water', { picture: 'sea/water', w: 1400, h: DEPTH }, [shafts, weeds, bubbles]);
  return bind(tree, Current, { shafts, weeds, bubbles });
}
