import { CardHub } from '../card-hub.ts';
import FramworksPage from '../framworks/framworks.ts';
import LibrariesmainPage from '../librariesmain/librariesmain.ts';
import ProjectMainPage from '../project-main/project-main.ts';
import Qandans2Page from '../qandans2/qandans2.html';

export default class SeeallintermediatePage extends CardHub {
  heading = 'Intermediate';
  protected cards = [
    { title: 'Frameworks', open: this.openframeworkspage },
    { title: 'Libraries', open: this.openlibrariespage },
    { title: 'Q & A', open: this.openqandansspage },
    { title: 'Projects', open: this.openprojectspage },
  ];

  openframeworkspage() {
    this.navCtrl.push(FramworksPage);
  }

  openlibrariespage() {
    this.navCtrl.push(LibrariesmainPage);
  }

  openqandansspage() {
    this.navCtrl.push(Qandans2Page);
  }

  openprojectspage() {
    this.navCtrl.push(ProjectMainPage);
  }
}
