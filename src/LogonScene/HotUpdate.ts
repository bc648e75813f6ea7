/** Android's hot update: the check at the start, and the panel from which the player downloads what it has found. */
import { Button, bind, Component, Label, Sprite, sound } from '../engine/index.ts';
import { button, dialog, figures, label, note, palette, progress, type } from '../Public/kit/index.ts';
import { platform, type UpdateEvent, type Updater } from '../platform/index.ts';
import { settings } from '../settings.ts';

const FOLDER = 'remote-asset';
/**
 * Written once an update has finished, with the search paths as a JSON array.
 */
const SEARCH_PATHS_KEY = 'HotUpdateSearchPaths';
const DOWNLOADS_AT_ONCE = 2;

/** Below 0 when `a` is the older. */
export function versionCompareHandle(a: string, b: string) {
  // Compares part by part as numbers, where a part that is no number counts as 0. For "1.10.0"
  // against "1.9.3" the differences are 0, 1 and -3, and the first that is not 0 decides: 1, so
  // the left is newer. Compared as text, it would be the older.
  const [ours, theirs] = [a, b].map((version) => version.split('.').map((part) => Number.parseInt(part, 10) || 0));
  const difference = ours.map((part, i) => part - (theirs[i] ?? 0)).find((step) => step !== 0);
  // Reached without a difference, the longer right side wins: "1.2" against "1.2.1" gives -1.
  return difference ?? (theirs.length > ours.length ? -1 : 0);
}

/**
 * A manifest without files, bearing the version and address from the settings. It serves where the
 * updater has no local manifest yet.
 */
function builtInManifest() {
  const { version, manifestUrl } = settings.hotUpdate;
  return JSON.stringify({ version, manifestUrl, packageUrl: '', files: {} });
}

/**
 * Both kinds of work go through run(), which allows one at a time and leads the updater's events
 * to checkCb or updateCb. The logon layer reads two things from here: getUpdateInfoFinished,
 * before it begins on Android, and whether this node is active, which holds back the lobby while
 * the player decides.
 */
export class HotUpdate extends Component {
  fileLabel!: Label;
  byteLabel!: Label;
  fileProgress!: Sprite;
  byteProgress!: Sprite;
  advice!: Label;
  btnUpdate!: Button;

  /** The check has ended, whatever it has found. */
  getUpdateInfoFinished = false;
  hasNewVersion = false;
  /**
   * Stays undefined where the platform offers no updater. loadCustomManifest() and run() both stop
   * on that.
   */
  private _am: Updater | undefined;
  private _updating = false;
  /**
   * True only after a 'failed' event. The next run clears it.
   */
  private _canRetry = false;

  /** Does nothing where the host has no hot update. */
  checkUpdate() {
    this._am ??= platform.createUpdater?.({
      storagePath: platform.files.writablePath + FOLDER,
      compare: versionCompareHandle,
      concurrency: DOWNLOADS_AT_ONCE,
      allowsHttp: settings.hotUpdate.allowsHttp,
    });
    // Without a manifest no check runs and getUpdateInfoFinished stays false. LogonLayer.goOn then
    // goes on when its time is up.
    if (this.loadCustomManifest()) this.run('check', this.checkCb);
  }

  /** Whether there is a local manifest now. */
  loadCustomManifest() {
    return !!this._am && (!!this._am.local || this._am.loadLocalManifest(builtInManifest()));
  }

  hotUpdate() {
    this.run('update', this.updateCb);
  }

  /** The updater keeps what has come, so only the failed files travel again. */
  retry() {
    if (this._canRetry) this.hotUpdate();
  }

  /**
   * Any other event than 'newVersion', an error included, hides the panel and still counts as the
   * end of the check, so that the start is not held up by it.
   */
  checkCb({ type }: UpdateEvent) {
    this.hasNewVersion = this.node.active = type === 'newVersion';
    this.getUpdateInfoFinished = true;
    this.setRunning(false);
  }

