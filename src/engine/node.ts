/** The node: a named place in a tree, with children, components, listeners and actions. */
import { activate, activating, deactivate, finish } from './activation.ts';
import { Component, turns } from './component.ts';
import type { View } from './drawn.ts';
import { type DetailOf, Listeners, NodeEvent } from './events.ts';
import { type Steps, startAction, stopActions, type Tag } from './motion.ts';
import { Change, Place } from './place.ts';

export type ComponentClass<C extends Component = Component> = abstract new (...args: never) => C;
/** A class, subclasses included, or the `id` that one has given itself. */
type ComponentKey<C extends Component> = ComponentClass<C> | string;

const none: readonly never[] = [];

export class Node extends Place {
  /** The engine's own: the component that draws this node, the one that places its children, and who listens. */
  view: View | undefined;
  layout: { arrange(): void } | undefined;
  listeners: Listeners | undefined;
  /** For a surface that tells fingers apart by their touch's `id`. Any other node takes one finger at a time. */
  takesAllFingers = false;

  #parent: Node | undefined;
  // Both lists are replaced, never changed, so that a loop over one survives whatever its body does to the tree.
  #children: readonly Node[] = none;
  #components: readonly Component[] = none;
  #inDrawOrder: readonly Node[] | undefined;
  #active = true;
  #order = 0;
  #isolated = false;
  /** While leaving or ending, a node is off already but still finds its parent. */
  #standing: 'child' | 'root' | 'leaving' | 'ending' = 'child';

  constructor(public name = '') {
    super();
  }

  /** The top of a scene: what is added to it becomes active. */
  static root(name: string) {
    const root = new Node(name);
    root.#standing = 'root';
    return root;
  }

  /** The node's own flag, whatever its ancestors are. `onLoad`, `onEnable` and `onDisable` run within the setter. */
  get active() {
    return this.#active;
  }
  set active(value) {
    if (this.destroyed) return;
    if (value === this.#active) {
      if (value && activating()) activate(this);
      return;
    }
    const wasOn = this.activeInTree;
    this.#active = value;
    this.reshown();
    this.#parent?.layout?.arrange();
    if (value) activate(this);
    else if (wasOn) deactivate(this);
  }

