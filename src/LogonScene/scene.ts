/** The log-on scene: the host at the lake, under the name of the house. */
import { g_config } from '../base/class_config.ts';
import { state } from '../base/global/state.ts';
import { act, canvas, ease, node, sprite, times } from '../engine/index.ts';
import { host, lake, lantern, note, shelf } from '../Public/kit/index.ts';
import { settings } from '../settings.ts';

export const sheets = ['common', 'lake', 'logon'];

const advice =
  '抵制不良游戏，拒绝盗版游戏。注意自我保护，谨防受骗上当。\n适度游戏益脑，沉迷游戏伤身。合理安排时间，享受健康生活。';
const onWood = '#EBCDB4';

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
  return node('Title', { x: 170, y: 200 }, times(4, tile));
}

export function build() {
  g_config.init_parameter(settings.edition);
  return canvas([
    lake(),
    lantern('LanternLeft', { x: -416, y: 384, scale: 0.9, edge: 'top left' }),
    lantern('LanternRight', { x: 440, y: 350, scale: 0.7, edge: 'top right' }),
    shelf('Shelf', [
      note('Advice', { x: 170, y: 35, text: advice, color: onWood, lineHeight: 26 }),
      host('Host', { x: -250, y: 82 }),
    ]),
    title(),
    node('Corner', { x: -456, y: -285, edge: 'bottom left' }, [
      sprite('Age', { picture: 'logon/age', x: 40, scale: 0.9 }),
      note('Version', {
        x: 94,
        align: 'left',
        text: `版本:${state._int_game_version}${state._str_game_sub_version}`,
        color: onWood,
      }),
    ]),
  ]);
}
