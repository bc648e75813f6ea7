/** The busy overlay: shown while a screen waits for a server, and given up after a time-out. */
import { TIMED_OUT } from '../../base/wire/listeners.ts';
import { act, Blocker, bind, Component, type Node, node, now } from '../../engine/index.ts';
import { INTERCEPT_MODE, TINY_MODE } from '../Constant.ts';
import { label, motion, palette, pill, shade, spinner, type } from '../kit/index.ts';
import type { TipNode } from './TipScript.ts';

/** Most answers come sooner than this, and the screen should not flash for them. */
const UNSEEN_SECONDS = 0.15;

export interface BoxHost {
  m_pTIpNodeComponent: TipNode;
}

export interface BusyHost extends BoxHost {
  m_pLoadingLayer: LoadingLayer;
}

export class LoadingLayer extends Component {
  static override id = 'LoadingLayer';

  m_pImgeBack!: Node;
  m_pLoading!: Node;
  m_iMode = TINY_MODE;
  tempParentCom: BoxHost | null = null;
  /** For a screen that must do more than tell of it. */
  onTimeout = () => {};
  private hiddenAt = Number.NEGATIVE_INFINITY;

  /** One that follows another at once goes on in its look, or the screen would blink. */
  override onEnable() {
    if (this.node.opacity && now() - this.hiddenAt < 1000 * UNSEEN_SECONDS) return;
    this.node.stopActions();
    this.node.opacity = 0;
    this.node.run([act.wait(UNSEEN_SECONDS), act.fadeIn(motion.dialog)]);
  }

  override onDisable() {
    this.hiddenAt = now();
  }

  /** The host whose message box tells of a time-out. */
  setParentCom(host: BoxHost | null) {
    this.tempParentCom = host;
  }

  setMode(mode: number) {
    this.m_iMode = mode;
    const blocker = this.m_pImgeBack.getComponent(Blocker);
    if (mode === TINY_MODE && blocker) this.m_pImgeBack.removeComponent(blocker);
    if (mode === INTERCEPT_MODE && !blocker) this.m_pImgeBack.addComponent(Blocker);
  }

  getMode() {
    return this.m_iMode;
  }

  /** Showing it again never extends a time-out that is running: the earliest one ends them all. */
  ShowLoading(show: boolean, seconds = 10) {
    this.node.active = show;
    if (show) this.m_pLoading.run([act.wait(seconds), act.call(() => this.OnTimeout())]);
    else this.m_pLoading.stopActions();
  }

  /** After an answer that is not the last: the next one has the whole time again. */
  awaitNext(seconds?: number) {
    this.m_pLoading.stopActions();
    this.ShowLoading(true, seconds);
  }

  OnTimeout() {
    this.ShowLoading(false);
    console.debug(TIMED_OUT);
    this.tempParentCom?.m_pTIpNodeComponent.notice(TIMED_OUT);
    this.onTimeout();
  }
}

export function loadingPrefab() {
  const tree = node('LoadingLayer', { order: 99, active: false }, [
    shade('ImageBack', { block: false, opacity: 110 }),
    pill('Pill', { w: 196, h: 60, color: palette.night }, [
      spinner('ImageLoading', { x: -56, size: 44 }),
      label('Label', { x: 24, text: '请稍候…', size: type.label, color: palette.ivory }),
    ]),
  ]);
  return bind(tree, LoadingLayer, (at) => ({ m_pImgeBack: at('ImageBack'), m_pLoading: at('ImageLoading') }));
}
