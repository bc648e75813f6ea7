/** The simulated hosts' uploads and downloads, over real HTTP. */
import type { HttpRequest } from '../types.ts';
import type { Device } from './device.ts';
import type { Tell } from './tcp.ts';

const fileName = (path: string) => path.slice(path.lastIndexOf('/') + 1);

/** A POST of the fields and, last, the file. */
export function formUpload(url: string, fields: Record<string, string>, name: string, path: string, bytes: Uint8Array) {
  const body = new FormData();
  for (const [key, value] of Object.entries(fields)) body.append(key, value);
  body.append(name, new Blob([bytes.slice()]), fileName(path));
  return { url, method: 'POST', body } satisfies HttpRequest;
}

/** A face goes as a form and is answered with the service's text; a voice is PUT and answered with its name. */
export async function uploadFile(device: Device, tell: Tell, path: string, url: string, json: string) {
  const finish = (text: string, code: string) => tell((script) => script.nativeUploadCallBack(text, code));
  const { cmd, ...fields } = JSON.parse(json);
  const bytes = device.files.read(path);
  if (!bytes) return finish('找不到要上传的文件', '1');

  const request: HttpRequest =
    cmd === 'face' ? formUpload(url, fields, 'fileData', path, bytes) : { url, method: 'PUT', body: bytes };
  const reply = await device.request('uploadFile', request);
  if (reply.status !== 200) return finish('上传失败，请检查网络后重试', '2');
  finish(cmd === 'face' ? reply.text : fileName(path), '0');
}

export async function downloadFile(device: Device, tell: Tell, url: string, relativePath: string) {
  const finish = (text: string, code: string) => tell((script) => script.nativeDownloadCallBack(text, code));
  const path = device.files.writablePath + relativePath;
  const progress = (loaded: number, total: number) => {
    const percent = total ? Math.min(100, Math.floor((loaded * 100) / total)) : 0;
    tell((script) => script.nativeDownloadProcessCallBack(path, `${percent}`));
  };
  const { status, bytes } = await device.request('downloadFile', { url, progress });
  if (status !== 200) finish('下载失败，请检查网络后重试', '1');
  else if (device.files.write(path, bytes)) finish(path, '0');
  else finish('无法保存下载的文件', '2');
}
