/** How each host records a message, and how it uploads that. */
import { state } from '../../base/global/state.ts';
import { class_tools } from '../../base/host/class_tools.ts';
import { KeyedMap } from '../../base/lobby_define.ts';
import { now, sound } from '../../engine/index.ts';
import { type Capture, type Platform, type PlatformKind, platform } from '../../platform/index.ts';
import { createWavFile, interleaveLeftAndRight, mergeArray } from './wav.ts';

/** The server's leave to store one object: by a PUT to `token`, or by a form with the rest. */
type Policy = Record<'key' | 'policy' | 'accessid' | 'signature' | 'host' | 'token', string>;

/** Gives the words for a failure. */
export type Upload = (policy: Policy) => Promise<string | undefined>;

interface Outcome {
  recorded(upload: Upload): void;
  failed(message: string): void;
}

export interface Take {
  stop(): void;
  cancel(): void;
}

/** Begins a take and silences the game, or gives nothing where it cannot. */
type Recorder = (file: string, outcome: Outcome) => Take | undefined;

export const LOST = '语音没有发出，请重试';
const RECORDING_FAILED = '录音失败';
const NO_SAMPLES = '录音数据异常，请重新录音';
const REFUSED = '已拒绝麦克风请求，如果在手机设置中已允许Safari使用麦克风，请退出后重新打开再使用语音功能';
const UPLOAD_MS = 60_000;

const putting =
  (body: Uint8Array): Upload =>
  async ({ token: url }) => {
    // The policy is signed for an empty type.
    const headers = { 'Content-type': '' };
    const { status } = await platform.request({ url, method: 'PUT', headers, body, timeout: UPLOAD_MS });
    return status === 200 ? undefined : LOST;
  };

/** A refusal lasts until the application starts anew. */
const refusing = new WeakSet<Platform>();

function adviceWithoutCapture() {
  const version = /cpu iphone os (.*?) like mac os/.exec(globalThis.navigator?.userAgent?.toLowerCase() ?? '')?.[1];
  return version ? `您当前的iOS系统版本为：${version.replaceAll('_', '.')}，请升级至最新版本` : '请在iOS系统中打开';
}

const web: Recorder = (_file, { recorded, failed }) => {
  if (refusing.has(platform)) return void failed(REFUSED);
  if (!platform.openMicrophone) return void platform.alert(adviceWithoutCapture());
  /** Interleaved as they come, which leaves the release less to do. */
  const blocks: Float32Array[] = [];
  let capture: Capture | undefined;
  let isOver = false;

  function beginRecord(granted: Capture) {
    if (isOver) return granted.close();
    capture = granted;
    sound.pauseAll();
    capture.start((left, right) => blocks.push(interleaveLeftAndRight(left, right)));
  }
  function cancel() {
    isOver = true;
    capture?.close();
  }
  function stop() {
    cancel();
    if (!capture) return;
    if (!blocks.length) return failed(NO_SAMPLES);
    recorded(putting(createWavFile(mergeArray(blocks))));
  }
  platform.openMicrophone().then(beginRecord, () => refusing.add(platform));
  return { stop, cancel };
};

const ios: Recorder = (_file, { recorded, failed }) => {
  sound.pauseAll();
  platform.ios?.startRecord();
  return {
    stop() {
      // Read at once: the host writes every recording to the same file.
      const bytes = platform.files.read(platform.ios?.stopRecord() ?? '');
      if (bytes) recorded(putting(bytes));
      else failed(RECORDING_FAILED);
    },
    cancel: () => platform.ios?.cancelRecord(),
  };
};

function uploadByAndroid(file: string, address: string): ReturnType<Upload> {
  const path = platform.files.writablePath + state._str_voice_local_path + file;
  const fields = new KeyedMap<string>();
  fields.add('userid', `${state._the_user_data._int_user_id}`);
  fields.add('dir', state._str_voice_server_path);
  fields.add('kindid', `${state._int_kindid}`);
  return new Promise((resolve) =>
    class_tools.upload_file2(path, address, fields, null, null, class_tools, (code) =>
      resolve(code === undefined ? LOST : code ? `on_upload_finish, param=${code}` : undefined),
    ),
  );
}

const android: Recorder = (file, { recorded, failed }) => {
  const upload: Upload = ({ token }) => uploadByAndroid(file, token);
  const on_record_finish = (code: number) => (code ? failed(RECORDING_FAILED) : recorded(upload));
  sound.pauseAll();
  class_tools.start_record_voice(file);
  return {
    stop: () => class_tools.stop_record_voice(file, class_tools, on_record_finish),
    cancel: () => class_tools.stop_record_voice(file),
  };
};

/** The runtime's recorder stops by itself after so long. */
export const MINI_GAME_SECONDS = 10;
const MINI_GAME_FORMAT = { sampleRate: 16_000, numberOfChannels: 1, encodeBitRate: 48_000, format: 'mp3' };
const FILE_COMES_MS = 1000;

/** The runtime has one listener, and a stopped take's file may come when the next take has begun. */
let stopped: { at: number; takeFile(path: string): void } | undefined;

const minigame: Recorder = (_file, { recorded }) => {
  const runtime = platform.miniGame;
  if (!runtime) return undefined;
  const posting =
    (filePath: string): Upload =>
    ({ host: url, key, policy, accessid, signature }) => {
      const formData = { key, policy, OSSAccessKeyId: accessid, signature, success_action_status: '200' };
      return runtime.uploadFile({ url, filePath, name: 'file', formData }).then(
        () => undefined,
        () => LOST,
      );
    };
  const send = (path: string) => recorded(posting(path));
  const recorder = runtime.getRecorder();
  const end = (takeFile: typeof send) => {
    stopped = { at: now(), takeFile };
    recorder.stop();
  };
  sound.pauseAll();
  if (stopped && now() - stopped.at > FILE_COMES_MS) stopped = undefined;
  recorder.onStop((path) => {
    const takeFile = stopped?.takeFile ?? send;
    stopped = undefined;
    takeFile(path);
  });
  recorder.start({ duration: MINI_GAME_SECONDS * 1000, ...MINI_GAME_FORMAT });
  return { stop: () => end(send), cancel: () => end(() => {}) };
};

export const RECORDERS: Record<PlatformKind, Recorder> = { web, ios, android, minigame };
