/** Starts the local servers for one test, and points the real client at them. */
import { expect, onTestFinished } from 'vitest';
import { WebSocket } from 'ws';
import type { Account } from '../localserver/accounts.ts';
import { startLocalServer } from '../localserver/start.ts';
import type { Options } from '../localserver/world.ts';
import { g_config } from '../src/base/class_config.ts';
import { g_the_global_data } from '../src/base/class_global_data.ts';
import { g_the_web_socket } from '../src/base/class_web_socket.ts';
import { usePlatform, WebPlatform } from '../src/platform/index.ts';
import { pointAtServer } from '../src/settings.ts';
import { until } from './wire_client.ts';

/** The client gets an empty store and its edition. A fault inside a server fails the test. */
export async function useLocalServer(options: Options = {}) {
  const [log, faults]: [string[], unknown[]] = [[], []];
  const server = await startLocalServer({
    seed: 1,
    log: (line) => log.push(line),
    report: (fault) => faults.push(fault),
    ...options,
  });
  onTestFinished(async () => {
    g_the_web_socket._the_game_socket.socket_close();
    g_the_global_data._the_user_data.reset();
    await server.stop();
    expect(faults).toEqual([]);
  });

  Object.assign(globalThis, { WebSocket });
  pointAtServer(server.host);
  usePlatform(new WebPlatform({ pageAddress: `http://${server.host}/` }));
  g_config.init_parameter(298);
  g_the_global_data.init();
  return Object.assign(server, { log });
}

/** Runs frames, by default the gate's alone, until something holds. Real sockets get their turn in between. */
export const pumpUntil = <T>(condition: () => T, frame = () => g_the_web_socket.update(1 / 60)) =>
  until(() => {
    frame();
    return condition();
  });

/** Goes past the logon server: makes an account the own user, and waits until the gate has confirmed it. */
export async function signIn(account: Account | undefined) {
  if (!account) throw new Error('No such account');
  Object.assign(g_the_global_data._the_user_data, {
    _int_user_id: account.id,
    _str_account: account.name,
    _str_password_md5: account.digest,
    _str_nick_name_utf8: account.nickname,
    _int_user_right: account.rights,
    _int_sex: account.gender,
  });
  g_the_web_socket.init();
  g_the_web_socket.ConnectWS();
  await pumpUntil(() => g_the_web_socket.m_bIsAuthSuccess);
  return account;
}
