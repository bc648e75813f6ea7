/** What binding a phone and binding a chat account share: the question when it is somebody else's, and the new logon. */
import { type ReplyWords, readWebReply } from '../../base/gate/webReply.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import type { struct_receive_web_msg } from '../../base/lobby_define.ts';
import { logOnAgain } from '../../base/logon/logOnAgain.ts';
import { asText, asWhole, type JsonObject, parseObject, textOf } from '../../base/text/json.ts';
import type { SettingsHost } from './host.ts';

const BOUND_ELSEWHERE = 1001;

interface Binding {
  words: ReplyWords;
  /** The text of the box whose OK logs on again. */
  success(data: JsonObject): string;
  /** Asks again, now for the account that owns the number or the identity. */
  force(): void;
  /** The reply names that account, which the next logon takes. */
  isForced?: boolean;
}

/** False where the reply names no account. */
function takeAccount({ UserID, RegAccounts, LogonPass }: JsonObject) {
  const [id, account, digest] = [asWhole(UserID), asText(RegAccounts), asText(LogonPass)];
  if (!id || !account || !digest) return false;
  g_the_global_data.switch_db(id);
  g_the_global_data.set_local_accout(account, digest);
  return true;
}

/** Ends the overlay with one box, and gives the reply. */
export function answerBinding({ box, overlay }: SettingsHost, message: struct_receive_web_msg, binding: Binding) {
  overlay.ShowLoading(false);
  const reply = readWebReply(message, binding.words);
  if (reply.fault && reply.code === BOUND_ELSEWHERE)
    box.confirm(textOf(parseObject(message.result)?.resmsg), binding.force);
  else if (reply.fault) box.notice(reply.text);
  else if (binding.isForced && !takeAccount(reply.data)) box.notice(binding.words.shape);
  else box.notice(binding.success(reply.data), logOnAgain);
  return reply;
}
