import { languageListing } from './families/language.ts';
import { numberedListing } from './families/numbered.ts';
import { stripedListing } from './families/striped.ts';
import { tokenListing } from './families/tokens.ts';
import { preformatted } from './markup.ts';

export type Attributes = Record<string, string | undefined>;

interface Family {
  /** Attributes that choose a variant of the markup. */
  variants: string[];
  html(source: string, variant: Attributes): string;
  /** What its text is written in when the lesson doesn't say; only Python is checked. */
  language?: string;
}

/** The elements whose text is taken as it stands. */
export const families: Record<string, Family> = {
  'numbered-listing': { variants: ['copy'], html: numberedListing, language: 'python' },
  'token-listing': { variants: ['class'], html: tokenListing, language: 'python' },
  'striped-listing': { variants: [], html: stripedListing, language: 'python' },
  'language-listing': {
    variants: [],
    html: (source, { language = 'python' }) => languageListing(source, { language }),
    language: 'python',
  },
  'plain-listing': {
    variants: ['code'],
    html: (text, { code }) => `<pre>${code === undefined ? preformatted(text) : `<code>${preformatted(text)}</code>`}</pre>`,
  },
  'output-block': {
    variants: ['label', 'container'],
    html: (text, { label = 'Output:', container = 'codeblock3' }) =>
      `<p><strong>${label}</strong></p><div class="${container}"><pre>${preformatted(text)}\n</pre></div>`,
  },
  'result-block': {
    variants: ['class'],
    html: (text, { class: className = 'result notranslate' }) => `<pre class="${className}">${preformatted(text)}\n</pre>`,
  },
};

/** Attributes that tell the check how to run a listing; the reader sees nothing of them. */
export const checks = [
  'language', // the language of the text, where it isn't the family's own
  'fragment', // shows a form, not a program: needn't parse
  'file', // the name under which later listings of the lesson find it
  'quiet', // prints nothing, but is run: later listings use the files that it writes
  'by-hand', // why no test can run it; it was run by hand
  'output', // on a result block: this is what the listing before it prints
  'input', // on an output: what the reader types, with | between two entries
  'endless', // on an output: the program never ends; the last line is a remark on that
];
