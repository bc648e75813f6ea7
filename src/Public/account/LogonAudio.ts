/** The logon scene's sound effects. They keep one volume, whatever the user has set. */
import { bind, Component, find, node, sound } from '../../engine/index.ts';

const NODE = '登录音效';
const FOLDER = 'sound/Effect';
const VOLUME = 0.5;

export class LogonAudio extends Component {
  static override id = 'LogonAudio';
  static audioUtils: LogonAudio | undefined;

  private readonly clips = ['button', 'click', 'slide_open', 'slide_close'];

  static init() {
    LogonAudio.audioUtils = find(`Canvas/${NODE}`)?.need(LogonAudio);
    sound.preload(FOLDER);
  }

  static playMusic(name: string) {
    if (LogonAudio.audioUtils?.clips.includes(name)) sound.play(`${FOLDER}/${name}`, false, VOLUME);
  }
}

export const logonAudio = () => bind(node(NODE), LogonAudio);
