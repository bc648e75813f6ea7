/** The objects that the simulated mini-game runtime hands out: video, recommendation page, recorder. */
import { now } from '../../engine/component.ts';
import type { RecommendPage, Recorder, RewardedVideo, RuntimeFailure } from '../miniGame.ts';
import { type Device, type Outcome, randomHex } from './device.ts';
import { sampleVoice } from './media.ts';

/** Throws as the runtime rejects, unless all went well. */
export function insist(method: string, outcome: Outcome | boolean) {
  if (outcome === 'ok' || outcome === true) return;
  // Only "cancel" gives -2. Both "fail" and false give -1, so a failed login reads "login failed".
  const [word, code] = outcome === 'cancel' ? ['cancelled', -2] : ['failed', -1];
  throw Object.assign(new Error(`${method} ${word}`), { code }) satisfies RuntimeFailure;
}

/**
 * The device's files outlive the application, so each temporary file is removed when the run ends.
 */
export function tempFile(device: Device, extension: string, bytes: Uint8Array) {
  const path = `${device.files.writablePath}tmp/${randomHex(6)}.${extension}`;
  device.files.write(path, bytes);
  device.atEnd(() => device.files.remove(path));
  return path;
}

/** The first video loads by itself, every further one has to be loaded. Cancelling is leaving before the end. */
export function rewardedVideo(device: Device): RewardedVideo {
  const listeners = new Set<Parameters<RewardedVideo['onClose']>[0]>();
  // The first load happens on creation, so a failure planned for loadVideo must be in place before
  // then.
  let loaded = !device.fails('loadVideo');
  const play = async () => {
    const isEnded = (await device.consent('watchVideo', '广告', '视频播放中……看到结尾？')) === 'ok';
    for (const listener of [...listeners]) listener({ isEnded });
  };
  return {
    async load() {
      // A load that fails also gives up a video that was ready.
      loaded = !device.fails('loadVideo');
      insist('loadVideo', loaded);
    },
    async show() {
      insist('showVideo', loaded);
      // Each showing uses up the load, so a second show fails until load succeeds again. The
      // caller's promise settles when the video starts, and how it ended comes through onClose.
      loaded = false;
      void play();
    },
    onClose: (listener) => listeners.add(listener),
    offClose: (listener) => listeners.delete(listener),
  };
}

export function recommendPage(device: Device): RecommendPage {
  const shown: (() => void)[] = [];
  const destroyed: ((followed: boolean) => void)[] = [];
  // Serves only as the mark that load succeeded. Showing does not clear it, so one load allows
  // several showings, unlike the video.
  let link: string | null = null;
  const ask = async () => {
    const followed = (await device.consent('followRecommendation', '推荐', '把这个游戏推荐给朋友？')) === 'ok';
    for (const listener of destroyed) listener(followed);
  };
  return {
    async load(openLink) {
      insist('loadRecommendation', !device.fails('loadRecommendation'));
      link = openLink;
    },
    async show() {
      insist('showRecommendation', link !== null);
      for (const listener of shown) listener();
      void ask();
    },
    onShow: (listener) => shown.push(listener),
    onDestroy: (listener) => destroyed.push(listener),
  };
}

export function recorder(device: Device): Recorder {
  let listener: ((path: string) => void) | undefined;
  let running: { began: number; format: string; timer: ReturnType<typeof setTimeout> } | undefined;
  // Ends a recording for both the caller and the time limit. Without one running it does nothing,
  // so the listener hears of each recording once.
  const stop = () => {
    if (!running) return;
    // Otherwise the old time limit could cut short the next recording.
    clearTimeout(running.timer);
    const path = tempFile(device, running.format, sampleVoice(now() - running.began));
    running = undefined;
    // The listener runs after stop has returned, when a new recording can already be started.
    queueMicrotask(() => listener?.(path));
  };
  // A timer left running would write a temporary file after the run's cleanup.
  device.atEnd(() => clearTimeout(running?.timer));
  return {
    start({ duration, format }) {
      // A start during a recording is ignored and leaves any planned failure unused.
      if (!running && !device.fails('startRecord'))
        running = { began: now(), format, timer: setTimeout(stop, duration) };
    },
    stop,
    onStop(next) {
      // There is one listener, and a new one replaces it.
      listener = next;
    },
  };
}
