/** The few numbered rules of an offer, in a dialog above its window. */
import { column, type Node } from '../engine/index.ts';
import { dialog, note, palette, type } from '../Public/kit/index.ts';

/** "Rules", hidden at first. */
export function rulesDialog(rules: readonly string[], onClose: () => void): Node {
  const set = {
    align: 'left',
    anchor: [0.5, 0.5],
    wrap: 600,
    size: type.body,
    lineHeight: 32,
    color: palette.ink,
  } as const;
  return dialog('Rules', { w: 700, h: 440, title: '活动说明', order: 10, active: false, sound: 'button', onClose }, [
    column(
      'Text',
      { y: -6, gap: 14 },
      rules.map((rule, i) => note(`Rule${i}`, { ...set, text: `${i + 1}. ${rule}` })),
    ),
  ]);
}