  updateCb(event: UpdateEvent) {
    if (event.type === 'progress') {
      const { files, totalFiles, bytes, totalBytes } = event;
      // Before the totals are known 0 / 0 gives NaN, which `|| 0` turns into an empty bar. With
      // 512 of 2048 bytes the fill is 0.25 and the label "25 %"; rounding down keeps 100 % for the
      // moment when the last byte is in.
      this.fileProgress.fill = files / totalFiles || 0;
      this.byteProgress.fill = bytes / totalBytes || 0;
      this.fileLabel.text = `${files} / ${totalFiles}`;
      this.byteLabel.text = `${Math.floor((100 * bytes) / totalBytes) || 0} %`;
    } else if (event.type === 'finished') this.restartOnNewFiles();
    else {
      // The button works again after an end of either sort, but retry() acts only after 'failed'.
      this._canRetry = event.type === 'failed';
      this.advice.text = '更新没有完成，请检查网络后重试';
      this.advice.color = palette.lacquer;
      this.setRunning(false);
    }
  }

  OnClickUpdate() {
    this.hotUpdate();
  }

  OnClickClose() {
    this.node.active = false;
  }

  private run(work: 'check' | 'update', handler: (event: UpdateEvent) => void) {
    if (!this._am || this._updating) return;
    this._canRetry = false;
    this.setRunning(true);
    const whileHere = this.alive(handler.bind(this));
    // The listener is in place before the work starts, so no early event is lost. The search paths
    // are stored outside `whileHere`, since that must also happen when this component is gone.
    this._am.listener = (event) => {
      // A download that ends after the scene counts from the next start on: the player may be at a table.
      if (event.type === 'finished') platform.storage.set(SEARCH_PATHS_KEY, JSON.stringify(this.newSearchPaths));
      whileHere(event);
    };
    void this._am[work]();
  }

  private setRunning(running: boolean) {
    this._updating = running;
    this.btnUpdate.enabled = !running;
  }

  private get newSearchPaths() {
    // The updater's paths stand in front, and the Set drops repeats while keeping the first place
    // of each: [A] and [A, B] give [A, B].
    return [...new Set([...(this._am?.searchPaths ?? []), ...platform.files.searchPaths])];
  }

  private restartOnNewFiles() {
    // The new paths must be set before the restart, as nothing after it would run on the old
    // start.
    platform.files.searchPaths = this.newSearchPaths;
    sound.stopAll();
    platform.restart();
  }
}

export function updatePrefab() {
  const update = new HotUpdate();
  // Makes three nodes whose names begin with `name`: 'file' gives fileCaption, fileProgress and
  // fileLabel. The bind below relies on those names.
  const gauge = (name: string, y: number, caption: string, text: string) => [
    note(`${name}Caption`, { x: -240, y, align: 'left', size: type.body, text: caption }),
    progress(`${name}Progress`, { x: -16, y, w: 328 }),
    figures(`${name}Label`, { x: 240, y, align: 'right', size: type.body, text }),
  ];
  const frame = { w: 600, h: 420, title: '发现新版本', panelName: 'updatePanel', closeName: 'close' };
  const tree = dialog(
    'update',
    { ...frame, order: 98, active: false, sound: 'scene', onClose: () => update.OnClickClose() },
    [
      label('advice', { y: 112, size: type.label, text: '更新完成后，游戏将自动重新启动' }),
      gauge('file', 36, '文件', '0 / 0'),
      gauge('byte', -10, '进度', '0 %'),
      button('btnUpdate', { y: -122, w: 280, text: '立即更新', sound: 'scene', onClick: () => update.OnClickUpdate() }),
    ],
  );
  return bind(tree, update, (at) => ({
    fileLabel: at('fileLabel', Label),
    byteLabel: at('byteLabel', Label),
    fileProgress: at('fileProgress/Bar', Sprite),
    byteProgress: at('byteProgress/Bar', Sprite),
    advice: at('advice', Label),
    btnUpdate: at('btnUpdate', Button),
  }));
}
