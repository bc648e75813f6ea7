/** Looks: named states of scenes and prefabs, which stand beside their code as the default export of *.look.ts. */

import { canvas, loadSheets, Node, Sprite, solid } from '../src/engine/index.ts';
import { PageSource } from '../src/engine/pages.ts';
import { sceneRoot } from '../src/engine/scenes.ts';
import { palette } from '../src/Public/kit/palette.ts';
import { usePlatform, WebPlatform } from '../src/platform/index.ts';
import { pass, resize, settle, show } from './stage.ts';

/**
 * A look gives a tree, or puts one on stage with `show` (or a scene with `openScene` of stage.ts) and then drives it
 * into its state.
 */
export type Looks = Record<string, (show: (tree: Node) => Node) => unknown>;

/** The look files by their names without folder and ending. */
export const lookFiles = Object.entries(import.meta.glob<Looks>('../src/**/*.look.ts', { import: 'default' })).map(
  ([path, load]) => ({ name: path.replace(/^.*\/|\.look\.ts$/g, ''), load }),
);

function showOnFelt(tree: Node) {
  show(tree.name === 'Canvas' ? tree : canvas([solid('Felt', { edge: 'all', color: palette.jade }), tree]));
  return tree;
}

/** The pages that the stage's sprites would fetch when they are painted. */
function loadPixels() {
  const sources = sceneRoot()
    .getComponentsBelow(Sprite)
    .map(({ frame }) => frame?.source);
  return Promise.all(sources.filter((source) => source instanceof PageSource).map((page) => page.load()));
}

/** Brings a look on stage and lets its entrance end. */
export async function stageLook(look: Looks[string], ...frame: Parameters<typeof resize>) {
  await loadSheets([]);
  usePlatform(new WebPlatform());
  resize(...frame);
  show(canvas([]));
  const tree = await look(showOnFelt);
  if (tree instanceof Node && !tree.parent) showOnFelt(tree);
  pass(0.5);
  // A picture that no sheet has is reported only after the call that asked for it.
  await settle();
  await loadPixels();
}
