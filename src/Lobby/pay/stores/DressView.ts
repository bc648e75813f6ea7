/** The picture of one dress. A head frame is shown around the player's own face. */
import { g_the_face_manager } from '../../../base/pictures/class_face_manager.ts';
import { setTXKView } from '../../../base/pictures/dressDisplay.ts';
import { ownHead } from '../../../base/pictures/userLook.ts';
import type { Dress } from '../../../base/vocabulary/dress.ts';
import { TXK_MOREN_PATH } from '../../../base/vocabulary/pictures.ts';
import {
  animation,
  bind,
  ClipPlayer,
  Component,
  Label,
  type NodeProps,
  node,
  Sprite,
  sprite,
} from '../../../engine/index.ts';
import { label } from '../../../Public/kit/index.ts';

/** By tab: the size of the picture, and what stands on it in use. */
const SAMPLES = [
  { w: 76, h: 76, words: '' },
  { w: 76, h: 76, words: '15' },
  { w: 112, h: 64, words: '你好！' },
  { w: 112, h: 80, words: '' },
  { w: 112, h: 80, words: '' },
];

export class DressView extends Component {
  face!: Sprite;
  flag!: Sprite;
  flagAni!: ClipPlayer;
  sample!: Label;

  /**
   * May be called again for another dress, so it sets size, words and visibility anew each time.
   */
  show({ id, tab, picture, source }: Dress) {
    const { face, flag, flagAni } = this;
    // Tabs count from 1: tab 3 takes the third sample, 112 x 64 with a greeting on it.
    const { w, h, words } = SAMPLES[tab - 1];
    flag.node.setSize(w, h);
    this.sample.text = words;
    // Only a dress without a picture of its own is shown around the player's face.
    face.node.active = !picture;
    flag.node.active = !!picture || source === 'default';
    // Hidden first, so that the animation of the dress shown before does not stay; `setTXKView`
    // receives it below when the frame is not the default one.
    flagAni.node.active = false;
    if (picture) return g_the_face_manager.getGameLocalImg(flag, picture);
    g_the_face_manager.loadHeadImg(face, ownHead());
    // The default frame has a fixed picture; any other is looked up by its id.
    if (source === 'default') g_the_face_manager.loadHeadImg(flag, TXK_MOREN_PATH, true);
    else setTXKView(flag, flagAni, id);
  }
}

/** At most 112 x 80 before its `scale`. */
export function dressView(name: string, props: NodeProps) {
  const tree = node(name, props, [
    sprite('Face', { w: 64, h: 64 }),
    sprite('Flag'),
    animation('FlagAni', { w: 76, h: 76, clips: [] }),
    label('Sample', { size: 22 }),
  ]);
  return bind(tree, DressView, (at) => ({
    face: at('Face', Sprite),
    flag: at('Flag', Sprite),
    sample: at('Sample', Label),
    flagAni: at('FlagAni', ClipPlayer),
  }));
}
