import { html, nothing } from 'lit';
import { Page } from './page.ts';

const parse = (html: string) => document.createRange().createContextualFragment(html);

/** A page that shows one fixed document, which it fetches when it opens. */
export abstract class LessonPage extends Page {
  static override properties = { document: { state: true }, retry: { state: true } };
  declare private document?: DocumentFragment;
  /** Set while the document can't be had: asks for it again. */
  declare private retry?: () => void;

  // The lessons' classes differ in name and title alone. What Lit prepares for this one serves all of them.
  static {
    this.finalize();
  }
  static override get observedAttributes() {
    return [];
  }

  constructor(...services: ConstructorParameters<typeof Page>) {
    super(...services);
    this.addEventListener('click', this.#followLink);
    this.addEventListener('submit', (event) => event.preventDefault());
  }

  /** Asks for the document as soon as there is a page, which may be before it is shown. */
  #text = this.#fetch();

  async #fetch() {
    try {
      const response = await fetch(`lessons/${this.localName}.html`);
      return response.ok ? await response.text() : undefined;
    } catch {
      return undefined;
    }
  }

  protected override async load() {
    let text = await this.#text;
    while (text === undefined) {
      await new Promise<void>((again) => (this.retry = again));
      this.retry = undefined;
      text = await this.#fetch();
    }
    const [first, ...others] = text.split('<!--part-->');
    this.document = parse(first!);
    await this.updateComplete;

    // The first part of a long document fills the screen; the others follow, one after each frame.
    const main = this.querySelector('main')!;
    const blocks = main.querySelector(':scope > div:only-child') ?? main;
    for (const part of others) {
      await new Promise((painted) => requestAnimationFrame(() => setTimeout(painted)));
      blocks.append(parse(part));
    }
  }

  protected content() {
    if (this.document) return this.document;
    if (!this.retry) return nothing;
    return html`<div class="notice" role="alert">
      <p>This lesson didn't arrive.</p>
      <button @click=${this.retry}>Try again</button>
    </div>`;
  }

  /** No link takes the reader out of the lesson: places on the page scroll there, outside pages open outside. */
  #followLink(event: Event) {
    const link = (event.target as Element).closest('a');
    if (!link) return;
    event.preventDefault();
    const address = link.getAttribute('href')?.trim() ?? '';
    if (/^https?:/.test(address)) open(address, '_blank', 'noopener');
    const place = address.startsWith('#') && CSS.escape(address.slice(1));
    if (place) this.querySelector(`:is(#${place}, [name="${place}"])`)?.scrollIntoView();
  }
}

/** The page of a lesson file; the build calls this for each of them. */
export function lesson(className: string, selector: string, heading: string) {
  // The computed key gives the class its name.
  return {
    [className]: class extends LessonPage {
      static override selector = selector;
      heading = heading;
    },
  }[className]!;
}
