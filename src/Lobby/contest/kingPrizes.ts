/** The winner's five pieces of dress, side by side. */

import { glittering } from '../../base/pictures/glitter.ts';
import * as Words from '../../base/vocabulary/index.ts';
import { animation, type Node, type NodeProps, node, sprite } from '../../engine/index.ts';
import { note, palette, well } from '../../Public/kit/index.ts';

const ROOM = 92;

/**
 * The smaller of the two ratios keeps the proportions and fits both sides into 92 by 80. A picture
 * of 184 by 100 gets min(0.5, 0.8), so it is shown at 92 by 50.
 */
function fitted(picture: string) {
  const made = sprite('Picture', { picture });
  made.scale = Math.min(ROOM / made.width, (ROOM - 12) / made.height);
  return made;
}

const frame = () =>
  animation('Picture', { w: 72, h: 72, clips: [glittering(Words.SPINE_MLZW_PATH)], autoplay: 'animation' });

export function kingPrizes(props: NodeProps) {
  const prizes: [string, Node][] = [
    ['魅力之王头像框', frame()],
    ['魅力之王聊天气泡', fitted(Words.CHAT_BUBBLE_ML_KING_PATH)],
    ['魅力之王闹钟', fitted(Words.CLOCK_ML_KING_PATH)],
    ['魅力之王双剑桌布', fitted(Words.TABLECLOTH_108_ML_KING_PATH)],
    ['魅力之王麻将桌布', fitted(Words.TABLECLOTH_ML_KING_PATH)],
  ];
  // Index 2 sits in the middle: x runs from -232 to 232 in steps of 116, which leaves 8 between
  // wells 108 wide.
  return node(
    'KingPrizes',
    props,
    prizes.map(([text, picture], i) =>
      well(`Prize${i}`, { x: (i - 2) * 116, y: 24, w: 108, h: 96 }, [
        picture,
        note('Name', { y: -74, text, wrap: 80, color: palette.ink }),
      ]),
    ),
  );
}
