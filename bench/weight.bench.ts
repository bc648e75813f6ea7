/** What each scene and each other sheet weighs: bytes to fetch, bytes of decoded pixels, nodes. */
import { sum } from '../localserver/sum.ts';
import '../test/stage.ts';
import { statSync } from 'node:fs';
import { assetSource, type Catalogue, loadSheets, type Node, type Page } from '../src/engine/index.ts';
import { scenes } from '../src/scenes/index.ts';
import type { Figure } from './figure.ts';

/**
 * Counts the node itself and all below it: a node with two leaves gives 3.
 */
const countNodes = (node: Node): number => 1 + sum(node.children.map(countNodes));

function weigh(name: string, pages: Page[], limits: { kB: number; MB: number }): Figure[] {
  const fetched = sum(pages.map(({ file }) => statSync(`public/art/${file}`).size));
  // Four bytes a pixel, whatever the file's size: a page of 2048 by 2048 takes 16.8 MB.
  const decoded = sum(pages.map(({ size: [width, height] }) => 4 * width * height));
  return [
    { name: `${name}, fetched`, value: fetched / 1e3, unit: 'kB', limit: limits.kB },
    { name: `${name}, decoded`, value: decoded / 1e6, unit: 'MB', limit: limits.MB },
  ];
}

export async function measure() {
  const catalogue = (await assetSource.json('art/catalogue.json')) as Catalogue;
  // Starts with every sheet. Each scene strikes out its own, and what is left after the loop is
  // weighed sheet by sheet under tighter limits.
  const unlisted = new Set(Object.keys(catalogue));
  const figures: Figure[] = [];
  await loadSheets([]);
  for (const [name, load] of Object.entries(scenes)) {
    const { sheets = [], build } = await load();
    // A sheet can have several pages. One that two scenes share is weighed in both.
    const pages = sheets.flatMap((sheet) => catalogue[sheet]);
    const tree = build();
    figures.push(...weigh(`sheets of ${name}`, pages, { kB: 1300, MB: 64 }));
    figures.push({ name: `nodes of ${name}`, value: countNodes(tree), unit: '', limit: 1500 });
    // The tree is needed only for the count, and goes before the next scene is built.
    tree.destroy();
    for (const sheet of sheets) unlisted.delete(sheet);
  }
  return [...figures, ...[...unlisted].flatMap((name) => weigh(`sheet ${name}`, catalogue[name], { kB: 250, MB: 10 }))];
}
