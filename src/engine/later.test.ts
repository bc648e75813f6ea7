/*
 * Tests members whose windows are built on first read: what triggers the build, what assignment
 * does, and what a destroyed owner yields. Each case takes a fresh owner and a counting maker from
 * one helper.
 */
import { expect, test, vi } from 'vitest';
import { show } from '../../test/stage.ts';
import { bind, bindLater, Component, canvas, ifBuilt, node } from './index.ts';

class Shop extends Component {
  foundAtLoad: Shop | undefined;

  override onLoad() {
    // Reads the member while its own first read is still running. This ends only because the
    // getter stores the window before adding it to the tree; otherwise the read would build
    // another.
    this.foundAtLoad = this.node.getComponentAbove(Owner)?.shop;
  }
}

class Owner extends Component {
  shop?: Shop;
}

function ownerWithShop() {
  const owner = new Owner();
  const make = vi.fn(() => bind(node('Shop'), Shop).need(Shop));
  show(bind(canvas([]), owner));
  bindLater(owner, { shop: make });
  return { owner, make };
}

test('a late member is built once, by its first read and by no question about it, and finds itself as it loads', () => {
  const { owner, make } = ownerWithShop();
  expect(ifBuilt(owner, 'shop')).toBeUndefined();
  expect(Object.keys(owner)).not.toContain('shop');
  expect(make).not.toHaveBeenCalled();

  const { shop } = owner;
  expect(shop?.node.parent).toBe(owner.node);
  for (const same of [owner.shop, shop?.foundAtLoad, ifBuilt(owner, 'shop')]) expect(same).toBe(shop);
  expect(Object.keys(owner)).toContain('shop');
  expect(make).toHaveBeenCalledOnce();
});

test('a late member that is assigned is never built', () => {
  const { owner, make } = ownerWithShop();
  // The setter swaps the getter for a plain value, so even `undefined` counts as assigned.
  owner.shop = undefined;
  expect({ shop: owner.shop, made: make.mock.calls }).toEqual({ shop: undefined, made: [] });
});

test('a destroyed owner gives a destroyed window', () => {
  const { owner } = ownerWithShop();
  show(canvas([]));
  // This first read comes after the owner's end: the window is built but never joins the tree, so
  // it finds no `Owner` above.
  expect({
    isDestroyed: owner.shop?.destroyed,
    isNodeDestroyed: owner.shop?.node.destroyed,
    found: owner.shop?.foundAtLoad,
  }).toEqual({ isDestroyed: true, isNodeDestroyed: true, found: undefined });
});
