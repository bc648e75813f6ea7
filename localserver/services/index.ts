/** Every service behind the gate, the aux server and direct HTTP. A new one is a file here and a line in the list. */
import type { Roads, Service } from '../service.ts';
import type { World } from '../world.ts';
import { faces } from './faces.ts';
import { items } from './items.ts';
import { ownUser } from './own_user.ts';
import { safeBox } from './safe_box.ts';

const SERVICES: Service[] = [faces, items, ownUser, safeBox];

export function allServices(world: World): Required<Roads> {
  const services = SERVICES.map((service) => service(world));
  const merged = (road: keyof Roads) => Object.assign({}, ...services.map((service) => service[road]));
  return { relay: merged('relay'), gate: merged('gate'), aux: merged('aux'), direct: merged('direct') };
}
