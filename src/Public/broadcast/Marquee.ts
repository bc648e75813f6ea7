/** Lines that run once from right to left, one behind the other. */
import type { struct_broadcast_data } from '../../base/lobby_define.ts';
import { act, Component, type Label, text } from '../../engine/index.ts';
import { RED_ON_DARK } from '../kit/index.ts';

const GAP = 30;

/** The words of a broadcast, and whether they are the system's. */
export const lineOf = ({ _int_numid, _str_nickname, _str_msg }: struct_broadcast_data): [string, boolean] =>
  _int_numid === 0 ? [`【系统消息】${_str_msg}`, true] : [`${_str_nickname} 说：${_str_msg}`, false];

export class Marquee extends Component {
  /** The pattern of the lines. Its parent is the strip, which is anchored at its right end. */
  item!: Label;
  /** Units a second. */
  v = 60;

  override onLoad() {
    this.item.node.active = false;
  }

  /** The last line has left. */
  protected onEmpty(): void {}

  protected run(words: string, isRed: boolean) {
    const pattern = this.item.node;
    const strip = pattern.parent ?? this.node;
    const last = strip.children.at(-1) ?? pattern;
    const behindLast = last.x + last.width + GAP;
    const line = text('Line', {
      ...this.item.style,
      text: words.replace(/[\r\n]+/g, ' '),
      color: isRed ? RED_ON_DARK : pattern.color,
      x: behindLast < pattern.x ? pattern.x + GAP : behindLast,
      y: last.y,
    });
    const way = line.x + strip.width + line.width;
    const leave = () => {
      line.destroy();
      if (strip.children.length === 1) this.onEmpty();
    };
    strip.add(line).run([act.moveBy(way / this.v, { x: -way }), act.call(leave)]);
  }
}
