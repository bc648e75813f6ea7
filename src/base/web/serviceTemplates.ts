/** The web services, as templates for the address builder. */

const BASE = '{AREAID}&{KINDID}&{CHANNELID}&{VERSION}&{KEYWORD}';
const USER = `${BASE}&{USERID}`;
const ACCOUNT = `${USER}&{ACCOUNTS}`;
const NAMED = `${ACCOUNT}&{NICKNAME}`;
const FUND = '{AREAID}&{KINDID}&{CHANNELID}&{VERSION}&{USERID}&{ACCOUNTS}&{NICKNAME}';
const CONFIG = '{KINDID}&{AREAID}&{CHANNELID}&{VERSION}&{KEYWORD}';

// Unsigned. The last two go directly, behind `settings.configUrl` and `settings.apiUrl`.
export const HTTP_GET_CONFIG = `mobile/config.php?${CONFIG}`;
export const HTTP_GET_REALIP = `/mobile/getip.php?${CONFIG}`;
export const HTTP_UPLOAD_FACE = `/v2/game/uploadhead?${BASE}`;

// Logon and account
export const HTTP_TEST_LOGIN = `/game/userlogin?${BASE}`;
export const HTTP_LOGON_3RD = `/login/login?${USER}`;
export const HTTP_LOGON_YK_WX = `/login/ykWxLogin?${USER}`;
export const HTTP_LOGON_GETFACE = `/login/uploadhead?${USER}`;
export const HTTP_BIND_3RD = `/login/binding?${USER}`;
export const HTTP_WX_SYNCHRO = `/login/wxSynchro?${USER}`;
export const HTTP_GET_CODE = `/game/shortmessage?${USER}`;
export const HTTP_BIND_MOBILE = `/game/phonebinding?${USER}`;
export const HTTP_CHANGE_PWD = `/game/userresetpwd?${USER}`;
export const HTTP_CHANGE_NICK = `/game/editnickname?${USER}&{OPENID}`;
export const HTTP_CERTIFICATION = `/game/realname?${ACCOUNT}`;

// Texts and updates
export const HTTP_GET_NOTICE = `/game/notice?${BASE}`;
export const HTTP_GET_MSG = `/game/message?${BASE}`;
export const HTTP_GET_GAMELOADING_MSG = `/game/gameloadingmsg?${BASE}`;
export const HTTP_COPY_RIGHT = `/game/copyright?${ACCOUNT}`;
export const HTTP_GET_DOWNLOAD_URL = `/game/downloadUrl?${ACCOUNT}`;

// Daily rewards and activities
export const HTTP_GET_SIGNDATA = `/game/signup?${NAMED}&{GETCNF}`;
export const HTTP_DO_SIGN = `/game/signup?${NAMED}`;
export const HTTP_GET_DIBAODATA = `/operate/guarantee?${NAMED}`;
export const HTTP_GET_ACTIVE_LIST = `/active/activelist?${ACCOUNT}`;
export const HTTP_GET_ACTIVE_VERSION = `/active/getActivesVersion?${ACCOUNT}`;
export const HTTP_Get_GAMELIST = `/recommend/getGameList?${USER}`;
export const HTTP_UP_GAMETASK = `/recommend/upGameTask?${USER}`;

// Upload policies for voice messages
export const HTTP_ALI_TOKEN = `/game/alitoken?${USER}`;
export const HTTP_WX_ALI_TOKEN = `/game/aliOssAudioPolicy?${USER}`;

// Shop
export const HTTP_CREATEORDER = `/pay/createorder?${ACCOUNT}`;
export const HTTP_CREATEORDER_WX_MINIGAME = `/pay/miniCreateOrder?${ACCOUNT}`;
export const HTTP_DELIVER = `/pay/deliver?${ACCOUNT}`;
export const HTTP_DIAMOND_2_GOLD = `/exchange/diamondToGold?${USER}`;
export const HTTP_GET_FUND_CONFIG = `/shipfund/getFundConfig?${FUND}`;
export const HTTP_BUY_FUND = `/shipfund/buyFund?${FUND}`;
export const HTTP_GET_FUND = `/shipfund/fund?${FUND}&{FUNDTYPE}&{FUNDKEY}`;

/** `/path` of a template or of an address made from one. */
const pathOf = (address: string) => /^[^/]*([^?&]*)/.exec(address)?.[1];

/** Whoever asks these changes nothing, or nothing that a second time would change again. */
const READING = new Set(
  [
    ...[HTTP_GET_CONFIG, HTTP_GET_NOTICE, HTTP_GET_MSG, HTTP_GET_GAMELOADING_MSG, HTTP_COPY_RIGHT],
    ...[HTTP_GET_DOWNLOAD_URL, HTTP_GET_ACTIVE_LIST, HTTP_GET_ACTIVE_VERSION, HTTP_Get_GAMELIST, HTTP_GET_FUND_CONFIG],
    ...[HTTP_LOGON_GETFACE, HTTP_DELIVER, HTTP_ALI_TOKEN, HTTP_WX_ALI_TOKEN],
  ].map(pathOf),
);

/** Two of the daily services hand out a reward, unless they are asked for the state alone. */
export const readsOnly = (address: string) => READING.has(pathOf(address)) || /[?&]getCnf=1(&|$)/.test(address);
