/** What the logon needs of the mini-game runtime: the guest's token and the share menu. */
import { g_config } from '../base/global/class_config.ts';
import { g_the_global_data } from '../base/global/class_global_data.ts';
import { asObject, asText, parseObject } from '../base/text/json.ts';
import { md5 } from '../base/text/textCodings.ts';
import { UrlEncodeString } from '../base/web/UrlEncode2.ts';
import { randomInt } from '../engine/index.ts';
import { loginCode } from '../Public/account/ProfileButton.ts';
import { CORVALE, DRUMLOW } from '../Public/edition.ts';
import type { MiniGameRuntime, ShareCard } from '../platform/miniGame.ts';
import { settings } from '../settings.ts';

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
