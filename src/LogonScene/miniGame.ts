/** What the logon needs of the mini-game runtime: the guest's token, the share menu and the user-info button. */
import { g_config } from '../base/global/class_config.ts';
import { g_the_global_data } from '../base/global/class_global_data.ts';
import { asObject, asText, parseObject } from '../base/text/json.ts';
import { md5 } from '../base/text/textCodings.ts';
import { UrlEncodeString } from '../base/web/UrlEncode2.ts';
import { isActing, type Node, randomInt, screenBoxOf } from '../engine/index.ts';
import { CORVALE, DRUMLOW } from '../Public/edition.ts';
import type { MiniGameRuntime, ShareCard, UserInfoButton, UserProfile } from '../platform/miniGame.ts';
import { settings } from '../settings.ts';

/** Empty when the runtime gives none. */
const loginCode = (runtime: MiniGameRuntime) => runtime.login().catch(() => '');

export function keepOpenId(openId: string) {
  g_the_global_data.set_uuid_value('uuid', md5(openId));
  g_the_global_data.set_openid_value('openid', openId);
}

/** A failure says nothing: the guest button tells that there is no token. */
export async function fetchVisitorToken(runtime: MiniGameRuntime) {
  const code = await loginCode(runtime);
  if (!code) return;
  const host = g_config.m_bIsTestLogin ? settings.testApiUrl : settings.apiUrl;
  const { text } = await runtime.request({
    url: `${host}/other/login/miniLogin?code=${UrlEncodeString(code)}&kindid=${g_the_global_data.get_kind_id()}`,
    headers: { 'content-type': 'application/json' },
  });
  const data = asObject(parseObject(text)?.resdata);
  const [openId, token] = [asText(data?.openid), asText(data?.token)];
  if (!openId || !token) return;
  keepOpenId(openId);
  g_the_global_data.m_strVisitorToken = token;
  g_the_global_data.m_strVisitorOpenId = openId;
}

/** By edition, the key of the picture that goes with a title; 0 where none is named. */
const SHARE_PICTURES: Partial<Record<number, (title: number) => number | undefined>> = {
  [CORVALE]: () => 298,
  [DRUMLOW]: (title) => ({ 3: 2, 4: 1 })[title],
};

export function shareCard(title = randomInt(g_config.m_strShare.length)): ShareCard {
  const picture = SHARE_PICTURES[g_the_global_data.get_kind_id()]?.(title) ?? 0;
  return { title: g_config.m_strShare[title], imageUrl: g_config.m_strShareImgUrl.find(picture) ?? undefined };
}

export function offerSharing(runtime: MiniGameRuntime) {
  runtime.showShareMenu({ withShareTicket: true, menus: ['shareAppMessage', 'shareTimeline'] });
  runtime.onShareAppMessage(() => shareCard());
}

const isActive = (node: Node) => node.active;

/** The runtime's own button over the chat button: only a tap on it may ask for the user's profile. */
export class ProfileButton {
  /** The latest login code. */
  m_iCode = '';
  private button: UserInfoButton | undefined;
  private isShown = false;

  constructor(
    private readonly runtime: MiniGameRuntime,
    private readonly over: Node,
    /** The runtime's button lies above the whole game, so it has to give way to these. */
    private readonly covers: Node[],
    private readonly onProfile: (profile: UserProfile) => void,
  ) {}

  async refreshCode() {
    this.m_iCode = await loginCode(this.runtime);
  }

  update() {
    const { over, covers } = this;
    // While the logon kinds pop in, the chat button is not yet where it will stay.
    const rests = over.activeInTree && !isActing(over.parent ?? over);
    const show = rests && this.m_iCode !== '' && !covers.some(isActive);
    if (show === this.isShown) return;
    this.destroy();
    this.isShown = show;
    if (!show) return;
    this.button = this.runtime.createUserInfoButton('wx.png', screenBoxOf(over));
    this.button.onTap((profile) => profile && this.onProfile(profile));
  }

  /** The next `update` lays it anew, if it is still wanted. */
  destroy() {
    this.button?.destroy();
    this.button = undefined;
    this.isShown = false;
  }
}
