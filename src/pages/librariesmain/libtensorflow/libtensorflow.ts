import { html } from 'lit';
import { TopicHub } from '../../topic-hub.ts';
import TflowbasicPage from './tflowbasic.html';
import TflowcnnandrnnPage from './tflowcnnandrnn.html';
import TflowconvolutionalPage from './tflowconvolutional.html';
import TflowditrbutedcomputingPage from './tflowditrbutedcomputing.html';
import TflowexportingPage from './tflowexporting.html';
import TflowforminggraphPage from './tflowforminggraph.html';
import TflowgradientdescentPage from './tflowgradientdescent.html';
import TflowhiddenlayerPage from './tflowhiddenlayer.html';
import TflowhomePage from './tflowhome.html';
import TflowimagerecognitionPage from './tflowimagerecognition.html';
import TflowinstalationPage from './tflowinstalation.html';
import TflowintroductionPage from './tflowintroduction.html';
import TflowkerasPage from './tflowkeras.html';
import TflowlearnanditsinstalationPage from './tflowlearnanditsinstalation.html';
import TflowlinearregressionPage from './tflowlinearregression.html';
import TflowmachinelearninganddlPage from './tflowmachinelearninganddl.html';
import TflowoptimizerPage from './tflowoptimizer.html';
import TflowoxorimplementationPage from './tflowoxorimplementation.html';
import TflowperceptronlearningPage from './tflowperceptronlearning.html';
import TflowrecommendationPage from './tflowrecommendation.html';
import TflowrecurrentPage from './tflowrecurrent.html';
import TflowsinglelayerperceptronPage from './tflowsinglelayerperceptron.html';
import TflowtensorboardPage from './tflowtensorboard.html';
import TflowunderstandingaiPage from './tflowunderstandingai.html';
import TflowwordembeddingPage from './tflowwordembedding.html';

export default class LibtensorflowPage extends TopicHub {
  heading = 'Tensor Flow';
  banner = html`<div class="home-header"><img class="home-header-img" alt="" style="height: 155px !important" src="${this.imagePath}Tensorflow.jpg" /></div>`;

  initializePosts() {
    this.posts = [
      { title: 'Home', component: TflowhomePage },
      { title: 'Introduction', component: TflowintroductionPage },
      { title: 'Installation', component: TflowinstalationPage },
      { title: 'Artificial Intelligence', component: TflowunderstandingaiPage },
      { title: 'Machine Learning', component: TflowmachinelearninganddlPage },
      { title: 'TensorFlow - Basics', component: TflowbasicPage },
      { title: 'Convolutional Neural', component: TflowconvolutionalPage },
      { title: 'Recurrent Neural Networks', component: TflowrecurrentPage },
      { title: 'TensorBoard Visualization', component: TflowtensorboardPage },
      { title: 'Word Embedding', component: TflowwordembeddingPage },
      { title: 'Single Layer Perceptron', component: TflowsinglelayerperceptronPage },
      { title: 'Linear Regression', component: TflowlinearregressionPage },
      { title: 'TFLearn and its installation', component: TflowlearnanditsinstalationPage },
      { title: 'CNN and RNN Difference', component: TflowcnnandrnnPage },
      { title: 'Keras', component: TflowkerasPage },
      { title: 'Distributed Computing', component: TflowditrbutedcomputingPage },
      { title: 'Exporting', component: TflowexportingPage },
      { title: 'Multi-Layer Perceptron', component: TflowperceptronlearningPage },
      { title: 'Hidden Layers of Perceptron', component: TflowhiddenlayerPage },
      { title: 'Optimizers', component: TflowoptimizerPage },
      { title: 'XOR Implementation', component: TflowoxorimplementationPage },
      { title: 'Gradient Descent', component: TflowgradientdescentPage },
      { title: ' Forming Graphs', component: TflowforminggraphPage },
      { title: 'Image Recognition', component: TflowimagerecognitionPage },
      { title: 'Recommendations Neural Network', component: TflowrecommendationPage },
    ];
  }
}
