/** The crop view: a picture is panned under a square, which is then uploaded as the player's face. */
import { RELOAD_IF_LONG } from '../../base/frame/background.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { USER_RIGHT_FACE_URL } from '../../base/lobby_define.ts';
import { g_the_face_manager } from '../../base/pictures/class_face_manager.ts';
import {
  type Button,
  bind,
  Component,
  capture,
  clearPictureCache,
  type Frame,
  type Node,
  type NodeTouch,
  node,
  onApp,
  type Point,
  Sprite,
  solid,
  sprite,
  visibleSize,
} from '../../engine/index.ts';
import { button, glassPill, label, palette, shade, type } from '../../Public/kit/index.ts';
import { fitPicture, withinReach } from './crop.ts';
import { uploadFace } from './faceUpload.ts';
import type { ProfileHost } from './host.ts';

/**
 * Keeps one picture at a time and the geometry that fits it to the screen. `LoadImage` takes a
 * picture over, `arrange` computes the fit at loading and on a resize, and panning goes through
 * `moveTo`, which holds the picture within reach. `createSprite` cuts out the square and uploads
 * it, and `on_upload_finish` deals with the answer. Hiding the component runs `Reset`, which frees
 * the picture and forgets the upload.
 */
const FACE_PIXELS = 400;
/** Of the shades around the square. */
const FAR = 4000;
/**
 * Directions from the square's middle to its four shades: right, left, up, down.
 */
const SIDES = [
  [1, 0],
  [-1, 0],
  [0, 1],
  [0, -1],
];

export class ImageEditLayer extends Component {
  static override id = 'ImageEditLayer';

  lobby!: ProfileHost;
  /** Everything; hidden, and so without touches, until there is a picture. */
  m_pImgBg!: Node;
  m_pImgEdit!: Sprite;
  m_pViewNode!: Node;
  shades: Node[] = [];
  hint!: Node;

  /** The address of the picture on screen. */
  strUrl = '';
  /** The upload of the picture in view, until it ends. */
  private upload: object | undefined;
  /**
   * A first value, so that there is a fit to read before a picture has come.
   */
  private fit = fitPicture(visibleSize, visibleSize);

  get bSending() {
    return this.upload !== undefined;
  }

  override onLoad() {
    onApp('resize', this.arrange, this);
  }

  override onDisable() {
    this.Reset();
  }

  /** Frees the picture too: a phone's photo takes 50 MB. */
  Reset() {
    this.m_pImgBg.active = false;
    this.m_pImgEdit.frame = null;
    // The sprite has let go of its frame above, before the cached picture is freed.
    if (this.strUrl) clearPictureCache(this.strUrl);
    this.strUrl = '';
    // Forgetting the upload does not stop it; its answer will merely no longer count as belonging
    // to the picture in view.
    this.upload = undefined;
  }

  LoadImage(texture: Frame, source: string) {
    // The same address again must not be reset, as that would clear from the cache the picture
    // that was just loaded.
    if (source !== this.strUrl) this.Reset();
    this.strUrl = source;
    this.m_pImgEdit.frame = texture;
    this.m_pImgEdit.node.setPosition(0, 0);
    this.m_pImgBg.active = true;
    this.arrange();
  }

  onPan({ detail: { delta } }: NodeTouch) {
    const { x, y } = this.m_pImgEdit.node;
    // While an upload runs the picture stands still, so the view keeps showing the part that was
    // sent.
    if (!this.bSending) this.moveTo({ x: x + delta.x, y: y + delta.y });
  }

  OnClick(_event: Button | null, data: string) {
    this.lobby.reloadFlag = RELOAD_IF_LONG;
    // Whatever is not the use button closes the view. Pressing use again during an upload brings
    // back the overlay and starts no second one.
    if (data !== '使用') this.node.active = false;
    else if (this.bSending) this.lobby.m_pLoadingLayer.ShowLoading(true);
    else this.createSprite();
  }

