/** Every service behind the gate, the aux server and direct HTTP: each file here that exports `service`. */
import { mergeOnce } from '../mergeOnce.ts';
import type { Roads, Service } from '../service.ts';
import type { World } from '../world.ts';

const FILES = import.meta.glob<{ service?: Service }>(['./*.ts', '!./*.test.ts'], { eager: true });

export function allServices(world: World, files = FILES): Required<Roads> {
  const services = Object.entries(files).map(([file, { service }]) => ({ file, ...service?.(world) }));
  return {
    relay: mergeOnce(services.map(({ file, relay }) => [file, relay])),
    gate: mergeOnce(services.map(({ file, gate }) => [file, gate])),
    aux: mergeOnce(services.map(({ file, aux }) => [file, aux])),
    direct: mergeOnce(services.map(({ file, direct }) => [file, direct])),
  };
}
