/** Every service behind the gate, the aux server and direct HTTP. A new one is a file here and a line in the list. */
import type { Roads, Service } from '../service.ts';
import type { World } from '../world.ts';
import { faces } from './faces.ts';
import { hotUpdate } from './hotUpdate.ts';
import { items } from './items.ts';
import { lobby } from './lobby.ts';
import { logon } from './logon.ts';
import { ownUser } from './ownUser.ts';
import { realName } from './realName.ts';
import { safeBox } from './safeBox.ts';

const SERVICES: Service[] = [faces, hotUpdate, logon, realName, items, lobby, ownUser, safeBox];

export function allServices(world: World): Required<Roads> {
  const services = SERVICES.map((service) => service(world));
  const merged = (road: keyof Roads) => Object.assign({}, ...services.map((service) => service[road]));
  return { relay: merged('relay'), gate: merged('gate'), aux: merged('aux'), direct: merged('direct') };
}
