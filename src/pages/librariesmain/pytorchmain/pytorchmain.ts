import { html } from 'lit';
import { TopicHub } from '../../topic-hub.ts';
import PtconvolutionalnueralPage from './ptconvolutionalnueral.html';
import PtdatasetPage from './ptdataset.html';
import PtfeatureextractionPage from './ptfeatureextraction.html';
import PthomePage from './pthome.html';
import PtimplementingfirstnueralPage from './ptimplementingfirstnueral.html';
import PtinstallationPage from './ptinstallation.html';
import PtintroductionPage from './ptintroduction.html';
import PtintroductiontoconventsPage from './ptintroductiontoconvents.html';
import PtlinearregressionPage from './ptlinearregression.html';
import PtloadingdataPage from './ptloadingdata.html';
import PtmachinelearningvsdeepPage from './ptmachinelearningvsdeep.html';
import PtmathemeticalbuildPage from './ptmathemeticalbuild.html';
import PtnueralnetworkbasicPage from './ptnueralnetworkbasic.html';
import PtnueralnetworktofunctionalPage from './ptnueralnetworktofunctional.html';
import PtprocessingwithconventsPage from './ptprocessingwithconvents.html';
import PtrecurrentnueralPage from './ptrecurrentnueral.html';
import PtrecursiveneuralnetworkPage from './ptrecursiveneuralnetwork.html';
import PtterminologiesPage from './ptterminologies.html';
import PttrainingaconventPage from './pttrainingaconvent.html';
import PtuniversalworkflowPage from './ptuniversalworkflow.html';
import PtvisualizationofconventsPage from './ptvisualizationofconvents.html';
import PtwordembeddingPage from './ptwordembedding.html';

export default class PytorchmainPage extends TopicHub {
  heading = 'Pytorch';
  banner = html`<div class="home-header"><img class="home-header-img" alt="" src="${this.imagePath}pytorch.png" /></div>`;

  initializePosts() {
    this.posts = [
      { title: 'Home', component: PthomePage },
      { title: 'Introduction', component: PtintroductionPage },
      { title: 'Installation', component: PtinstallationPage },
      { title: 'Mathematical Building Block', component: PtmathemeticalbuildPage },
      { title: 'Neural Network Basics', component: PtnueralnetworkbasicPage },
      { title: 'Universal Workflow', component: PtuniversalworkflowPage },
      { title: 'Machine Learning', component: PtmachinelearningvsdeepPage },
      { title: 'Implementing First Neural', component: PtimplementingfirstnueralPage },
      { title: 'Neural Networks to', component: PtnueralnetworktofunctionalPage },
      { title: 'Terminologies', component: PtterminologiesPage },
      { title: 'Loading Data', component: PtloadingdataPage },
      { title: ' Linear Regression', component: PtlinearregressionPage },
      { title: 'Convolutional Neural', component: PtconvolutionalnueralPage },
      { title: 'Recurrent Neural Network', component: PtrecurrentnueralPage },
      { title: 'Datasets', component: PtdatasetPage },
      { title: 'Introduction to Convents', component: PtintroductiontoconventsPage },
      { title: 'Training a Convent', component: PttrainingaconventPage },
      { title: 'Feature Extraction', component: PtfeatureextractionPage },
      { title: 'Visualization of Convents', component: PtvisualizationofconventsPage },
      { title: 'Sequence Processing', component: PtprocessingwithconventsPage },
      { title: 'Word Embedding', component: PtwordembeddingPage },
      { title: ' Recursive Neural Networks', component: PtrecursiveneuralnetworkPage },
    ];
  }

  protected override ionViewDidLoad() {}
}
