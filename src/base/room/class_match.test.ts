/*
 * Takes one match client through its whole life on a fake line: repeated connecting, logon,
 * requests, replies and closing, with an owner that notes which notices reach it.
 */
import { expect, test } from 'vitest';
import { pump, useFakeClient } from '../../../test/fixtures/fakeClient.ts';
import { struct_match_req_data } from '../lobby_define.ts';
import * as Match from '../messages/match/CMD_Match.ts';
import { class_match, class_match_callback } from './class_match.ts';

test('a pumped client logs on every ten seconds until it is answered, and then numbers its requests', () => {
  const { line, lines, sent, last } = useFakeClient(7);
  const client = new class_match();
  const heard: unknown[] = [];
  class Owner extends class_match_callback {
    override on_notice_connect_success() {
      heard.push('connected');
    }
    override on_notice_logon_finish({ result }: Match.CMD_GR_RespLogonMatch) {
      heard.push(result);
    }
    override on_notice_match_record({ pageNum }: Match.CMD_GR_RespMatchRecord) {
      // Comparing `this` shows that the notice is called as a method of its owner; a detached call
      // would note false.
      heard.push(this === owner && pageNum);
    }
  }
  const owner = new Owner();
  const data = Object.assign(new struct_match_req_data(), { matchID: 2 ** 40, kindID: 106 });
  client.set_match_callback(owner);
  client.init_match('matches/', 9008);
  pump(client, 1210);
  line().open();
  // The open line has sent its logon, but requests are refused until the reply.
  expect({ lines: lines.length, hasSent: client.send(data, 3), sent: sent() }).toEqual({
    lines: 2,
    hasSent: false,
    sent: ['6/1 44'],
  });

  line().answer(6, 2, new Match.CMD_GR_RespLogonMatch({ result: 1 }));
  for (const sub of [3, 7, 9, 19, 15, 17, 13, 11, 21, 2, 5]) client.send(data, sub);
  // Seven of the ten requests take a number, counted from 0; this one is the last of them, hence
  // 6. Sub command 2 has no request and sends nothing.
  expect(last(Match.CMD_GR_ReqStopMatch)).toEqual({ nAskid: 6, nKindID: 106, nMatchID: 2 ** 40 });
  expect(sent().join()).toBe('6/3 820,6/7 84,6/9 16,6/19 4,6/15 8,6/17 4,6/13 8,6/11 16,6/21 4,6/5 16');

  for (const sub of [22, 31]) line().answer(6, sub, new Match.CMD_GR_RespMatchRecord({ pageNum: sub }));
  // Two more intervals open no line while the client is logged on.
  pump(client, 1210);
  client.close_match();
  expect({ heard, lines: lines.length, isClosed: line().isClosed, hasSent: client.send(data, 3) }).toEqual({
    heard: ['connected', 1, 31],
    lines: 2,
    isClosed: true,
    hasSent: false,
  });
});
