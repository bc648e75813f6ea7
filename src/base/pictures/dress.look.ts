/*
 * Lays out one sample screen of head frames, badges and chat bubbles. Each builder makes bare
 * nodes and hands their components to the dressing functions, so the pictures come from the same
 * tables as elsewhere and just the item ids and month counts are chosen here.
 */
import type { Looks } from '../../../test/looks.ts';
import { ClipPlayer, column, grid, Label, node, row, Sprite, sprite, text } from '../../engine/index.ts';
import { builtInFace, FACE_FOLDER } from './builtInFaces.ts';
import { setGameChat, setGameVipInfo, setTXKView } from './dressDisplay.ts';

/**
 * Both overlays start inactive because setTXKView only switches one on.
 */
function framedHead(itemId: number, i: number) {
  const [still, lively] = [sprite('Frame', { active: false }), node('Lively', { active: false })];
  setTXKView(still.need(Sprite), lively.addComponent(ClipPlayer), itemId);
  return node('Head', { w: 76, h: 76 }, [sprite('Face', { picture: FACE_FOLDER + builtInFace(i + 1) }), still, lively]);
}

/**
 * Of the sampled months, 3 and 11 give the month plate, 24 the red year plate and 60 the purple
 * one.
 */
function badge(months: number) {
  const level = text('Level', { size: 18, weight: 700, y: 2 });
  const plate = sprite('Badge', { w: 60, h: 30 }, [level]);
  setGameVipInfo(plate.need(Sprite), level.need(Label), months);
  return plate;
}

/**
 * Even places have the arrow at the left and take the left-hand picture.
 */
function bubble(itemId: number, i: number) {
  const arrow = sprite('Arrow', { x: i % 2 ? 50 : -50, y: -27 });
  const body = sprite('Bubble', { w: 190, h: 60 }, [
    arrow,
    text('Line', { text: '再来一盘', size: 20, color: '#3A2A20' }),
  ]);
  setGameChat(body.need(Sprite), arrow.need(Sprite), itemId, i % 2 === 0);
  return body;
}

export default {
  worn: () =>
    column('Dress', { gap: 48 }, [
      row('Frames', { gap: 24 }, [5002, 5003, 5004, 5007, 5013, 5010, 5016, 5019, 5022].map(framedHead)),
      row('Badges', { gap: 24 }, [3, 11, 24, 60].map(badge)),
      grid('Bubbles', { w: 850, gap: 24, lineGap: 36 }, [8002, 8003, 8022, 8004, 8007, 8010, 8013, 8016].map(bubble)),
    ]),
} satisfies Looks;
