/** Members whose windows are built when they are first read. */
import type { Component } from './component.ts';
import type { Node } from './node.ts';

interface Window {
  readonly node: Node;
}
/** Each builds a tree and gives the component on its root. */
type Makers<Owner> = { [Name in keyof Owner]?: () => Owner[Name] & Window };

const waiting = new WeakSet<() => unknown>();

function isWaiting(owner: object, name: PropertyKey) {
  const getter = Object.getOwnPropertyDescriptor(owner, name)?.get;
  return getter !== undefined && waiting.has(getter);
}

function bindOne(owner: Component, name: string, make: () => Window) {
  const set = (value: unknown) =>
    Object.defineProperty(owner, name, { value, writable: true, enumerable: true, configurable: true });
  const get = () => {
    const window = make();
    // Stored before it joins the tree, for its `onLoad` may ask for it.
    set(window);
    if (owner.node.destroyed) window.node.destroy();
    else owner.node.add(window.node);
    return window;
  };
  waiting.add(get);
  Object.defineProperty(owner, name, { get, set, enumerable: false, configurable: true });
}

/**
 * `bindLater(lobby, { m_pShopLayer: () => shopPrefab().need(ShopLayer) })`: the first read of the member builds the
 * window and adds it to the owner's node. A destroyed owner gives a destroyed window.
 */
export function bindLater<Owner extends Component>(owner: Owner, makers: Makers<NoInfer<Owner>>) {
  for (const [name, make] of Object.entries<(() => Window) | undefined>(makers)) if (make) bindOne(owner, name, make);
}

/** The member if it has been built: for closing or refreshing a window that may never have been opened. */
export const ifBuilt = <Owner extends object, Name extends keyof Owner>(owner: Owner, name: Name) =>
  isWaiting(owner, name) ? undefined : owner[name];
