import { html } from 'lit';
import { TopicHub } from '../../topic-hub.ts';
import AiAnalyzingtimeseriePage from './ai-analyzingtimeserie.html';
import AiClustringPage from './ai-clustring.html';
import AiComputervisionsPage from './ai-computervisions.html';
import AiDatapreparationPage from './ai-datapreparation.html';
import AiDeeplearninPage from './ai-deeplearnin.html';
import AiGamingPage from './ai-gaming.html';
import AiGeneticalgorithmPage from './ai-geneticalgorithm.html';
import AiGettingstartedPage from './ai-gettingstarted.html';
import AiHeuristicsearchPage from './ai-heuristicsearch.html';
import AiHomePage from './ai-home.html';
import AiLogicprogrammingPage from './ai-logicprogramming.html';
import AiMachinelearningPage from './ai-machinelearning.html';
import AiNltkpackagePage from './ai-nltkpackage.html';
import AiNueralnetworksPage from './ai-nueralnetworks.html';
import AiPrimerconceptPage from './ai-primerconcept.html';
import AiProcessingPage from './ai-processing.html';
import AiRegressionPage from './ai-regression.html';
import AiReinforcementlearningPage from './ai-reinforcementlearning.html';
import AiSpeechrecoginationPage from './ai-speechrecogination.html';

export default class ArtificleintelegentwithpythonPage extends TopicHub {
  heading = 'Artificial Intelligence With Python';
  banner = html`<img alt="" style="height: 150px; width: 100% !important;" src="${this.imagePath}ai.png" />`;

  initializePosts() {
    this.posts = [
      { title: 'Home', component: AiHomePage },
      { title: 'Primer Concept', component: AiPrimerconceptPage },
      { title: 'Getting Started', component: AiGettingstartedPage },
      { title: 'Machine Learning', component: AiMachinelearningPage },
      { title: 'Data Preparation', component: AiDatapreparationPage },
      { title: 'Regression', component: AiRegressionPage },
      { title: 'Logic Programming', component: AiLogicprogrammingPage },
      { title: 'Clustering', component: AiClustringPage },
      { title: 'Natural Language Processing', component: AiProcessingPage },
      { title: 'NLTK Package', component: AiNltkpackagePage },
      { title: 'Analyzing Time Series', component: AiAnalyzingtimeseriePage },
      { title: 'Speech Recognition', component: AiSpeechrecoginationPage },
      { title: 'Heuristic Search', component: AiHeuristicsearchPage },
      { title: 'Gaming', component: AiGamingPage },
      { title: 'Neural Networks', component: AiNueralnetworksPage },
      { title: 'Reinforcement Learning', component: AiReinforcementlearningPage },
      { title: 'Genetic Algorithm', component: AiGeneticalgorithmPage },
      { title: 'Computer Visions', component: AiComputervisionsPage },
      { title: 'Deep Learnining', component: AiDeeplearninPage },
    ];
  }
}
