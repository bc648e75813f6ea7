/*
 * Checks who may store a voice message, how long and how often a grant serves, and how stored
 * sound is read back. `store` makes the service on a world of its own and calls its handlers
 * directly, without a server. A test asks for a token, puts nine bytes of sound to that address
 * and reads them by the plain key. The clock stands still until a test advances it.
 */
import { expect, test } from 'vitest';
import { filesInMemory } from '../files.ts';
import { createWorld } from '../world.ts';
import { service } from './voice.ts';

function store(files = filesInMemory()) {
  const world = createWorld({ speed: 0, files });
  const { relay = {}, direct = {} } = service(world);
  const account = world.accounts.ready('player1');
  const key = `VOICE/298/${account.id}_1700000000.mp3`;
  // A refusal carries no token, and `Object` turns missing data into an empty object, so the
  // answer is then undefined instead of an error.
  async function ask(ossObject = key) {
    const params = new URLSearchParams({ ossObject, kindid: '298' });
    const reply = await relay['/game/alitoken']({ account, params, nextLogIn: async () => account, afterReply() {} });
    return Object(reply.resdata).token;
  }
  // The handler is picked by the fixed folder, whatever `path` says. So the handler's own check of
  // the key is what the tests meet.
  const call = (method: string, path: string, body?: string, headers = {}) =>
    direct[`${method} /storage/VOICE/298/`](new Request(`http://localhost${path}`, { method, body, headers }));
  const put = async (path: string) => (await call('PUT', path, 'ID3 sound')).status;
  return { world, files, key, ask, call, put };
}

test("a policy is only for the player's own name, in their own edition", async () => {
  const { key, ask } = store();
  // Another player's id, another edition than the `kindid` sent, a path that goes on after ".mp3",
  // and no name.
  const others = ['VOICE/298/7_1700000000.mp3', key.replace('298', '205'), `${key}/../accounts.json`, ''];
  for (const other of others) expect(await ask(other)).toBeUndefined();
});

test('a grant stores its one object, once, within a minute', async () => {
  const { world, key, ask, put } = store();
  // Two grants for the same key, each with its own signature: one is used up, the other is left to
  // expire.
  const [token, late] = [await ask(), await ask()];
  // The first lacks a signature and the second has one that was given for another key. Neither
  // attempt uses up the grant, which the next line still needs.
  expect([await put(`/storage/${key}`), await put(token.replace('_17', '_18'))]).toEqual([403, 403]);
  expect([await put(token), await put(token)]).toEqual([200, 403]);
  // One second past the 60 that a grant lasts at speed 0.
  world.clock.advance(61);
  expect(await put(late)).toBe(403);
});

// The sound has 9 bytes, numbered 0 to 8. An end beyond 8 is cut, and a start at 9 or after the
// end gives 416. A range counted from the end, or several at once, is not read as a range, so the
// whole comes with 200.
test.each([
  ['bytes=0-1', 206, 'bytes 0-1/9', 'ID'],
  ['bytes=4-', 206, 'bytes 4-8/9', 'sound'],
  ['bytes=4-99', 206, 'bytes 4-8/9', 'sound'],
  ['bytes=9-', 416, 'bytes */9', ''],
  ['bytes=5-4', 416, 'bytes */9', ''],
  ['bytes=-5', 200, null, 'ID3 sound'],
  ['bytes=0-1,4-5', 200, null, 'ID3 sound'],
])('of a stored message %s gives status %d', async (range, status, where, text) => {
  const { key, ask, put, call } = store();
  await put(await ask());
  const reply = await call('GET', `/storage/${key}`, undefined, { range });
  expect([reply.status, reply.headers.get('content-range'), await reply.text()]).toEqual([status, where, text]);
});

test('a message outlives a restart, and nothing else leaves the folder', async () => {
  const { world, files, key, ask, put } = store();
  await put(await ask());
  world.accounts.close();
  const { call } = store(files);
  const reply = await call('GET', `/storage/${key}`);
  expect({ type: reply.headers.get('content-type'), body: await reply.text() }).toEqual({
    type: 'audio/mpeg',
    body: 'ID3 sound',
  });
  // The encoded slashes stay encoded in the path, so neither name has the form of a key.
  for (const name of ['accounts.json', '..%2F..%2Faccounts.json'])
    expect((await call('GET', `/storage/VOICE/298/${name}`)).status).toBe(404);
});
