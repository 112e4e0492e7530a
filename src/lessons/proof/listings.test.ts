import { writeFile } from 'node:fs/promises';
import { availableParallelism } from 'node:os';
import { basename, dirname } from 'node:path';
import { afterAll, inject, test } from 'vitest';
import { readLessons, readText } from '../compiler/files.ts';
import { compileLesson, type Lesson } from '../compiler/lesson.ts';
import { has, isProgram } from '../compiler/listings.ts';
import { newPlot, readPictures, writePlot } from '../compiler/pictures.ts';
import { asSeen, type Finding, strayOutputs, writeOutputs } from './findings.ts';
import { needsLibrary, replayLibraries, wholes } from './libraries/replay.ts';
import { PsqlConsole } from './postgres/console.ts';
import { isPostgres, replayPostgres } from './postgres/replay.ts';
import { PythonConsole } from './python/console.ts';
import { excused, isPython, parsePython, replayPython, unprovable } from './python/replay.ts';

declare module 'vitest' {
  interface ProvidedContext {
    /** Whether to write the real outputs into the lessons, as `--update` does with snapshots. */
    update: boolean;
    /** Whether to run the lessons that need a library; else they are only parsed. */
    libraries?: boolean;
  }
}

/** Lends consoles, each to one lesson at a time. They take seconds to start, so none starts before it is needed. */
function pool<Console extends { close(): Promise<void> }>(size: number, start: () => Console) {
  const places = Array.from({ length: size }, () => ({ console: undefined as Console | undefined, free: Promise.resolve() as Promise<unknown> }));
  afterAll(() => Promise.all(places.map(({ console }) => console?.close())));
  let turn = 0;
  return <Result>(use: (console: Console) => Promise<Result>) => {
    const place = places[turn++ % size]!;
    const result = place.free.then(() => use((place.console ??= start())));
    place.free = result.catch(() => {});
    return result;
  };
}

const withPython = pool(Math.ceil(availableParallelism() / 2), () => new PythonConsole());
const withPsql = pool(1, () => new PsqlConsole());
const pictures = await readPictures();

/** Runs a lesson's programs, each kind by its runner. */
async function replay(lesson: Lesson) {
  const { listings } = lesson;
  const findings: Finding[] = strayOutputs(listings);
  if (listings.some(isPostgres)) findings.push(...(await withPsql((psql) => replayPostgres(listings, psql))));
  if (!listings.some(isPython)) return { findings };

  findings.push(...unprovable(listings), ...(await withPython((python) => parsePython(excused(listings), python))));
  if (!(await withPython((python) => needsLibrary(listings, python))))
    return { findings: [...findings, ...(await withPython((python) => replayPython(listings, python)))] };

  const count = wholes(listings).flatMap(({ pieces }) => pieces).length;
  if (!inject('libraries')) return { findings: [...findings, ...(await withPython((python) => parsePython(wholes(listings), python)))], parsed: count };
  const { leftOut, plots, ...run } = await replayLibraries(lesson, pictures);
  return { findings: [...findings, ...run.findings], plots, ran: leftOut ? 0 : count, leftOut: leftOut ? count : 0 };
}

const lessons = await readLessons();

/** Keeps what a lesson drew, in place of the picture that it shows there; but never in place of another lesson's. */
async function keepPlot(lesson: string, name: string, drawn: Buffer) {
  const other = lessons.find(({ file, text }) => file !== lesson && text.includes(`"${name}"`));
  if (other) return [`${lesson}:1: ${other.file} shows a picture "${name}" too: give this plot a name of its own`];
  await writePlot(pictures.get(name)?.file ?? newPlot(basename(dirname(lesson)), name), drawn);
  return [];
}

for (const { file, text } of lessons) {
  test.concurrent(file, async ({ expect, task }) => {
    const lesson = compileLesson(file, text, pictures);
    let { faults } = lesson;
    let { findings, plots = [], parsed = 0, leftOut = 0, ran = 0 } = await replay(lesson);

    if (inject('update') && (await readText(file)) !== text) {
      faults = [...faults, `${file}:1: it was edited while its programs ran, so nothing was written: run this again`];
    } else if (inject('update')) {
      const written = writeOutputs(text, findings);
      if (written.text !== text) await writeFile(file, written.text);
      const refused = await Promise.all([...plots].map(([name, drawn]) => keepPlot(file, name, drawn)));
      // What is left to say names the lines of the new text.
      const now = compileLesson(file, written.text, await readPictures());
      findings = written.left.map((finding) => ({ ...finding, listing: now.listings[lesson.listings.indexOf(finding.listing)]! }));
      faults = [...now.faults, ...refused.flat()];
    }

    const wrong = findings.filter((finding) => 'fault' in finding || !finding.close);
    const marked = (mark: string) => lesson.listings.filter((listing) => isProgram(listing) && has(listing, mark)).length;
    task.meta.trust = { byHand: marked('by-hand'), notRun: marked('not-run'), parsed, leftOut, proven: wrong.length || faults.length ? 0 : ran };

    for (const finding of wrong) {
      const place = `${file}:${finding.listing.line}`;
      if ('fault' in finding) faults.push(`${place}: ${finding.fault}`);
      else expect.soft(finding.printed, `${place}: the program prints something else. If that is so at each run, mark the output as by-hand and say why`).toBe(asSeen(finding.listing.source));
    }
    // Without its stack, which would lead authors into this file.
    if (faults.length) throw Object.assign(new Error(faults.join('\n\n')), { stack: '' });
  });
}
