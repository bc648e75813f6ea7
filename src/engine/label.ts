/** The view that shows text: plain text, never markup. */
import { CanvasTextMetrics, Container, Text, type TextStyle } from 'pixi.js';
import { visibleSize } from './app.ts';
import type { Color } from './color.ts';
import { type Picture, View } from './drawn.ts';
import { times } from './numbers.ts';
import { cssFont, fetchSigns, type LabelStyle, lineHeightOf, lookOf, plainStyle, ruler } from './textStyle.ts';
import { wrap, wrapEvenly } from './wrap.ts';

/** How far below the middle of a line its baseline lies, in sizes, so that Chinese signs stand centred. */
const baseline = 0.37;
const alignShare = { left: 0, center: 0.5, right: 1 };
/** At the finest resolution this fills a texture 2048 high. */
const tallestBlock = 660;
/** After which a font is asked for again that could not be fetched. */
const SECONDS_TO_RETRY = 5;
/** Every label begins empty and many stay so, and a font costs the browser milliseconds at its first measuring. */
const EMPTY = { maxLineWidth: 0, lines: [''] };

/** It sizes its node in the same call that sets the text: the width, by lines × line height, without the outline. */
export class Label extends View {
  #text = '';
  #style = plainStyle;
  #font = cssFont(plainStyle);
  #look: { style: TextStyle; color: Color } | undefined;
  /** The text with its line breaks. */
  #shown = '';
  #textWidth = 0;

  /** Kept exactly as set. */
  get text(): string {
    return this.#text;
  }
  set text(value: string | number) {
    if (this.destroyed || `${value}` === this.#text) return;
    this.#text = `${value}`;
    this.#measure();
  }

  /** Setting it changes what is named and keeps the rest. */
  get style(): Readonly<LabelStyle> {
    return this.#style;
  }
  set style(changes: Partial<LabelStyle>) {
    if (this.destroyed) return;
    this.#style = { ...this.#style, ...changes };
    this.#font = cssFont(this.#style);
    this.#look = undefined;
    this.#measure();
  }

  /** The node's colour. The outline keeps its own. */
  get color() {
    return this.node.color;
  }
  set color(color) {
    this.node.color = color;
  }

  /** Of the widest line, also where the width is fixed. */
  get textWidth() {
    return this.#textWidth;
  }

  override onAttach() {
    super.onAttach();
    this.#measure();
  }

  paint(last: Picture | undefined): Picture | undefined {
    if (!this.#shown) return undefined;
    if (this.node.height > tallestBlock) return { object: this.#blocks(), stretchX: 1, stretchY: 1 };
    if (!(last?.object instanceof Text)) return { object: this.#write(this.#shown, 0), stretchX: 1, stretchY: 1 };
    this.#write(this.#shown, 0, last.object);
    return last;
  }

  /** Sets some lines, the first of them `top` below the upper side of the node. */
  #write(lines: string, top: number, object = new Text({ style: this.#currentLook(), roundPixels: true })) {
    const { node } = this;
    const style = this.#currentLook();
    if (object.style !== style) object.style = style;
    object.text = lines;

    const { size, align, outline } = this.#style;
    const { lineHeight, fontProperties, maxLineWidth } = CanvasTextMetrics.measureText(lines, style);
    const edge = outline?.width ?? 0;
    const drawnBaseline = edge + fontProperties.ascent + Math.max(0, lineHeight - fontProperties.fontSize) / 2;
    object.pivot.set(
      Math.round(node.anchorX * node.width - (node.width - maxLineWidth) * alignShare[align] + edge),
      Math.round((1 - node.anchorY) * node.height - top + drawnBaseline - lineHeight / 2 - size * baseline),
    );
    return object;
  }

  /** A long text would not fit into one texture. Its blocks get theirs only when they come onto the screen. */
  #blocks() {
    const { node } = this;
    const lines = this.#shown.split(/\r\n|\r|\n/);
    const linesEach = Math.max(1, Math.floor(tallestBlock / lineHeightOf(this.#style)));
    const height = linesEach * lineHeightOf(this.#style);
    const children = times(Math.ceil(lines.length / linesEach), (i) =>
      this.#write(lines.slice(i * linesEach, (i + 1) * linesEach).join('\n'), i * height),
    );
    const onRender = () => {
      const middle = node.toLocal({ x: visibleSize.width / 2, y: visibleSize.height / 2 });
      const corner = node.toLocal({ x: 0, y: 0 });
      const reach = Math.hypot(corner.x - middle.x, corner.y - middle.y) + height / 2;
      const depth = (1 - node.anchorY) * node.height - middle.y;
      for (const [i, block] of children.entries()) block.renderable = Math.abs((i + 0.5) * height - depth) < reach;
    };
    return new Container({ children, onRender });
  }

  #currentLook() {
    const { color } = this.node;
    if (this.#look?.color !== color) this.#look = { style: lookOf(this.#style, color), color };
    return this.#look.style;
  }

  #measure() {
    if (this.node.view !== this) return;
    const { wrap: limit, even } = this.#style;
    const broken = even ? wrapEvenly : wrap;
    this.#shown = limit === undefined ? this.#text : broken(this.#text, limit, ruler(this.#style)).join('\n');
    const { maxLineWidth, lines } = this.#shown
      ? CanvasTextMetrics.measureText(this.#shown, this.#currentLook())
      : EMPTY;
    this.#textWidth = Math.round(maxLineWidth * 100) / 100;
    this.node.setSize(limit ?? this.#textWidth, lines.length * lineHeightOf(this.#style));
    this.repaint();
    const fetching = fetchSigns(this.#font, this.#text);
    if (fetching) this.#measureAfter(fetching);
  }

  /** PixiJS never draws a text again because its font has come. */
  #measureAnew() {
    this.#currentLook().update();
    this.#measure();
  }

  /** A font that fails leaves the fallback for some seconds. */
  #measureAfter(fetching: Promise<void>) {
    // The fallback's widths stay cached with this shared look, also if the label has changed colour or is gone by then.
    const measuredWith = this.#currentLook();
    const measureAnew = this.alive(this.#measureAnew);
    fetching.then(
      () => {
        measuredWith.update();
        measureAnew();
      },
      () => this.scheduleOnce(this.#measureAnew, SECONDS_TO_RETRY),
    );
  }
}
