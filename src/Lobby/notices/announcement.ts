/** Fetches the latest announcement, once a day. A new one is stored, and then opened or marked by a dot. */
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import type { ReplyWords } from '../../base/gate/webReply.ts';
import { g_the_global_data as data } from '../../base/global/class_global_data.ts';
import { HTTP_GET_NOTICE, type struct_receive_web_msg } from '../../base/lobby_define.ts';
import { asWhole, textOf, wholeOf } from '../../base/text/json.ts';
import type { BoxHost } from '../../Public/dialogs/LoadingLayer.ts';
import { type DotHost, setDot, takeReply } from '../services.ts';

interface Host extends BoxHost, DotHost {
  readonly m_pNoticeLayer: { setVisible(visible: boolean): void };
}

const WORDS: ReplyWords = {
  relay: '获取公告信息失败...({flag})',
  parse: '解析公告信息失败...',
  shape: '解析公告信息时发生错误...',
};

/**
 * Asks only if today is later than the day of the last good reply. The lobby goes along as the
 * receiver and becomes this in on_http_notice.
 */
export function HttpGetNotice(lobby: Host) {
  if (data.get_day() > data.get_notice_day())
    g_the_web_socket.sendWeb(data.make_url(HTTP_GET_NOTICE), lobby, on_http_notice);
}

export function on_http_notice(this: Host, _: null, message: struct_receive_web_msg) {
  takeReply(this, message, WORDS, (notice) => {
    const [id, type] = [asWhole(notice.id), wholeOf(notice.type)];
    // Without a whole id the day is not marked either, so a later call asks again.
    if (id === undefined) return false;
    if (id !== data.get_last_notice()._int_id) {
      // Stored before the panel opens, since the panel takes its text from the global data. Type 0
      // only sets the dot; other types open the panel.
      data.set_last_notice(id, type, textOf(notice.title), textOf(notice.content));
      if (type === 0) setDot(this, 'notice', true);
      else this.m_pNoticeLayer.setVisible(true);
    }
    // Marked even if the id was already known, which ends the asking for today.
    data.set_notice_day(data.get_day());
    return true;
  });
}
