/** Panels with a title, and dialogs: such a panel over a shade. */
import {
  act,
  bind,
  type Children,
  Component,
  clamp,
  ease,
  type Node,
  type NodeProps,
  node,
  sprite,
} from '../../engine/index.ts';
import { type PressProps, roundButton } from './buttons.ts';
import { isUnderHostMenu } from './corner.ts';
import { motion, palette } from './palette.ts';
import { panel, shade } from './surfaces.ts';
import { lettering } from './words.ts';

/** Grows and fades in whenever its node is switched on. */
export class PopIn extends Component {
  override onEnable() {
    const { node } = this;
    node.stopActions('pop');
    node.scale = 0.9;
    node.opacity = 0;
    node.run(act.together(act.scaleTo(motion.dialog, 1, ease.soft), act.fadeIn(motion.dialog, ease.soft)), 'pop');
  }
}

/** Two titles that stand closer than this read as one heap. */
const CLEARANCE = 8;

/** The titles that are on the screen, in the order of their coming. */
export const shownRibbons = new Set<Node>();

const lineage = (node: Node | undefined): Node[] => (node ? [...lineage(node.parent), node] : []);

function isDrawnOver(upper: Node, lower: Node) {
  const [up, low] = [lineage(upper), lineage(lower)];
  const fork = up.findIndex((node, depth) => node !== low[depth]);
  const siblings = up[fork]?.parent?.childrenInDrawOrder ?? [];
  return siblings.indexOf(up[fork]) > siblings.indexOf(low[fork]);
}

function covers(upper: Node, lower: Node) {
  const [a, b] = [upper.toWorld(), lower.toWorld()];
  const meet = Math.abs(a.x - b.x) < (upper.width + lower.width) / 2 && Math.abs(a.y - b.y) < lower.height + CLEARANCE;
  return meet && isDrawnOver(upper, lower);
}

const isCovered = (title: Node) => [...shownRibbons].some((other) => covers(other, title));

/** Fades away under the title of a dialog that opens over its own, where half of it would peep out. */
class Ribbon extends Component {
  override onEnable() {
    shownRibbons.add(this.node);
    this.node.opacity = 255;
  }

  override update(dt: number) {
    const { node } = this;
    const goal = shownRibbons.size > 1 && isCovered(node) ? 0 : 255;
    if (node.opacity === goal) return;
    const step = (255 * dt) / motion.dialog;
    node.opacity = clamp(goal, node.opacity - step, node.opacity + step);
  }

  override onDisable() {
    shownRibbons.delete(this.node);
  }
}

/** The title for the upper edge of a panel: name/Title. */
export function ribbon(name: string, { text, ...props }: NodeProps & { text: string }) {
  const title = lettering('Title', { text, y: 5, spacing: 2, rim: palette.wine });
  const w = Math.max(320, title.width + 150);
  return bind(sprite(name, { picture: 'ui/ribbon', w, h: 64, ...props }, [title]), Ribbon);
}

/** For the upper right corner of a panel. */
export const closeButton = (name: string, props: PressProps) =>
  roundButton(name, { kind: 'danger', mark: 'close', size: 56, isExit: true, ...props });

export interface TitledProps extends NodeProps {
  /** At most 912 x 560, for title and close button rise 32 over the edge. */
  w: number;
  h: number;
  title?: string;
  /** Gives it the button "Close" on its upper right corner, or on the left where the host's menu would cover it. */
  onClose?: PressProps['onClick'];
  closeName?: string;
  /** Of the close button. */
  sound?: PressProps['sound'];
}

/** A panel with "Ribbon/Title" and "Close". Content has room from `h / 2 - 48` down to `36 - h / 2`. */
export function titledPanel(name: string, props: TitledProps, children: Children = []) {
  const { y = 0, w, h, title, onClose, closeName = 'Close', sound } = props;
  // The button rises over the corner.
  const side = isUnderHostMenu({ x: w / 2, y: y + h / 2 + 14 }) ? -1 : 1;
  return panel(name, props, [
    children,
    title !== undefined && ribbon('Ribbon', { text: title, y: h / 2 - 2 }),
    onClose && closeButton(closeName, { x: side * (w / 2 - 20), y: h / 2 - 14, onClick: onClose, sound }),
  ]);
}

/** name/Shade and name/Panel, which holds the children and pops in when the dialog is switched on. */
export function dialog(
  name: string,
  { active, order, panelName = 'Panel', ...props }: TitledProps & { panelName?: string },
  children: Children = [],
) {
  const sheet = titledPanel(panelName, { y: -14, ...props }, children);
  sheet.addComponent(PopIn);
  return node(name, { active, order }, [shade('Shade'), sheet]);
}
