/** The picture that the operators may put behind the logon. Android keeps it in a file, and shows it from the next start. */
import { g_the_global_data as data } from '../base/global/class_global_data.ts';
import { class_tools } from '../base/host/class_tools.ts';
import { loadTexture2 } from '../base/pictures/pictureLoader.ts';
import type { Sprite } from '../engine/index.ts';
import { isAndroid, platform } from '../platform/index.ts';

const VERSION_KEY = 'loading_version';
const keptFile = () => platform.files.writablePath + data._str_loading_local_path;

export function showKeptPicture(back: Sprite) {
  if (isAndroid()) loadTexture2(back, false, keptFile());
}

/** Once the configuration has named the picture's version. Without one there is no picture. */
export function refreshPicture(back: Sprite) {
  const version = data._str_loading_server_version;
  const address = `${data._str_space_url}${data._str_loading_server_path}_V${version}.jpg`;
  if (!isAndroid()) return loadTexture2(back, false, version && address);

  data._str_loading_local_version = data.get_version_value(VERSION_KEY, '0');
  if (!version) return platform.files.remove(keptFile());
  if (version === data._str_loading_local_version) return;
  class_tools.download_file(address, data._str_loading_local_path, null, null, data, (code) => {
    if (code !== 0) return;
    data.set_version_value(VERSION_KEY, version);
    data._str_loading_local_version = version;
  });
}
