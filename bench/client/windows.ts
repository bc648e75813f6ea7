/** Every window of the running scene at once. */
import { Component, find, Sprite } from '../../src/engine/index.ts';
import { PageSource } from '../../src/engine/pages.ts';

const handles = {
  /** Builds them, and fetches every picture that they and the scene hold, shown or not. */
  async drawAll() {
    const canvas = find('Canvas');
    if (!canvas) throw new Error('No scene runs');
    for (const owner of canvas.getComponentsBelow(Component))
      for (const { get } of Object.values(Object.getOwnPropertyDescriptors(owner))) get?.();
    const pages = canvas.getComponentsBelow(Sprite).map(({ frame }) => frame?.source);
    await Promise.all(pages.filter((page) => page instanceof PageSource).map((page) => page.load()));
  },
};

declare global {
  var windowsBench: typeof handles;
}
globalThis.windowsBench = handles;
