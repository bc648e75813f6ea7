/** The gate's web relay: checks a request's signature and hands it to the service of its path. */

import { cutSize } from '../../src/base/codec/index.ts';
import {
  type CMD_GATE_Web,
  CMD_GATE_WebResp,
  MDM_GG_GATE,
  SUB_GG_GATE_WEB_RESP,
  WT_CONFIG,
} from '../../src/base/messages/CMD_Gate.ts';
import { hasValidSignature } from '../../src/base/web/signature.ts';
import { editionSettings, isEditionKind } from '../../src/settings.ts';
import type { Channel } from '../channel.ts';
import { granted, type RelayCall, type Roads, refused, type WebReply } from '../service.ts';
import { fromUtf8, utf8 } from '../texts.ts';
import type { World } from '../world.ts';

type Paths = Required<Roads>['relay'];
type Caller = Pick<RelayCall, 'account' | 'nextLogIn'>;

const MAX_REPLY = 1024;
/** The relay's own failure code. */
const REPLY_TOO_LONG = 1;

function isSigned(address: string, params: URLSearchParams, kind: number) {
  // Comes first because the settings are looked up by kind, and the kind is whatever the client
  // sent.
  if (!isEditionKind(kind)) return false;
  const { appKey, appSign } = editionSettings(kind);
  return params.get('app_key') === appKey && hasValidSignature(address, appSign);
}

/** The log names only the path: parameters may hold digests and codes. */
function answer(world: World, paths: Paths, request: CMD_GATE_Web, call: Omit<RelayCall, 'params'>) {
  const address = fromUtf8(request.szUrl);
  // `mobile/config.php?a=1` gives the prefix `mobile`, the path `/config.php` and the query `a=1`.
  // A `&` may also begin the query. Services are found by the path alone, with its leading slash.
  const [, prefix, path, query] = /^([^/?&]*)([^?&]*).?(.*)$/s.exec(address) ?? [];
  if (request.nWebType === WT_CONFIG && prefix + path === 'mobile/config.php') {
    return { ...granted([]), ...world.configuration };
  }
  // Of two equal keys only the later is signed.
  const params = new URLSearchParams(Object.fromEntries(new URLSearchParams(query)));
  if (!isSigned(address, params, request.logoninfo.kindid)) {
    world.log(`relay: WRONG SIGNATURE, refused: ${JSON.stringify(path)}`);
    return refused(403, '签名错误');
  }
  // The path is the client's text: `hasOwn` keeps it from reaching anything that the object merely
  // inherits.
  if (Object.hasOwn(paths, path)) return paths[path]({ ...call, params });
  world.log(`relay: no service answers ${JSON.stringify(path)}`);
  return refused(404, '该服务暂未开放');
}

function send(world: World, request: CMD_GATE_Web, channel: Channel, answered: WebReply) {
  const szResult = utf8(JSON.stringify(answered));
  // 1024 bytes still fit. Of a longer reply the client gets only the failure code, and the fault
  // is reported without the request's parameters.
  const fits = szResult.length <= MAX_REPLY;
  if (!fits) world.report(new RangeError(`The reply of ${request.szUrl.split('?')[0]} has ${szResult.length} bytes`));
  const result = fits ? { szResult, nLen: szResult.length } : { nFlag: REPLY_TOO_LONG };
  const reply = new CMD_GATE_WebResp({ nAskid: request.nAskid, ...result });
  channel.send(MDM_GG_GATE, SUB_GG_GATE_WEB_RESP, reply, cutSize(reply, 'szResult'));
}

export function relay(world: World, paths: Paths, request: CMD_GATE_Web, channel: Channel, caller: Caller) {
  // What a service wants done after its reply, such as a push that must not overtake it. `finish`
  // runs these in the order in which they were added.
  const sequels: (() => void)[] = [];
  function finish(reply: WebReply) {
    send(world, request, channel, reply);
    for (const sequel of sequels) sequel();
  }
  const reply = answer(world, paths, request, { ...caller, afterReply: (fn) => sequels.push(fn) });
  // A ready reply is sent before `relay` returns; only a promised one comes in a later turn. The
  // `catch` stands behind `finish`, so it also takes what fails while a late reply is sent or in
  // its sequels.
  if (reply instanceof Promise) reply.then(finish).catch((error) => channel.fail(error));
  else finish(reply);
}
