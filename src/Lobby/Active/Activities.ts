/** The current activities: their versioned list, its cache and pictures, and when the panel opens by itself. */
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import { type ReplyWords, readWebReply } from '../../base/gate/webReply.ts';
import { g_the_global_data as data } from '../../base/global/class_global_data.ts';
import { activityOf, isUnreleased } from '../../base/global/preferences.ts';
import { class_tools } from '../../base/host/class_tools.ts';
import {
  HTTP_GET_ACTIVE_LIST,
  HTTP_GET_ACTIVE_VERSION,
  struct_active_info,
  type struct_receive_web_msg,
} from '../../base/lobby_define.ts';
import { fileNameOf } from '../../base/pictures/faceFiles.ts';
import { loadableAddress, withHttps } from '../../base/pictures/pictureLoader.ts';
import { rowsIn, wholeOf } from '../../base/text/json.ts';
import { base64_encode } from '../../base/text/textCodings.ts';
import { UrlEncodeString } from '../../base/web/UrlEncode2.ts';
import { Component } from '../../engine/index.ts';
import { isAndroid, platform } from '../../platform/index.ts';

export const POP_UP_ONCE = 1;
export const POP_UP_ALWAYS = 2;

const wordsAbout = (what: string): ReplyWords => ({
  relay: `获取活动${what}失败({flag})`,
  parse: `解析活动${what}失败({flag})`,
  shape: `解析活动${what}时发生错误`,
});

/** Nothing after a fault, which only Android shows. */
function read(message: struct_receive_web_msg, what: string) {
  const reply = readWebReply(message, wordsAbout(what));
  if (!reply.fault) return reply;
  class_tools.show_messagebox(reply.text, '提示');
}

const fileOf = (img: string) => data._str_active_local_path + fileNameOf(img);

/** A file on Android, and an address elsewhere. */
export const pictureOf = ({ img }: struct_active_info) =>
  isAndroid() ? platform.files.writablePath + fileOf(img) : withHttps(img);

/** The address of an activity's page, with its placeholders filled. */
export function DecodeURL({ url, id }: struct_active_info) {
  const user = data._the_user_data;
  const values: Record<string, string> = {
    KINDID: `kindid=${data.get_kind_id()}`,
    ACTID: `actid=${id}`,
    USERID: `numid=${user._int_user_id}`,
    GIFT: `gift=${user._int_gift}`,
    NICKNAME: `nickname=${UrlEncodeString(base64_encode(user._str_nick_name_utf8))}`,
  };
  return url.replace(/\{([A-Z]+)\}/g, (placeholder, name) => values[name] ?? placeholder);
}

interface Panel {
  showRows(): void;
  /** A picture has arrived. */
  showPicture(): void;
  ShowLayer(show: boolean): void;
}

export class Activities extends Component {
  panel!: Panel;
  /** Those of this visit, in the order of their rows. */
  list: struct_active_info[] = [];
  m_iActiveType = 0;
  m_iActiveVersion = 0;
  /** 0 unless this is the first lobby after a logon, and once the panel has opened by itself. */
  m_iSatrtTick = 0;
  /** Until then an empty list says nothing. */
  hasAnswer = false;

  HttpGetVersion(startTick: number) {
    this.m_iSatrtTick = startTick;
    this.ask(HTTP_GET_ACTIVE_VERSION, this.on_http_get_version);
  }

  private ask(template: string, take: (message: struct_receive_web_msg) => void) {
    const onReply = (_: null, message: struct_receive_web_msg) => {
      this.hasAnswer = true;
      take.call(this, message);
      if (!this.list.length) this.panel.showRows();
    };
    this.hasAnswer = false;
    g_the_web_socket.sendWeb(data.make_url3(template), this, onReply);
  }

  private on_http_get_version(message: struct_receive_web_msg) {
    const told = read(message, '版本')?.data;
    if (!told) return;
    const [stored, version] = [data.get_active_version(), wholeOf(told.version)];
    [this.m_iActiveType, this.m_iActiveVersion] = [wholeOf(told.flag), version];
    if (stored === 0 || (version !== 0 && version !== stored))
      this.ask(HTTP_GET_ACTIVE_LIST, this.on_http_get_active_list);
    else if (version === stored) this.show(data.m_MapActiveInfo.values());
  }

  /** An empty list leaves the cache and its version as they are. */
  private on_http_get_active_list(message: struct_receive_web_msg) {
    const list = rowsIn(read(message, '地址')?.body.resdata)
      .map((entry) => Object.assign(new struct_active_info(), activityOf(entry)))
      .filter(({ index }, i, all) => all.findIndex((other) => other.index === index) === i);
    if (list.length === 0) return;
    const cache = data.m_MapActiveInfo;
    for (const activity of list) {
      const old = data.get_active_version() === 0 ? null : cache.find(activity.index);
      activity.isdown = old?.imgver === activity.imgver && old.img === activity.img ? old.isdown : 0;
    }
    cache.clear();
    for (const activity of list) cache.add(activity.index, activity);
    data.set_active_version(this.m_iActiveVersion);
    data.set_active_info();
    this.show(list);
  }

  private show(list: struct_active_info[]) {
    this.list = list;
    for (const activity of list) if (!activity.isdown) this.DownloadImgByURL(activity);
    this.panel.showRows();
    this.CheckPopUpLayer();
  }

  /** Only Android keeps files. One may come after this visit, and one that fails is fetched again in the next. */
  private DownloadImgByURL(activity: struct_active_info) {
    const { img } = activity;
    if (!isAndroid()) activity.isdown = 1;
    else if (img.includes('/') && loadableAddress(img))
      class_tools.download_file(img, fileOf(img), null, null, data, (code, text) => {
        if (code !== 0) return console.log(`ActiveLayer::on_download_finish err ${text}`);
        activity.isdown = 1;
        data.set_active_info();
        if (this.destroyed) return;
        this.panel.showPicture();
        this.CheckPopUpLayer();
      });
  }

  private CheckPopUpLayer() {
    if (this.list.some(({ isdown }) => !isdown)) return;
    data.set_active_info();
    const isNewDay = this.m_iActiveType === POP_UP_ONCE && data.get_day() > data.get_pop_up_time();
    if (this.m_iSatrtTick === 0 || isUnreleased() || !(isNewDay || this.m_iActiveType === POP_UP_ALWAYS)) return;
    if (isNewDay) data.set_pop_up_time(data.get_day());
    this.m_iSatrtTick = 0;
    this.panel.ShowLayer(true);
  }
}
