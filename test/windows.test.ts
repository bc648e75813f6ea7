/** Windows come in the order of their first use, so only a stated order keeps one from opening under another. */
import { afterEach, expect, test, vi } from 'vitest';
import { NotificationCenter } from '../src/base/events/NotificationCenter.ts';
import { Component, canvas } from '../src/engine/index.ts';
import { sceneRoot } from '../src/engine/scenes.ts';
import { g_pRoomScene } from '../src/Lobby/LobbyScene.ts';
import { CardTable } from '../src/Public/table/index.ts';
import { scenes } from '../src/scenes/index.ts';
import { startClient } from './fixtures/freshClient.ts';
import { logOnToLobby } from './fixtures/lobbyVisit.ts';
import { openScene, pass, show } from './stage.ts';

// Spies on NotificationCenter would otherwise stay in place and count the calls of the next test
// as well.
afterEach(() => vi.restoreAllMocks());

/** The picture that a player shares: nothing may lie on it. */
const OVER_ALL = 'm_pWXShareLayer';

/**
 * Reads the descriptors and not the values, so that listing the getters runs none of them.
 * Properties that hold a plain value have no get and drop out.
 */
const unbuiltOf = (owner: object) =>
  Object.entries(Object.getOwnPropertyDescriptors(owner)).flatMap(([name, { get }]) => (get ? [{ name, get }] : []));
const ownersOf = async (scene: string) => {
  const tree = (await scenes[scene]()).build();
  // Only components on the root node itself count as owners here, not those further down the tree.
  return { tree, owners: tree.getComponentsBelow(Component).filter(({ node }) => node === tree) };
};

test.each(Object.keys(scenes))('every late window of %s states its order, below the questions', async (scene) => {
  const { tree, owners } = await ownersOf(scene);
  // Calling the getter yields the window. It is called bare, without its owner as this, so such a
  // getter must not lean on this.
  const windows = owners.flatMap(unbuiltOf).map(({ name, get }) => ({ name, order: get().node.order }));
  const table = tree.getComponent(CardTable);
  // The lower of the two layers is the limit: with orders 50 and 60, a window at 50 is already
  // misplaced. A scene without a card table gets 99.
  const question = table ? Math.min(table.m_pDialogLayer.node.order, table.m_pDissRoomLayer.node.order) : 99;
  tree.destroy();
  // An order of 0 or less counts as not stated. The shared picture is excused from the upper limit
  // alone and still needs an order above 0.
  const misplaced = windows.filter(({ name, order }) => order <= 0 || (order >= question && name !== OVER_ALL));
  expect(misplaced).toEqual([]);
});

test("a lobby's start builds none of its late windows", async () => {
  const { tree, owners } = await ownersOf('LobbyScene');
  const late = owners.flatMap(unbuiltOf).map(({ name }) => name);
  tree.destroy();
  await logOnToLobby();
  pass(2);
  // Guards the comparison below, which two empty lists would pass.
  expect(late.length).toBeGreaterThan(15);
  expect(unbuiltOf(g_pRoomScene).map(({ name }) => name)).toEqual(late);
});

/** Opens a scene with all of its late windows. */
async function openWhole(scene: string) {
  await startClient();
  await openScene(scene);
  const owners = sceneRoot().getComponentsBelow(Component);
  // The getters are all gathered before the first one runs, so those of components that arrive
  // with an opened window are not called.
  for (const { get } of owners.flatMap(unbuiltOf)) get().node.active = true;
  pass(0.5);
}

test.each(Object.keys(scenes))('%s and its windows take their observers along when they go', async (scene) => {
  // Both spies come before the client starts, or observers added during the start would go
  // uncounted.
  const begun = vi.spyOn(NotificationCenter, 'addObserver');
  const ended = vi.spyOn(NotificationCenter, 'removeObserver');
  await openWhole(scene);
  show(canvas([]));
  const hasEnded = (event: string, target: unknown) =>
    ended.mock.calls.some(([name, other]) => name === event && other === target);
  // Event and target together make the match, so one removal answers for however many times that
  // pair was added.
  const left = begun.mock.calls.filter(([event, target]) => !hasEnded(event, target));
  expect(begun).toHaveBeenCalled();
  expect(left.map(([event, target]) => `${event} of ${target?.constructor.name}`)).toEqual([]);
});
