/** Event reports, which only the mini-game build sends. */
import { isWeChatGame, platform } from '../../platform/index.ts';
import { settings } from '../../settings.ts';

export function ReportData(appId: string, eventId: number, userId: number, arg1: string, arg2: string, arg3 = '') {
  if (!isWeChatGame()) return;
  // The numbers go out as text, and an arg3 left out is still sent, as an empty value.
  const form = new URLSearchParams({ appid: appId, numid: `${userId}`, eventid: `${eventId}`, arg1, arg2, arg3 });
  // Nobody waits for the answer, so callers go on at once.
  void platform.request({
    url: settings.reportUrl,
    method: 'POST',
    headers: { 'content-type': 'application/x-www-form-urlencoded' },
    body: form.toString(),
  });
}
