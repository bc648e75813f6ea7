/** Takes the player to customer service, by the way that the build has. */
import { AndroidHelper } from '../android/AndroidHelper.ts';
import { g_the_global_data } from '../base/global/class_global_data.ts';
import { IosHelper } from '../ios/IosHelper.ts';
import { isAndroid, isIOS, platform } from '../platform/index.ts';
import { editionSettings, isEditionKind, settings } from '../settings.ts';
import { CORVALE } from './edition.ts';

/** Call it inside a tap, for the web page opens a window. Before the logon the player is `anonymous`. */
export function openCustomerService({ anonymous = false } = {}) {
  const { _str_feedback_url: address, _the_user_data: user, _int_kindid: kind } = g_the_global_data;
  const { miniGame } = platform;
  if (miniGame) {
    const sessionFrom = anonymous ? miniGame.system : `${user._int_user_id}-${miniGame.system}`;
    // It rejects when the player backs out.
    miniGame.openCustomerServiceConversation({ sessionFrom }).catch(() => {});
  } else if (isAndroid()) {
    const { serviceChatUrl } = editionSettings(isEditionKind(kind) ? kind : CORVALE);
    AndroidHelper.wxOpenCustomerServiceChat(settings.corpId, serviceChatUrl);
  } else if (isIOS()) IosHelper.openURL(address);
  else if (!platform.openWindow(address)) platform.navigate(address);
}
