/** The three-player landlord table. */
import { takeTurn } from '../test/browser/landlordHand.ts';
import { measureTable } from './tables.ts';

export const measure = () =>
  measureTable({
    kind: 106,
    scene: 'GameScene106',
    ready: 'FreeButtons/ReadyBtn',
    fullHand: 'selfHand/card16',
    takeTurn,
    again: 'Buttons/ReadyBtn',
    restored: 'RuleBack',
    waiting: 'Player_0/Ready',
  });
