import { readdir, readFile } from 'node:fs/promises';
import { afterAll, describe, expect, test } from 'vitest';
import { compileLesson, type Listing } from './lesson.ts';
import { families } from './listings.ts';
import { readPictures } from './pictures.ts';
import { type Files, PythonConsole } from './python/console.ts';

const pictures = await readPictures();
const python = new PythonConsole();
afterAll(() => python.close());

const isOutput = ({ family, attributes }: Listing) => family === 'output-block' || attributes.output !== undefined;
const isPython = ({ family, attributes }: Listing) => (attributes.language ?? families[family]!.language) === 'python';

/** Nobody sees the blanks at the end of a line. */
const asSeen = (text: string) => text.replace(/[ \t]+$/gm, '').replace(/\n$/, '');

/** Runs a program and holds what it prints against what the lesson says. */
async function runProgram({ source, attributes: { file: name } }: Listing, output: Listing | undefined, files: Files) {
  const { input, endless } = output?.attributes ?? {};
  const run = await python.run({
    source,
    name,
    files,
    input: input?.split('|').map((line) => line.trim()),
    limit: endless === undefined ? undefined : 500,
  });
  Object.assign(files, run.files);

  const expected = asSeen(output?.source ?? '');
  const printed = asSeen(run.output);
  if (endless === undefined) {
    expect(run.ended, 'the program ends').toBe(true);
    expect(printed).toBe(expected);
  } else {
    // The last line is a remark for the reader, in brackets.
    const [, shown = '', remark] = /^([^]*?)(\(.+\))$/.exec(expected) ?? [];
    expect(remark, 'the last line says that it goes on').toBeDefined();
    expect(printed.slice(0, shown.length)).toBe(shown);
    if (!input) expect(run.ended, 'the program ends').toBe(false);
  }
}

describe('every listing does what its lesson says', async () => {
  const folder = new URL('../pages/', import.meta.url);
  const names = (await readdir(folder, { recursive: true })).filter((name) => name.endsWith('.html'));

  for (const name of names) {
    const text = await readFile(new URL(name, folder), 'utf8');
    if (!/<[a-z]+-(listing|block)/.test(text)) continue;

    test(name, { timeout: 60_000 }, async () => {
      const { listings } = compileLesson(name, text, pictures);
      const files: Files = {};
      for (const [i, listing] of listings.entries()) {
        const { attributes, source, line } = listing;
        if (isOutput(listing) || attributes.fragment !== undefined) continue;
        if (!isPython(listing)) {
          if (attributes.file) files[attributes.file] = `${source}\n`;
          continue;
        }
        // Its output comes before the next program, if it has one.
        const next = listings.slice(i + 1).find((later) => isOutput(later) || isPython(later));
        const output = next && isOutput(next) ? next : undefined;
        try {
          if (source.startsWith('>>>')) {
            if (attributes['by-hand'] === undefined) expect(asSeen(await python.replay(source, files))).toBe(asSeen(source));
          } else {
            expect(await python.check(source), 'the listing parses').toBeNull();
            if (attributes.file) files[attributes.file] = source;
            const byHand = attributes['by-hand'] ?? output?.attributes['by-hand'];
            if (byHand === undefined && (output || attributes.quiet !== undefined)) await runProgram(listing, output, files);
          }
        } catch (error) {
          if (error instanceof Error) error.message = `${name}:${line}: ${error.message}\n\n${source}\n`;
          throw error;
        }
      }
    });
  }
});
