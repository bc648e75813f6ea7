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

/** Tells the page which files each scene's code needs beyond the page's own. src/scenes/index.ts says why. */
const sceneChunks: Plugin = {
  name: 'scene-chunks',
  transformIndexHtml(_html, { bundle = {}, chunk: entry }) {
    const chunks = Object.values(bundle).filter((file) => file.type === 'chunk');
    const needs = (file = '') => {
      const files = new Set([file]);
      for (const each of files)
        for (const next of chunks.find((it) => it.fileName === each)?.imports ?? []) files.add(next);
      return files;
    };
    const own = needs(entry?.fileName);
    const lists = chunks.flatMap(({ moduleIds, fileName }) =>
      moduleIds
        .flatMap((id) => /\/src\/scenes\/([A-Z]\w*)\.ts$/.exec(id)?.[1] ?? [])
        .map((scene) => [scene, [...needs(fileName)].filter((file) => !own.has(file))]),
    );
    return [{ tag: 'script', children: `sceneChunks = ${JSON.stringify(Object.fromEntries(lists))};` }];
  },
};

export default defineConfig({
  plugins: [localServer(), keptForGood, sceneChunks],
  base: './',
  build: {
    license: { fileName: 'licences/code.md' },
    // The compressor moves a function with one caller into that call, where every call, frame after frame, makes it anew.
    rolldownOptions: { output: { minify: { compress: false } } },
  },
  server: {
    watch: { ignored: [LOCAL_DATA, '**/shots/**'] },
    // The list replaces Vite's own, so it repeats that.
    fs: {
      deny: [LOCAL_DATA, '.env', '.env.*', '*.{crt,pem,key,p12,pfx,cer,der}', '.npmrc', '.yarnrc.yml', '**/.git/**'],
    },
  },
});
