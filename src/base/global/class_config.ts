/** Chooses the regional edition: fills its game tables and writes its parameters into the global data. */
import { isAndroid, isIOS, isWeChatGame, platform } from '../../platform/index.ts';
import { type EditionKind, editionSettings, isEditionKind, settings } from '../../settings.ts';
import { HTTP_GET_CONFIG, HTTP_UPLOAD_FACE, KeyedMap, MARKECT_TYPE } from '../lobby_define.ts';
import { PORT_LOGON_SERVER } from '../messages/def/GlobalDef.ts';
import { type Build, type EditionGame, editions } from '../vocabulary/editions.ts';
import { state } from './state.ts';

const ANDROID_TEST_PORT = 9004;
const LANDLORD_KINDS = [102, 103, 106, 110, 197];

export class class_config {
  /** The names on the bills. */
  m_MapPayment = new KeyedMap<string>();
  /** The games of friend rooms; the pages walk the list from its end. */
  m_MapSelectGame = new KeyedMap<string>();
  m_vSelectGame: number[] = [];
  m_MapGameScene = new KeyedMap<string>();
  m_MapMatchGame = new KeyedMap<string>();
  m_vMatchGame: number[] = [];
  /** The rows of the profile's statistics. */
  m_MapProfile = new KeyedMap<string>();
  m_MapGameTalk = new KeyedMap<string[]>();
  /** Kinds whose friend rooms bar private chat. */
  m_mapNoChatGameID = new KeyedMap<string>();
  m_bIsTestLogin = false;
  m_strShare: string[] = [];
  /** By kind; 0 to 2 are the edition's own pictures. */
  m_strShareImgUrl = new KeyedMap<string>();
  m_MapGameScripts = new KeyedMap<string>();
  m_bIsWXMinniGameIosOpen = false;
  /** The dialect, and the province and city with which a delivery address starts. */
  m_strLocal = '';
  m_strSF = '';
  m_strCS = '';

  private useServerList?: boolean;

  /** Whether the server clients go through the stored address list. Until somebody decides, only Android does. */
  get m_bIsOpenAntiAttack() {
    return this.useServerList ?? isAndroid();
  }

  set m_bIsOpenAntiAttack(on: boolean) {
    this.useServerList = on;
  }

  /** A kind that is no edition leaves everything empty. The two switches outlive the call. */
  init_parameter(kind: number) {
    this.m_bIsWXMinniGameIosOpen = true;
    if (isEditionKind(kind)) {
      this.loadGames(editions[kind].games);
      this.loadTexts(kind);
      loadIdentity(kind);
      loadAddresses(kind);
      state._bool_OpenAntiAttack = this.m_bIsOpenAntiAttack;
      state._bool_TestLogin = this.m_bIsTestLogin;
    }
    loadDebugReplay();
  }

  /** The small picture that goes with a shared room number. */
  GetShareImgLogo(kind = 0) {
    if (kind === 0) return 'assets/local/wx_share.png';
    return `assets/local/game/${LANDLORD_KINDS.includes(kind) ? 'ddz' : kind}.png`;
  }

  private loadGames(games: EditionGame[]) {
    const fill = <T>(table: KeyedMap<T>, column: (game: EditionGame) => T | undefined) => {
      for (const game of games) {
        const value = column(game);
        if (value) table.add(game.kind, value);
      }
    };
    fill(this.m_MapGameScene, (game) => game.scene);
    fill(this.m_MapGameScripts, (game) => game.scripts);
    fill(this.m_MapSelectGame, (game) => game.select);
    fill(this.m_MapMatchGame, (game) => game.match);
    fill(this.m_MapPayment, (game) => game.bill);
    fill(this.m_MapProfile, (game) => game.profile);
    fill(this.m_MapGameTalk, (game) => game.talk);
    fill(this.m_mapNoChatGameID, (game) => game.noChat);
    this.m_vSelectGame = games.filter((game) => game.select).map((game) => game.kind);
    this.m_vMatchGame = games.filter((game) => game.match).map((game) => game.kind);
  }

  private loadTexts(kind: EditionKind) {
    const { shareTitles, sharePictures, dialect, province, city } = editions[kind];
    const { sharePicture } = editionSettings(kind);
    for (const key of sharePictures) this.m_strShareImgUrl.add(key, sharePicture(key));
    this.m_strShare = [...shareTitles];
    this.m_strLocal = dialect;
    this.m_strSF = province;
    this.m_strCS = city;
  }
}

function build(): Build {
  if (isAndroid()) return 'android';
  if (isWeChatGame()) return 'miniGame';
  return isIOS() ? 'ios' : 'web';
}

function loadIdentity(kind: EditionKind) {
  const { keyword, versions, iosMiniGameChannel, huaweiMarket, roomList, replays } = editions[kind];
  const { appKey, appSign } = editionSettings(kind);
  state._int_kindid = kind;
  state._str_game_name = keyword;
  state._str_app_key = appKey;
  state._str_app_sign = appSign;
  state._str_ver = 'v2';
  [state._int_game_version, state._str_game_sub_version] = versions[build()];
  state._str_release_server_version = String(state._int_game_version);
  state._str_default_room_list = roomList;
  for (const game of replays) state._vector_replay_gameid.add(game);
  if (iosMiniGameChannel && platform.miniGame?.system === 'ios') state._int_channelid = iosMiniGameChannel;
  if (huaweiMarket) state.m_MarkectType = MARKECT_TYPE.MT_HUAWEI;
}

function loadAddresses(kind: EditionKind) {
  const { logonHost, socketHost, ipList, feedbackUrl, downloadUrl } = editionSettings(kind);
  state._str_login_addr = isAndroid() ? logonHost : socketHost;
  state._int_login_port = PORT_LOGON_SERVER;
  state._str_login_addr_test = isAndroid() ? settings.testHost : settings.testSocketHost;
  state._int_login_port_test = isAndroid() ? ANDROID_TEST_PORT : PORT_LOGON_SERVER;
  state._str_default_ip_list = ipList;
  state._str_config_url = HTTP_GET_CONFIG;
  state._str_feedback_url = feedbackUrl;
  state.HTTP_H5_SHARE_URL = downloadUrl;
  state._str_face_upload_url = settings.apiUrl + HTTP_UPLOAD_FACE;
  state._str_loading_server_path = `LOADING/${kind}/startup`;
  state._str_apk_server_path = `APK/${kind}/${editions[kind].keyword}`;
  state._str_face_server_path = `FACE/${kind}/`;
  state._str_voice_server_path = `VOICE/${kind}/`;
}

function loadDebugReplay() {
  const { userId, password, kind, roundKey } = settings.debugReplay;
  state.m_bool_look_replay = false;
  state.m_nLook_userid = userId;
  state.m_nLook_password = password;
  state.m_nLook_gameid = kind;
  state.m_nLook_dwRoundKey = roundKey;
}

export const g_config = new class_config();
