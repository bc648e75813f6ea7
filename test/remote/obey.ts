/** The inside of a spawned client: the headless engine, the real client, real sockets. Import it first. */
import '../stage.ts';
import { WebSocket } from 'ws';
import { g_config } from '../../src/base/global/class_config.ts';
import { g_the_global_data } from '../../src/base/global/class_global_data.ts';
import { usePlatform, WebPlatform } from '../../src/platform/index.ts';
import { pointAtServer } from '../../src/settings.ts';
import type { Answer, Commands, Order } from './spawn.ts';

const lines = new Set<WebSocket>();
class Line extends WebSocket {
  constructor(address: string) {
    super(address);
    lines.add(this.once('close', () => lines.delete(this)));
  }
}

/** The network fails: every socket ends without a word, and both sides find out by themselves. */
export function cutLines() {
  for (const line of lines) line.terminate();
}

/** On a page the room's failure box is an alert. Here it fails the command under way, or the next. */
const alerts: string[] = [];
const host = process.argv[2];
Object.assign(globalThis, { WebSocket: Line });
pointAtServer(host);
usePlatform(
  Object.assign(new WebPlatform({ pageAddress: `http://${host}/` }), { alert: (text: string) => alerts.push(text) }),
);
g_config.init_parameter(298);
g_the_global_data.init();

const answer = (message: Answer) => process.send?.(message);

/** Carries out the test's commands until it lets go. Time passes only while a command steps it, as `until` does. */
export function obey(commands: Commands) {
  process.on('message', async ({ id, name, args }: Order) => {
    try {
      const result = await Reflect.apply(commands[name], commands, args);
      answer({ id, result, error: alerts.join('\n') });
    } catch (error) {
      answer({ id, error: [...alerts, error instanceof Error ? error.stack : error].join('\n') });
    }
  });
  answer({ id: 0 });
  process.on('disconnect', () => process.exit());
}
