/*
 * Checks that allServices skips a module without a service, and that it throws with both file
 * names when two files claim the same relay route.
 */
import { expect, test } from 'vitest';
import { granted, type Roads } from '../service.ts';
import { createWorld } from '../world.ts';
import { allServices } from './index.ts';

const answering = (roads: Roads) => ({ service: () => roads });

test('two services that claim one route stop the start, and are named', () => {
  const world = createWorld({ speed: 0 });
  const files = {
    'a.ts': answering({ relay: { flist: granted } }),
    'b.ts': answering({ gate: { flist() {} } }),
    'helper.ts': {},
  };
  // The same name on relay and gate is no clash, since each road is merged by itself.
  expect(Object.keys(allServices(world, files).relay)).toEqual(['flist']);
  expect(() => allServices(world, { ...files, 'c.ts': answering({ relay: { flist: granted } }) })).toThrow(
    'a.ts and c.ts both claim flist',
  );
});
