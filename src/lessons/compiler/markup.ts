import { isUtf8 } from 'node:buffer';

export type Attributes = Record<string, string | undefined>;

/** The text of a file, whichever system and editor saved it. */
export function decodeText(file: string, bytes: Uint8Array) {
  const text = new TextDecoder().decode(bytes).replaceAll('\r\n', '\n');
  if (isUtf8(bytes)) return text;
  const line = text.slice(0, text.indexOf('\uFFFD')).split('\n').length;
  throw new Error(`${file}:${line}: a letter here isn't in UTF-8: save the file in that encoding`);
}

const entities: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' };

export const escape = (text: string) => text.replace(/[&<>"]/g, (sign) => entities[sign]!);

/** `<span class="com"># hi</span>`; a class left out leaves out the attribute, an empty one stays. */
export function span(text: string, className?: string) {
  return `<span${className === undefined ? '' : ` class="${className}"`}>${escape(text)}</span>`;
}

export interface Piece {
  text: string;
  kind?: string;
}

/** Splits a source at the matches of a pattern. The pattern's groups name the kinds; what lies between has none. */
export function* pieces(source: string, pattern: RegExp): Generator<Piece> {
  let end = 0;
  for (const { 0: text, index, groups } of source.matchAll(pattern)) {
    if (index > end) yield { text: source.slice(end, index) };
    yield { text, kind: Object.keys(groups!).find((kind) => groups![kind] !== undefined) };
    end = index + text.length;
  }
  if (end < source.length) yield { text: source.slice(end) };
}

/** Pieces cut at their line ends. */
export function lines(pieces: Iterable<Piece>): Piece[][] {
  const lines: Piece[][] = [[]];
  for (const { text, kind } of pieces) {
    const [first, ...others] = text.split('\n').map((text) => (text ? [{ text, kind }] : []));
    lines.at(-1)!.push(...first!);
    lines.push(...others);
  }
  return lines;
}

/** The elements that can set off a text in a listing: `strong="abs"` puts a `strong` around the first "abs". */
export const marks = ['strong', 'b', 'i'];

/** Writes the pieces, with the element that the attributes ask for around its text. */
export function marked(pieces: Piece[], attributes: Attributes, write: (piece: Piece) => string) {
  const between = (from: number, to: number) => {
    let end = 0;
    const cut = pieces.map(({ text, kind }) => {
      const start = end;
      end += text.length;
      return { text: text.slice(Math.max(from - start, 0), Math.max(to - start, 0)), kind };
    });
    return cut.map((piece) => (piece.text ? write(piece) : '')).join('');
  };
  const mark = marks.find((name) => attributes[name]);
  if (!mark) return between(0, Infinity);
  const from = pieces
    .map(({ text }) => text)
    .join('')
    .indexOf(attributes[mark]!);
  const to = from + attributes[mark]!.length;
  return `${between(0, from)}<${mark}>${between(from, to)}</${mark}>${between(to, Infinity)}`;
}

/** The HTML parser swallows a line feed right after `<pre>` and `<textarea>`, so one more goes before it. */
export const preformatted = (html: string) => (html.startsWith('\n') ? '\n' + html : html);
