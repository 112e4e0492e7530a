import { CardHub } from '../card-hub.ts';
import CpMainPage from './cp-main/cp-main.ts';
import DjangoPage from './django/django.ts';
import FlaskPage from './flask/flask.ts';

export default class FramworksPage extends CardHub {
  heading = 'Frameworks';
  protected cards = [
    { title: 'Django', open: this.opendjangopage },
    { title: 'Flask', open: this.openflaskpage },
    { title: 'CherryPy', open: this.opencherrypypage },
  ];

  opendjangopage() {
    this.navCtrl.push(DjangoPage);
  }

  openflaskpage() {
    this.navCtrl.push(FlaskPage);
  }

  opencherrypypage() {
    this.navCtrl.push(CpMainPage);
  }
}
