/** About the application itself: its copyright, what is new, and a new package for the simulated Android host. */
import { APP_CERTIFICATE, appPackage } from '../../src/platform/simulated/appPackage.ts';
import { granted, type Service } from '../service.ts';

/** Above that of every edition. */
const NEW_VERSION = '600';
const PACKAGE = '/download/app.apk';
const MIB = 1024 * 1024;
const PIECES = 25;
const SECONDS = 4;

const COPYRIGHT = [
  '《熊猫棋牌》的程序、图画、文字和声音由Oskane制作，受著作权法保护。未经许可，不得复制、出售或用于经营。',
  '本软件使用了这些开源作品，谨向作者致谢：',
  'PixiJS、noble-hashes、core-js 和 Fluent Emoji 图标，依 MIT 许可证使用。',
  'Noto Sans SC、Noto Serif SC 和站酷快乐体三种字体，依 SIL 开源字体许可证 1.1 使用。',
  '配音由 eSpeak NG 语音合成器生成，该工具依 GPL 3.0 许可证发布，本软件不含其程序。',
].join('\n\n');

const NEWS = [
  '牌桌更稳了：网络短暂断开后会自动回到原来的牌局，不用再点一下。',
  '可以换头像了：会员能从相册或相机选一张照片，拖动裁剪后使用。',
  '进入大厅更快，也更省内存。',
].join('\n\n');

export const service: Service = ({ clock, configuration, switches: { app } }) => {
  if (app) configuration.config = { av: NEW_VERSION };
  if (app === 'forced') configuration.mv = NEW_VERSION;

  /** In pieces over some seconds, so that the bar is seen. */
  function download() {
    const bytes = appPackage((app === 'short' ? 9.5 : 10.5) * MIB, app === 'foreign' ? 'a stranger' : APP_CERTIFICATE);
    const size = Math.ceil(bytes.length / PIECES);
    let sent = 0;
    const body = new ReadableStream({
      async pull(stream) {
        await new Promise<void>((resume) => clock.after(SECONDS / PIECES, resume));
        stream.enqueue(bytes.subarray(sent, sent + size));
        sent += size;
        if (sent >= bytes.length) stream.close();
      },
    });
    return new Response(body, { headers: { 'content-length': `${bytes.length}` } });
  }

  return {
    relay: {
      '/game/copyright': () => granted({ content: COPYRIGHT }),
      '/game/message': () => granted({ id: 1, type: 1, content: NEWS }),
      '/game/downloadUrl': () => granted({ androidUrl: PACKAGE }),
    },
    direct: { [`GET ${PACKAGE}`]: download },
  };
};
