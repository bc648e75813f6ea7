/** The sounds of the settings page and its panels, in the lobby and at a table alike. */
import { playMusic } from '../../base/global/scenes.ts';

export const SettingAudioUtils = {
  playMusic: (name: 'button' | 'click' | 'slide_open' | 'slide_close') => playMusic(name),
};
