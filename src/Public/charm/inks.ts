/** The colours in which the contest writes names and charm. They differ from place to place on purpose. */
import { convert_gold_tostring2 } from '../../base/text/moneyText.ts';
import { type Color, type Label, type Outline, rgb } from '../../engine/index.ts';

export type Ink = readonly [fill: Color, edge: Partial<Outline> & { color: Color }];

export const BROWN = rgb(58, 15, 0);
export const WHITE = rgb(255, 255, 255);

/** Red runs together with a dark edge that is more than a hair. */
export const GAIN: Ink = [rgb(251, 27, 27), { color: rgb(81, 0, 0), width: 0.3 }];
const LOSS: Ink = [rgb(46, 226, 17), { color: rgb(5, 56, 3), width: 1.2 }];

export const goldInk = (charm: number): Ink =>
  charm >= 0
    ? [rgb(255, 209, 67), { color: rgb(137, 9, 16) }]
    : [rgb(0, 255, 30), { color: rgb(51, 51, 51), opacity: 51 }];
export const podiumInk = (): Ink => [WHITE, { color: rgb(137, 9, 16) }];
export const listInk = (charm: number): Ink => (charm > 0 ? [rgb(251, 27, 27), { color: rgb(255, 209, 67) }] : LOSS);
export const logInk = (charm: number) => (charm >= 0 ? GAIN : LOSS);

export function paint(label: Label, [fill, edge]: Ink) {
  label.color = fill;
  label.style = { outline: { width: 1.5, ...edge } };
}

/** A change of charm in a log. A sum has no plus. */
export function showChange(label: Label, charm: number, plus = '+') {
  label.text = (charm >= 0 ? plus : '') + convert_gold_tostring2(charm);
  paint(label, logInk(charm));
}
