/** What stands behind the logon: the host at the lake, the name of the house, and the notices on the shelf. */
import { act, ease, node, sprite, times } from '../engine/index.ts';
import { host, label, lake, lantern, note, palette, shelf } from '../Public/kit/index.ts';
import { settings } from '../settings.ts';

/** The line on which title, buttons and progress stand. */
export const AXIS = 170;
const ON_WOOD = '#EBCDB4';

/** Four tiles in an arc, through which a wave runs now and then. */
function title() {
  const tile = (i: number) => {
    const fromMiddle = i - 1.5;
    const made = sprite(`Tile${i}`, {
      picture: `logon/title${i}`,
      x: fromMiddle * 112,
      y: -6 * fromMiddle ** 2,
      angle: -4 * fromMiddle,
    });
    const hop = [act.moveBy(0.18, { y: 12 }, ease.out), act.moveBy(0.22, { y: -12 }, ease.in)];
    made.run([act.wait(2.4 + i * 0.1), act.forever(hop, act.wait(5.34))]);
    return made;
  };
  return node('Title', { x: AXIS, y: 200 }, times(4, tile));
}

const smallPrint = (name: string, x: number, y: number, text = '') =>
  note(name, { x, y, text, align: 'left', color: ON_WOOD });

const notice = (name: string, y: number, heading: string, text: string) => [
  label(`${name}Heading`, { x: -388, y, text: heading, align: 'right', size: 18, color: palette.gold }),
  smallPrint(name, -378, y, text),
];

export const scenery = () => [
  lake(),
  sprite('ImageStartup', { edge: 'all' }),
  lantern('LanternLeft', { x: -416, y: 384, scale: 0.9, edge: 'top left' }),
  lantern('LanternRight', { x: 440, y: 350, scale: 0.7, edge: 'top right' }),
  shelf('Shelf', [host('Host', { x: -250, y: 82 })]),
  title(),
  node('Age', { x: -464, y: -287, edge: 'bottom left' }, [
    sprite('Mark', { picture: 'logon/age', x: 36, scale: 0.82 }),
    smallPrint('Notice', 82, 13, '适龄提醒：游戏仅对18周岁以上用户开放'),
    smallPrint('Version', 82, -13),
  ]),
  node('Notices', { x: 464, y: -287, edge: 'bottom right' }, [
    notice('Health', 13, '健康公告', '每玩一小时，起身歇一歇；只为开心，不赌博。'),
    notice('Licence', -13, '资质', settings.publication),
  ]),
];
