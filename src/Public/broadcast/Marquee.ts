/** Lines that run once from right to left, one behind the other. */
import type { struct_broadcast_data } from '../../base/lobby_define.ts';
import { Component, type Label, type Node, text } from '../../engine/index.ts';
import { RED_ON_DARK } from '../kit/index.ts';

const GAP = 30;
const MOST_WAITING = 10;

type Line = [words: string, isRed: boolean, isPlayers: boolean];

/** The words of a broadcast, whether they are the system's, and whether a player's. */
export const lineOf = ({ _int_numid, _str_nickname, _str_msg }: struct_broadcast_data): Line =>
  _int_numid === 0 ? [`【系统消息】${_str_msg}`, true, false] : [`${_str_nickname} 说：${_str_msg}`, false, true];

export class Marquee extends Component {
  /** The pattern of the lines. Its parent is the strip, which is anchored at its right end. */
  item!: Label;
  /** Units a second. */
  v = 60;
  /** The first to leave comes first. */
  private readonly lines: { node: Node; isRed: boolean; isPlayers: boolean }[] = [];

  override onLoad() {
    this.item.node.active = false;
  }

  override update(dt: number) {
    if (!this.lines.length) return;
    for (const { node } of this.lines) node.x -= this.v * dt;
    const [{ node: first }] = this.lines;
    if (first.x + first.width > -this.strip.width) return;
    this.lines.shift();
    first.destroy();
    if (!this.lines.length) this.onEmpty();
  }

  /** The last line has left. */
  protected onEmpty(): void {}

  protected run(words: string, isRed: boolean, isPlayers = false) {
    const pattern = this.item.node;
    const last = this.lines.at(-1)?.node ?? pattern;
    const behindLast = last.x + last.width + GAP;
    const node = text('Line', {
      ...this.item.style,
      text: words.replace(/[\r\n]+/g, ' '),
      color: isRed ? RED_ON_DARK : pattern.color,
      x: behindLast < pattern.x ? pattern.x + GAP : behindLast,
      y: last.y,
    });
    this.strip.add(node);
    this.lines.push({ node, isRed, isPlayers });
    this.catchUp();
  }

  private get strip() {
    return this.item.node.parent ?? this.node;
  }

  /** A player's line gives way, or else the system's. Both stand in the broadcast list, and a room's notice only here. */
  private catchUp() {
    const waiting = this.lines.filter(({ node }) => node.x > this.item.node.x + GAP);
    if (waiting.length <= MOST_WAITING) return;
    const spare = waiting.find(({ isPlayers }) => isPlayers) ?? waiting.find(({ isRed }) => isRed);
    if (!spare) return;
    const place = this.lines.indexOf(spare);
    this.lines.splice(place, 1);
    for (const { node } of this.lines.slice(place)) node.x -= spare.node.width + GAP;
    spare.node.destroy();
  }
}
