/** The stage panel, the alert line, the boss's warning and the two prizes. */
import { act, bind, ease, Figures, Label, type Node, node, Sprite, sprite } from '../../engine/index.ts';
import { glass, label, palette, pill, rule, tally, turningRays, type } from '../../Public/kit/index.ts';
import { FishType, UIZOrder } from '../logic/GameDefine311.ts';
import { pictureOf, SPECIES } from '../logic/species.ts';
import { AlertLine, BossWarning } from '../notices.ts';
import { Prize } from '../Prize.ts';
import { StageNode } from '../StageNode.ts';

/**
 * Fish types count from 1 and `SPECIES` from 0, so type 1 reads entry 0.
 */
const creature = (type: number) => pictureOf(SPECIES[type - 1]);

/**
 * The scale is read once, when this is called, so it must already be the resting one. The node
 * then swings without end between it and 1.15 times it: 0.66 grows to about 0.76 and shrinks back.
 * One whole beat takes twice `seconds`.
 */
function pulsing(made: Node, seconds: number) {
  const { scale } = made;
  made.run(act.forever(act.scaleTo(seconds, scale * 1.15, ease.inOut), act.scaleTo(seconds, scale, ease.inOut)));
  return made;
}

const rays = (scale: number) => turningRays({ picture: 'sea/rays', scale }, -360, 6);

/**
 * Fish and warning stand on the same spot, and only the fish starts active. Whoever shows one has
 * to hide the other, or they overlap.
 */
export function stagePanel() {
  // Spread first in each part, so that what follows wins: the number keeps this height but takes
  // its own size and colour.
  const words = { y: 14, size: type.small, color: palette.ivory };
  const tree = glass(
    'Stage',
    { y: 283, w: 188, h: 64, edge: 'top', order: UIZOrder.STAGE_INFO_Z_ORDER, active: false },
    [
      pulsing(sprite('Fish', { picture: creature(FishType.FT_XIAOCHOU_YU), x: -64, scale: 0.66, angle: 35 }), 0.9),
      pulsing(sprite('Warning', { picture: 'sea/warning', x: -64, scale: 0.62, active: false }), 0.25),
      label('Before', { ...words, text: '第', x: -4 }),
      tally('Number', { ...words, x: 23, length: 3, size: type.body, color: palette.gold }),
      label('After', { ...words, text: '关', x: 50 }),
      pill('Track', { x: 23, y: -13, w: 122, h: 22, color: palette.night }, [
        pill('Progress', { w: 122, h: 22, color: palette.leaf, fillMode: 'bar' }),
        tally('Count', { length: 9, size: type.small }),
      ]),
    ],
  );
  // The names asked for here must match those given to the nodes above, so rename both together.
  return bind(tree, StageNode, (at) => ({
    stage_id: at('Number', Figures),
    stage_slider: at('Progress', Sprite),
    stage_text: at('Count', Figures),
    fishSpriteNode: at('Fish'),
    warningSpriteNode: at('Warning'),
  }));
}

export function alertLine() {
  // Made ahead of the tree, because the binding below needs its `Label` too.
  const words = label('Text', { size: type.label, color: palette.ivory, wrap: 720 });
  const tree = glass('Alert', { y: 110, order: UIZOrder.BOSS_COMING_Z_ORDER, active: false }, [words]);
  return bind(tree, AlertLine, { alertText: words.need(Label) });
}

export function bossWarning() {
  const tree = node('BossComing', { order: UIZOrder.BOSS_COMING_Z_ORDER, active: false }, [
    rule('Alarm', { w: 4000, h: 4000, color: palette.lacquer }),
    node('Band', {}, [
      rule('Shade', { w: 4000, h: 190, color: palette.wine, opacity: 215 }),
      [-95, 95].map((y) => rule('Edge', { y, w: 4000, h: 6, color: palette.gold })),
      node('Toad', { x: -220 }, [
        rays(1.5),
        pulsing(sprite('Body', { picture: creature(FishType.FT_BOSS_JINCHAN), scale: 0.68, angle: 90 }), 0.5),
      ]),
      sprite('Title', { picture: 'sea/boss', x: 110, y: 34 }),
      tally('Multiple', { x: 110, y: -46, length: 6, size: 54, gilt: true }),
    ]),
  ]);
  // Alarm and band are handed over separately, so that the flood of colour and the strip with the
  // toad can be moved or faded apart.
  return bind(tree, BossWarning, (at) => ({
    alarm: at('Alarm'),
    band: at('Band'),
    boss_mul_text: at('Multiple', Figures),
  }));
}

/**
 * `size` stretches the rays and the distance of the amount, but neither the picture nor the
 * digits. At 1.5 the rays have scale 2.4 and the amount stands at -126, still set in 44.
 */
export function prize(name: string, picture: string, size: number) {
  const amount = tally('Amount', { y: -84 * size, length: 6, size: 44, gilt: true });
  const tree = node(name, { order: UIZOrder.COIN_Z_ORDER, active: false }, [
    rays(1.6 * size),
    pulsing(sprite('Thing', { picture }), 0.3),
    amount,
  ]);
  return bind(tree, Prize, { amount: amount.need(Figures) });
}
