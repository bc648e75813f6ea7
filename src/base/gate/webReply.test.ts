import { expect, test } from 'vitest';
import { struct_receive_web_msg } from '../lobby_define.ts';
import { readWebReply } from './webReply.ts';

const words = { relay: 'relay({flag})', parse: 'parse', shape: 'shape' };

test.each([
  [3, '{"rescode":0}', { fault: 'relay', text: 'relay(3)' }],
  [0, '<html>', { fault: 'parse', text: 'parse' }],
  [0, 'null', { fault: 'shape', text: 'shape' }],
  [0, '{"resdata":{}}', { fault: 'shape', text: 'shape' }],
  [0, '{"rescode":"7","resmsg":"$& {code}"}', { fault: 'refused', text: '$& {code}(7)', code: 7 }],
  [0, '{"rescode":0,"resdata":{"numid":1}}', { data: { numid: 1 } }],
])('flag %i with %s', (flag, result, expected) => {
  expect(readWebReply(Object.assign(new struct_receive_web_msg(), { flag, result }), words)).toMatchObject(expected);
});
