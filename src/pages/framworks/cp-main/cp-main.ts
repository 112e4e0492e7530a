import { html } from 'lit';
import { TopicHub } from '../../topic-hub.ts';
import CpBuiltinhttpPage from './cp-builtinhttp.html';
import CpDemoapplicationPage from './cp-demoapplication.html';
import CpDeploymentPage from './cp-deployment.html';
import CpEnvironmentPage from './cp-environment.html';
import CpHomePage from './cp-home.html';
import CpIntroductionPage from './cp-introduction.html';
import CpPresentationPage from './cp-presentation.html';
import CpTestingPage from './cp-testing.html';
import CpToolboxPage from './cp-toolbox.html';
import CpUseofajaxPage from './cp-useofajax.html';
import CpVocabularyPage from './cp-vocabulary.html';
import CpWebservicePage from './cp-webservice.html';
import CpWorkingapplicationPage from './cp-workingapplication.html';

export default class CpMainPage extends TopicHub {
  heading = 'CherryPy';
  banner = html`<img alt="" style="height: 200px; width: 100%;" src="${this.imagePath}cherrypy.png" />`;

  initializePosts() {
    this.posts = [
      { title: 'Home', component: CpHomePage },
      { title: 'Introduction', component: CpIntroductionPage },
      { title: 'Environment', component: CpEnvironmentPage },
      { title: 'Vocabulary', component: CpVocabularyPage },
      { title: 'Built-in Http Server', component: CpBuiltinhttpPage },
      { title: 'Toolbox', component: CpToolboxPage },
      { title: 'A Working Application', component: CpWorkingapplicationPage },
      { title: 'Web Service', component: CpWebservicePage },
      { title: 'Presentation Layer', component: CpPresentationPage },
      { title: 'Use of Ajax', component: CpUseofajaxPage },
      { title: 'Demo Application', component: CpDemoapplicationPage },
      { title: 'Testing', component: CpTestingPage },
      { title: 'Deployment of Application', component: CpDeploymentPage },
    ];
  }
}
