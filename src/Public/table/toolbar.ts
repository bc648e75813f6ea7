/** The two upper corners of a card table: the way out, and the menu. */
import { state } from '../../base/global/state.ts';
import { Button, bind, node } from '../../engine/index.ts';
import { PopIn, type Press, pressMembers, roundButton, shade, topRight } from '../kit/index.ts';
import { backArrow } from './backArrow.ts';
import { menuPanel } from './menuPanel.ts';
import type { Place } from './places.ts';
import { TOOLBAR_ORDER, ToolbarLayer, type ToolbarTable } from './ToolbarLayer.ts';

/**
 * Each key is the `data` that a click reports and, as no entry sets a name, also the name of its
 * button.
 */
const ENTRIES = {
  set: { text: '设置', icon: 'table/icon/gear' },
  robot: { text: '规则', icon: 'table/icon/open-book' },
  disroom: { text: '解散', icon: 'table/icon/handshake' },
  left: { text: '离开', icon: 'table/icon/door' },
};

export function toolbar(
  table: ToolbarTable,
  habits: Pick<ToolbarLayer, 'rulesPage'> & Partial<Pick<ToolbarLayer, 'staysOpenAfter'>>,
  togglePlace: Place = topRight(430, 272),
) {
  // Made before the tree because `press` closes over it; the same instance is bound to the tree at
  // the end, so every click reaches the layer that holds the members.
  const layer = new ToolbarLayer();
  const press: Press = { sound: 'scene', onClick: (sender, tag) => layer.onClickEvent(sender, tag) };
  // Both menus hang from the same height: three entries give a panel 256 high centred at 104, four
  // give 326 centred at 69, and either top lies at 232.
  const menu = (name: string, tags: (keyof typeof ENTRIES)[]) => {
    const entries = tags.map((data) => ({ data, ...ENTRIES[data] }));
    return bind(menuPanel(name, entries, press), PopIn);
  };
  // Replay is looked up once, while the tree is built; a later change of the flag does not show or
  // hide the bar here.
  const tree = node('ToolbarLayer', { order: TOOLBAR_ORDER, active: !state._bool_replay }, [
    backArrow('Leave', { data: 'left', ...press }),
    bind(
      shade('Back', { opacity: 70, block: false, active: false }),
      Button,
      pressMembers({ data: 'space', isExit: true, ...press }),
    ),
    roundButton('Toggle', { mark: 'menu', ...togglePlace, data: 'toolBar', ...press }),
    menu('Menu', ['set', 'robot', 'left']),
    menu('Menu2', ['set', 'robot', 'disroom', 'left']),
  ]);
  return bind(tree, layer, (at) => ({
    table,
    ...habits,
    m_pImgBack: at('Back'),
    m_pImgToolbar: at('Menu'),
    m_pImgToolbar2: at('Menu2'),
    m_pBtnToolbar: at('Toggle', Button),
  }));
}
