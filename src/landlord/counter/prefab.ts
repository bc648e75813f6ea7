/** The card counter's nodes: its two badges, the strip of counts, and the panel of the opponents' plays. */
import { Button, bind, type Children, Label, node, sprite } from '../../engine/index.ts';
import {
  figures,
  label,
  note,
  type Press,
  palette,
  patch,
  pill,
  pressMembers,
  roundButton,
  type,
} from '../../Public/kit/index.ts';
import { enteredKind, type TableScene } from '../../Public/table/index.ts';
import { holdHint, Movable } from '../../Public/table/Movable.ts';
import { COUNTED_FACES } from '../logic/counting.ts';
import { faceLetter, JPQInfo } from './JPQInfo.ts';

const STEP = 29;
/**
 * Fifteen faces at a step of 29 give 435, and the 12 on top makes the strip 447 wide.
 */
const STRIP = { w: COUNTED_FACES.length * STEP + 12, h: 46 };
const DETAILS_WIDTH = 440;
const PLAYS_HEIGHT = 62;

/** The opponents' view seats, with what the panel of plays calls each. */
export type Opponents = readonly (readonly [view: number, name: string])[];

/**
 * Builds the node tree around a `JPQInfo` that is made first, so that the buttons' handlers can
 * refer to it. Its node fields are filled only by the closing `bind`, so no handler may run before
 * that. Node names here are also lookup paths there: rename both together.
 */
export function counterPrefab(table: TableScene, opponents: Opponents) {
  const counter = new JPQInfo();
  const press: Press = { sound: 'scene', onClick: (event, data) => counter.onClick(event, data) };
  const { counter: place, counterBadge } = table.places;

  // Both badges start inactive; `showJPQInfo` turns on at most one of them.
  const badge = (name: string, picture: string, data: string, caption: Children) => {
    const made = sprite(name, { ...counterBadge, w: 60, h: 50, picture, active: false }, [
      caption,
      holdHint({ x: -18, y: -40 }),
    ]);
    // The node is both a button and draggable, which is why the handlers of `jqp` and `buyJPQ`
    // look at `wasMoved` before they act.
    return bind(bind(made, Button, pressMembers({ data, ...press })), Movable, { key: `jpqPos${enteredKind()}` });
  };
  const caption = { y: -14, size: 15, color: palette.ivory };

  // Columns are centred on the strip: of fifteen, n = 0 lies at -203, n = 7 at 0 and n = 14 at
  // 203. `Num` stays hidden until `showCount` gets a count for it.
  const face = (card: number, n: number) =>
    node(`Face${n}`, { x: (n - (COUNTED_FACES.length - 1) / 2) * STEP }, [
      label('Sign', { y: 11, text: faceLetter(card), size: type.small, color: palette.celadon }),
      figures('Num', { y: -11, size: type.body, active: false }),
    ]);

  const h = opponents.length * PLAYS_HEIGHT + 16;
  // Rows run downwards around the middle: two opponents lie at y = 31 and y = -31, in a panel 140
  // high.
  const plays = ([view, name]: Opponents[number], n: number) =>
    node(`Plays${view}`, { y: ((opponents.length - 1) / 2 - n) * PLAYS_HEIGHT }, [
      pill('Who', { x: 42 - DETAILS_WIDTH / 2, w: 60, h: 28, color: palette.jade }, [
        note('Name', { text: name, color: palette.ivory }),
      ]),
      label('Cards', { x: 84 - DETAILS_WIDTH / 2, align: 'left', wrap: DETAILS_WIDTH - 116, color: palette.ivory }),
    ]);
  const details = patch('cardBg', { y: 64, w: DETAILS_WIDTH, h, color: palette.night, active: false, block: true }, [
    opponents.map(plays),
    roundButton('Close', {
      kind: 'danger',
      mark: 'close',
      x: DETAILS_WIDTH / 2 - 10,
      y: h / 2 - 12,
      size: 40,
      data: 'close',
      isExit: true,
      ...press,
    }),
  ]);

  const tree = node('JPQInfo', { order: 12, isolated: true }, [
    patch('cardLeft', { ...place, ...STRIP, color: palette.jadeDeep, active: false }, [
      COUNTED_FACES.map(face),
      roundButton('Details', { x: STRIP.w / 2 + 26, y: -2, size: 42, icon: 'panels/plays', data: 'cpxq', ...press }),
    ]),
    badge('jpqFlag', 'panels/counter/owned', 'jqp', [label('TimeLeft', caption)]),
    badge('noJPQFlag', 'panels/counter/offered', 'buyJPQ', [label('Word', { ...caption, text: '记牌器' })]),
    bind(details, Movable, { key: `recdCardsPos${enteredKind()}` }),
  ]);
  // The labels must keep the order of `COUNTED_FACES`, because `setLeftCardNum` pairs them with
  // the server's counts by index. The plays are keyed by view seat instead, so the order of
  // `opponents` affects only the layout.
  return bind(tree, counter, (at) => ({
    host: table,
    jpqFlagNode: at('jpqFlag', Movable),
    noJpqFlagNode: at('noJPQFlag', Movable),
    timeLeftLabel: at('TimeLeft', Label),
    cardLeftNode: at('cardLeft'),
    cardLeftLabel: COUNTED_FACES.map((_, n) => at(`Face${n}/Num`, Label)),
    cardInfoNode: details,
    outCardsInfoLabel: new Map(opponents.map(([view]) => [view, at(`Plays${view}/Cards`, Label)])),
  }));
}
