/** Gives every screen the heads of users: built-in faces, uploaded ones, and those of the charm contest. */

import { ticksOf } from '../../engine/component.ts';
import type { ClipPlayer, Sprite } from '../../engine/index.ts';
import { pictureCache } from '../../engine/pictureCache.ts';
import { isAndroid } from '../../platform/index.ts';
import { NotificationCenter } from '../events/NotificationCenter.ts';
import { g_the_web_socket } from '../gate/class_web_socket.ts';
import type { Heard } from '../gate/commands.ts';
import { g_the_global_data } from '../global/class_global_data.ts';
import { Deque, KeyedMap, USER_RIGHT_FACE_URL } from '../lobby_define.ts';
import { asText, asWhole } from '../text/json.ts';
import { type HeadData, MSG_UPDATE_CHARM_FACE_URL, MSG_UPDATE_FACE_URL } from '../vocabulary/index.ts';
import { builtInFace, DEFAULT_FACE, FACE_FOLDER } from './builtInFaces.ts';
import { type FaceShelf, facePath, fetchFace, fileNameOf, ownerOf } from './faceFiles.ts';
import { glittering } from './glitter.ts';
import { keepPicture, loadableAddress, loadCharmTexture, outsideSource, showFace, withHttps } from './pictureLoader.ts';

const REQUEST_TICKS = ticksOf(0.2);
const NO_VIEW = -1;

/** What a head is drawn from. */
export type Head = Omit<HeadData, 'reset'>;

const isOwn = (uid: number) => uid === g_the_global_data._the_user_data._int_user_id;

export class class_face_manager {
  /** Ticks since a request could last be sent. */
  sfTick = 0;
  readonly m_qGetFace = new Deque<number>();
  /** By user: on Android the file's name, empty while it downloads; elsewhere the address. */
  readonly m_mapUserFace = new KeyedMap<string>();
  readonly m_mapCharmUserFace = new KeyedMap<string>();
  /** The user whom each reusable head, such as a seat, shows now. */
  readonly m_mapViewNumid = new KeyedMap<number>();

  private readonly faces: FaceShelf = { entries: this.m_mapUserFace, event: MSG_UPDATE_FACE_URL };
  private readonly charmFaces: FaceShelf = { entries: this.m_mapCharmUserFace, event: MSG_UPDATE_CHARM_FACE_URL };
  /** The sprite of each view whose uploaded face is still on its way. */
  private readonly loadingViews = new KeyedMap<Sprite>();

  init() {
    this.m_qGetFace.clear();
    this.m_mapUserFace.clear();
    g_the_web_socket.AddCallback('req_faceurl', this);
    this.loadResourcesUserFace();
    return true;
  }

  /**
   * The pump: asks the gate for one address at a time, and for none before its log-on. The latest wish is for what the
   * player sees now, and many of the older ones have been answered meanwhile.
   */
  update(dt: number) {
    this.sfTick += ticksOf(dt);
    if (this.sfTick < REQUEST_TICKS || !g_the_web_socket.m_bIsAuthSuccess) return;
    this.sfTick = 0;
    let userid = this.m_qGetFace.pop_back();
    while (userid !== null && this.m_mapUserFace.has(userid)) userid = this.m_qGetFace.pop_back();
    if (userid !== null) g_the_web_socket.ask('req_faceurl', { userid });
  }

  OnWSMessage(_cmd: string, reply: Heard<'req_faceurl'>) {
    const [uid, given] = [asWhole(reply.userid), asText(reply.faceurl)];
    if (uid === undefined || !given) return;
    if (isAndroid()) return this.DownloadFace(uid, given);
    if (isOwn(uid) && ownerOf(given) !== uid) g_the_global_data.update_user_face();
    const address = withHttps(given);
    if (isOwn(uid)) rememberOwnFace(address);
    this.m_mapUserFace.add(uid, address);
    NotificationCenter.postNotification(MSG_UPDATE_FACE_URL, uid, address);
  }

  /** The file or address of an uploaded face. An unknown one is asked for, and comes with `MSG_UPDATE_FACE_URL`. */
  GetUserFace(uid: number) {
    const entry = this.m_mapUserFace.find(uid);
    if (entry === null) this.m_qGetFace.push_back(uid);
    return entry === null ? '' : placeOf(entry);
  }

  /** Forgets the picture too, for a new upload may have the old address. */
  RemoveUserFace(uid: number) {
    const entry = this.m_mapUserFace.find(uid);
    const source = entry && outsideSource(placeOf(entry));
    if (source) pictureCache.clear(source);
    this.m_mapUserFace.remove(uid);
  }

  addUserFaceMap(uid: number, address: string) {
    if (!this.m_mapUserFace.has(uid)) this.m_mapUserFace.add(uid, address);
  }

  DownloadFace(uid: number, address: string) {
    this.download(this.faces, uid, address);
  }

  DoDownload(address: string, relativePath: string) {
    fetchFace(this.faces, address, relativePath);
  }

  DownloadCharmFace(uid: number, address: string) {
    this.download(this.charmFaces, uid, address);
  }

  DoCharmDownload(address: string, relativePath: string) {
    fetchFace(this.charmFaces, address, relativePath);
  }

  /** Shows a user's head; with a text, the built-in picture of that name or else the uploaded face of `uid`. */
  loadHeadImg(sprite: Sprite, face: string | Head, isLocal = false, uid = 0, viewId = NO_VIEW) {
    if (typeof face !== 'string') this.showHead(sprite, face);
    else if (isLocal) {
      if (viewId !== NO_VIEW) this.setViewNumidMap(viewId, uid);
      this.getUserLocalFaceImg(sprite, face);
    } else if (uid !== 0) this.getUserUrlFaceImg(sprite, uid, viewId);
  }

