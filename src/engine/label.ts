/** The view that shows text: plain text, never markup. */
import { CanvasTextMetrics, DOMAdapter, Color as PixiColor, Text, TextStyle, type TextStyleFontWeight } from 'pixi.js';
import { fontFamilies } from './assets.ts';
import type { Color } from './color.ts';
import { type Picture, View } from './drawn.ts';
import { wrap } from './wrap.ts';

export interface Outline {
  color: Color;
  /** How far it reaches beyond the letters. */
  width: number;
  /** 0 to 255. */
  opacity?: number;
  /** Repeats the outline this much lower, as a base under the letters. */
  drop?: number;
}

export interface LabelStyle {
  size: number;
  weight: number;
  font: keyof typeof fontFamilies;
  /** Unless set, 1.25 times the size. */
  lineHeight: number | undefined;
  spacing: number;
  align: 'left' | 'center' | 'right';
  outline: Outline | undefined;
  /** A fixed width, at which lines break. Without one the label is as wide as its widest line. */
  wrap: number | undefined;
}

/** How far below the middle of a line its baseline lies, in sizes, so that Chinese signs stand centred. */
const baseline = 0.37;
const alignShare = { left: 0, center: 0.5, right: 1 };
const plain: LabelStyle = {
  size: 24,
  weight: 500,
  font: 'text',
  lineHeight: undefined,
  spacing: 0,
  align: 'center',
  outline: undefined,
  wrap: undefined,
};

export const cssFont = ({ weight, size, font }: LabelStyle) =>
  `${weight} ${size}px ${fontFamilies[font].map((family) => `"${family}"`)}`;
const lineHeightOf = ({ lineHeight, size }: LabelStyle) => lineHeight ?? Math.round(size * 1.25);

/** Labels of one look share one style, and with it the textures of equal texts. */
const looks = new Map<string, TextStyle>();

function lookOf(style: LabelStyle, fill: Color) {
  const key = JSON.stringify([fill, { ...style, wrap: undefined }]);
  const look = looks.get(key) ?? makeLook(style, fill);
  looks.set(key, look);
  return look;
}

function makeLook(style: LabelStyle, fill: Color) {
  const { size, weight, font, spacing, align, outline } = style;
  const edge = outline && new PixiColor(outline.color).setAlpha((outline.opacity ?? 255) / 255);
  return new TextStyle({
    fill,
    align,
    fontSize: size,
    fontWeight: `${weight}` as TextStyleFontWeight,
    fontFamily: [...fontFamilies[font], 'sans-serif'],
    lineHeight: lineHeightOf(style),
    letterSpacing: spacing,
    padding: Math.ceil(size / 8),
    ...(outline && { stroke: { color: edge, width: outline.width * 2, join: 'round' } }),
    ...(outline?.drop && { dropShadow: { color: outline.color, distance: outline.drop, angle: Math.PI / 2, blur: 0 } }),
  });
}

let measuring: CanvasRenderingContext2D | undefined;

/** Measures the pieces of a text past PixiJS, whose cache they would flood. */
function ruler(style: LabelStyle) {
  measuring ??= DOMAdapter.get().createCanvas().getContext('2d') as CanvasRenderingContext2D;
  const context = Object.assign(measuring, { font: cssFont(style) });
  return (text: string) => context.measureText(text).width + style.spacing * text.length;
}

/** Signs whose font file is known to be there, by font: asking the browser is slow. */
const signsAtHand = new Map<string, Set<string>>();

/** Fetches the font files that a text still lacks; `undefined` where it lacks none. */
function fetchSigns(font: string, text: string) {
  const known = signsAtHand.get(font) ?? new Set();
  signsAtHand.set(font, known);
  let missing = '';
  for (const sign of text) if (!known.has(sign)) missing += sign;
  if (!missing) return undefined;
  const learn = () => {
    for (const sign of missing) known.add(sign);
  };
  if (!document.fonts.check(font, missing)) return document.fonts.load(font, missing).then(learn);
  learn();
  return undefined;
}

/** It sizes its node in the same call that sets the text: the width, by lines × line height, without the outline. */
export class Label extends View {
  #text = '';
  #style = plain;
  #font = cssFont(plain);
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

  paint(last: (Picture & { object: Text }) | undefined) {
    if (!this.#shown) return undefined;
    const { node } = this;
    const style = this.#currentLook();
    const picture = last ?? { object: new Text({ style, roundPixels: true }), stretchX: 1, stretchY: 1 };
    const { object } = picture;
    if (object.style !== style) object.style = style;
    object.text = this.#shown;

    const { size, align, outline } = this.#style;
    const { lineHeight, fontProperties } = CanvasTextMetrics.measureText(this.#shown, style);
    const edge = outline?.width ?? 0;
    const drawnBaseline = edge + fontProperties.ascent + Math.max(0, lineHeight - fontProperties.fontSize) / 2;
    object.pivot.set(
      Math.round(node.anchorX * node.width - (node.width - this.#textWidth) * alignShare[align] + edge),
      Math.round((1 - node.anchorY) * node.height + drawnBaseline - lineHeight / 2 - size * baseline),
    );
    return picture;
  }

  #currentLook() {
    const { color } = this.node;
    if (this.#look?.color !== color) this.#look = { style: lookOf(this.#style, color), color };
    return this.#look.style;
  }

  #measure() {
    if (this.node.view !== this) return;
    const look = this.#currentLook();
    const limit = this.#style.wrap;
    this.#shown = limit === undefined ? this.#text : wrap(this.#text, limit, ruler(this.#style)).join('\n');
    const { maxLineWidth, lines } = CanvasTextMetrics.measureText(this.#shown, look);
    this.#textWidth = Math.round(maxLineWidth * 100) / 100;
    this.node.setSize(limit ?? this.#textWidth, lines.length * lineHeightOf(this.#style));
    this.repaint();
    // PixiJS never draws a text again because its font has come. A font that fails leaves the fallback.
    fetchSigns(this.#font, this.#text)?.then(
      this.alive(() => {
        this.#currentLook().update();
        this.#measure();
      }),
      () => {},
    );
  }
}
