import { defineConfig } from 'vite';
import { localServer } from './localserver/plugin.ts';

export default defineConfig({
  plugins: [localServer()],
  server: { watch: { ignored: ['**/.local/**', '**/shots/**'] } },
});
