/** On Android: tells of a new version, downloads its package, checks it and hands it to the installer. */
import { AndroidHelper } from '../../android/AndroidHelper.ts';
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import { type ReplyWords, readWebReply } from '../../base/gate/webReply.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { class_tools } from '../../base/host/class_tools.ts';
import { downloads } from '../../base/host/downloads.ts';
import { HTTP_GET_DOWNLOAD_URL, HTTP_GET_MSG, type struct_receive_web_msg } from '../../base/lobby_define.ts';
import { asText, textOf } from '../../base/text/json.ts';
import { type Button, bind, Component, Label, type Node, node, Sprite, sprite } from '../../engine/index.ts';
import type { BusyHost } from '../../Public/dialogs/LoadingLayer.ts';
import { button, dialog, label, list, note, palette, progress, type, well } from '../../Public/kit/index.ts';
import { isAndroid, platform } from '../../platform/index.ts';

/**
 * With this mode the panel loses its close button and gets the sterner heading. Another mode
 * leaves both as updatePrefab made them.
 */
const FORCED = 1;
/** A smaller file is an error page, or has been cut off. */
const LEAST_BYTES = 10 * 1024 * 1024;

const ADDRESS_WORDS: ReplyWords = {
  relay: '获取下载地址失败({flag})',
  parse: '解析下载地址失败...',
  shape: '解析下载地址时发生错误...',
};
const NEWS_WORDS: ReplyWords = {
  relay: '获取更新信息失败({flag})',
  parse: '解析更新信息失败...',
  shape: '解析更新信息时发生错误...',
};

const data = g_the_global_data;
/**
 * The full path, put together at each call. The download itself is given the bare name, while
 * reading, removing and opening need the path under the writable folder.
 */
const packagePath = () => platform.files.writablePath + data._str_apk_local_path;

export class UpdateLayer extends Component {
  static override id = 'UpdateLayer';

  lobby!: BusyHost;
  m_pBtnClose!: Node;
  m_pBtnUpdate!: Node;
  m_pTextTitle!: Label;
  m_pTextUpdateMsg!: Label;
  /** The bar with its label. It stands in the button's place while a download runs. */
  download!: Node;
  m_pLBLoad!: Sprite;
  m_pTxtPersent!: Label;
  /**
   * The address to fall back on, composed when the layer is made. An address from the server
   * replaces it in on_http_get_download_url, so a failed or empty answer still leaves the button
   * something to download.
   */
  m_strURL = `${data._str_space_url}${data._str_apk_server_path}_V${data._str_app_server_version}.apk`;

  /**
   * Opens the panel at once with a placeholder text and sends two independent requests, one for
   * the address and one for the news. Their answers may come in either order, as each fills its
   * own field. Outside Android nothing happens at all.
   */
  ShowLayer(mode = 0) {
    if (!isAndroid()) return;
    this.node.active = true;
    this.lobby.m_pLoadingLayer.ShowLoading(false);
    this.m_pTextUpdateMsg.text = '获取更新内容中…';
    this.HttpGetDownloadURL();
    this.HttpUpdateMsg();
    if (mode !== FORCED) return;
    // Nothing in this class shows the button again, so a layer once opened as forced stays without
    // it.
    this.m_pBtnClose.active = false;
    this.m_pTextTitle.text = '您的版本太老啦！';
  }

  OnClickEvent(_event: Button | null, command: string) {
    // The commands come from updatePrefab: 'ok' is the data of the update button, 'close' is
    // passed by the dialog's onClose. The event is not used, which is why null will do for it.
    if (command === 'close') this.node.active = false;
    if (command === 'ok') this.DownloadApk();
  }

  HttpGetDownloadURL() {
    g_the_web_socket.sendWeb(data.make_url3(HTTP_GET_DOWNLOAD_URL), this, this.on_http_get_download_url);
  }

  HttpUpdateMsg() {
    g_the_web_socket.sendWeb(data.make_url3(HTTP_GET_MSG, { type: 1 }), this, this.on_http_updatemsg);
  }

  on_http_get_download_url(_: null, message: struct_receive_web_msg) {
    const reply = readWebReply(message, ADDRESS_WORDS);
    if (reply.fault) this.tell(reply.text);
    else this.m_strURL = textOf(reply.data.androidUrl) || this.m_strURL;
  }

  on_http_updatemsg(_: null, message: struct_receive_web_msg) {
    this.lobby.m_pLoadingLayer.ShowLoading(false);
    const reply = readWebReply(message, NEWS_WORDS);
    // Undefined covers both a failed reply and one without usable content. The first is told in
    // the reply's own words, the second with the words for a wrong shape. An empty text still
    // counts as content.
    const content = reply.fault ? undefined : asText(reply.data.content);
    if (content !== undefined) this.m_pTextUpdateMsg.text = content;
    else this.tell(reply.fault ? reply.text : NEWS_WORDS.shape);
  }

