/** The places at which the cards of a table lie. */
import { Atlas, bind, type NodeProps, node, sprite, times } from '../../engine/index.ts';
import { CardRow } from './CardRow.ts';
import { CARD_SIZE } from './faces.ts';

export const cardAtlas = new Atlas('cards');

/** Hides a face's large picture where another card would cut it. */
const blank = (size: NodeProps) => sprite('blank', { ...size, picture: 'cards/blank', active: false });

/** "touchArea/selfHand/card0…". The area is the whole screen, so that a tap on the felt lowers the cards. */
export const ownHand = (places: number, props: NodeProps = {}) =>
  node('touchArea', { edge: 'all' }, [
    node(
      'selfHand',
      { y: -221, edge: 'bottom', isolated: true, ...props },
      times(places, (k) =>
        sprite(`card${k}`, { ...CARD_SIZE, active: false }, [
          blank(CARD_SIZE),
          sprite('shadow', { ...CARD_SIZE, picture: 'cards/cover', active: false }),
        ]),
      ),
    ),
  ]);

interface RowProps extends NodeProps {
  cardWidth: number;
  places: number;
  /** Every covered card shows its index alone. */
  blanks?: boolean;
}

export function cardRow(name: string, { cardWidth: w, places, blanks, ...props }: RowProps, members: Partial<CardRow>) {
  const h = (w * CARD_SIZE.h) / CARD_SIZE.w;
  const cards = times(places, (k) =>
    sprite(`card${k}`, { w, h, active: false }, [(blanks || k + 1 === members.perLine) && blank({ w, h })]),
  );
  return bind(node(name, { isolated: true, ...props }, cards), CardRow, { atlas: cardAtlas, ...members });
}
