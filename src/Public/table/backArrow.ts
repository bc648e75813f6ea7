/** The way out of a table, in the same corner at all that show one. */
import { type Press, roundButton } from '../kit/index.ts';

export const backArrow = (name: string, press: Press & { data?: string }) =>
  roundButton(name, { mark: 'back', x: -430, y: 272, edge: 'top left', ...press });
