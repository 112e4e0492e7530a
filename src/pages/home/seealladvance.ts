import { CardHub } from '../card-hub.ts';
import MysqlmainhomePage from '../mysqlmainhome/mysqlmainhome.ts';
import PostgressqlmainhomePage from '../postgressqlmainhome/postgressqlmainhome.ts';
import PythontechPage from '../pythontech/pythontech.ts';
import Qandans3Page from '../qandans3/qandans3.html';

export default class SeealladvancePage extends CardHub {
  heading = 'Advance';
  protected cards = [
    { title: 'Technologies', open: this.opentechpage },
    { title: 'MySQL', open: this.mysql },
    { title: 'PostgreSQL', open: this.postgresql },
    { title: 'Q & A', open: this.openqandans },
  ];

  opentechpage() {
    this.navCtrl.push(PythontechPage);
  }

  mysql() {
    this.navCtrl.push(MysqlmainhomePage);
  }

  postgresql() {
    this.navCtrl.push(PostgressqlmainhomePage);
  }

  openqandans() {
    this.navCtrl.push(Qandans3Page);
  }
}
