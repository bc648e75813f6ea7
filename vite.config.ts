import { readFileSync } from 'node:fs';
import { defineConfig, loadEnv, type Plugin } from 'vite';
import { localServer } from './localserver/run/plugin.ts';
import { DEFAULT_EDITION, editions } from './src/editions.ts';

/** The local servers' folder. It holds the accounts' digests, with which anybody could log on. */
const LOCAL_DATA = '**/.local/*';

/** These files have their content's digest in their names. Whoever hosts a build should serve them the same way. */
const UNCHANGING = /^\/(assets\/|art\/.+\.webp$|fonts\/.+\.woff2$)/;

/** The security headers that docs/hosting.md names. A preview sends them too, so the browser tests play under them. */
function securityHeaders() {
  const [, lines] = /```http\n(.+?)```/s.exec(readFileSync('docs/hosting.md', 'utf8')) ?? ['', ''];
  return Object.fromEntries(Array.from(lines.matchAll(/^(.+?): (.+)$/gm), ([, name, value]) => [name, value]));
}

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
    // As data, which a content policy lets through.
    const attrs = { type: 'application/json', id: 'scene-chunks' };
    return [{ tag: 'script', attrs, children: JSON.stringify(Object.fromEntries(lists)), injectTo: 'head' }];
  },
};

/** Anybody can read a build, and a signing value is the one secret that its own edition cannot do without. */
function withoutForeignSigns(mode: string) {
  const own = loadEnv(mode, '.').VITE_EDITION || DEFAULT_EDITION;
  const foreign = Object.entries(editions).filter(([kind]) => kind !== String(own));
  return Object.fromEntries(foreign.map(([, { name }]) => [`import.meta.env.VITE_${name}_APP_SIGN`, '""']));
}

export default defineConfig(({ command, mode }) => ({
  define: command === 'build' ? withoutForeignSigns(mode) : {},
  plugins: [localServer(), keptForGood, sceneChunks],
  base: './',
  build: {
    // For Chrome 92, Firefox 90 and Safari 15. Their own class fields have rare faults, which no class here meets; if
    // they were named, each `#member` would become a look-up in a map.
    target: ['chrome98', 'firefox90', 'safari16'],
    // Still older ones must be able to show that they are too old.
    cssTarget: ['chrome49', 'firefox52', 'safari10'],
    license: { fileName: 'licences/code.md' },
    // The compressor moves a function with one caller into that call, where every call, frame after frame, makes it anew.
    rolldownOptions: { output: { minify: { compress: false } } },
  },
  preview: { headers: securityHeaders() },
  server: {
    watch: { ignored: [LOCAL_DATA, '**/shots/**'] },
    // The list replaces Vite's own, so it repeats that.
    fs: {
      deny: [LOCAL_DATA, '.env', '.env.*', '*.{crt,pem,key,p12,pfx,cer,der}', '.npmrc', '.yarnrc.yml', '**/.git/**'],
    },
  },
}));
