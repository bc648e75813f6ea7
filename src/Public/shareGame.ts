/** Recommends the game to a friend, in the way that the build has. */
import { g_config } from '../base/global/class_config.ts';
import { share_pic_to_wx } from '../base/global/device.ts';
import { state } from '../base/global/state.ts';
import { CopyAndOpenWX } from '../base/host/interfaceHelpers.ts';
import { randomInt } from '../engine/index.ts';
import { isAndroid, isIOS, isWeChatGame, type ShareCard } from '../platform/index.ts';
import { CORVALE, DRUMLOW } from './edition.ts';

/** By edition, the key of the picture that goes with a title; 0 where none is named. */
const SHARE_PICTURES: Partial<Record<number, (title: number) => number | undefined>> = {
  [CORVALE]: () => 298,
  [DRUMLOW]: (title) => ({ 3: 2, 4: 1 })[title],
};

export function shareCard(title = randomInt(g_config.m_strShare.length)): ShareCard {
  const picture = SHARE_PICTURES[state._int_kindid]?.(title) ?? 0;
  return { title: g_config.m_strShare[title], imageUrl: g_config.m_strShareImgUrl.find(picture) ?? undefined };
}

/** Call it inside a tap. It tells whether the share went through. */
export async function shareGame(toast: { ShowMsg(text: string): void }) {
  if (isAndroid()) return share_pic_to_wx('1');
  if (isIOS()) return CopyAndOpenWX(`请在浏览器中打开下载地址：${state.HTTP_H5_SHARE_URL}`);
  if (!isWeChatGame()) return CopyAndOpenWX(state.HTTP_H5_SHARE_URL, toast);
  const { title, imageUrl } = shareCard();
  return imageUrl ? CopyAndOpenWX(title, '', imageUrl) : false;
}
