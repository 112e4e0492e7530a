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

/** The HTML parser swallows a line feed right after `<pre>` and `<textarea>`, so one more goes before it. */
export const preformatted = (text: string) => escape(text.startsWith('\n') ? '\n' + text : text);
