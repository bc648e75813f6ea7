/** A sheet that a scene does not list comes late or never, unless the scene before happened to load it. */
import { expect, test, vi } from 'vitest';
import { Atlas, assetSource, type Catalogue, Component, loadSheets, Node, Sprite } from '../src/engine/index.ts';
import { scenes } from '../src/scenes/index.ts';
import './stage.ts';

// A window's pictures are in its family's sheet, which no scene lists.
vi.mock('../src/scenes/windows.ts', () => {
  const alone = (scene: Component) => scene.node;
  return { withLobbyWindows: alone, withTableWindows: alone };
});

const catalogue = (await assetSource.json('art/catalogue.json')) as Catalogue;
const pictures = Object.entries(catalogue).flatMap(([sheet, pages]) =>
  pages.flatMap(({ cuts }) => Object.keys(cuts).map((path) => ({ path, sheet }))),
);
await loadSheets(Object.keys(catalogue));

/** The texts and atlas folders that a bound member holds, such as a button's pictures or the frames of a clip. */
function namesIn(member: unknown, seen: Set<unknown>): string[] {
  if (typeof member === 'string') return [member];
  if (member instanceof Atlas) return [`${member.folder}/`];
  if (typeof member !== 'object' || !member || member instanceof Node || seen.has(member)) return [];
  seen.add(member);
  const isData = member instanceof Component || Array.isArray(member) || member.constructor === Object;
  const values = member instanceof Sprite ? [member.frame?.label] : isData ? Object.values(member) : [];
  return values.flatMap((value) => namesIn(value, seen));
}

test.each(Object.keys(scenes))('%s lists the sheets of the pictures that it is built with', async (name) => {
  const { sheets = [], build } = await scenes[name]();
  const tree = build();
  const names = new Set(namesIn(tree.getComponentsBelow(Component), new Set()));
  const used = pictures.filter(({ path }) => names.has(path) || names.has(path.replace(/[^/]+$/, '')));
  tree.destroy();
  expect(used.length).toBeGreaterThan(0);
  expect(used.filter(({ sheet }) => !sheets.includes(sheet))).toEqual([]);
});
