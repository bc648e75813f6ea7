/** A logged-on client whose servers the test plays by hand. */
import { onTestFinished } from 'vitest';
import { g_config } from '../src/base/class_config.ts';
import { g_the_global_data } from '../src/base/class_global_data.ts';
import { decodeBody, type RecordClass, type WireRecord } from '../src/base/codec.ts';
import type { PlatformKind } from '../src/platform/index.ts';
import { useFakeLines } from './fake_lines.ts';

export const DIGEST = 'd'.repeat(32);

export function useFakeClient(userId: number, kind: PlatformKind = 'web') {
  const lines = useFakeLines(kind);
  g_config.init_parameter(298);
  g_the_global_data.init();
  g_the_global_data._the_user_data.reset();
  Object.assign(g_the_global_data._the_user_data, { _int_user_id: userId, _str_password_md5: DIGEST });
  onTestFinished(() => {
    g_the_global_data._bool_OpenAntiAttack = false;
  });

  const line = () => lines[lines.length - 1];
  return {
    lines,
    /** The latest connection. */
    line,
    /** What the client has sent on it since the last call, each as "main/sub size". */
    sent: () =>
      line()
        .packets.splice(0)
        .map(({ main, sub, size }) => `${main}/${sub} ${size}`),
    /** The last packet on it, padded so that one that was sent cut short can be read too. */
    last<R extends WireRecord>(type: RecordClass<R>) {
      const { data, size } = line().packets[line().packets.length - 1];
      const padded = new Uint8Array(data.byteLength + type.fieldSize);
      padded.set(new Uint8Array(data.buffer, data.byteOffset, data.byteLength));
      return decodeBody(type, padded, size);
    },
    useServerList(length: number) {
      g_the_global_data._bool_OpenAntiAttack = true;
      g_the_global_data._str_ip_list = Array.from({ length }, (_, i) => `host${i}/`).join();
    },
  };
}

export function pump(client: { update(dt: number): void }, frames: number) {
  for (let i = 0; i < frames; i++) client.update(1 / 60);
}
