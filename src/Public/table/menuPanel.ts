/** The panel that opens under a table's menu button. */
import { column, type NodeProps } from '../../engine/index.ts';
import { button, type Press, panel, topRight } from '../kit/index.ts';

interface Entry {
  /** Of its button; its data unless set. */
  name?: string;
  data: string;
  text: string;
  icon: string;
}

export function menuPanel(name: string, entries: Entry[], press: Press, place?: NodeProps) {
  const h = entries.length * 70 + 46;
  const buttons = entries.map(({ name, ...entry }) =>
    button(name ?? entry.data, { kind: 'secondary', w: 164, h: 64, size: 24, ...press, ...entry }),
  );
  return panel(name, { w: 204, h, active: false, ...(place ?? topRight(360, 232 - h / 2)) }, [
    column('Entries', { y: 6, gap: 6 }, buttons),
  ]);
}
