/** A sliding panel with the charm room's sounds, around a list. */
import type { ScrollView } from '../engine/index.ts';
import { SlideLayer } from '../Public/dialogs/SlideLayer.ts';
import { AudioUtils318 } from './AudioUtils318.ts';

export class CharmSlide extends SlideLayer {
  list!: ScrollView;
  protected override readonly sound = 'scene';

  protected override playSound(name: 'slide_open' | 'slide_close') {
    AudioUtils318.playMusic(name);
  }
}
