/*
 * Checks that relayed replies are matched to their requesters by id, whatever order they come in.
 */
import { expect, test } from 'vitest';
import { useOpenGate } from '../../../test/fixtures/fakeGate.ts';
import * as Gate from '../messages/CMD_Gate.ts';

test('each reply finds its own requester, once and in any order', () => {
  const { gate, reply } = useOpenGate();
  const replies: unknown[] = [];
  function keep(this: unknown[], _: null, answer: unknown) {
    this.push(answer);
  }
  gate.sendWeb('v2/a', replies, keep, Gate.WT_SSL, 'a');
  gate.sendWeb('v2/b', replies, keep);
  gate.sendWeb('v2/c', null, keep);
  // Reply 2 belongs to a request without a target, the second 0 is already used up, and 99 was
  // never asked.
  for (const id of [1, 2, 0, 0, 99]) reply(id, `第${id}`, id);
  expect(replies).toEqual([
    { flag: 1, result: '第1', tag: '' },
    { flag: 0, result: '第0', tag: 'a' },
  ]);
});
