import { defineConfig } from 'vite';
import { lessons } from './src/lessons/plugin.ts';

export default defineConfig({
  plugins: [lessons()],
  build: {
    assetsDir: 'build',
    // A page's selector follows from its class name.
    rolldownOptions: { output: { keepNames: true } },
  },
});
