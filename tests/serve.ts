import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { LaunchOptions } from 'playwright';
import { build, preview } from 'vite';
import type { TestProject } from 'vitest/node';
import { getBrowser } from './browser.ts';

declare module 'vitest' {
  interface ProvidedContext {
    /** After so many milliseconds, what a test waits for won't come. */
    patience: number;
    /** Where the built app is served. */
    address: string;
    /** Where it lies: a build for this run alone, not `dist/`. */
    folder: string;
    /** The browser to run it in. */
    browser: LaunchOptions;
  }
}

/** The tests look at the app as it ships. */
export default async function serve({ provide }: TestProject) {
  provide('browser', await getBrowser());
  process.env.NODE_ENV = 'production'; // Vitest says "test", and Lit would bring its warnings along.
  const outDir = await mkdtemp(join(tmpdir(), 'app-'));
  await build({ logLevel: 'error', build: { outDir } });
  const server = await preview({ build: { outDir }, preview: { port: 0 } });
  provide('folder', outDir);
  provide('address', server.resolvedUrls!.local[0]!);
  return async () => {
    await server.close();
    await rm(outDir, { recursive: true });
  };
}
