/** The lobby's five sound effects, played by name from all its screens. */

import { Component, find, sound } from '../engine/index.ts';
import { playEffect } from '../Public/sounds.ts';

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
    const [table, clip] = [LobbyAudioUtils.audioUtils, CLIPS.get(name)];
    if (table && clip) playEffect(table[clip]);
  }

  /** The lobby has no music. */
  static playBgMusic() {}
}
