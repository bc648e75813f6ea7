/** Leads the player to the official account in the chat app. */
import { CopyAndOpenWX } from '../base/host/interfaceHelpers.ts';
import { platform } from '../platform/index.ts';
import { settings } from '../settings.ts';

/** The mini-game runtime has a card for it. Elsewhere its name is copied, and the chat app opened where there is one. */
export async function followAccount(toast: { ShowMsg(text: string): void }) {
  const { miniGame } = platform;
  if (miniGame) {
    const card = {
      showMessageCard: true,
      sendMessageTitle: "回复'公众号'打开公众号二维码",
      sendMessageImg: settings.followPicture,
    };
    return miniGame.openCustomerServiceConversation({ sessionFrom: 'follow', ...card });
  }
  const name = settings.officialAccount;
  const isCopied = await CopyAndOpenWX(name);
  toast.ShowMsg(isCopied ? `已复制公众号“${name}”，请在微信中搜索关注` : `请在微信中搜索关注公众号“${name}”`);
}
