import { CardHub } from '../card-hub.ts';
import GlossaryPage from '../glossary/glossary.html';
import GlossaryonePage from '../glossaryone/glossaryone.html';
import QandansPage from '../qandans/qandans.html';
import QuickguidePage from '../quickguide/quickguide.html';
import TutoralPage from '../tutoral/tutoral.ts';
import VsPage from '../vs/vs.ts';

export default class SeeallbegginersPage extends CardHub {
  heading = 'Beginners';
  protected cards = [
    { title: 'Quick Guide', open: this.openquickguidepage },
    { title: 'Tutorials', open: this.opentutorialpage },
    { title: 'Glossary', open: this.openglossarypage },
    { title: 'Q & Ans', open: this.openqandanspage },
    { title: 'Comparison', open: this.openvspage },
    { title: 'Pros & Cons', open: this.openprosandconspage },
  ];

  openquickguidepage() {
    this.navCtrl.push(QuickguidePage);
  }

  opentutorialpage() {
    this.navCtrl.push(TutoralPage);
  }

  openglossarypage() {
    this.navCtrl.push(GlossaryPage);
  }

  openqandanspage() {
    this.navCtrl.push(QandansPage);
  }

  openvspage() {
    this.navCtrl.push(VsPage);
  }

  openprosandconspage() {
    this.navCtrl.push(GlossaryonePage);
  }
}
