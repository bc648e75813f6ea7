/** Sends a cut face to the upload service, each host in its own way. */
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { class_tools } from '../../base/host/class_tools.ts';
import { KeyedMap } from '../../base/lobby_define.ts';
import { facePath } from '../../base/pictures/faceFiles.ts';
import { TestFormData } from '../../base/web/TestFormData.ts';
import type { Snapshot } from '../../engine/index.ts';
import { base64ToBytes, type HttpRequest, isAndroid, isIOS, platform } from '../../platform/index.ts';

/** The service's text; nothing where it has not answered. */
type Answer = Promise<string | undefined>;
type Fields = Record<string, string>;

/**
 * Limits the requests made through `post`; the Android way does not pass it on.
 */
const PATIENCE_MS = 30_000;

/**
 * Takes what follows the first comma of a data address: "data:image/png;base64,AAAA" gives "AAAA".
 * Without a comma `indexOf` yields −1, the slice starts at 0 and the whole text is decoded.
 */
const bytesOf = (address: string) => base64ToBytes(address.slice(address.indexOf(',') + 1));

/**
 * The file name is fixed, so each face replaces the one before. Android needs the path, iOS the
 * bytes.
 */
function saveHead(cut: Snapshot) {
  const [path, bytes] = [facePath('head.jpg'), bytesOf(cut.encode('image/jpeg', 0.9))];
  platform.files.write(path, bytes);
  return { path, bytes };
}

/**
 * A status other than 200 becomes `undefined`, but a rejected request is not caught and reaches
 * the caller as a rejection.
 */
async function post(content: Pick<HttpRequest, 'body' | 'headers'>): Answer {
  const url = g_the_global_data.make_url2(g_the_global_data._str_face_upload_url);
  const { status, text } = await platform.request({ url, method: 'POST', timeout: PATIENCE_MS, ...content });
  return status === 200 ? text : undefined;
}

/**
 * Adds `kindid`, which the other two do not send, and uses the upload address without `make_url2`.
 */
function fromAndroid(cut: Snapshot, fields: Fields): Answer {
  const params = new KeyedMap<string>();
  for (const [key, value] of Object.entries({ ...fields, kindid: `${g_the_global_data.get_kind_id()}` }))
    params.add(key, value);
  const [{ path }, address] = [saveHead(cut), g_the_global_data._str_face_upload_url];
  // Turns the callback into a promise that settles with whatever text it brings.
  return new Promise((done) =>
    class_tools.upload_file(path, address, params, null, null, cut, (_, text) => done(text)),
  );
}

function fromIos(cut: Snapshot, fields: Fields) {
  const form = new TestFormData();
  for (const [key, value] of Object.entries(fields)) form.append(key, value);
  form.appendFile('fileData', saveHead(cut).bytes, 'jpg');
  // The boundary must be that of this very form, or the receiver cannot split the body into its
  // parts.
  const headers = { 'Content-Type': `multipart/form-data; boundary=${form._boundary_key}` };
  return post({ body: form.getArrayBuffer(), headers });
}

/**
 * No headers here: for a `FormData` body the browser writes the content type and its boundary
 * itself.
 */
function fromPage(cut: Snapshot, fields: Fields) {
  const body = new FormData();
  for (const [key, value] of Object.entries(fields)) body.append(key, value);
  body.append('fileData', new Blob([bytesOf(cut.encode()).slice()], { type: 'image/png' }), 'abc.jpg');
  return post({ body });
}

/** The cut is read within this call. */
export function uploadFace(cut: Snapshot): Answer {
  const { _the_user_data: user, _str_face_server_path: dir } = g_the_global_data;
  const send = isAndroid() ? fromAndroid : isIOS() ? fromIos : fromPage;
  return send(cut, { userid: `${user._int_user_id}`, dir });
}
