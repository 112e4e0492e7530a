import { CardHub } from '../card-hub.ts';
import PythonvsjavaPage from './pythonvsjava.html';
import PythonvsphpPage from './pythonvsphp.html';
import PythonvsrPage from './pythonvsr.html';

export default class VsPage extends CardHub {
  heading = ' VS ';
  protected cards = [
    { title: 'Python VS Java', open: this.openvsjava },
    { title: 'Python VS Php', open: this.openvsphp },
    { title: 'Python VS R', open: this.openvsr },
  ];

  openvsjava() {
    this.navCtrl.push(PythonvsjavaPage);
  }

  openvsphp() {
    this.navCtrl.push(PythonvsphpPage);
  }

  openvsr() {
    this.navCtrl.push(PythonvsrPage);
  }
}
