/** Keeps a series' bill in the way that the platform allows: as a picture, a screenshot or a text. */
import { state } from '../../base/global/state.ts';
import { CopyAndOpenWX, capture } from '../../base/host/interfaceHelpers.ts';
import { loadSheets, type Node, now, screenBoxOf } from '../../engine/index.ts';
import { IosHelper } from '../../ios/IosHelper.ts';
import { isAndroid, isIOS, type MiniGameRuntime, platform } from '../../platform/index.ts';
import type { TableScene } from '../table/index.ts';

interface KeptBill {
  /** What the picture shows. */
  panel: Node;
  /** Shows or hides what only the picture has, such as the code. */
  pose(isPosing: boolean): void;
  /** What iOS copies. Without it, iOS saves a screenshot. */
  text?: string;
}

const TOAST_MS = 2000;

async function saveToAlbum(runtime: MiniGameRuntime, table: TableScene, { panel, pose }: KeptBill) {
  const toast = (title: string, icon: 'success' | 'none') => runtime.showToast({ title, icon, duration: TOAST_MS });
  await loadSheets(['bill']);
  pose(true);
  await new Promise((resolve) => table.scheduleOnce(resolve));
  const file = await runtime.canvasToTempFile(screenBoxOf(panel)).catch(() => undefined);
  if (file) {
    await runtime.saveImageToPhotosAlbum(file).then(
      () => toast('成功保存至相册', 'success'),
      () => toast('保存相册失败', 'none'),
    );
  }
  if (!panel.destroyed) pose(false);
}

export function keepResult(table: TableScene, bill: KeptBill) {
  if (platform.miniGame) saveToAlbum(platform.miniGame, table, bill).catch(console.warn);
  else if (isAndroid()) capture(platform.files.writablePath + state._str_share_local_path, `${now()}.jpg`, null, 0);
  else if (!isIOS()) table.m_pTIpNodeComponent.notice('请用手机截屏功能保存战绩！');
  else if (bill.text) CopyAndOpenWX(bill.text, table.m_pTastLayer);
  else IosHelper.OcCapture();
}