  /** The picture alone is drawn, so neither shades nor buttons get into the cut. */
  createSprite() {
    const [picture, { side }] = [this.m_pImgEdit.node, this.fit];
    // The square sits at the parent's origin, so in the picture's own coordinates it is shifted
    // the other way. With the picture at x 50 and a side of 500 it begins at -300 and ends at 200.
    const square = { x: -picture.x - side / 2, y: -picture.y - side / 2, width: side, height: side };
    // The scale makes the cut 400 pixels wide whatever the side: 500 gives 0.8.
    const cut = capture(picture, square, FACE_PIXELS / side);
    this.lobby.m_pLoadingLayer.ShowLoading(true);
    const upload = uploadFace(cut);
    // The promise itself marks the upload, which lets the answer be matched with the picture it
    // belongs to.
    this.upload = upload;
    upload.then(this.alive((text: string | undefined) => this.on_upload_finish(text, upload)));
    // Destroyed without waiting for the answer, so `uploadFace` must have read the pixels by the
    // time it returns.
    cut.destroy();
  }

  /** Without an answer the overlay runs on, to tell of the time-out. A late answer leaves the next picture in view. */
  on_upload_finish(text: string | undefined, upload: object) {
    const isInView = this.upload === upload;
    if (isInView) this.upload = undefined;
    if (text === undefined) return;
    const { m_pLoadingLayer: overlay, m_pTIpNodeComponent: box } = this.lobby;
    // Stays up if a newer upload is still running.
    if (!this.bSending) overlay.ShowLoading(false);
    // Success is an answer that starts with an address; other text is a message for the player.
    if (!text.startsWith('http://')) return box.notice(text);
    if (isInView) this.node.active = false;
    box.notice('上传成功');
    const user = g_the_global_data._the_user_data;
    user._int_user_right |= USER_RIGHT_FACE_URL;
    // The old face is removed before the new one is requested.
    g_the_face_manager.RemoveUserFace(user._int_user_id);
    g_the_face_manager.GetUserFace(user._int_user_id);
  }

  private arrange() {
    const { frame, node: picture } = this.m_pImgEdit;
    // A resize can come while no picture is loaded.
    if (!frame) return;
    this.fit = fitPicture(frame, visibleSize);
    const { width, height, side } = this.fit;
    picture.setSize(width, height);
    // Moves the picture to where it already is, to bring that place within the limits of the new
    // fit.
    this.moveTo(picture);
    this.m_pViewNode.setSize(side, side);
    this.hint.active = width !== height;
    for (const [i, [x, y]] of SIDES.entries()) {
      // The left and right shades are FAR wide and cover the corners; those above and below are
      // just as wide as the square, so no two overlap and darken twice. With a side of 400 the
      // right one is centred at 2200 and begins at 200, the square's edge.
      this.shades[i].setSize(x ? FAR : side, FAR);
      this.shades[i].setPosition((x * (side + FAR)) / 2, (y * (side + FAR)) / 2);
    }
  }

  private moveTo(place: Point) {
    this.m_pImgEdit.node.position = withinReach(place, this.fit);
  }
}

export function imageEditPrefab(lobby: ProfileHost) {
  const layer = new ImageEditLayer();
  const onClick = layer.OnClick.bind(layer);
  const key = { y: -264, w: 128, h: 64, size: type.label, sound: 'button', onClick } as const;
  const shades = SIDES.map((_, i) => shade(`Shade${i}`, { block: false, opacity: 170 }));
  // The surface takes the touches for panning; the shades above it are made not to block.
  const surface = solid('Surface', { edge: 'all', color: palette.night, block: true });
  surface.on('touchmove', layer.onPan, layer);
  const tree = node('ImageEditLayer', { order: 20, active: false }, [
    node('Background', { active: false }, [
      surface,
      sprite('Picture'),
      shades,
      sprite('Square', { picture: 'profile/square' }),
      glassPill('Hint', { y: 280, w: 260, edge: 'top' }, [
        label('Label', { text: '拖动图片，调整位置', color: palette.ivory }),
      ]),
      button('Cancel', {
        ...key,
        x: -392,
        edge: 'bottom left',
        kind: 'plain',
        text: '取消',
        data: '取消',
        isExit: true,
      }),
      button('Use', { ...key, x: 392, edge: 'bottom right', text: '使用', data: '使用' }),
    ]),
  ]);
  return bind(tree, layer, (at) => ({
    lobby,
    shades,
    m_pImgBg: at('Background'),
    m_pImgEdit: at('Picture', Sprite),
    m_pViewNode: at('Square'),
    hint: at('Hint'),
  }));
}
