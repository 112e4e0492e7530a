import { html } from 'lit';
import { TopicHub } from '../../topic-hub.ts';
import DlApplicationsPage from './dl-applications.html';
import DlEnvironmentPage from './dl-environment.html';
import DlFundamentalsPage from './dl-fundamentals.html';
import DlHomePage from './dl-home.html';
import DlImplemetationsPage from './dl-implemetations.html';
import DlIntroductionPage from './dl-introduction.html';
import DlLibrariesandframeworksPage from './dl-librariesandframeworks.html';
import DlMachinelearningPage from './dl-machinelearning.html';
import DlNeuralnetworkPage from './dl-neuralnetwork.html';
import DlTrainingnueralnetworkPage from './dl-trainingnueralnetwork.html';

export default class PythondepplearningPage extends TopicHub {
  heading = 'Python Deep Learning';
  banner = html`<img alt="" src="${this.imagePath}deeplearning.png" />`;

  initializePosts() {
    this.posts = [
      { title: 'Home', component: DlHomePage },
      { title: 'Introduction', component: DlIntroductionPage },
      { title: 'Environment', component: DlEnvironmentPage },
      { title: 'Machine Learning', component: DlMachinelearningPage },
      { title: 'Neural Networks', component: DlNeuralnetworkPage },
      { title: 'Fundamentals', component: DlFundamentalsPage },
      { title: 'Training a Neural Network', component: DlTrainingnueralnetworkPage },
      { title: 'Applications', component: DlApplicationsPage },
      { title: 'Libraries and Frameworks', component: DlLibrariesandframeworksPage },
      { title: 'Implementations', component: DlImplemetationsPage },
    ];
  }
}
