/** PixiJS keeps an empty slot for every object and texture that it has ever drawn. Here they are given back. */
import { BatchTextureArray, GCManagedHash } from 'pixi.js';

const { remove } = GCManagedHash.prototype;
const { clear } = BatchTextureArray.prototype;
let swept = new WeakSet<BatchTextureArray>();

GCManagedHash.prototype.remove = function (item, ...rest) {
  remove.call(this, item, ...rest);
  if (!this.items[item.uid]) delete this.items[item.uid];
};

BatchTextureArray.prototype.clear = function () {
  clear.call(this);
  if (swept.has(this)) return;
  swept.add(this);
  this.ids = Object.create(null);
};

/** Each batch forgets its old textures when it is next filled. To do so every time would make garbage in each frame. */
export function sweepBatches() {
  swept = new WeakSet();
}
