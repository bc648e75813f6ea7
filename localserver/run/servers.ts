/** Which server answers at which path. */
import { PORT_GATE_SERVER, PORT_LOGON_SERVER, PORT_RECORD_SERVER } from '../../src/base/messages/def/GlobalDef.ts';
import { auxServer } from '../auxServer.ts';
import type { Accept } from '../channel.ts';
import { gateServer } from '../gate/gateServer.ts';
import { logonServer } from '../logonServer.ts';
import { recordServer } from '../room/recordServer.ts';
import { roomServers } from '../room/roomServer.ts';
import type { Roads } from '../service.ts';
import type { World } from '../world.ts';

/** The logon port of the Android build under test logon; its aux port is the next one. */
const PORT_TEST_LOGON = 9004;

/** A web page asks by name or port, the simulated Android host always by port. */
export function socketServers(world: World, services: Required<Roads>) {
  const servers: [paths: (string | number)[], accept: Accept][] = [
    [['login', PORT_LOGON_SERVER, PORT_TEST_LOGON], logonServer(world)],
    [['aux', PORT_LOGON_SERVER + 1, PORT_TEST_LOGON + 1], auxServer(services.aux)],
    [['gate', PORT_GATE_SERVER], gateServer(world, services)],
    [[PORT_RECORD_SERVER], recordServer(world)],
    ...roomServers(world),
  ];
  return new Map(servers.flatMap(([paths, accept]) => paths.map((path) => [String(path), accept])));
}
