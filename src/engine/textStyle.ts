/** How text looks, how wide it is, and the fonts that it needs. */
import {
  CanvasPool,
  CanvasTextMetrics,
  DOMAdapter,
  Color as PixiColor,
  TextStyle,
  type TextStyleFontWeight,
} from 'pixi.js';
import { fontFamilies, renewFaces } from './assets.ts';
import type { Color } from './color.ts';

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
  /** Whether lines are broken behind marks where they can be, and are of like length. */
  even: boolean;
}

export const plainStyle: LabelStyle = {
  size: 24,
  weight: 500,
  font: 'text',
  lineHeight: undefined,
  spacing: 0,
  align: 'center',
  outline: undefined,
  wrap: undefined,
  even: false,
};

export const cssFont = ({ weight, size, font }: LabelStyle) =>
  `${weight} ${size}px ${fontFamilies[font].map((family) => `"${family}"`)},sans-serif`;
export const lineHeightOf = ({ lineHeight, size }: LabelStyle) => lineHeight ?? Math.round(size * 1.25);

/**
 * PixiJS would measure accented capitals, which our fonts lack, and the browser would search all others for them: up to
 * 10 ms for each new size. A label places its baseline itself, so there need only be room enough.
 */
CanvasTextMetrics.measureFont = (font) => {
  const ascent = Number(/([\d.]+)px/.exec(font)?.[1]);
  const descent = Math.ceil(ascent / 4);
  return { ascent, descent, fontSize: ascent + descent };
};

/** A canvas that the graphics card draws can reach WebGL before the letters are there. These are drawn without it. */
Object.assign(CanvasPool, {
  _createCanvasAndContext(width: number, height: number) {
    const canvas = DOMAdapter.get().createCanvas(width, height);
    return { canvas, context: canvas.getContext('2d', { willReadFrequently: true }) };
  },
});

/** Labels of one look share one style, and with it the textures of equal texts. */
const looks = new Map<string, TextStyle>();

export function lookOf(style: LabelStyle, fill: Color) {
  const key = JSON.stringify([fill, { ...style, wrap: undefined, even: false }]);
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
export function ruler(style: LabelStyle) {
  measuring ??= DOMAdapter.get().createCanvas().getContext('2d') as CanvasRenderingContext2D;
  const context = Object.assign(measuring, { font: cssFont(style) });
  return (text: string) => context.measureText(text).width + style.spacing * text.length;
}

/** Signs whose font file is known to be there, by font: asking the browser is slow. */
const signsAtHand = new Map<string, Set<string>>();

/** Fetches the font files that a text still lacks; `undefined` where it lacks none. */
export function fetchSigns(font: string, text: string) {
  const known = signsAtHand.get(font) ?? new Set();
  signsAtHand.set(font, known);
  let missing = '';
  for (const sign of text) if (!known.has(sign)) missing += sign;
  if (!missing) return undefined;
  const learn = () => {
    for (const sign of missing) known.add(sign);
  };
  // To Safari a face that has failed is at hand.
  renewFaces();
  if (!document.fonts.check(font, missing)) return document.fonts.load(font, missing).then(learn);
  learn();
  return undefined;
}
