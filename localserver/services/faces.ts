/** Uploaded face pictures: taking them, naming them and handing them out. */
import { createHash } from 'node:crypto';
import { USER_RIGHT_FACE_URL } from '../../src/base/model/users.ts';
import { asWhole } from '../../src/base/text/json.ts';
import { membership } from '../people/accounts.ts';
import type { Service } from '../service.ts';

const FOLDER = '/faces/';
/** Told by their first bytes, for the web page sends a PNG under the name of a JPEG. */
const FORMATS = [
  { extension: 'png', type: 'image/png', begins: '89504e47' },
  { extension: 'jpg', type: 'image/jpeg', begins: 'ffd8ff' },
];

const formatOf = (bytes: Buffer) => FORMATS.find(({ begins }) => bytes.toString('hex', 0, 4).startsWith(begins));

export const service: Service = ({ accounts, files, clock }) => {
  /** The client shows every answer that does not begin with "http://" as the reason of a failure. */
  async function upload(request: Request) {
    const form = await request.formData().catch(() => undefined);
    const account = accounts.byId(Number(form?.get('userid')));
    const file = form?.get('fileData');
    if (!account) return new Response('用户不存在');
    if (!membership(account, clock.now()).secondsLeft) return new Response('只有会员才能修改头像');
    const bytes = file && typeof file !== 'string' ? Buffer.from(await file.arrayBuffer()) : Buffer.alloc(0);
    const format = formatOf(bytes);
    if (!format) return new Response('请上传 PNG 或 JPEG 图片');

    // A new picture gets a new name, for clients keep what they have loaded.
    const name = `${account.id}_${createHash('md5').update(bytes).digest('hex').slice(0, 12)}.${format.extension}`;
    files.write(name, bytes);
    account.faceUrl = FOLDER + name;
    account.rights |= USER_RIGHT_FACE_URL;
    accounts.save();
    return new Response(new URL(account.faceUrl, request.url).href);
  }

  function download({ url }: Request) {
    const bytes = files.read(new URL(url).pathname.slice(FOLDER.length));
    // The accounts lie in the same folder, and only a picture may leave it.
    const format = bytes && formatOf(bytes);
    if (!format) return new Response(null, { status: 404 });
    return new Response(new Uint8Array(bytes), { headers: { 'content-type': format.type } });
  }

  return {
    direct: { 'POST /v2/game/uploadhead': upload, [`GET ${FOLDER}`]: download },
    gate: {
      req_faceurl(message, session) {
        const userid = asWhole(message.userid) ?? 0;
        session.send({ cmd: 'req_faceurl', userid, faceurl: accounts.byId(userid)?.faceUrl || undefined });
      },
    },
  };
};
