import { CardHub } from '../card-hub.ts';
import ArtificleintelegentwithpythonPage from './artificleintelegentwithpython/artificleintelegentwithpython.ts';
import MachinelearningwithpythonPage from './machinelearningwithpython/machinelearningwithpython.ts';
import PythonblockchainPage from './pythonblockchain/pythonblockchain.ts';
import PythondepplearningPage from './pythondepplearning/pythondepplearning.ts';
import PythonpycharmPage from './pythonpycharm/pythonpycharm.ts';

export default class PythontechPage extends CardHub {
  heading = 'Python Technologies';
  protected cards = [
    { title: 'Artificial Intelligence', open: this.OpenAiHomePage },
    { title: 'Machine Learning with Python', open: this.OpenMachineLearningPage },
    { title: 'Python Block Chain', open: this.OpenBlockchainPage },
    { title: 'Python Deep Learning', open: this.OpenDeepLearningPage },
    { title: 'Python PyCharm', open: this.OpenPyCharmPage },
  ];

  OpenAiHomePage() {
    this.navCtrl.push(ArtificleintelegentwithpythonPage);
  }

  OpenBlockchainPage() {
    this.navCtrl.push(PythonblockchainPage);
  }

  OpenMachineLearningPage() {
    this.navCtrl.push(MachinelearningwithpythonPage);
  }

  OpenDeepLearningPage() {
    this.navCtrl.push(PythondepplearningPage);
  }

  OpenPyCharmPage() {
    this.navCtrl.push(PythonpycharmPage);
  }
}
