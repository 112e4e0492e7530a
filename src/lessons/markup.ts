const entities: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' };

export const escape = (text: string) => text.replace(/[&<>"]/g, (sign) => entities[sign]!);

/** `<span class="com"># hi</span>`; a class left out leaves out the attribute, an empty one stays. */
export function span(text: string, className?: string) {
  return `<span${className === undefined ? '' : ` class="${className}"`}>${escape(text)}</span>`;
}

/** The HTML parser swallows a line feed right after `<pre>` and `<textarea>`, so one more goes before it. */
export const preformatted = (text: string) => escape(text.startsWith('\n') ? '\n' + text : text);
