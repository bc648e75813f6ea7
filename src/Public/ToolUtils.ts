/** Helpers for screens: the page's query, remote pictures, and texts shortened to fit. */
import { loadableAddress, showPicture } from '../base/pictures/pictureLoader.ts';
import { type Label, lettersOf, type Sprite } from '../engine/index.ts';
import { platform } from '../platform/index.ts';

export class ToolUtils {
  /** Keys and values as they stand, not decoded. */
  static getUrlParam(): Record<string, string> {
    const address = platform.pageAddress ?? '';
    const pieces = address.slice(address.indexOf('?') + 1).split('&');
    return Object.fromEntries(
      pieces.flatMap((piece) => {
        const sign = piece.indexOf('=');
        return sign > 0 ? [[piece.slice(0, sign), piece.slice(sign + 1)]] : [];
      }),
    );
  }

  /** The sprite keeps its size. */
  static loadNetImage(address: string, sprite: Sprite | null) {
    if (!sprite) return console.warn('loadImage sp fail');
    if (!address) return console.warn('loadImage url fail');
    const { width, height } = sprite.node;
    const named = /\.(png|jpg)/.test(address) ? address : `${address}?a.jpg`;
    showPicture(sprite, loadableAddress(named), () => sprite.node.setSize(width, height));
  }

  static nameToShort(text: string, label: Label, width: number) {
    ToolUtils.shorten(text, label, '..', () => label.node.width <= width);
  }

  /** Keeps as many letters as fit, and at least one. It halves, for to measure each length of a long line takes a frame. */
  static shorten(text: string, label: Label, ending: string, fits: () => boolean) {
    label.text = text;
    if (fits()) return;
    const letters = lettersOf(text);
    const cutTo = (count: number) => {
      label.text = letters.slice(0, count).join('') + ending;
      return fits();
    };
    let [kept, tooMany] = [1, letters.length];
    while (tooMany - kept > 1) {
      const middle = (kept + tooMany) >> 1;
      if (cutTo(middle)) kept = middle;
      else tooMany = middle;
    }
    cutTo(kept);
  }

  static numToShort(value: number, label: Label, width: number) {
    const shorter = [1000, 100, 10, 1].map((parts) => `${Math.floor((value * parts) / 10000) / parts}万`);
    for (const text of [`${value}`, ...shorter]) {
      label.text = text;
      if (label.node.width <= width) return;
    }
  }
}
