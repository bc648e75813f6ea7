/** The two landlord tables, under the same limits. */
import { takeTurn } from '../test/browser/landlordHand.ts';
import { measureTable } from './tables.ts';

async function measureKind(kind: number) {
  const figures = await measureTable({
    kind,
    scene: `GameScene${kind}`,
    ready: 'FreeButtons/ReadyBtn',
    fullHand: 'selfHand/card16',
    takeTurn,
    again: 'Buttons/ReadyBtn',
    restored: 'RuleBack',
    waiting: ['Player_0/Ready'],
  });
  return figures.map((figure) => ({ ...figure, name: `${kind}: ${figure.name}` }));
}

export const measure = async () => [...(await measureKind(106)), ...(await measureKind(110))];