  /** On, with all its ancestors, in the running scene. */
  get activeInTree(): boolean {
    if (!this.#active) return false;
    return this.#standing === 'child' ? (this.#parent?.activeInTree ?? false) : this.#standing === 'root';
  }

  /** Sorts siblings for drawing and for touches, stably; the list of children stays as it is. */
  get order() {
    return this.#order;
  }
  set order(value) {
    if (this.destroyed || value === this.#order) return;
    this.#order = value;
    if (this.#parent) this.#parent.#reordered();
  }

  /** For a small subtree that often changes texts or switches nodes in a large scene: the rest is left alone. */
  get isolated() {
    return this.#isolated;
  }
  set isolated(value) {
    this.#isolated = value;
    this.drawn?.mark(Change.all);
  }

  get parent() {
    return this.#parent;
  }
  get children() {
    return this.#children;
  }
  /** Bottom first. */
  get childrenInDrawOrder() {
    this.#inDrawOrder ??= this.#children.some((child) => child.#order)
      ? this.#children.toSorted((a, b) => a.#order - b.#order)
      : this.#children;
    return this.#inDrawOrder;
  }

  /** Appends a child, or inserts it at `index`, taking it from its former parent. */
  add(child: Node, index = Infinity) {
    if (this.destroyed || child.#standing === 'ending') return child;
    child.remove();
    child.#parent = this;
    child.#standing = 'child';
    this.#setChildren(this.#children.toSpliced(index, 0, child));
    activate(child);
    return child;
  }

  /** Leaves the parent, at once, and may be added again. Use `destroy` for a node that is not needed any more. */
  remove() {
    const parent = this.#parent;
    if (!parent || this.#standing !== 'child') return;
    const wasOn = this.activeInTree;
    this.#standing = 'leaving';
    this.#leave(parent);
    if (wasOn) deactivate(this);
    if (this.#standing === 'leaving') this.#parent = undefined;
  }

  destroy() {
    if (this.#standing === 'ending') return;
    this.#standing = 'ending';
    finish(this);
    if (this.#parent && !this.#parent.destroyed) this.#leave(this.#parent);
    this.#parent = undefined;
    this.drawn?.erase();
    for (const node of this.subtree()) {
      node.#standing = 'ending';
      node.freeze();
      stopActions(node);
      for (const component of node.#components) turns.destroy(component);
    }
  }

  destroyChildren() {
    if (!this.destroyed) for (const child of this.#children.toReversed()) child.destroy();
  }

  /** The first direct child of that name. Like every look-up it finds inactive nodes too. */
  child(name: string) {
    return this.#children.find((child) => child.name === name);
  }

  /** By a path of names: "商城/购买". */
  find(path: string) {
    return path.split('/').reduce<Node | undefined>((node, name) => node?.child(name), this);
  }

  /** From the scene's root, or from the top of a tree that is in none. */
  get path(): string {
    return this.#parent && this.#parent.#standing !== 'root' ? `${this.#parent.path}/${this.name}` : this.name;
  }

  /** The node itself, then its descendants, depth first. */
  subtree(into: Node[] = []) {
    into.push(this);
    for (const child of this.#children) child.subtree(into);
    return into;
  }

  get components() {
    return this.#components;
  }

  /** Binds the members, and on an active node loads and enables the component at once. */
  addComponent<C extends Component>(kind: C | (new () => C), members?: Partial<NoInfer<C>>): C {
    const component = kind instanceof Component ? kind : new kind();
    component.node = this;
    Object.assign(component, members);
    if (this.destroyed) {
      turns.destroy(component);
      return component;
    }
    this.#components = [...this.#components, component];
    component.onAttach?.();
    if (this.activeInTree) turns.load(component);
    if (this.activeInTree) turns.enable(component);
    return component;
  }

  removeComponent(key: Component | ComponentKey<Component>) {
    const component = key instanceof Component ? key : this.getComponent(key);
    if (!component || component.node !== this || this.destroyed) return;
    turns.disable(component);
    turns.destroy(component);
    this.#components = this.#components.filter((other) => other !== component);
  }

  getComponent<C extends Component = Component>(key: ComponentKey<C>) {
    return this.#components.find((component) => isA(component, key));
  }

  /** On the node itself or its nearest ancestor that has one. */
  getComponentAbove<C extends Component = Component>(key: ComponentKey<C>): C | undefined {
    return this.getComponent(key) ?? this.#parent?.getComponentAbove(key);
  }

  /** On the node itself, then depth first. */
  getComponentBelow<C extends Component = Component>(key: ComponentKey<C>): C | undefined {
    return this.getComponentsBelow(key)[0];
  }

  getComponentsBelow<C extends Component = Component>(key: ComponentKey<C>) {
    return this.subtree().flatMap((node) => node.#components.filter((component) => isA(component, key)));
  }

  /** Like `getComponent`, for one that has to be there. */
  need<C extends Component = Component>(key: ComponentKey<C>) {
    const component = this.getComponent(key);
    if (!component) throw new Error(`"${this.path}" has no ${typeof key === 'string' ? key : key.name}`);
    return component;
  }

  /**
   * Listens until the owner, which is `this` in the call, is destroyed. Twice is once.
   * A node that listens to one of the touch events takes touches.
   */
  on<Type extends string, Custom = unknown, Owner extends Component | undefined = undefined>(
    type: Type,
    fn: (this: Owner, event: NodeEvent<DetailOf<Type, Custom>>) => unknown,
    owner?: Owner,
  ) {
    this.listeners ??= new Listeners();
    this.listeners.add(type, fn, owner);
  }

  emit(type: string, detail?: unknown) {
    const event = new NodeEvent(type, this, detail);
    for (let node: Node | undefined = this; node && !node.destroyed && !event.stopped; node = node.#parent) {
      node.listeners?.call(event);
    }
  }

  /** Starts an action, or a list of them in sequence, beside those that run. It pauses while the node is inactive. */
  run(steps: Steps, tag?: Tag) {
    if (!this.destroyed) startAction(this, steps, tag);
  }

  /** Ends all actions, or all with the tag, at once: their pending calls never come. */
  stopActions(tag?: Tag) {
    stopActions(this, tag);
  }

  protected reshaped() {
    this.layout?.arrange();
    this.#parent?.layout?.arrange();
  }

  protected reshown() {
    if (this.drawn) this.drawn.mark(Change.pose);
    else this.#parent?.drawn?.mark(Change.children);
  }

  #leave(parent: Node) {
    this.drawn?.erase();
    parent.#setChildren(parent.#children.filter((child) => child !== this));
  }

  #setChildren(children: readonly Node[]) {
    this.#children = children;
    this.#reordered();
    this.layout?.arrange();
  }

  #reordered() {
    this.#inDrawOrder = undefined;
    this.drawn?.mark(Change.children);
  }
}

function isA<C extends Component>(component: Component, key: ComponentKey<C>): component is C {
  if (typeof key !== 'string') return component instanceof key;
  for (let kind = component.constructor; kind; kind = Object.getPrototypeOf(kind)) {
    if ((kind as typeof Component).id === key) return true;
  }
  return false;
}
