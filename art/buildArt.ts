/** Builds what has changed into public/. Faults are told and fail the command, but all else is built. */
import { audit } from './audit.ts';
import { sourcesIn } from './files.ts';
import { buildFonts } from './fonts.ts';
import { told } from './jobs.ts';
import { buildPictures } from './pictures.ts';
import { buildServed } from './served/build.ts';
import { buildSounds, clipPaths } from './sound/build.ts';

/** Only a browser needs the web fonts, which every new sign in the code has cut anew. */
export async function buildArt({ webFonts }: { webFonts: boolean }) {
  const client = sourcesIn('src');
  const building = Promise.all([buildPictures(), webFonts && buildFonts(client), buildSounds(), buildServed()]);
  const [{ catalogue, faults }] = await building.finally(told.end);
  for (const fault of [...faults, ...audit(catalogue, clipPaths, client)]) {
    console.error(fault);
    process.exitCode = 1;
  }
}
