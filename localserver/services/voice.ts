/** Voice messages: leave to store one, and the store itself. */
import { existsSync, readFileSync } from 'node:fs';
import { editions } from '../../src/editions.ts';
import { unpackBank } from '../../src/engine/soundBank.ts';
import { membership } from '../people/accounts.ts';
import { BOT_VOICES } from '../people/cast.ts';
import { forPlayer, granted, type Roads, refused, type Service } from '../service.ts';

const STORE = '/storage/';
/**
 * Captures the edition and the owner's id: "VOICE/298/7_1700000000.mp3" gives 298 and 7. Anchored
 * at both ends and with digits alone in the variable places, it lets no further slash or dots into
 * a file name.
 */
const KEY = /^VOICE\/(\d+)\/(\d+)_\d+\.mp3$/;
/**
 * At speed 10 this becomes 600 seconds of the clock, again 60 real ones. At speed 0 it stays 60,
 * which pass when the clock is advanced.
 */
const GRANT_SECONDS = 60;

/** What the played people say is part of the built art. */
const BOT_BANK = 'public/sound/company.bank';

/**
 * Flattens the key into one name, as "VOICE-298-7_1700000000.mp3", so no folders are needed.
 */
const fileOf = (key: string) => key.replaceAll('/', '-');
/**
 * The query, and with it the signature, is dropped. Percent signs are not decoded.
 */
const keyOf = ({ url }: Request) => new URL(url).pathname.slice(STORE.length);
const status = (status: number) => new Response(null, { status });

/** Every name ends in ".mp3", but the web page sends WAV. Safari's player takes nothing that does not come in ranges. */
function audio({ headers }: Request, bytes: Uint8Array | undefined) {
  if (!bytes) return status(404);
  const size = bytes.length;
  const [range, first, last] = /^bytes=(\d+)-(\d*)$/.exec(headers.get('range') ?? '') ?? [];
  // The header's last byte is inclusive, while `end` is not: "bytes=0-1" gives 0 and 2. With no
  // range, or an open one, `end` is the size.
  const [start, end] = [Number(first ?? 0), Math.min(size, last ? Number(last) + 1 : size)];
  // Also catches a range asked of an empty file, where start and end are both 0.
  if (range && start >= end)
    return new Response(null, { status: 416, headers: { 'content-range': `bytes */${size}` } });
  const reply = new Response(new Uint8Array(bytes.subarray(start, end)), { status: range ? 206 : 200 });
  // Looks at the beginning of the whole sound and not of the slice, so that every range of one
  // message has the same type.
  const type = Buffer.from(bytes.subarray(0, 4)).toString() === 'RIFF' ? 'audio/wav' : 'audio/mpeg';
  reply.headers.set('content-type', type);
  reply.headers.set('content-length', `${end - start}`);
  reply.headers.set('accept-ranges', 'bytes');
  if (range) reply.headers.set('content-range', `bytes ${start}-${end - 1}/${size}`);
  return reply;
}

/**
 * A missing bank and an unknown name both end as 404. The bank is read again for each request, so
 * one built later is found without a restart.
 */
function botVoice(request: Request) {
  const name = /(\w+)\.mp3$/.exec(keyOf(request))?.[1] ?? '';
  return audio(request, existsSync(BOT_BANK) ? unpackBank(readFileSync(BOT_BANK)).get(name)?.mp3 : undefined);
}

/**
 * Grants live in memory and end with the process; the stored messages are in `files` and remain.
 */
export const service: Service = ({ clock, files }) => {
  /** The key that each signature may write. */
  const grants = new Map<unknown, string>();

  const policy = forPlayer(({ account, params }) => {
    const key = params.get('ossObject') ?? '';
    // A name of another form leaves both undefined. That differs even from a missing `kindid`,
    // which is null, so the request is refused below.
    const [, edition, owner] = KEY.exec(key) ?? [];
    if (!membership(account, clock.now()).order) return refused(1, '开通会员后才能发送语音');
    if (edition !== params.get('kindid') || owner !== `${account.id}`) return refused(2, '录音文件名不正确');
    const signature = crypto.randomUUID();
    // Bound to this one key, so a signature cannot be used to write under another name.
    grants.set(signature, key);
    // In real seconds: an upload is no quicker when the games are.
    clock.after(GRANT_SECONDS * Math.max(clock.speed, 1), () => grants.delete(signature));
    const token = `${STORE}${key}?signature=${signature}`;
    return granted({ key, policy: btoa(key), accessid: 'local', signature, host: STORE, token });
  });

  // Both ways of uploading end here. A form's key may be null or a file, hence the test of its
  // type. A failed try leaves the grant in place.
  function keep(key: unknown, signature: unknown, bytes: ArrayBuffer) {
    if (typeof key !== 'string' || grants.get(signature) !== key) return status(403);
    // Nothing is awaited between the look-up and this line, so two uploads with one signature
    // cannot both pass.
    grants.delete(signature);
    files.write(fileOf(key), Buffer.from(bytes));
    return status(200);
  }

  const put = async (request: Request) =>
    keep(keyOf(request), new URL(request.url).searchParams.get('signature'), await request.arrayBuffer());

  async function post(request: Request) {
    // A body that is no form is answered with 403 like other bad uploads, instead of failing the
    // request.
    const form = await request.formData().catch(() => undefined);
    const file = form?.get('file');
    if (!form || !file || typeof file === 'string') return status(403);
    return keep(form.get('key'), form.get('signature'), await file.arrayBuffer());
  }

  // The form of the key is tested before anything is read, for the other files of the server lie
  // in the same store.
  const get = (request: Request) =>
    audio(request, KEY.test(keyOf(request)) ? files.read(fileOf(keyOf(request))) : undefined);

  const direct: Roads['direct'] = { [`POST ${STORE}`]: post, [`GET ${BOT_VOICES}`]: botVoice };
  // The browser's form goes to the bare store address with its key inside, while PUT and GET name
  // the key in the path and so need a road for each edition.
  for (const edition of Object.keys(editions)) {
    direct[`PUT ${STORE}VOICE/${edition}/`] = put;
    direct[`GET ${STORE}VOICE/${edition}/`] = get;
  }
  return { relay: { '/game/alitoken': policy, '/game/aliOssAudioPolicy': policy }, direct };
};
