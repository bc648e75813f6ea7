/** `npm run art`: builds the pictures, fonts and sounds whose source has changed into public/. */
import { buildArt } from './buildArt.ts';
import { writeNotices } from './notices.ts';

await buildArt({ webFonts: true });
writeNotices();
