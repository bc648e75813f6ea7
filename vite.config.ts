import { defineConfig } from 'vite';
import { localServer } from './localserver/plugin.ts';

/** The local servers' folder. It holds the accounts' digests, with which anybody could log on. */
const LOCAL_DATA = '**/.local/*';

export default defineConfig({
  plugins: [localServer()],
  server: {
    watch: { ignored: [LOCAL_DATA, '**/shots/**'] },
    // The list replaces Vite's own, so it repeats that.
    fs: {
      deny: [LOCAL_DATA, '.env', '.env.*', '*.{crt,pem,key,p12,pfx,cer,der}', '.npmrc', '.yarnrc.yml', '**/.git/**'],
    },
  },
});
