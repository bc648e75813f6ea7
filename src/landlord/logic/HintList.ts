import type { Combo } from './vocabulary.ts';

/** The plays that the hint button raises, press after press, round and round. */
export class HintList {
  combos: Combo[] = [];
  private cursor = 0;

  init(combos: Combo[]) {
    this.combos = combos;
    this.cursor = 0;
  }

  getNextHint(): Combo | null {
    return this.combos.length ? this.combos[this.cursor++ % this.combos.length] : null;
  }

  clear() {
    this.init([]);
  }
}
