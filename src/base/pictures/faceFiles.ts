/** Android keeps faces as files, each named like the end of its address and beginning with its user's id. */
import { platform } from '../../platform/index.ts';
import { NotificationCenter } from '../events/NotificationCenter.ts';
import { state } from '../global/state.ts';
import { class_tools } from '../host/class_tools.ts';
import { downloads } from '../host/downloads.ts';
import type { KeyedMap } from '../lobby_define.ts';
import { loadableAddress } from './pictureLoader.ts';

export const fileNameOf = (address: string) => address.slice(address.lastIndexOf('/') + 1);
export const ownerOf = (address: string) => Number.parseInt(fileNameOf(address), 10);
export const facePath = (name: string) => platform.files.writablePath + state._str_face_local_path + name;

/** One kind of faces: the file of each user, empty while it downloads, and the event that announces it. */
export interface FaceShelf {
  entries: KeyedMap<string>;
  event: string;
}

/** Announces the file at once when it is there from an earlier run. One that is on its way may be there in part. */
export function fetchFace(shelf: FaceShelf, address: string, relativePath: string) {
  const [name, path] = [fileNameOf(relativePath), platform.files.writablePath + relativePath];
  if (platform.files.exists(path) && !downloads()?.isRunning(relativePath)) return announce(shelf, name);
  if (!loadableAddress(address)) return;
  class_tools.download_file(address, relativePath, null, null, shelf, (code, message) => {
    if (code === 0) return announce(shelf, name);
    console.log(`class_face_manager::on_download_finish err ${message}`);
    platform.files.remove(path);
    // Whoever shows the user next tries again.
    if (shelf.entries.find(ownerOf(name)) === '') shelf.entries.remove(ownerOf(name));
  });
}

function announce({ entries, event }: FaceShelf, name: string) {
  entries.add(ownerOf(name), name);
  NotificationCenter.postNotification(event, ownerOf(name), facePath(name));
}
