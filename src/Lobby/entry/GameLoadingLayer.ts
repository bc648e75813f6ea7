/** Covers the lobby while a table's scene is fetched: the game's picture, a bar, and a tip. */
import { g_config } from '../../base/global/class_config.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { isGateUp } from '../../base/logon/logOnAgain.ts';
import { g_the_game_room } from '../../base/room/class_game_room.ts';
import {
  bind,
  Component,
  Label,
  loadScene,
  node,
  preloadScene,
  randomInt,
  Sprite,
  sprite,
} from '../../engine/index.ts';
import {
  figures,
  glass,
  glow,
  label,
  lake,
  lettering,
  palette,
  progress,
  shade,
  type,
} from '../../Public/kit/index.ts';
import { platform } from '../../platform/index.ts';
import { gamePicture } from '../plaza/tiles.ts';

/** The last of the way is the building of the scene, which shows no progress. */
const NEARLY_DONE = 0.99;

/** Until the table has registered, nobody hears of a lost room: the table would come up empty. */
const hasSource = () => g_the_global_data._bool_replay || g_the_game_room._the_game_socket.get_connect_status();

export default class GameLoadingLayer extends Component {
  static override id = 'GameLoadingLayer';

  progressBar!: Sprite;
  precentLabel!: Label;
  loadingmsgLabel!: Label;
  picture!: Sprite;
  gameName!: Label;
  /** Comes when the layer is gone again. */
  onFailure?: (reason: string) => void;
  private hasFailed = false;

  show(kind = 0) {
    this.precentLabel.text = `${randomInt(2) + 1}%`;
    this.progressBar.fill = 0.05;
    this.picture.frame = gamePicture(kind);
    this.gameName.text = g_the_global_data.m_MapGameName.find(kind) ?? '';
    const tip = kind !== 0 && g_the_global_data.get_gameloadingmsg_value(kind);
    if (tip) this.loadingmsgLabel.text = tip;
    this.node.active = true;
  }

  /** The whole way to the table at which the player sits, in the mini-game runtime by its package. */
  loadGame(kind: number, scene: string) {
    const enter = () => (hasSource() ? loadScene(scene, (error) => this.entered(error)) : this.fail('no room'));
    const scripts = platform.miniGame && g_config.m_MapGameScripts.find(kind);
    this.show(kind);
    if (!scripts) return this.preload(scene, enter);
    platform.loadSubpackage(scripts).then(
      this.alive(() => this.preload(scene, enter)),
      this.alive((error) => this.failToFetch(error)),
    );
  }

  loadScene(name: string) {
    this.preload(name, () => loadScene(name));
  }

  /** A room that was lost in the loader's last moment is told again, now that the table listens. */
  private entered(error: unknown) {
    if (!error && !hasSource()) g_the_game_room.on_socket_close(0);
    else if (error && !this.destroyed) this.failToFetch(error);
  }

  private preload(name: string, then: () => void) {
    const done = this.alive((error?: unknown) => (error ? this.failToFetch(error) : then()));
    preloadScene(name, (completed, total) => this.showProgress(total ? completed / total : 1), done);
  }

  private showProgress(share: number) {
    this.progressBar.fill = Math.min(share, NEARLY_DONE);
    this.precentLabel.text = `${Math.floor(100 * Math.min(share, NEARLY_DONE))}%`;
  }

  /** What a release has dropped takes a new start. Until its server answers, other tables may be played. */
  private failToFetch(error: unknown) {
    this.fail(error);
    if (this.hasFailed && isGateUp()) platform.restart(() => !this.destroyed);
    this.hasFailed = true;
  }

  private fail(error: unknown) {
    console.warn('The table did not load', error);
    this.node.active = false;
    this.onFailure?.('游戏加载失败，请检查网络后重试');
  }
}

export function gameLoadingPrefab(onFailure: (reason: string) => void) {
  const tip = '适度游戏益脑，沉迷游戏伤身。合理安排时间，享受健康生活。';
  const tree = node('GameLoadingLayer', { order: 98, active: false }, [
    lake(),
    shade('Shade', { opacity: 175 }),
    glow('Light', { y: 120, w: 620, h: 420, color: palette.gold, opacity: 80 }),
    sprite('Picture', { y: 128, scale: 1.6 }),
    lettering('Name', { y: -14, size: 52, spacing: 2, rim: palette.night }),
    progress('Progress', { y: -92, w: 560, h: 24, color: palette.night }),
    figures('Percent', { x: 296, y: -92, align: 'left', color: palette.gold }),
    glass('TipBack', { y: -186, w: 720, h: 96 }, [
      label('Tip', { text: tip, wrap: 672, lineHeight: 28, size: type.body, weight: 500, color: palette.ivory }),
    ]),
  ]);
  return bind(tree, GameLoadingLayer, (at) => ({
    progressBar: at('Progress/Bar', Sprite),
    precentLabel: at('Percent', Label),
    loadingmsgLabel: at('Tip', Label),
    picture: at('Picture', Sprite),
    gameName: at('Name', Label),
    onFailure,
  }));
}
