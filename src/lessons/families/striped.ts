import { escape, preformatted, span } from '../markup.ts';

const token = /(?<kw1>[A-Za-z_]\w*)(?=\()|(?<br0>[()[\]])|(?<nu0>(?<!\w)\d+(?!\w))|(?<st0>'[^'\n]*'|"[^"\n]*")/g;

/** Numbered lines in two colours by turns, between two hidden copies of the source. */
export function stripedListing(source: string) {
  const lines = [''];
  const plain = (text: string) => {
    if (!text) return;
    const [first, ...others] = text.split('\n');
    lines[lines.length - 1] += span(first!, '');
    lines.push(...others.map((piece) => span(piece, '')));
  };
  let end = 0;
  for (const match of source.matchAll(token)) {
    plain(source.slice(end, match.index));
    const [kind] = Object.entries(match.groups!).find(([, text]) => text !== undefined)!;
    lines[lines.length - 1] += span(match[0], kind);
    end = match.index + match[0].length;
  }
  plain(source.slice(end));
  const items = lines.map((line, i) => `<li class="${i % 2 ? ' even' : ' odd'}">${line}</li>`);
  return (
    `<pre class="EnlighterJSRAW" data-enlighter-language="null" style="display: none;">${preformatted(source)}</pre>` +
    `<div class="EnlighterJSWrapper eclipseEnlighterJSWrapper">` +
    `<ol class="hoverEnabled eclipseEnlighterJS EnlighterJS">${items.join('')}</ol>` +
    `<pre style="display: none;">${escape(source)}</pre></div>`
  );
}
