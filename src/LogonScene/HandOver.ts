/** From the finished logon to the lobby, behind a progress bar. */
import { isGateUp } from '../base/logon/logOnAgain.ts';
import { bind, Component, loadScene, type Node, node, now, preloadScene, Sprite, sprite } from '../engine/index.ts';
import type { TipNode } from '../Public/dialogs/TipScript.ts';
import { glass, glassPill, label, palette, pressable, progress, type } from '../Public/kit/index.ts';
import { platform } from '../platform/index.ts';

const LOBBY = 'LobbyScene';
const CHECK_SECONDS = 0.1;
const GATE_PATIENCE_MS = 5000;

/** Lets the lobby travel while the player types. The hand-over will meet a failure again, and tell it. */
export const prefetchLobby = () => preloadScene(LOBBY, undefined, () => {});

export class HandOver extends Component {
  m_pLBLoad!: Sprite;
  m_pLCircleLoad!: Node;
  /** When it began, in milliseconds. */
  private m_pStartNumber = 0;
  private box!: TipNode;
  private isHeld = () => false;
  private hasFailed = false;

  /** The lobby waits for as long as `isHeld` says. */
  begin(box: TipNode, isHeld: () => boolean) {
    if (this.node.active) return;
    this.node.active = true;
    this.box = box;
    this.isHeld = isHeld;
    this.m_pStartNumber = now();
    const advance = (completed: number, total: number) => {
      this.m_pLBLoad.fill = total ? Number((completed / total).toPrecision(2)) : 0;
    };
    const loaded = (error?: unknown) => {
      if (error) console.warn('The lobby could not be preloaded', error);
      else this.m_pLBLoad.fill = 1;
      this.schedule(this.check, CHECK_SECONDS);
    };
    preloadScene(LOBBY, this.alive(advance), this.alive(loaded));
  }

  skip() {
    this.m_pLCircleLoad.active = false;
    this.unschedule(this.check);
    loadScene(LOBBY);
  }

  private check() {
    if (this.isHeld() || (!isGateUp() && now() - this.m_pStartNumber < GATE_PATIENCE_MS)) return;
    this.unschedule(this.check);
    this.enter();
  }

  private enter() {
    loadScene(LOBBY, (error) => {
      if (!error || this.destroyed) return;
      // A browser never asks again for a script that has failed. With the network back, only a new start helps.
      if (this.hasFailed && isGateUp()) return platform.restart();
      this.hasFailed = true;
      this.box.notice('大厅加载失败，请检查网络后点击确定重试', () => this.enter());
    });
  }
}

const gauge = (name: string, text: string, active: boolean) =>
  glass(name, { w: 400, h: 108, active }, [
    label('LoadStr', { y: 22, text, color: palette.ivory }),
    progress('Load', { y: -20, w: 344, h: 24 }),
  ]);

/** The bar for a game and the skip control stay hidden. */
export function handOverPrefab({ x, y, onSkip }: { x: number; y: number; onSkip: () => void }) {
  const skip = glassPill('CircleLoad', { y: -100, w: 60, h: 60, active: false }, [
    sprite('Ring', { picture: 'ui/spinner', w: 60, h: 60, fillMode: 'sector', fill: 0 }),
    label('Label', { text: '跳过', size: type.small, color: palette.ivory }),
  ]);
  const tree = node('HandOver', { x, y, active: false }, [
    gauge('Lobby', '正在加载大厅资源，请稍候…', true),
    gauge('Game', '正在加载游戏资源，请稍候…', false),
    pressable(skip, { onClick: onSkip }),
  ]);
  return bind(tree, HandOver, (at) => ({ m_pLBLoad: at('Lobby/Load/Bar', Sprite), m_pLCircleLoad: skip }));
}
