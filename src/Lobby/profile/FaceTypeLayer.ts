/** Asks on a phone where the new face comes from: the camera or the album. */
import { NotificationCenter } from '../../base/events/NotificationCenter.ts';
import { MSG_ON_SELECT_CAMERA, MSG_ON_SELECT_GALLERY } from '../../base/vocabulary/index.ts';
import { type Button, bind, node, sprite } from '../../engine/index.ts';
import { SlideLayer, slidePanel } from '../../Public/dialogs/SlideLayer.ts';
import { label, listRow, pressable, type } from '../../Public/kit/index.ts';

/**
 * A sliding panel with two rows that passes the player's choice on as a message and closes. Each
 * row carries its own word as data, `OnClickEvent` turns that word into a notification, and
 * whoever observes it opens the camera or the album. The panel thus needs no reference to the code
 * that fetches the picture.
 */
export class FaceTypeLayer extends SlideLayer {
  static override id = 'FaceTypeLayer';

  protected override readonly sound = 'click';

  override OnClickSpace() {
    // "Space" matches neither source, so a tap beside the panel just closes it.
    this.OnClickEvent(null, 'Space');
  }

  OnClickEvent(_event: Button | null, data: string) {
    if (data === 'Camera') NotificationCenter.postNotification(MSG_ON_SELECT_CAMERA);
    if (data === 'Gallery') NotificationCenter.postNotification(MSG_ON_SELECT_GALLERY);
    this.ShowLayer(false);
  }
}

export function faceTypePrefab() {
  const layer = new FaceTypeLayer();
  // `data` serves twice: as the row's node name and as the word its click reports.
  const source = (data: string, y: number, picture: string, text: string) =>
    pressable(
      listRow(data, { y, w: 376, h: 200 }, [
        sprite('Icon', { picture, y: 26 }),
        label('Label', { y: -62, size: type.label, text }),
      ]),
      { data, sound: 'click', onClick: layer.OnClickEvent.bind(layer) },
    );
  const tree = slidePanel('FaceTypeLayer', { title: '更换头像', order: 10 }, [
    node('Sources', { edge: 'top' }, [
      source('Camera', 100, 'profile/camera', '拍照'),
      source('Gallery', -120, 'profile/album', '从手机相册选择'),
    ]),
  ]);
  return bind(tree, layer);
}