  /** For a list that brings its users' addresses along. A plain face stands in meanwhile, and for an empty address. */
  loadListedFace(sprite: Sprite, uid: number, address: string) {
    this.getUserLocalFaceImg(sprite, DEFAULT_FACE);
    if (!address) return;
    if (!isAndroid()) this.addUserFaceMap(uid, address);
    else if (address.includes('/'))
      this.DoDownload(address, g_the_global_data._str_face_local_path + fileNameOf(address));
    this.loadHeadImg(sprite, address, false, uid);
  }

  getUserUrlFaceImg(sprite: Sprite | null | undefined, uid: number, viewId = NO_VIEW) {
    if (!sprite) return;
    if (g_the_global_data.m_nShowUrlFace === 0) return this.getUserLocalFaceImg(sprite, DEFAULT_FACE);
    if (viewId !== NO_VIEW) this.setViewNumidMap(viewId, uid);
    const entry = this.m_mapUserFace.find(uid);
    const source = entry && outsideSource(placeOf(entry));
    this.show(
      sprite,
      source,
      (loaded) => {
        this.forgetLoad(sprite);
        if (!loaded) g_the_global_data.update_user_face2(uid);
      },
      viewId,
    );
  }

  getUserLocalFaceImg(sprite: Sprite, name: string) {
    this.show(sprite, FACE_FOLDER + name);
  }

  /** Whoever shows a built-in face loads the sheet anyway, so a failure here is no loss. */
  loadResourcesUserFace() {
    pictureCache.loadSheets(['heads']).catch(() => {});
  }

  /** Gives a view to a user. The face of the one before no longer reaches it. */
  setViewNumidMap(viewId: number, uid: number) {
    const loading = this.loadingViews.find(viewId);
    if (loading && this.m_mapViewNumid.find(viewId) !== uid) this.show(loading, null);
    this.m_mapViewNumid.add(viewId, uid);
  }

  getCharmUrlFaceImg(sprite: Sprite, uid: number, address: string) {
    const known = this.m_mapCharmUserFace;
    // The file of an earlier run is there at once, and a head that is just being made has no ear for the news.
    if (isAndroid() && address && !known.find(uid)) this.DownloadCharmFace(uid, address);
    const entry = known.find(uid);
    if (entry) loadCharmTexture(sprite, false, placeOf(entry));
    else if (!address) this.getUserLocalFaceImg(sprite, DEFAULT_FACE);
    else if (isAndroid()) keepPicture(sprite);
    else this.show(sprite, loadableAddress(address), (loaded) => loaded && this.m_mapCharmUserFace.add(uid, address));
  }

  /** Shows the face that `MSG_UPDATE_CHARM_FACE_URL` has announced. */
  loadCharmHeadImg(sprite: Sprite, path: string, isLocal = false, uid = 0) {
    if (!isLocal && uid === 0) return;
    if (isAndroid()) loadCharmTexture(sprite, isLocal, isLocal ? FACE_FOLDER + path : path);
    else this.getCharmUrlFaceImg(sprite, uid, path);
  }

  getGameLocalImg(sprite: Sprite, path: string) {
    this.show(sprite, path);
  }

  /** Plays the looping "animation" of a resource on the player's node. */
  getSkeletonRes(skeleton: ClipPlayer, path: string) {
    skeleton.clips = [glittering(path)];
    skeleton.play('animation');
  }

  /** Gives back the pictures that came from outside, at the end of a scene. Android's files stay known. */
  clearAllImg() {
    pictureCache.clear();
    this.loadingViews.clear();
    if (!isAndroid()) this.m_mapCharmUserFace.clear();
  }

  private showHead(sprite: Sprite, { userid, faceid, sex, right }: Head) {
    if (!(right & USER_RIGHT_FACE_URL)) this.getUserLocalFaceImg(sprite, builtInFace(faceid, sex));
    else if (this.GetUserFace(userid)) this.getUserUrlFaceImg(sprite, userid);
    else this.show(sprite, null);
  }

  private show(sprite: Sprite, source: string | null, done?: (loaded: boolean) => void, viewId = NO_VIEW) {
    this.forgetLoad(sprite);
    if (source && viewId !== NO_VIEW) this.loadingViews.add(viewId, sprite);
    showFace(sprite, source, done);
  }

  private forgetLoad(sprite: Sprite) {
    const views = this.loadingViews;
    for (const viewId of views.keys()) if (views.find(viewId) === sprite) views.remove(viewId);
  }

  private download(shelf: FaceShelf, uid: number, address: string) {
    if (!address.includes('/')) return;
    if (ownerOf(address) !== uid) {
      if (isOwn(uid)) g_the_global_data.update_user_face();
      return;
    }
    const [name, known] = [fileNameOf(address), shelf.entries.find(uid)];
    if (known === '' || known === name) return;
    shelf.entries.add(uid, '');
    if (isOwn(uid)) rememberOwnFace(address);
    fetchFace(shelf, address, g_the_global_data._str_face_local_path + name);
  }
}

const placeOf = (entry: string) => (isAndroid() ? facePath(entry) : entry);

function rememberOwnFace(address: string) {
  g_the_global_data._the_user_data._str_faceurl = address;
  g_the_global_data.set_version_value('face_url', address);
}

export const g_the_face_manager = new class_face_manager();
