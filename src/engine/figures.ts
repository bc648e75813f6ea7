/** A short text from pictures of its signs. A label letters a new texture at every change; this makes nothing. */
import { frameOf } from './assets.ts';
import { sprite } from './build.ts';
import { Component } from './component.ts';
import { Sprite } from './sprite.ts';

/** By sign: its picture, and how far it moves the pen, as a share of the picture's width. */
export type Glyphs = Partial<Record<string, { picture: string; advance: number }>>;

const alignShare = { left: 0, center: 0.5, right: 1 };

/**
 * The node's children are sprites of one size. A text with more signs than those is set smaller, in the same room.
 * Signs without a picture are left out.
 */
export class Figures extends Component {
  glyphs: Glyphs = {};
  align: keyof typeof alignShare = 'center';
  #text = '';
  /** How many signs of full size the layout has made room for. */
  #room = 0;

  override onAttach() {
    this.#room = this.node.children.length;
  }

  get text(): string {
    return this.#text;
  }
  set text(value: string | number) {
    const text = `${value}`;
    if (text === this.#text) return;
    this.#text = text;
    const cells = this.#cellsFor(text.length);
    const scale = Math.min(1, this.#room / text.length);
    let pen = 0;
    for (let i = 0; i < cells.length; i++) {
      const glyph = i < text.length ? this.glyphs[text[i]] : undefined;
      cells[i].active = !!glyph;
      if (!glyph) continue;
      const advance = scale * glyph.advance * cells[i].width;
      cells[i].scale = scale;
      cells[i].need(Sprite).frame = frameOf(glyph.picture);
      cells[i].x = pen + advance / 2;
      pen += advance;
    }
    for (let i = 0; i < cells.length; i++) if (cells[i].active) cells[i].x -= pen * alignShare[this.align];
  }

  #cellsFor(count: number) {
    const { node } = this;
    const { width: w, height: h, color, name } = node.children[0];
    while (node.children.length < count) node.add(sprite(name, { w, h, color, active: false }));
    return node.children;
  }
}
