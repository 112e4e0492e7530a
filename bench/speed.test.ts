import { readdir, readFile, stat, writeFile } from 'node:fs/promises';
import { gzipSync } from 'node:zlib';
import type { Page } from 'playwright';
import { test } from 'vitest';
import { compileLesson } from '../src/lessons/lesson.ts';
import { readPictures } from '../src/lessons/pictures.ts';
import { openApp } from '../tests/app.ts';

const runs = 9;
const median = (numbers: number[]) => numbers.sort((a, b) => a - b)[Math.floor(numbers.length / 2)]!;

/** Tells when the first element that fits has been painted, counted from the last tap or else from the start. */
function watch(selector: string) {
  let start = 0;
  const times = Object.assign(window, { painted: undefined as number | undefined });
  addEventListener('click', ({ timeStamp }) => (start = timeStamp), true);
  const observer = new MutationObserver(() => {
    if (!document.querySelector(selector)) return;
    observer.disconnect();
    requestAnimationFrame(() => {
      const { port1, port2 } = new MessageChannel(); // comes right after the frame
      port1.onmessage = () => (times.painted = performance.now() - start);
      port2.postMessage(0);
    });
  });
  observer.observe(document, { childList: true, subtree: true });
}

const painted = async (app: Page) => {
  await app.waitForFunction(() => 'painted' in window && window.painted !== undefined);
  return app.evaluate(() => (window as unknown as { painted: number }).painted);
};

/** A phone with a quarter of this machine's speed. */
async function openSlowly(path = '') {
  const app = await openApp('empty.html');
  const session = await app.context().newCDPSession(app);
  await session.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  return Object.assign(app, { start: () => app.goto(new URL(`./${path}`, app.url()).href) });
}

async function repeat(measure: () => Promise<number>) {
  const times: number[] = [];
  for (let i = 0; i < runs; i++) times.push(await measure());
  return median(times);
}

/** Opens a file as any browser would. */
const openFile = (path: string, selector: string) =>
  repeat(async () => {
    const app = await openSlowly(path);
    await app.addInitScript(watch as never, selector as never);
    await app.start();
    const time = await painted(app);
    await app.context().close();
    return time;
  });

/** Opens a lesson in the app by a tap on a card, which is made to lead there. */
const openLesson = (tag: string) =>
  repeat(async () => {
    const app = await openSlowly();
    await app.start();
    await app.locator('.big-first-card').waitFor();
    await app.evaluate((tag) => {
      const stack = document.querySelector('nav-controller') as HTMLElement & { push(page: unknown): void };
      const card = document.querySelector('.big-first-card')!;
      card.addEventListener('click', (event) => (event.stopImmediatePropagation(), stack.push(customElements.get(tag))), true);
    }, tag);
    await app.evaluate(watch as never, `${tag} main > *` as never);
    await app.locator('.big-first-card').click();
    const time = await painted(app);
    await app.context().close();
    return time;
  });

const style = (await readdir('dist/build')).find((file) => file.endsWith('.css'))!;
const staticPage = (body: string) =>
  `<!doctype html><meta charset="utf-8"><meta name="viewport" content="width=device-width">` +
  `<link rel="stylesheet" href="build/${style}"><style>body { overflow: auto }</style><main padding>${body}</main>`;

test('speed', { timeout: 600_000 }, async () => {
  // A page that nothing links to lends itself to a document as long as the longest.
  const lesson = await readFile('src/pages/tutoral/ifelse.html', 'utf8');
  const { html } = compileLesson('long.html', lesson.repeat(34), await readPictures());
  const nodes = html.split(/<\w/).length * 2; // elements, and as many texts
  await writeFile('dist/lessons/page-about.html', html);
  await writeFile('dist/empty.html', '<!doctype html><title>Empty</title><p>Empty</p>');

  const lessons = await Promise.all((await readdir('dist/lessons')).map(async (file) => ({ file, size: (await stat(`dist/lessons/${file}`)).size })));
  const written = lessons.filter(({ size }) => size).sort((a, b) => a.size - b.size);
  const middle = written[Math.floor(written.length / 2)]!.file;

  const rows: [string, string, string][] = [];
  for (const [what, file] of [['median lesson', middle], [`${nodes} nodes`, 'page-about.html']] as const) {
    await writeFile('dist/static.html', staticPage(await readFile(`dist/lessons/${file}`, 'utf8')));
    const tapped = await openLesson(file.replace('.html', ''));
    const opened = await openFile('static.html', 'main > *');
    rows.push([`tap until text, ${what}`, `${(tapped / opened).toFixed(2)} of a static page (${tapped.toFixed(0)} ms)`, 'at most 0.5']);
  }

  const home = await openFile('', 'page-home main > *');
  const empty = await openFile('empty.html', 'p');
  rows.push(['start until home page', `${(home / empty).toFixed(2)} of an empty page (${home.toFixed(0)} ms)`, 'at most 2']);

  const shell = await readFile('dist/index.html', 'utf8');
  const files = await Promise.all([...shell.matchAll(/"\/(build\/[^"]+)"/g)].map(([, file]) => readFile(`dist/${file}`)));
  const size = files.reduce((sum, file) => sum + gzipSync(file).length, 0) / 1000;
  rows.push(['script and style', `${size.toFixed(1)} kB compressed`, 'at most 40 kB']);

  const app = await openSlowly();
  await app.start();
  await app.locator('.big-first-card').click();
  await app.locator('page-tutoral').getByRole('button', { name: 'Search' }).click();
  const keystroke = await app.locator('page-tutoral input').evaluate(async (input: HTMLInputElement) => {
    const times: number[] = [];
    for (const text of ['l', 'li', 'lis', 'li', 'l', '', 'l', 'li', '']) {
      await new Promise(requestAnimationFrame);
      const start = performance.now();
      input.value = text;
      input.dispatchEvent(new Event('input'));
      await new Promise<void>((painted) =>
        requestAnimationFrame(() => {
          const { port1, port2 } = new MessageChannel();
          port1.onmessage = () => painted();
          port2.postMessage(0);
        }),
      );
      times.push(performance.now() - start);
    }
    return times;
  });
  rows.push(['keystroke until lists', `${median(keystroke).toFixed(0)} ms`, 'one frame']);

  console.log(rows.map(([what, is, goal]) => `${what.padEnd(32)} ${is.padEnd(44)} ${goal}`).join('\n'));
});
