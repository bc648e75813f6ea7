/** The inviter's way to the four milestones: a bar, and a chest on each. */
import { MILESTONES, type Milestone } from '../../base/vocabulary/promotion.ts';
import { act, bind, Component, ease, type Node, type NodeProps, node, Sprite, sprite } from '../../engine/index.ts';
import {
  chip,
  figures,
  glow,
  label,
  type Press,
  palette,
  pill,
  pressableWith,
  progress,
  type,
} from '../../Public/kit/index.ts';
import { prizesOf } from './prizes.ts';

/**
 * The bar's length and the measure for placing the chests, so that the fill ends at a milestone's
 * pin when it is reached.
 */
const LENGTH = 720;

/**
 * The scale is uneven: 0.1 for each of the first four, 0.035 from there to 9, then 0.6 at 10, 0.7
 * at 11 and 0.018 for each one after. So 12 gives 0.718 and 19 gives 0.844, and from 20 the bar is
 * full. Negative counts give 0.
 */
export function fillOf(reached: number) {
  if (reached >= 20) return 1;
  if (reached >= 11) return 0.7 + 0.018 * (reached - 11);
  if (reached === 10) return 0.6;
  return reached >= 4 ? 0.4 + 0.035 * (reached - 4) : Math.max(0, 0.1 * reached);
}

type Chest = Record<'locked' | 'ready' | 'opened' | 'pin', Node>;

export class Track extends Component {
  progressBar!: Sprite;
  /** In the order of the milestones. */
  chests: Chest[] = [];

  /**
   * Exactly one of the three chest states is active, and paid goes before ready. With 12 reached
   * and 1 claimed, the first chest is opened, that of 10 is ready and that of 20 is locked.
   */
  setProgressBar(reached: number, claimed: ReadonlySet<number>) {
    this.progressBar.fill = fillOf(reached);
    for (const [i, { count }] of MILESTONES.entries()) {
      const { locked, ready, opened, pin } = this.chests[i];
      opened.active = claimed.has(count);
      ready.active = !opened.active && reached >= count;
      locked.active = !opened.active && !ready.active;
      // The pin follows the count alone, so it keeps its colour after the chest has been opened.
      pin.color = reached >= count ? palette.lacquer : palette.inkSoft;
    }
  }
}

function stop(milestone: Milestone, press: Press) {
  const { count } = milestone;
  const chest = (state: string) => sprite('Chest', { picture: `promotion/chest/${state}`, w: 112, h: 104 });
  const eager = chest('ready');
  // The turns add up to 0, so the chest ends each round upright and doesn't drift as the loop
  // repeats.
  const wiggle = [6, -12, 12, -6].map((turn) => act.rotateBy(0.1, turn, ease.soft));
  eager.run(act.forever(...wiggle, act.wait(1.4)));
  const ready = node('Ready', { y: 78, w: 120, h: 120, active: false }, [
    glow('Light', { w: 200, h: 170, color: palette.gold }),
    eager,
    chip('Mark', { y: -40, text: '领取' }),
  ]);
  // The bar is centred on 0, so half is taken from the fill: the milestone of 10 stands at 0.1 *
  // 720 = 72, and that of 20 at the right end, 360.
  return node(`Milestone${count}`, { x: (fillOf(count) - 0.5) * LENGTH }, [
    node('Locked', { y: 78 }, [chest('locked')]),
    pressableWith(ready, { data: `getReward${count}`, ...press }, () => {}),
    node('Opened', { y: 78, active: false }, [chest('opened'), chip('Mark', { y: -40, look: 'jade', text: '已领取' })]),
    pill('Pin', { w: 64, h: 32, color: palette.inkSoft }),
    figures('Count', { text: `${count}人`, size: type.body, color: palette.ivory }),
    prizesOf(milestone).map(({ caption: text }, i) =>
      label(`Caption${i}`, { text, y: -34 - 24 * i, size: type.small }),
    ),
  ]);
}

export function trackPrefab(props: NodeProps, press: Press) {
  const tree = node('Track', props, [progress('Progress', { w: LENGTH }), MILESTONES.map((one) => stop(one, press))]);
  return bind(tree, Track, (at) => ({
    progressBar: at('Progress/Bar', Sprite),
    chests: MILESTONES.map(({ count }) => {
      // Each milestone uses the same names for its parts, so the path must include the count.
      const part = (name: string) => at(`Milestone${count}/${name}`);
      return { locked: part('Locked'), ready: part('Ready'), opened: part('Opened'), pin: part('Pin') };
    }),
  }));
}
