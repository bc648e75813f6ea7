/** The record server: streams what a player was sent during a series or a gold-room hand, for the replay. */

import { encode } from '../../src/base/codec/index.ts';
import * as GR from '../../src/base/messages/game/CMD_Game.ts';
import { type Accept, type Channel, on } from '../channel.ts';
import { gbk } from '../texts.ts';
import type { World } from '../world.ts';
import type { Message } from './user.ts';

const MAX_RECORDED = 1024;
/** Far faster than any replay plays, yet the table of a long series need not wait for all of it. */
const BURST = { records: 100, pauseMs: 200 };

const fits = ([, , body]: Message) => !body || ('fieldSize' in body ? body.fieldSize : body.length) <= MAX_RECORDED;

/** A stored head gives the length of the body alone. */
function recordOf([wMainCmdID, wSubCmdID, body = new Uint8Array()]: Message) {
  const bytes = 'fieldSize' in body ? encode(body) : body;
  const Head = { CmdInfo: { wDataSize: bytes.length }, CommandInfo: { wMainCmdID, wSubCmdID } };
  return new GR.CMD_GR_RespRecord({ data: { Head, cbBuffer: [...bytes] } });
}

function stream(tape: Message[], channel: Channel) {
  const rest = tape.filter(fits);
  const count = rest.length;
  const mark = (batchType: number) =>
    channel.send(
      GR.MDM_GR_RECORD,
      GR.SubCmdRecord.SUB_GR_RECORD_BATCH,
      new GR.CMD_GR_RecordBatch({ batchType, count }),
    );
  const burst = () => {
    if (channel.closed) return;
    for (const message of rest.splice(0, BURST.records))
      channel.send(GR.MDM_GR_RECORD, GR.SubCmdRecord.SUB_GR_RESP_RECORD, recordOf(message));
    // The line's time, not the game's: it runs on while the servers' clock stands.
    if (rest.length) setTimeout(burst, BURST.pauseMs).unref();
    else mark(GR.BatchType.END);
  };
  mark(GR.BatchType.START);
  burst();
}

export function recordServer({ bills }: World): Accept {
  const answer = on(GR.CMD_GR_ReqRecord, ({ nUserid, nPass, nKind, dwRoundKey }, channel) => {
    // The request carries no password, so only what has its bill is served: a running hand would show its cards.
    const bill = bills.find(nPass, dwRoundKey);
    const tape = bill?.kind === nKind && bill.tapes.get(nUserid);
    if (tape) return stream(tape, channel);
    const error = new GR.CMD_GR_RecordError({ type: GR.Result.FAILED, errMsg: gbk('没有找到这场牌局的回放') });
    channel.send(GR.MDM_GR_RECORD, GR.SubCmdRecord.SUB_GR_RECORD_ERROR, error);
  });
  return (channel) => channel.route(GR.MDM_GR_RECORD, { [GR.SubCmdRecord.SUB_GR_REQ_RECORD]: answer });
}
