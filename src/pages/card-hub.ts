import { html } from 'lit';
import { Page } from './page.ts';

/** A hub of a few large cards, each of which calls a method of the page. */
export abstract class CardHub extends Page {
  /** The method that a card calls; a card without one announces a topic to come. */
  protected abstract cards: { title: string; open?: () => void }[];

  protected content() {
    return this.cards.map(({ title, open }) => titleCard(title, open));
  }
}

export const titleCard = (title: string, open?: () => void) =>
  html`<button class="card title-card" aria-disabled=${!open} @click=${open}><span class="card-title">${title}</span></button>`;
