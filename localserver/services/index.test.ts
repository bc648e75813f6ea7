import { expect, test } from 'vitest';
import { granted, type Roads } from '../service.ts';
import { createWorld } from '../world.ts';
import { allServices } from './index.ts';

const answering = (roads: Roads) => ({ service: () => roads });

test('two services that claim one route stop the start, and are named', () => {
  const world = createWorld({ speed: 0 });
  const files = {
    'a.ts': answering({ relay: { news: granted } }),
    'b.ts': answering({ gate: { news() {} } }),
    'helper.ts': {},
  };
  expect(Object.keys(allServices(world, files).relay)).toEqual(['news']);
  expect(() => allServices(world, { ...files, 'c.ts': answering({ relay: { news: granted } }) })).toThrow(
    'a.ts and c.ts both claim news',
  );
});
