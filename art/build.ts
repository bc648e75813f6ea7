/** `npm run art`: builds the pictures, fonts and sounds whose source has changed into public/. */
import { audit } from './audit.ts';
import { sourcesIn } from './files.ts';
import { buildFonts } from './fonts.ts';
import { buildPictures } from './pictures.ts';
import { buildSounds, clipPaths } from './sound/build.ts';

const client = sourcesIn('src');
const [{ catalogue, faults }] = await Promise.all([buildPictures(), buildFonts(client), buildSounds()]);

for (const fault of [...faults, ...audit(catalogue, clipPaths, client)]) {
  console.error(fault);
  process.exitCode = 1;
}
