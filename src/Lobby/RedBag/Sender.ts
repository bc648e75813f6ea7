/** The face and name on an envelope. */
import { g_the_global_data as data } from '../../base/global/class_global_data.ts';
import { DEFAULT_FACE } from '../../base/pictures/builtInFaces.ts';
import { g_the_face_manager } from '../../base/pictures/class_face_manager.ts';
import { loadableAddress, showFace, withHttps } from '../../base/pictures/pictureLoader.ts';
import { ownHead } from '../../base/pictures/userLook.ts';
import { bind, Component, Label, type NodeProps, node, Sprite } from '../../engine/index.ts';
import { head, label, palette, type } from '../../Public/kit/index.ts';
import { ToolUtils } from '../../Public/ToolUtils.ts';

/**
 * The limit given to nameToShort, which fits the name to the label.
 */
const NAME_WIDTH = 260;
/**
 * Counted in code points, before the name is fitted to its width.
 */
const LONGEST_NAME = 32;

export class Sender extends Component {
  face!: Sprite;
  nickname!: Label;

  showSelf() {
    // The default face goes up first and the player's own is loaded over it.
    this.show(data._the_user_data._str_nick_name_utf8);
    g_the_face_manager.loadHeadImg(this.face, ownHead());
  }

  /** Anybody can write a card, so its face is never registered for the user whom it names. */
  showCard(name: string, faceUrl: string) {
    // Spreading splits by code point, so the cut cannot halve an emoji. Each line break or tab
    // becomes a space, which keeps the name on one line.
    this.show([...name].slice(0, LONGEST_NAME).join('').replace(/\s/g, ' '));
    // Without an address, or with URL faces switched off, the default face set by show remains.
    if (faceUrl && data.m_nShowUrlFace !== 0) showFace(this.face, loadableAddress(withHttps(faceUrl)));
  }

  /**
   * Resetting the face here keeps the last sender's picture from staying beside a new name.
   */
  private show(name: string) {
    ToolUtils.nameToShort(name, this.nickname, NAME_WIDTH);
    g_the_face_manager.getUserLocalFaceImg(this.face, DEFAULT_FACE);
  }
}

export function senderPrefab(props: NodeProps) {
  const tree = node('Sender', props, [
    head('head', { size: 84 }),
    label('name', { y: -64, size: type.label, color: palette.ivory }),
  ]);
  return bind(tree, Sender, (at) => ({ face: at('Face', Sprite), nickname: at('name', Label) }));
}
