import { travel } from './dialog.ts';

export type PageClass = new (navCtrl: NavController, navParams: object) => HTMLElement;

/** A page that can be opened by the web view's address, `#/segment`. */
export interface DeepLink {
  segment: string;
  load(): Promise<PageClass>;
}

const tagOf = (page: PageClass) => customElements.getName(page)!;

/**
 * The stack of pages. The one on top is shown; those below stay in the document, inert and scrolled as they were.
 *
 * Each history entry holds the whole stack, as the tags of its pages. So the stack only ever follows the history, and
 * the header bar's back control, the phone's, a reload and Forward all take the same way.
 */
export class NavController extends HTMLElement {
  #root!: PageClass;
  #links: DeepLink[] = [];
  #pages: HTMLElement[] = [];
  #prepared?: HTMLElement;
  #focused = new WeakMap<HTMLElement, Element | null>();
  /** What moves while one page gives way to another. */
  #moving: Animation[] = [];

  constructor() {
    super();
    // A tap is meant for what the reader sees, and that is still on its way.
    const ignore = (event: Event) => this.#moving.length && (event.stopPropagation(), event.preventDefault());
    this.addEventListener('click', ignore, { capture: true });
  }

  /** Shows the page that the address names, or the root page; after a reload, the pages that were open. */
  start(root: PageClass, links: DeepLink[]) {
    this.#root = root;
    this.#links = links;
    addEventListener('popstate', () => this.#followHistory());
    return this.#followHistory();
  }

  /** Makes a page ready while the finger is still on its card: a tap takes longer than fetching a lesson. */
  prepare(page: PageClass | '') {
    this.#prepared = page ? new page(this, {}) : undefined;
  }

  /** Opens a page above the one shown. A list entry without a page leads nowhere. */
  push(page: PageClass | '') {
    if (!page || this.#moving.length) return;
    const tags = [...this.#pages.map(({ localName }) => localName), tagOf(page)];
    history.pushState({ pages: tags }, '', './');
    this.#show(tags);
  }

  /** Goes back to the page below. */
  pop() {
    if (this.#pages.length > 1) history.back();
  }

  /** Drops all pages and starts afresh with this one. */
  async setRoot(page: PageClass) {
    if (this.#pages.length > 1) await travel(1 - this.#pages.length);
    const tags = [tagOf(page)];
    history.replaceState({ pages: tags }, '', './');
    this.#show(tags, 0);
  }

  async #followHistory() {
    document.querySelector<HTMLDialogElement>('dialog[open]')?.close();
    const { pages, dialog } = (history.state ?? {}) as { pages?: string[]; dialog?: true };
    if (dialog) return history.back(); // Forward doesn't open again what was closed.
    if (pages?.every((tag) => customElements.get(tag))) return this.#show(pages);

    // An entry that the app didn't make: the start, a deep link, or a link to a place in the page.
    const segment = location.hash.startsWith('#/') && location.hash.slice(2);
    if (!segment && this.#pages.length) return history.back();
    const link = this.#links.find((link) => link.segment === segment);
    const tags = [tagOf(link ? await link.load() : this.#root)];
    history.replaceState({ pages: tags }, '');
    this.#show(tags);
  }

  /** Makes the stack these pages. The first `kept` of them are open already. */
  async #show(tags: string[], kept = this.#inCommon(tags)) {
    this.#settle();
    const before = this.#pages.at(-1);
    const dropped = this.#pages.splice(kept).length > 0;
    const opened = tags.slice(kept).map((tag) => {
      const prepared = this.#prepared;
      this.#prepared = undefined;
      return prepared?.localName === tag ? prepared : new (customElements.get(tag) as PageClass)(this, {});
    });
    this.#pages.push(...opened);
    const top = this.#pages.at(-1)!;
    if (top === before) return;

    if (before && !dropped) this.#focused.set(before, document.activeElement);
    this.#pages.forEach((page, i) => page.toggleAttribute('pushed', i > 0));
    this.append(...opened);
    top.inert = false;
    if (!opened.length) (this.#focused.get(top) as HTMLElement | null)?.focus({ preventScroll: true });

    if (before) {
      const mover = opened.length ? top : before;
      mover.classList.add(opened.length ? 'entering' : 'leaving');
      // None, for readers who want less motion.
      const moving = (this.#moving = mover.getAnimations());
      await Promise.allSettled(moving.map(({ finished }) => finished));
      if (this.#moving !== moving) return;
    }
    this.#settle();
  }

  #inCommon(tags: string[]) {
    const end = this.#pages.findIndex(({ localName }, i) => localName !== tags[i]);
    return end < 0 ? this.#pages.length : end;
  }

  /** Ends a move: what left the stack leaves the document, what is covered rests. */
  #settle() {
    this.#moving = [];
    for (const page of [...this.children] as HTMLElement[]) {
      if (this.#pages.includes(page)) page.inert = page !== this.#pages.at(-1);
      else page.remove();
    }
  }
}

customElements.define('nav-controller', NavController);
