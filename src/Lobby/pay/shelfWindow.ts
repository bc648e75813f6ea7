/** The frame of the shop and of the goods exchange: a window before the lake, with tabs down its left side. */
import { type Children, node, sprite, visibleSize } from '../../engine/index.ts';
import * as kit from '../../Public/kit/index.ts';

const { palette, material, type } = kit;

/** Hidden, and above the screen. The children are measured from the screen's middle. */
export const shelfWindow = (
  name: string,
  { order, ...frame }: Pick<kit.TitledProps, 'order' | 'title' | 'sound' | 'onClose'>,
  children: Children,
) =>
  node(name, { y: visibleSize.height, active: false, order }, [
    kit.lake(),
    kit.shade('Shade', { w: 960, h: 640, edge: 'all', opacity: 115 }),
    kit.titledPanel('Window', { y: -37, w: 912, h: 514, ...frame }),
    children,
  ]);

/** The tab at place `i` of five. */
export function shelfTab(name: string, i: number, { text, sign, ...props }: kit.ToggleProps & { sign: string }) {
  const face = (color: string, y: number) => [
    sprite('Sign', { picture: sign, x: -34, y }),
    kit.label('Label', { text, x: 20, y, size: type.label, color }),
  ];
  const tab = node(name, { x: -362, y: 125 - i * 84, w: 140, h: 74 }, [
    kit.listRow('Off', { y: 3, w: 140, h: 66 }, face(palette.inkSoft, 0)),
    kit.piece('On', { look: 'gold', y: -1, w: 140, h: 74 }, face(material.gold.ink, 4)),
  ]);
  return kit.toggleOf(tab, props);
}
