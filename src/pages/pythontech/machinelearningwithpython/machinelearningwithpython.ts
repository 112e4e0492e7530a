import { html } from 'lit';
import { TopicHub } from '../../topic-hub.ts';
import MlAlgorithemPage from './ml-algorithem.html';
import MlApplicationsPage from './ml-applications.html';
import MlConceptsPage from './ml-concepts.html';
import MlDataproccessingPage from './ml-dataproccessing.html';
import MlEnvironmentPage from './ml-environment.html';
import MlHomePage from './ml-home.html';
import MlIntroductionPage from './ml-introduction.html';
import MlTechniquesPage from './ml-techniques.html';
import MlTrainingdataPage from './ml-trainingdata.html';
import MlTypesoflearningPage from './ml-typesoflearning.html';

export default class MachinelearningwithpythonPage extends TopicHub {
  heading = 'Machine Learning With Python';
  banner = html`<img alt="" src="${this.imagePath}machinelearning.png" />`;

  initializePosts() {
    this.posts = [
      { title: 'Home', component: MlHomePage },
      { title: 'Introduction', component: MlIntroductionPage },
      { title: 'Concepts', component: MlConceptsPage },
      { title: 'Environment', component: MlEnvironmentPage },
      { title: 'Types of Learning', component: MlTypesoflearningPage },
      { title: 'Data Processing', component: MlDataproccessingPage },
      { title: 'Training Data', component: MlTrainingdataPage },
      { title: 'Techniques', component: MlTechniquesPage },
      { title: 'Algorithms', component: MlAlgorithemPage },
      { title: 'Applications', component: MlApplicationsPage },
    ];
  }
}
