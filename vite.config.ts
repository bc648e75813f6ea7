import { defineConfig, type Plugin } from 'vite';
import { localServer } from './localserver/plugin.ts';

/** The local servers' folder. It holds the accounts' digests, with which anybody could log on. */
const LOCAL_DATA = '**/.local/*';

/** These files have their content's digest in their names. Whoever hosts a build should serve them the same way. */
const UNCHANGING = /^\/(assets\/|art\/.+\.webp$|fonts\/.+\.woff2$)/;

const keptForGood: Plugin = {
  name: 'kept-for-good',
  configurePreviewServer({ middlewares }) {
    middlewares.use(({ url = '' }, response, next) => {
      if (UNCHANGING.test(url)) response.setHeader('Cache-Control', 'max-age=31536000, immutable');
      next();
    });
  },
};

export default defineConfig({
  plugins: [localServer(), keptForGood],
  // The compressor moves a function with one caller into that call, where every call, frame after frame, makes it anew.
  build: { rolldownOptions: { output: { minify: { compress: false } } } },
  server: {
    watch: { ignored: [LOCAL_DATA, '**/shots/**'] },
    // The list replaces Vite's own, so it repeats that.
    fs: {
      deny: [LOCAL_DATA, '.env', '.env.*', '*.{crt,pem,key,p12,pfx,cer,der}', '.npmrc', '.yarnrc.yml', '**/.git/**'],
    },
  },
});
