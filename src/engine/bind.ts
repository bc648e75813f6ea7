/** Binds the members of components to the nodes of a freshly built tree. */
import type { Component } from './component.ts';
import type { ComponentClass, Node } from './node.ts';

/** Finds a node, or a component on it, and throws with the path where there is none. */
export interface Finder {
  (path: string): Node;
  <C extends Component>(path: string, kind: ComponentClass<C>): C;
}

/** What a path means below `root`: the node at that very path, or else every one whose path ends like it. */
export function matches(root: Node, path: string) {
  const exact = path ? root.find(path) : root;
  if (exact) return [exact];
  const names = path.split('/').reverse();
  const endsSo = (node: Node | undefined, depth: number): boolean =>
    depth === names.length || (node !== root && node?.name === names[depth] && endsSo(node.parent, depth + 1));
  return root.subtree().filter((node) => endsSo(node, 0));
}

/** A path may leave out its first names as long as only one node fits; "" is the root itself. */
export function finder(root: Node): Finder {
  return ((path: string, kind?: ComponentClass) => {
    const found = matches(root, path);
    if (!found.length) throw new Error(`"${root.path}" has no node "${path}"`);
    if (found.length > 1) throw new Error(`"${path}" could be ${found.map((node) => node.path).join(' or ')}`);
    return kind ? found[0].need(kind) : found[0];
  }) as Finder;
}

/**
 * Puts a component on a node, with its members, and gives the node back:
 * `bind(tree, Shop, (at) => ({ m_pTitle: at('标题', Label), m_pTabs: times(3, (i) => at(`tab${i}`)) }))`.
 * Pass an instance in place of the class where the tree's handlers call it.
 */
export function bind<C extends Component>(
  root: Node,
  component: C | (new () => C),
  members?: Partial<NoInfer<C>> | ((at: Finder) => Partial<NoInfer<C>>),
) {
  root.addComponent<C>(component, typeof members === 'function' ? members(finder(root)) : members);
  return root;
}
