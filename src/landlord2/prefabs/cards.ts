/** Where the cards of the two-player table lie: the opponent's row across the table, the unused nine beside it. */
import { bind, finder, type Node, type NodeProps, node, sprite } from '../../engine/index.ts';
import { resultLine } from '../../landlord/prefabs/result.ts';
import { cardMembers, ownCards } from '../../landlord/prefabs/table.ts';
import { CardRow } from '../../Public/cards/CardRow.ts';
import { cardRow } from '../../Public/cards/prefabs.ts';
import { label, note, palette, well } from '../../Public/kit/index.ts';
import { CardMgr110 } from '../CardMgr110.ts';
import type { CGameClientData } from '../logic/GameClientData110.ts';
import { MAX_HAND_CARD, MAX_PLAYER, UNUSED_COUNT } from '../logic/GameDefine110.ts';

/** The line of the opponent's head and cards. */
export const OTHER_Y = 116;
const UNUSED = '未用的牌';

function otherHand() {
  const made = cardRow('otherHand', { cardWidth: 48, places: MAX_HAND_CARD, y: OTHER_Y, edge: 'top' }, { step: 17 });
  for (const place of made.children) {
    const { width: w, height: h } = place;
    // Cards are 48 wide and 17 apart, so the next card covers 31 of each. Measured from the card's
    // centre, -15 puts the word near the middle of the strip from -24 to -7 that stays visible.
    const word = label('Word', { text: '让', x: -15, size: 15, color: palette.ivory });
    place.add(sprite('shadow', { picture: 'cards/00', w, h, color: '#3C5560', active: false }, [word]));
  }
  return made;
}

/**
 * The props are spread last and so win over the defaults. Nine cards span eight steps and one
 * width: 192 on the table (8 x 18 + 48), 324 in the result panel (8 x 35 + 44).
 */
const freeHand = (props: NodeProps, cardWidth: number, step: number) =>
  cardRow('freeHand', { cardWidth, places: UNUSED_COUNT, blanks: true, ...props }, { step });

/** For the result panel's third line. */
export const unusedLine = () =>
  well('Unused', resultLine(2), [note('Text_Tip', { text: UNUSED, x: -168 }), freeHand({ x: 48 }, 44, 35)]);

/**
 * The result panel must already hold a row named freeHand, as unusedLine makes it, because the
 * card manager is given that row together with the table's own.
 */
export function duelCards(client: CGameClientData, onResult: Node) {
  const tree = node('pokerui', {}, [
    ownCards(),
    otherHand(),
    cardRow('outCard0', { cardWidth: 76, places: MAX_HAND_CARD, y: 24 }, { step: 27, source: { x: 0, y: 90 } }),
    node('Unused', { x: -306, y: OTHER_Y, edge: 'top', active: false }, [
      freeHand({}, 48, 18),
      note('Text_Tip', { text: UNUSED, y: -47, color: palette.celadon }),
    ]),
  ]);
  // Each place in the player's own hand gets its own hidden ring, so marking a card only means
  // switching one on.
  for (const place of finder(tree)('selfHand').children)
    place.add(sprite('yuan', { picture: 'duel/ring', x: -40, y: -52, active: false }));
  return bind(tree, CardMgr110, (at) => ({
    ...cardMembers(at, MAX_PLAYER),
    client,
    otherHandNode: at('otherHand', CardRow),
    freeRows: [tree, onResult].map((each) => finder(each)('freeHand', CardRow)),
  }));
}
