/** Publishes a hot update for the simulated Android host: a manifest and two small files. */
import { createHash } from 'node:crypto';
import type { Manifest } from '../../src/platform/updater.ts';
import { settings } from '../../src/settings.ts';
import type { Service } from '../service.ts';

const FOLDER = '/update/files/';

export const service: Service = ({ switches }) => {
  // With the version of the client's own files there is nothing to fetch.
  const version = switches.update ?? settings.hotUpdate.version;
  const files = new Map([
    ['version.txt', version],
    ['notes.txt', `The files of version ${version}, published by the local server.`],
  ]);
  const entry = (text: string) => ({ sha256: createHash('sha256').update(text).digest('hex'), size: text.length });
  return {
    direct: {
      'GET /update/manifest.json': ({ url }) =>
        Response.json({
          version,
          manifestUrl: url,
          packageUrl: new URL(FOLDER, url).href,
          files: Object.fromEntries([...files].map(([name, text]) => [name, entry(text)])),
        } satisfies Manifest),
      [`GET ${FOLDER}`]({ url }: Request) {
        const text = files.get(new URL(url).pathname.slice(FOLDER.length));
        return new Response(text, { status: text ? 200 : 404 });
      },
    },
  };
};