  /**
   * Reached from the button, and from promptForUpdate when a download is still running as a lobby
   * comes up. A package already saved goes straight to install(). The file must exist as well,
   * because install() removes one that it rejects, and the next tap then has to fetch it again.
   */
  DownloadApk() {
    // It has come while the player was at a table.
    if (downloads()?.saved.has(data._str_apk_local_path) && platform.files.exists(packagePath())) return this.install();
    const [onProgress, onFinish] = [this.on_download_process, this.on_download_finish];
    // The handlers passed here belong to the present layer. After a change of lobby this call is
    // what brings the new layer the progress and the end; update.test.ts expects one package
    // request in that case.
    class_tools.download_file(this.m_strURL, data._str_apk_local_path, this, onProgress, this, onFinish);
    this.showDownload(true);
    this.m_pLBLoad.fill = 0;
    this.m_pTxtPersent.text = '准备下载中';
  }

  /**
   * Takes 0 to 100, while the bar wants 0 to 1: 62 gives a fill of 0.62 and the text "62%", and
   * 100 gives a full bar with words in place of the number.
   */
  on_download_process(percent: number) {
    this.m_pLBLoad.fill = percent / 100;
    this.m_pTxtPersent.text = percent < 100 ? `${percent}%` : '下载完成';
  }

  /** The button comes back whatever the end, also for a player who dismisses the installer. */
  on_download_finish(code: number, message: string) {
    this.showDownload(false);
    // Zero means success, and the package still has to pass install(). With another code the
    // message is told as it came.
    if (code === 0) this.install();
    else this.tell(message);
  }

  /**
   * Opens the package if it has at least 10 × 1024 × 1024 = 10485760 bytes and verifyAPK accepts
   * it. A file that cannot be read counts as 0 bytes and fails on size, without verifyAPK being
   * asked.
   */
  private install() {
    const path = packagePath();
    const isWhole = (platform.files.read(path)?.length ?? 0) >= LEAST_BYTES;
    if (isWhole && AndroidHelper.verifyAPK(path)) return void class_tools.open_apk(path);
    // Without the removal, DownloadApk would find the same rejected file at the next tap and never
    // fetch another.
    platform.files.remove(path);
    this.tell('貌似更新失败了，是否重试或者直接下载最新apk安装包？');
  }

  /**
   * Button and bar share one place, so they are switched together and just one of them is active.
   */
  private showDownload(running: boolean) {
    this.download.active = running;
    this.m_pBtnUpdate.active = !running;
  }

  private tell(text: string) {
    this.lobby.m_pTIpNodeComponent.notice(text);
  }
}

/**
 * The layer exists before its tree, since the click handlers need it; its node fields are filled
 * by the bind at the end. The names given to the nodes are what bind looks up, and the tests find
 * nodes by them too, so a renamed node must be renamed there as well.
 */
export function updatePrefab(lobby: BusyHost) {
  const layer = new UpdateLayer();
  const onClick = layer.OnClickEvent.bind(layer);
  const set = { align: 'left', anchor: [0.5, 0.5], wrap: 400, size: type.body, lineHeight: 32 } as const;
  const onClose = () => onClick(null, 'close');
  const tree = dialog(
    'UpdateLayer',
    { w: 740, h: 480, title: '版本更新', order: 98, active: false, sound: 'button', onClose },
    [
      sprite('Picture', { picture: 'profile/update', x: -232, y: 46 }),
      label('Heading', { x: -108, y: 168, align: 'left', size: type.button, color: palette.jade, text: '发现新版本' }),
      well('News', { x: 110, y: 20, w: 440, h: 236 }, [
        list('Scroll', { w: 424, h: 220, padding: 10 }, [note('Message', { ...set, color: palette.ink })]),
      ]),
      button('Update', { y: -158, w: 280, text: '立即更新', data: 'ok', sound: 'button', onClick }),
      node('Download', { y: -166, active: false }, [label('Percent', { y: 32 }), progress('Progress', { w: 560 })]),
    ],
  );
  return bind(tree, layer, (at) => ({
    lobby,
    m_pBtnClose: at('Close'),
    m_pBtnUpdate: at('Update'),
    m_pTextTitle: at('Heading', Label),
    m_pTextUpdateMsg: at('Message', Label),
    download: at('Download'),
    m_pLBLoad: at('Progress/Bar', Sprite),
    m_pTxtPersent: at('Percent', Label),
  }));
}
