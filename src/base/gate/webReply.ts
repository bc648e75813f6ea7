/** Reads the reply to a relayed web request, and words what went wrong with it. */

import type { struct_receive_web_msg } from '../lobby_define.ts';
import { asNumber, asObject, type JsonObject, parseJson, textOf } from '../text/json.ts';
import { withCode } from '../text/texts.ts';
import { ownWords } from './questions.ts';

/** A screen's own words for each fault. They may hold {flag}, {msg} and {code}. */
export interface ReplyWords {
  /** The gate could not reach the service. */
  relay: string;
  /** The reply is no JSON. */
  parse: string;
  /** The service said no. Its message and code unless set. */
  refused?: string;
  /** The reply is JSON, but not of the agreed shape. */
  shape: string;
}

/** A fault of the kind `relay` whose code has `ownWords` is the client's own. */
export type WebReply =
  | { fault: keyof ReplyWords; text: string; code?: number }
  /** `data` is the reply's `resdata`, empty where that is no object. */
  | { fault?: undefined; data: JsonObject; body: JsonObject };

export function readWebReply({ flag, result }: struct_receive_web_msg, words: ReplyWords): WebReply {
  const own = ownWords(flag);
  if (own) return { fault: 'relay', text: own, code: flag };
  const json = flag === 0 ? parseJson(result) : undefined;
  const body = asObject(json) ?? {};
  const code = asNumber(body.rescode);
  const msg = textOf(body.resmsg);
  const values: Record<string, unknown> = { flag, code, msg };
  const failed = (fault: keyof ReplyWords) => {
    const text = words[fault]?.replace(/\{(flag|code|msg)\}/g, (_, key) => String(values[key])) ?? withCode(msg, code);
    return { fault, text, code };
  };
  if (flag !== 0) return failed('relay');
  if (json === undefined) return failed('parse');
  if (code === undefined) return failed('shape');
  return code === 0 ? { data: asObject(body.resdata) ?? {}, body } : failed('refused');
}
