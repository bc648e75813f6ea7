/** The lobby's five sound effects, played by name from all its screens. */
import { get_effects_volume } from '../base/global/preferences.ts';
import { Component, find, sound } from '../engine/index.ts';

const FOLDER = 'sound/Effect';
const CLIPS = new Map<string, 'button' | 'click' | 'slideOpen' | 'slideClose' | 'dropGold'>([
  ['button', 'button'],
  ['click', 'click'],
  ['slide_open', 'slideOpen'],
  ['slide_close', 'slideClose'],
  ['drop_gold', 'dropGold'],
]);

export class LobbyAudioUtils extends Component {
  static override id = 'LobbyAudioUtils';
  /** Clips are only paths, so the table still serves the panels that open at a table. */
  static audioUtils: LobbyAudioUtils | undefined;

  button = `${FOLDER}/button`;
  click = `${FOLDER}/click`;
  slideOpen = `${FOLDER}/slide_open`;
  slideClose = `${FOLDER}/slide_close`;
  dropGold = `${FOLDER}/drop_gold`;

  static init() {
    LobbyAudioUtils.audioUtils = find('Canvas/大厅音效')?.getComponent(LobbyAudioUtils);
    sound.preload(FOLDER);
  }

  static playMusic(name: string) {
    const [table, clip, volume] = [LobbyAudioUtils.audioUtils, CLIPS.get(name), get_effects_volume()];
    if (table && clip && volume > 0) sound.play(table[clip], false, volume);
  }

  /** The lobby has no music. */
  static playBgMusic() {}
}
