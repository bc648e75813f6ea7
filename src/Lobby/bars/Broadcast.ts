/** The marquee: lines that run once from right to left, one behind the other. */
import type { struct_broadcast_data } from '../../base/lobby_define.ts';
import { act, Component, find, type Label, text } from '../../engine/index.ts';
import { RED_ON_DARK } from '../colors.ts';

const GAP = 30;

export class Broadcast extends Component {
  static override id = 'Broadcast';

  /** The pattern of the lines. Its parent is the strip, which is anchored at its right end. */
  item!: Label;
  /** Units a second. */
  v = 60;

  /** Does nothing in a scene without a marquee. */
  static show(words: string, system: boolean) {
    find('Canvas/BroadcastNode')?.getComponent(Broadcast)?.run(words, system);
  }

  static showLine({ _int_numid, _str_nickname, _str_msg }: struct_broadcast_data) {
    if (_int_numid === 0) Broadcast.show(`【系统消息】${_str_msg}`, true);
    else Broadcast.show(`${_str_nickname} 说：${_str_msg}`, false);
  }

  override onLoad() {
    this.item.node.active = false;
  }

  private run(words: string, system: boolean) {
    this.node.active = true;
    const pattern = this.item.node;
    const strip = pattern.parent ?? this.node;
    const last = strip.children.at(-1) ?? pattern;
    const behindLast = last.x + last.width + GAP;
    const line = text('Line', {
      ...this.item.style,
      text: words.replace(/[\r\n]+/g, ' '),
      color: system ? RED_ON_DARK : pattern.color,
      x: behindLast < pattern.x ? pattern.x + GAP : behindLast,
      y: last.y,
    });
    const way = line.x + strip.width + line.width;
    strip.add(line).run([act.moveBy(way / this.v, { x: -way }), act.remove()]);
  }
}
