/** The staring table, with all six seats taken. */
import { takeTurn } from '../test/browser/staringHand.ts';
import { measureTable } from './tables.ts';

export const measure = () =>
  measureTable({
    kind: 107,
    room: 2,
    scene: 'GameScene107',
    ready: 'ReadyBtn',
    fullHand: 'selfHand/card0',
    takeTurn,
    again: 'ReadyBtn',
    restored: 'ReadyBtn',
    waiting: [0, 1, 2, 4, 5].map((view) => `Player_${view}/Ready`),
    wayOut: ['ToolbarLayer/Toggle', 'Entries/left'],
  });
