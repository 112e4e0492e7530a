import { CardHub } from '../card-hub.ts';
import LibtensorflowPage from './libtensorflow/libtensorflow.ts';
import PytorchmainPage from './pytorchmain/pytorchmain.ts';

export default class LibrariesmainPage extends CardHub {
  heading = 'Libraries';
  protected cards = [
    { title: 'TensorFlow', open: this.opentensorflow },
    { title: 'Pytorch', open: this.openpytorch },
    { title: 'Requests \n Coming Soon' },
  ];

  opentensorflow() {
    this.navCtrl.push(LibtensorflowPage);
  }

  openpytorch() {
    this.navCtrl.push(PytorchmainPage);
  }
}
