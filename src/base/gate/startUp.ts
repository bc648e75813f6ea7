/** What the start-up asks of the configuration service: the remote configuration and the public address. */
import { platform } from '../../platform/index.ts';
import { settings } from '../../settings.ts';
import { NotificationCenter } from '../events/NotificationCenter.ts';
import { make_url2 } from '../global/addresses.ts';
import { get_version } from '../global/identity.ts';
import { set_business_version, set_ip_list, set_pop_up_location, set_room_list } from '../global/preferences.ts';
import { state } from '../global/state.ts';
import { execute_sql } from '../global/store.ts';
import { tell } from '../host/class_tools.ts';
import { inet_addr, type struct_receive_web_msg } from '../lobby_define.ts';
import { WT_CONFIG } from '../messages/CMD_Gate.ts';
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
import { withCode } from '../text/texts.ts';
import { MSG_CONFIG_REFUSED, MSG_GET_CONFIG_FINISH, SCENE_LOGON } from '../vocabulary/index.ts';
import { HTTP_GET_REALIP } from '../web/serviceTemplates.ts';
import { GateRelay } from './relay.ts';

const ADDRESS_QUERY_MS = 2000;
/** One check comes every three seconds. */
const CHECKS_A_MINUTE = 20;

export class GateStartUp extends GateRelay {
  private isAskingAddress = false;
  private checksAtPlay = 0;

  override init() {
    this.checksAtPlay = 0;
    super.init();
    this.askForConfiguration();
  }

  protected override beginPass() {
    if (this.m_bGetConfig || state._dw_real_ip === 0) this.HttpGetRealIP();
    super.beginPass();
  }

  /** At play nothing waits for the configuration any more. */
  protected override check() {
    super.check();
    const isAtPlay = state._int_curr_scene > SCENE_LOGON;
    if (!isAtPlay || this.checksAtPlay++ % CHECKS_A_MINUTE === 0) this.askForConfiguration();
  }

  private askForConfiguration() {
    if (this.m_bGetConfig) this.HttpGetSQL();
  }

  HttpGetSQL() {
    this.sendWeb(make_url2(state._str_config_url), this, this.on_http_sql2, WT_CONFIG);
  }

  /** It is asked for again after a fault. The logon scene decides what each answer means to the start. */
  on_http_sql2(_: null, reply: struct_receive_web_msg) {
    const fault = readConfiguration(reply);
    this.m_bGetConfig &&= !!fault;
    NotificationCenter.postNotification(fault?.isRefusal ? MSG_CONFIG_REFUSED : MSG_GET_CONFIG_FINISH, fault?.words);
  }

  async HttpGetRealIP() {
    if (this.isAskingAddress) return;
    this.isAskingAddress = true;
    const url = make_url2(settings.configUrl + HTTP_GET_REALIP);
    this.on_http_sql(await platform.request({ url, timeout: ADDRESS_QUERY_MS }));
  }

  on_http_sql({ status, text }: { status: number; text: string }) {
    this.isAskingAddress = false;
    if (status === 200) readPublicAddress(text);
  }
}

/** Hands a reply to `apply`. Gives the words of a fault, and whether the service itself has refused. */
function readReply(text: string, apply: (reply: JsonObject) => void) {
  const reply = parseObject(text);
  if (!reply) return { words: '获取配置数据失败(parse)' };
  if (asNumber(reply.rescode) !== 0) return { words: withCode(textOf(reply.resmsg), reply.rescode), isRefusal: true };
  try {
    apply(reply);
  } catch {
    // Another reply would be no better.
    tell('解析配置信息时发生错误...');
  }
  return undefined;
}

function readPublicAddress(text: string) {
  const fault = readReply(text, ({ realip }) =>
    ifPresent(asText(realip), (address) => (state._dw_real_ip = address ? inet_addr(address) : 0)),
  );
  if (fault) tell(fault.words);
}

/** Nothing once the configuration has come. */
const readConfiguration = ({ flag, result }: struct_receive_web_msg) =>
  flag === 0
    ? readReply(result, (reply) => applyConfiguration(reply))
    : { words: `获取配置数据失败(${flag})`, isRefusal: false };

function applyConfiguration(reply: JsonObject) {
  if (!Array.isArray(reply.resdata)) throw new TypeError('The list of statements is missing');
  for (const statement of reply.resdata) if (typeof statement === 'string') execute_sql(statement);

  ifPresent(asText(reply.bv), set_business_version);
  const isOlderThan = (version: unknown) => get_version() < wholeOf(version);
  state.m_bMustUpdate ||= isOlderThan(reply.mv);

  const versions = asObject(reply.config);
  state._str_loading_server_version = asText(versions?.lv) ?? state._str_loading_server_version;
  state._str_app_server_version = asText(versions?.av) ?? state._str_app_server_version;
  applyExtras(parseObject(textOf(reply.extrainfo)) ?? {});

  state._str_share_server_version = asText(reply.spv) ?? state._str_share_server_version;
  state._str_ws_addr = asText(reply.wsaddr) || state._str_ws_addr;
  const addresses = asText(reply.iplist);
  if (addresses && addresses !== state._str_ip_list) set_ip_list(addresses);
  state.m_bHasNewVersion ||= isOlderThan(state._str_app_server_version);
}

const SWITCHES = [
  ['ld', 'm_nShowOpenRoomDiamondNum'],
  ['bm', 'm_nBaseMul'],
  ['face', 'm_nShowUrlFace'],
  ['openWX', 'm_nOpenWXPay'],
  ['openIosExp', 'm_nWXIosOpenShowExp'],
] as const;

const kindsIn = (list: string) => list.split(',').flatMap((kind) => asWhole(kind) ?? []);

function without(list: string, dropped: string) {
  const kinds = kindsIn(list);
  for (const kind of kindsIn(dropped)) if (kinds.includes(kind)) kinds.splice(kinds.indexOf(kind), 1);
  return kinds.join(',');
}

/** The next user's own order is made of the games that are offered too. */
function offerGames(change: (list: string) => string) {
  state._str_default_room_list = change(state._str_default_room_list);
  set_room_list(change(state._str_room_list));
}

function applyExtras(extras: JsonObject) {
  if (Array.isArray(extras.hlist)) for (const entry of extras.hlist) applyHideEntry(asObject(entry) ?? {});

  const dropped = asText(extras.delroomlist);
  if (dropped) offerGames((list) => without(list, dropped));
  const kinds = asText(extras.roomlist);
  if (kinds) offerGames(() => kinds);

  ifPresent(asWhole(extras.popuplocation), (location) => set_pop_up_location(location));
  state._str_share_domain = asText(extras.domain) ?? state._str_share_domain;
  for (const [key, field] of SWITCHES) state[field] = asNumber(extras[key]) ?? state[field];
}

/** Two decimals of `exp` are no fraction: they are the diamond fees of the two series lengths. */
function applyHideEntry({ kindid, exp, exp2 }: JsonObject) {
  const kind = wholeOf(kindid);
  state.m_MapHideList.add(kind, asNumber(exp2) ?? asNumber(exp) ?? 0);
  ifPresent(/\.(..)$/.exec(textOf(exp))?.[1], (fees) => state.m_MapGameDiamondFee.add(kind, fees));
}
