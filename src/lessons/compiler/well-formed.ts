import { type DefaultTreeAdapterTypes, parseFragment } from 'parse5';

export type Node = DefaultTreeAdapterTypes.ChildNode;
export type Element = DefaultTreeAdapterTypes.Element;

const withoutEnd = new Set(['br', 'hr', 'img', 'input']);

/**
 * Reads markup and reports what a browser would silently mend: unclosed and stray tags, and elements where they can't
 * stand. Only the first of these is reported, since the others mostly follow from it.
 */
export function parseWellFormed(markup: string, report: (offset: number, reason: string) => void): Node[] {
  let reported = false;
  const fail = (offset: number, reason: string) => {
    if (!reported) report(offset, reason);
    reported = true;
  };
  const tags = new Set<number>();
  let last = { at: 0, what: '' };

  const visit = (node: Node) => {
    // The parser puts what can't stand in a table in front of it.
    const at = node.sourceCodeLocation?.startOffset ?? last.at;
    if (at < last.at) fail(last.at, `${last.what} doesn't fit here`);
    last = { at, what: 'tagName' in node ? `<${node.tagName}>` : 'this text' };
    if (!('tagName' in node)) return;

    const { tagName, sourceCodeLocation: place, childNodes } = node;
    if (place?.startTag) {
      if (!place.endTag && !withoutEnd.has(tagName)) fail(at, `<${tagName}> is not closed`);
      tags.add(place.startTag.startOffset).add(place.endTag?.startOffset ?? at);
    } else if (tagName !== 'tbody') {
      // The parser adds a table's body by itself; whatever else it adds mends a fault.
      fail(at, `a tag is missing around <${tagName}>`);
    }
    childNodes.forEach(visit);
  };

  const { childNodes } = parseFragment(markup, {
    sourceCodeLocationInfo: true,
    onParseError: ({ code, startOffset }) => fail(startOffset, code.replaceAll('-', ' ')),
  });
  childNodes.forEach(visit);
  for (const { 0: tag, index } of markup.matchAll(/<!--[^]*?-->|<\/?[a-z][\w-]*/g))
    if (!tag.startsWith('<!') && !tags.has(index)) fail(index, `${tag}> doesn't fit here`);
  return childNodes;
}
