/**
 * What a build sets: hosts, keys, service ids and links. Each value is the variable VITE_<NAME> of the build's
 * environment, or VITE_<EDITION>_<NAME> where editions differ. Without any, everything points at the local server,
 * whose keys stand here and are no secret.
 */

import { DEFAULT_EDITION, editions } from './editions.ts';

const env: Record<string, string | undefined> = import.meta.env;
const read = (name: string, fallback = '') => env[`VITE_${name}`] || fallback;

export type EditionKind = keyof typeof editions;
export const isEditionKind = (kind: number): kind is EditionKind => kind in editions;

let pointedAt = '';

/** Names the local server ("127.0.0.1:port") where there is no page to ask. Call it before an edition is loaded. */
export function pointAtServer(hostAndPort: string) {
  pointedAt = hostAndPort;
}

const localHost = () => pointedAt || globalThis.location?.host || '127.0.0.1';
const localName = () => localHost().replace(/:\d+$/, '');
const isSecurePage = () => !pointedAt && globalThis.location?.protocol === 'https:';
/** One host for every service that has no variable of its own. */
const host = () => read('HOST', localHost());
const isSecure = () => read('HOST') !== '' || isSecurePage();
/** Any host named by the build is a real server, and what goes there is encrypted. */
const isLocalOnly = () => !isSecurePage() && !Object.keys(env).some((name) => /^VITE_.*HOST$/.test(name) && env[name]);
const site = () => `${isSecure() ? 'https' : 'http'}://${host()}`;

/** An address that a server has named, as it is to be called: only the local server answers without https. */
export const secured = (address: string) => (isLocalOnly() ? address : address.replace(/^http:\/\//, 'https://'));

/** The values that all editions share. Addresses are worked out when asked, so never keep one at load. */
export const settings = {
  /** The edition that the logon scene starts. */
  edition: Number(read('EDITION')) || DEFAULT_EDITION,

  get socketScheme() {
    return read('SOCKET_SCHEME', isLocalOnly() ? 'ws://' : 'wss://');
  },
  /** The test server as the Android host dials it. */
  get testHost() {
    return read('TEST_HOST', read('HOST', localName()));
  },
  /** The test server of the web-socket builds, ending in "/". */
  get testSocketHost() {
    return `${read('TEST_SOCKET_HOST', host())}/`;
  },

  /** The configuration service, which also tells the public address. */
  get configUrl() {
    return read('CONFIG_URL', site());
  },
  /** The web services that are called directly: face upload and the mini-game code exchange. */
  get apiUrl() {
    return read('API_URL', site());
  },
  get testApiUrl() {
    return read('TEST_API_URL', site());
  },
  get reportUrl() {
    return read('REPORT_URL', `${site()}/report`);
  },
  /** The object storage, ending in "/". */
  get storageUrl() {
    return read('STORAGE_URL', `${site()}/storage/`);
  },
  get payUrl() {
    return read('PAY_URL', site());
  },
  /** The landing site of shares and invitations. */
  get shareUrl() {
    return read('SHARE_URL', site());
  },
  /** The page behind the Android host's invitation card. */
  get inviteUrl() {
    return `${settings.shareUrl}/kindid`;
  },
  /** The name under which the chat app finds the official account. */
  officialAccount: read('OFFICIAL_ACCOUNT', 'Oskane游戏'),
  /** On the card that asks a player to follow the official account. */
  get followPicture() {
    return read('FOLLOW_PICTURE', `${settings.storageUrl}SHARE/follow.jpg`);
  },
  /** Opens the chat app from the web page. */
  chatAppUrl: read('CHAT_APP_URL', 'weixin://'),
  /** The enterprise id of the customer-service chat. */
  corpId: read('CORP_ID', 'local'),

  /** The mini-program to which the mini-game hands a player over. */
  companionAppId: read('COMPANION_APP_ID', 'local-companion'),

  /** The licence and publication data on the first screen. */
  publication: read('PUBLICATION', '本地试玩版，未对外发行，不收取真实费用。'),

  /** Android's hot update: the version of the files in the package, and where newer ones are announced. */
  get hotUpdate() {
    return {
      version: read('FILES_VERSION', '1.0.0'),
      manifestUrl: read('UPDATE_URL', `${site()}/update/manifest.json`),
      /** Only the local server may answer without https. */
      allowsHttp: !read('UPDATE_URL') && isLocalOnly(),
    };
  },

  /** Five bytes that scramble the stored list of server addresses. */
  listKey: Array.from(read('LIST_KEY', 'panda').padEnd(5).slice(0, 5), (sign) => sign.charCodeAt(0) & 0xff),

  /** The series that the debug replay shows. */
  debugReplay: {
    userId: Number(read('REPLAY_USER')),
    password: Number(read('REPLAY_PASSWORD')),
    kind: Number(read('REPLAY_KIND')),
    roundKey: Number(read('REPLAY_KEY')),
  },
};

/** The values of one edition, as they are now. */
export function editionSettings(kind: EditionKind) {
  const { name, addresses, reports } = editions[kind];
  const own = (key: string, fallback: string) => read(`${name}_${key}`, fallback);
  const socketHost = own('SOCKET_HOST', host());
  const serviceUrl = `${read('SERVICE_URL', `${site()}/service`)}/kfid/${own('SERVICE_ID', String(kind))}`;
  const pictures = own('SHARE_PICTURES', `${settings.storageUrl}SHARE/${kind}/`);
  return {
    appKey: own('APP_KEY', `${kind}-1`),
    /** Enters every signature and is never sent. */
    appSign: own('APP_SIGN', `local-${name.toLowerCase()}-`.padEnd(32, '0')),
    /** The application's id at the reporting service; empty where the edition has none. */
    reportId: reports ? own('REPORT_ID', String(kind).padStart(20, '0')) : '',
    /** The logon server as the Android host dials it. */
    logonHost: own('HOST', read('HOST', localName())),
    /** The logon server of the web-socket builds, ending in "/". */
    socketHost: `${socketHost}/`,
    recordHost: `${own('RECORD_HOST', socketHost)}/`,
    ipList: own('IP_LIST', Array.from({ length: addresses }, (_, i) => `127.0.0.${i + 1}`).join(',')),
    /** The customer-service link of iOS and the web page. */
    feedbackUrl: own('FEEDBACK_URL', serviceUrl),
    /** The customer-service chat that the Android host opens. */
    serviceChatUrl: own('SERVICE_CHAT_URL', serviceUrl),
    /** Opens the mini-game runtime's page of recommended games. */
    recommendLink: own('RECOMMEND_LINK', 'local'.padEnd(86, '0')),
    /** The rewarded video before a claim of relief. */
    reliefAdUnit: own('RELIEF_AD_UNIT', `relief-${kind}`),
    downloadUrl: own('DOWNLOAD_URL', `${site()}/`),
    /** Of the cards of a game kind, or of a red packet. */
    sharePicture: (key: number | 'redbag') => `${pictures}${key}.jpg`,
  };
}
