/** Small services for many screens: measuring a bubble, passing on a text, saving a screenshot. */
import { AndroidHelper, sharedThrough } from '../../android/AndroidHelper.ts';
import { type Label, type Node, type Size, visibleSize } from '../../engine/index.ts';
import { IosHelper } from '../../ios/IosHelper.ts';
import { isAndroid, isIOS, platform } from '../../platform/index.ts';
import { screenshot } from '../../platform/screenshot.ts';
import { settings } from '../../settings.ts';

/** Wraps the label at `maxWidth` at most, and gives the size of a bubble around it. */
export function getLableRealSize(label: Label, maxWidth: number): Size {
  label.style = { wrap: undefined };
  const width = Math.min(label.node.width, maxWidth);
  // A line that fits is left unwrapped: it may grow a little when the font of its rarer signs arrives.
  if (label.node.width > maxWidth) label.style = { wrap: maxWidth + 1 };
  return { width: width + 15, height: label.node.height + 10 };
}

interface Toast {
  ShowMsg(text: string): void;
}

/**
 * Passes a text on to the chat app, by the clipboard or as a card. In the mini-game runtime the text is the card's
 * title, `target` its query and `title` the address of its picture. It tells whether the text has gone out.
 */
export async function CopyAndOpenWX(
  text: string,
  target?: Toast | string | null,
  title = '',
  description = '',
  picture = '',
) {
  if (platform.miniGame) {
    const card = { title: text, imageUrl: title, query: typeof target === 'string' ? target : '' };
    const sent = await platform.miniGame.shareAppMessage(card).catch(() => undefined);
    if (sent) console.debug(sent.shareTickets?.length ? '成功分享到群里' : '你分享到个人而不是群');
    return sent !== undefined;
  }
  if (isAndroid() && (title || description || picture))
    return sharedThrough((record) => AndroidHelper.wxInvite(title, description, settings.inviteUrl, picture, record));
  if (isAndroid()) AndroidHelper.copyStringToClipboard(text);
  else if (isIOS()) IosHelper.ocCopyStringToClipboard(text);
  else return copyOnPage(text, typeof target === 'object' ? target : null);
  return true;
}

function copyOnPage(text: string, toast: Toast | null) {
  const isCopied = platform.copyText(text);
  if (isCopied) toast?.ShowMsg('复制成功');
  platform.navigate(settings.chatAppUrl);
  return isCopied;
}

/**
 * Saves a picture on the native builds: the whole screen (Android only), or a rectangle of the node's size in the
 * middle of the screen, moved by the position of `offsetNode`.
 */
export function capture(dir: string, file: string, node: Node | null = null, flag = 1, offsetNode: Node | null = null) {
  if (!isAndroid() && !isIOS()) return;
  const { files } = platform;
  const path = dir + file;
  console.debug(`capture filePath=${path}`, files.exists(path));
  files.remove(path);
  if (!node) return AndroidHelper.capture(path, flag);

  const { width, height } = node;
  const x = (visibleSize.width - width) / 2 + (offsetNode?.x ?? 0);
  const y = (visibleSize.height - height) / 2 + (offsetNode?.y ?? 0);
  files.write(path, screenshot({ x, y, width, height }));
}
