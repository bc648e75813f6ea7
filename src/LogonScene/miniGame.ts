/** What the logon needs of the mini-game runtime: the guest's token and the share menu. */

import { g_config } from '../base/global/class_config.ts';
import { g_the_global_data } from '../base/global/class_global_data.ts';
import { asObject, asText, parseObject } from '../base/text/json.ts';
import { md5 } from '../base/text/textCodings.ts';
import { UrlEncodeString } from '../base/web/UrlEncode2.ts';
import { loginCode } from '../Public/account/ProfileButton.ts';
import { shareCard } from '../Public/shareGame.ts';
import { platform } from '../platform/index.ts';
import type { MiniGameRuntime } from '../platform/miniGame.ts';
import { settings } from '../settings.ts';

export function keepOpenId(openId: string) {
  g_the_global_data.set_uuid_value('uuid', md5(openId));
  g_the_global_data.set_openid_value('openid', openId);
}

/** Only in that runtime. A failure says nothing: the guest button tells that there is no token, and asks again. */
export async function fetchVisitorToken() {
  const runtime = platform.miniGame;
  const code = runtime && (await loginCode(runtime));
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

export function offerSharing(runtime: MiniGameRuntime) {
  runtime.showShareMenu({ withShareTicket: true, menus: ['shareAppMessage', 'shareTimeline'] });
  runtime.onShareAppMessage(() => shareCard());
}
