/** The heads that the room always shows, and what makes any head open the user card. */
import { NotificationCenter } from '../base/events/NotificationCenter.ts';
import { g_the_global_data } from '../base/global/class_global_data.ts';
import { GAMECHARMCLICKHEAD, LAST_RANK } from '../base/vocabulary/index.ts';
import { type Node, type NodeProps, node, row, sprite } from '../engine/index.ts';
import { CLICKTYPE } from '../Public/Constant.ts';
import { CharmHead, type HeadLook, nameLine, portrait, withCharmHead } from '../Public/charm/CharmHead.ts';
import { BROWN, goldInk, podiumInk, WHITE } from '../Public/charm/inks.ts';
import {
  figures,
  label,
  material,
  note,
  type PressProps,
  palette,
  piece,
  pill,
  pressable,
  type,
} from '../Public/kit/index.ts';
import { memberBadge } from '../Public/table/headParts.ts';

/** `from` is a `CLICKTYPE`: it tells the player's own throw where to fly. */
export function openCard(head: Node, from: number) {
  // Set before the notification goes out, so that whoever answers it finds the source of this
  // click and not that of an earlier one.
  g_the_global_data.m_nCharmPropFrom = from;
  // The user is read at the click, not when the head is built, so a head that has been given
  // another user since then opens that user's card.
  NotificationCenter.postNotification(GAMECHARMCLICKHEAD, head.need(CharmHead).user);
}

export const tappableHead = (tree: Node, look: HeadLook, from: number) =>
  pressable(withCharmHead(tree, look), { sound: 'scene', onClick: () => openCard(tree, from) });

/** The label "Charm" on a dark ground, from `x` to the right. */
export const charmPill = ({ x, y, w, size = type.body }: Record<'x' | 'y' | 'w', number> & { size?: number }) =>
  pill('CharmPill', { x: x + w / 2, y, w, h: size + 6, color: material.plum.base }, [
    sprite('Icon', { picture: 'ui/charm', x: 4 + size / 2 - w / 2, w: size, h: size }),
    figures('Charm', { x: size / 2, size }),
  ]);

/** Ranks 1 to 3. `y` is the top of its step. */
export function podiumHead(rank: number, place: NodeProps) {
  const size = rank === 1 ? 108 : 88;
  // Keeps the lower edge of the portrait 6 above the step at either size: 108 / 2 + 6 = 60 for
  // rank 1, 88 / 2 + 6 = 50 for the others.
  const y = size / 2 + 6;
  // `place` is spread last, so whatever it names, even `active`, wins over these values.
  const tree = node(`Rank${rank}`, { w: 140, h: 220, active: false, ...place }, [
    // Behind the head, whose frame may have an ornament there.
    rank === 1 && sprite('Crown', { picture: 'gala/crown', y: size + 36 }),
    portrait({ y, size, online: true }),
    memberBadge({ y: 2 }),
    node('Plate', { y: -34 }, [label('Name', { color: palette.ivory })]),
    row('Purse', { y: -63, gap: 4 }, [
      sprite('Icon', { picture: 'ui/charm', w: 24, h: 24 }),
      figures('Charm', { size: type.label }),
    ]),
  ]);
  return tappableHead(tree, { nameWidth: 128, memberColor: WHITE, ink: podiumInk }, CLICKTYPE.onRankClick);
}

/** Ranks 4 to 15. */
export function rankHead(rank: number, place: NodeProps) {
  // The pill spans -55 to 47. The rank ends at 112, 10 inside the right edge, and grows leftwards
  // into the gap.
  const tree = piece(`Rank${rank}`, { w: 244, h: 72, active: false, ...place }, [
    portrait({ x: -88, y: 4, size: 52, online: true }),
    nameLine({ x: -54, y: 19 }),
    charmPill({ x: -55, y: -10, w: 102, size: type.small }),
    note('Rank', { x: 112, y: -10, align: 'right', weight: 700, color: palette.plum }),
  ]);
  const look = {
    nameWidth: 168,
    memberColor: BROWN,
    ink: goldInk,
    keepsInk: true,
    rankText: (n: number) => `排名${n}`,
  };
  return tappableHead(tree, look, CLICKTYPE.onRankClick);
}

/**
 * Here `place` is the number, and `props` says where the head stands. The number is fixed at
 * building, as node name and medal figure, while `Name` and `Charm` start without text.
 */
export function presentHead(place: number, props: NodeProps) {
  const tree = node(`Top${place}`, { w: 176, h: 60, active: false, ...props }, [
    portrait({ x: -58, size: 48 }),
    pill('Medal', { x: -78, y: 17, w: 22, h: 22, color: palette.gold }, [
      figures('Place', { text: place, size: type.small, color: material.gold.ink }),
    ]),
    label('Name', { x: -28, y: 13, align: 'left', size: type.small, color: palette.ivory }),
    row('Line', { x: -28, y: -13, anchor: [0, 0.5], gap: 3 }, [
      figures('Charm', { size: type.small, color: palette.gold }),
      memberBadge({ y: -2 }),
    ]),
  ]);
  return tappableHead(tree, { nameWidth: 110, memberColor: WHITE }, CLICKTYPE.Top3Click);
}

/**
 * Does not go through `tappableHead`: the caller's `props` serve both the layout and the press, so
 * no `CLICKTYPE` is noted here.
 */
export function ownHead(props: PressProps) {
  const tree = piece('Own', { w: 372, h: 88, look: 'gold', ...props }, [
    portrait({ x: -142, y: 4, size: 66 }),
    nameLine({ x: -100, y: 21 }),
    charmPill({ x: -101, y: -12, w: 140 }),
    note('Caption', { x: 134, y: 22, text: '我的排名', color: material.gold.ink }),
    figures('Rank', { x: 134, y: -9, size: 30, color: palette.wine }),
  ]);
  // Only the number right after `LAST_RANK` turns into "500+"; any other is written as it is. The
  // text is a literal, so a change of `LAST_RANK` has to be followed here.
  const rankText = (rank: number) => (rank === LAST_RANK + 1 ? '500+' : `${rank}`);
  return pressable(withCharmHead(tree, { nameWidth: 190, memberColor: BROWN, ink: goldInk, rankText }), props);
}
