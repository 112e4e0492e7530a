import { readdir, readFile } from 'node:fs/promises';
import { join, relative } from 'node:path';
import type { Plugin } from 'vite';
import { compileLesson, LessonError, lessonPage } from './lesson.ts';
import { buildPicture, pictureAddress, readPictures } from './pictures.ts';

const pagesFolder = 'src/pages';
const lessonModule = '\0lesson:';

/** Every lesson file, by the address at which its page asks for the document. */
async function lessonFiles() {
  const names = (await readdir(pagesFolder, { recursive: true })).filter((name) => name.endsWith('.html'));
  const files = new Map<string, string>();
  for (const file of names.map((name) => join(pagesFolder, name))) {
    const address = `lessons/${lessonPage(file, await readFile(file, 'utf8')).selector}.html`;
    if (files.has(address)) throw new LessonError(file, 1, `${files.get(address)} has the same name`);
    files.set(address, file);
  }
  return files;
}

/**
 * Makes a lesson's `.html` file its page. Importing the file gives the page's class; the document is a file of its own,
 * which the page fetches when it opens. The pictures are built on the way.
 */
export function lessons(): Plugin {
  return {
    name: 'lessons',
    enforce: 'pre',

    // An imported .html would count as a further entry page: as a .js it is a module like any other.
    async resolveId(source, importer) {
      if (!source.endsWith('.html') || !importer) return null;
      const file = await this.resolve(source, importer, { skipSelf: true });
      return file && `${lessonModule}${file.id}.js`;
    },

    async load(id) {
      if (!id.startsWith(lessonModule)) return null;
      const file = id.slice(lessonModule.length, -'.js'.length);
      this.addWatchFile(file);
      const { className, selector, title } = lessonPage(relative('.', file), await readFile(file, 'utf8'));
      return `import { lesson } from '/src/pages/lesson.ts';
        export default lesson(${JSON.stringify(className)}, ${JSON.stringify(selector)}, ${JSON.stringify(title)});`;
    },

    async generateBundle() {
      const pictures = await readPictures();
      for (const [fileName, file] of await lessonFiles())
        this.emitFile({ type: 'asset', fileName, source: compileLesson(file, await readFile(file, 'utf8'), pictures).html });
      await Promise.all(
        [...pictures].map(async ([name, picture]) =>
          this.emitFile({ type: 'asset', fileName: pictureAddress(name), source: await buildPicture(name, picture) }),
        ),
      );
    },

    configureServer(server) {
      server.middlewares.use(async ({ url }, response, next) => {
        const address = decodeURIComponent(new URL(url!, 'http://app').pathname).slice(1);
        if (!/^(lessons|assets)\//.test(address)) return next();
        try {
          const pictures = await readPictures();
          const lesson = (await lessonFiles()).get(address);
          const [name, picture] = [...pictures].find(([name]) => pictureAddress(name) === address) ?? [];
          if (lesson) response.end(compileLesson(lesson, await readFile(lesson, 'utf8'), pictures).html);
          else if (picture) response.end(await buildPicture(name!, picture));
          else next();
        } catch (error) {
          next(error);
        }
      });
    },
  };
}
