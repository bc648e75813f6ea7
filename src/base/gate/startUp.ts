/** Reads what the start-up asks of the configuration service: the remote configuration and the public address. */
import type { class_global_data } from '../global/class_global_data.ts';
import { tell } from '../host/class_tools.ts';
import { inet_addr, type struct_receive_web_msg } from '../lobby_define.ts';
import {
  asNumber,
  asObject,
  asText,
  asWhole,
  ifPresent,
  type JsonObject,
  parseObject,
  textOf,
  wholeOf,
} from '../text/json.ts';

/** Handed in by the gate, for the global data imports the gate in turn. */
export type GlobalData = class_global_data;

/** Hands a reply to `apply`. Gives the words of a fault, and whether the service itself has refused. */
function readReply(text: string, apply: (reply: JsonObject) => void) {
  const reply = parseObject(text);
  if (!reply) return { words: '获取配置数据失败(parse)' };
  if (asNumber(reply.rescode) !== 0) return { words: textOf(reply.resmsg) + textOf(reply.rescode), isRefusal: true };
  try {
    apply(reply);
  } catch {
    // Another reply would be no better.
    tell('解析配置信息时发生错误...');
  }
  return undefined;
}

export function readPublicAddress(data: GlobalData, text: string) {
  const fault = readReply(text, ({ realip }) =>
    ifPresent(asText(realip), (address) => (data._dw_real_ip = address ? inet_addr(address) : 0)),
  );
  if (fault) tell(fault.words);
}

/** Nothing once the configuration has come. */
export const readConfiguration = (data: GlobalData, { flag, result }: struct_receive_web_msg) =>
  flag === 0
    ? readReply(result, (reply) => applyConfiguration(data, reply))
    : { words: `获取配置数据失败${flag}`, isRefusal: false };

function applyConfiguration(data: GlobalData, reply: JsonObject) {
  if (!Array.isArray(reply.resdata)) throw new TypeError('The list of statements is missing');
  for (const statement of reply.resdata) if (typeof statement === 'string') data.execute_sql(statement);

  ifPresent(asText(reply.bv), data.set_business_version);
  const isOlderThan = (version: unknown) => data.get_version() < wholeOf(version);
  data.m_bMustUpdate ||= isOlderThan(reply.mv);

  const versions = asObject(reply.config);
  data._str_loading_server_version = asText(versions?.lv) ?? data._str_loading_server_version;
  data._str_app_server_version = asText(versions?.av) ?? data._str_app_server_version;
  applyExtras(data, parseObject(textOf(reply.extrainfo)) ?? {});

  data._str_share_server_version = asText(reply.spv) ?? data._str_share_server_version;
  data._str_ws_addr = asText(reply.wsaddr) || data._str_ws_addr;
  const addresses = asText(reply.iplist);
  if (addresses && addresses !== data._str_ip_list) data.set_ip_list(addresses);
  data.m_bHasNewVersion ||= isOlderThan(data._str_app_server_version);
}

const SWITCHES = [
  ['ld', 'm_nShowOpenRoomDiamondNum'],
  ['bm', 'm_nBaseMul'],
  ['face', 'm_nShowUrlFace'],
  ['openWX', 'm_nOpenWXPay'],
  ['openIosExp', 'm_nWXIosOpenShowExp'],
] as const;

const kindsIn = (list: string) => list.split(',').flatMap((kind) => asWhole(kind) ?? []);

function applyExtras(data: GlobalData, extras: JsonObject) {
  if (Array.isArray(extras.hlist)) for (const entry of extras.hlist) applyHideEntry(data, asObject(entry) ?? {});

  const dropped = asText(extras.delroomlist);
  if (dropped) {
    const kinds = kindsIn(data._str_room_list);
    for (const kind of kindsIn(dropped)) if (kinds.includes(kind)) kinds.splice(kinds.indexOf(kind), 1);
    data.set_room_list(kinds.join(','));
  }
  const kinds = asText(extras.roomlist);
  if (kinds) data.set_room_list(kinds);

  ifPresent(asWhole(extras.popuplocation), (location) => data.set_pop_up_location(location));
  data._str_share_domain = asText(extras.domain) ?? data._str_share_domain;
  for (const [key, field] of SWITCHES) data[field] = asNumber(extras[key]) ?? data[field];
}

/** Two decimals of `exp` are no fraction: they are the diamond fees of the two series lengths. */
function applyHideEntry(data: GlobalData, { kindid, exp, exp2 }: JsonObject) {
  const kind = wholeOf(kindid);
  data.m_MapHideList.add(kind, asNumber(exp2) ?? asNumber(exp) ?? 0);
  ifPresent(/\.(..)$/.exec(textOf(exp))?.[1], (fees) => data.m_MapGameDiamondFee.add(kind, fees));
}
