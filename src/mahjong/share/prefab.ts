/** The shared picture's tree, five to four as the chat app shows it. */
import { bind, finder, Label, node, row, Sprite, sprite } from '../../engine/index.ts';
import { lettering, palette } from '../../Public/kit/index.ts';
import type { CVLMJScene } from '../CVLMJScene.ts';
import { HeadNodeUI } from '../HeadNodeUI.ts';
import { MAKE_MAH, MT_SUO, MT_TONG, MT_WAN } from '../MJDef.ts';
import { OWN_VIEW } from '../prefabs/plan.ts';
import { head, withoutPurse } from '../prefabs/seat.ts';
import { openRow } from '../prefabs/tiles.ts';
import { TileRow } from '../TileRow.ts';
import { WXShareLayer298 } from './WXShareLayer298.ts';

/**
 * Three, five and six tiles make 14, a full row: 678 in the first suit, 11 and 789 in the second,
 * 123 and 555 in the third.
 */
const HAND = [MT_WAN, MT_TONG, MT_SUO].flatMap((suit) =>
  (suit === MT_TONG ? [1, 1, 7, 8, 9] : suit === MT_WAN ? [6, 7, 8] : [1, 2, 3, 5, 5, 5]).map((value) =>
    MAKE_MAH(suit, value),
  ),
);

/** A head over a free seat, which shows while there is nobody. */
function seat(x: number, slot: number) {
  return node(`Slot${slot}`, { x, y: -6, scale: 1.55 }, [
    sprite('Free', { picture: 'textures/sprite_public/seat_invite', w: 68, h: 68 }),
    withoutPurse(head({ plate: { x: 0, y: -62 }, badge: { x: 44, y: 28 } }, {})),
  ]);
}

export function sharePrefab(table: CVLMJScene) {
  // `map` hands over the place and the index. The order must match `users` in `showLayer`: the
  // player in the middle, then left, then right.
  const seats = [0, -220, 220].map(seat);
  const tiles = openRow('Open', OWN_VIEW, { along: { x: 1, y: 0 }, step: 44 });
  // Laid once while building, as the hand is the same on each picture.
  tiles.need(TileRow).lay(HAND);
  // It has to start inactive, because `wxShareFriend` turns back when it finds the node active.
  const tree = node('WXShareLayer', { order: 105, active: false }, [
    sprite('bg_sprite', { picture: 'table/felt', w: 750, h: 600 }),
    row('Heading', { y: 168, gap: 20 }, [
      sprite('Logo', { picture: 'mahjong/shareLogo', w: 112, h: 112 }),
      lettering('Title', { size: 64, color: palette.gold, rim: palette.wine }),
    ]),
    seats,
    node('Tiles', { y: -212 }, [tiles]),
  ]);
  // "Head" occurs once in each slot, so each head is sought within its own slot and not in the
  // whole tree.
  return bind(tree, WXShareLayer298, (at) => ({
    table,
    bg_sprite: at('bg_sprite', Sprite),
    title: at('Title', Label),
    heads: seats.map((slot) => finder(slot)('Head', HeadNodeUI)),
  }));
}
