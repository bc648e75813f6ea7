/** The drawer at one side of the screen, and the two firing buttons at the other. */
import { Button, bind, column, Figures, node, Sprite, sprite } from '../../engine/index.ts';
import { glass, label, palette, pictureButton, pill, roundButton, tally, type } from '../../Public/kit/index.ts';
import { AimClock } from '../../Public/table/AimClock.ts';
import { DelayLabel } from '../../Public/table/DelayLabel.ts';
import { Drawer } from '../Drawer.ts';
import type { GameScene311, Tool } from '../GameScene311.ts';
import { UIZOrder } from '../logic/GameDefine311.ts';

/**
 * The name finds the button in the tree, the tool is what the table is told, and the words are
 * only shown. So a caption can change alone, even where it reads the same as its tool.
 */
const TOOLS: [name: string, tool: Tool, words: string, picture: string][] = [
  ['ChangeTable', '换桌', '换桌', 'sea/tool/table'],
  ['Handbook', '鱼介绍', '鱼介绍', 'sea/tool/book'],
  ['Settings', '设置', '设置', 'sea/tool/gear'],
  ['Leave', 'exit', '退出', 'sea/tool/door'],
];

/**
 * The side is 1 for the right and −1 for the left, and is multiplied into the places here and
 * below.
 */
const atSide = (side: number) =>
  ({ x: side * 480, edge: side > 0 ? 'right' : 'left', order: UIZOrder.BUTTON_Z_ORDER }) as const;

export function drawer(side: number, table: GameScene311) {
  const press = (tool: Tool) => ({ sound: 'scene', onClick: () => table.OnClickEvent(tool) }) as const;
  // Both handles share this place, as one stands in for the other. The minus leads inwards: on the
  // right it is 480 − 36 = 444.
  const handle = { size: 56, x: -side * 36 };
  const tree = node('Drawer', {}, [
    glass('Tray', { x: side * 49, w: 88, h: 352, block: true }, [
      column(
        'Tools',
        { gap: 4 },
        TOOLS.map(([name, tool, text, picture]) =>
          pictureButton(name, { w: 84, h: 80, ...press(tool) }, [
            sprite('Icon', { picture, y: 13 }),
            label('Label', { text, y: -24, size: type.small, color: palette.ivory }),
          ]),
        ),
      ),
    ]),
    roundButton('OpenDrawer', { ...handle, mark: 'menu', ...press('right') }),
    roundButton('CloseDrawer', {
      ...handle,
      mark: side > 0 ? 'next' : 'back',
      active: false,
      isExit: true,
      ...press('left'),
    }),
  ]);
  // The paths repeat the node names given above; ChangeTable comes from the list of tools, so
  // renaming it there must be followed here.
  bind(tree, Drawer, (at) => ({
    side,
    toolbarBtn: at('OpenDrawer', Button),
    toolbarBackBtn: at('CloseDrawer', Button),
    changeTableBtn: at('ChangeTable', Button),
  }));
  return node('Toolbar', atSide(side), [tree]);
}

export function firingButtons(side: number, table: GameScene311) {
  // Inwards from the anchor: 480 − 50 = 430 on the right, and −430 on the left.
  const x = -side * 50;
  // Takes the very place of the Aim button and starts switched off. It is made apart from the tree
  // because its component is bound to it below.
  const clock = pill('AimClock', { x, y: -48, w: 80, h: 80, color: palette.night, active: false }, [
    sprite('Ring', { picture: 'sea/clock', fillMode: 'sector' }),
    tally('Seconds', { length: 3, size: type.button, color: palette.ivory }),
  ]);
  return node('Firing', atSide(side), [
    pictureButton('AutoFire', {
      picture: 'textures/fish/image/tools_ai_1',
      x,
      y: 42,
      // The gunner is looked up at the press and not when the button is built, so the table may
      // get or replace it later.
      onClick: () => table.gunner.onClickAutoFire(),
    }),
    pictureButton('Aim', {
      picture: 'textures/fish/image/tools_aim_1',
      x,
      y: -48,
      onClick: () => table.gunner.onClickAim(),
    }),
    bind(clock, AimClock, (at) => ({ ring: at('Ring', Sprite), aim_clock_label: at('Seconds', Figures) })),
    bind(label('TextDelay', { x, y: -110, size: type.small, outline: { color: palette.night, width: 2 } }), DelayLabel),
  ]);
}
