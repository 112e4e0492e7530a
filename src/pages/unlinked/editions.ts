import { html } from 'lit';
import { Page } from '../page.ts';

/** What the free edition offers beside the full one. */
export default class EditionsPage extends Page {
  heading = 'Free and Full Edition';

  protected content() {
    return html`<article>
      <ul>
        <li class="bg-purple"><button>Free</button></li>
        <li class="bg-blue"><button>Full</button></li>
        <li class="bg-purple"><button>Free</button></li>
      </ul>
      <table>
        <thead>
          <tr>
            <td></td>
            <td class="bg-purple">Free</td>
            <td class="bg-blue">Full</td>
          </tr>
        </thead>
        <tbody>
          ${features.map((cells) => html`<tr>${cells.map((cell) => html`<td>${cell}</td>`)}</tr>`)}
        </tbody>
      </table>
    </article>`;
  }

  protected override ionViewDidLoad() {}
}

const features = [
  [' Tutorials', '✔️', '✔️'],
  [' Glossary', '✔️', '✔️'],
  [' Interview Question', '✔️', '✔️'],
  [' Quick Guide', '❌️', '✔️'],
  ['  Ads ', '✔️', '❌'],
  [' Projects', ' 5 +', ' 10 +'],
  [' Frameworks', ' Django, Flask, CherryPy', ' Django, Flask, CherryPy'],
  [
    ' Python Technologies',
    '❌',
    html`Artificial Intelligence, <br /> Machine Learning With Python, <br /> Python Blockchain, <br /> Python Deep Learning, <br /> Python PyCharm`,
  ],
];
