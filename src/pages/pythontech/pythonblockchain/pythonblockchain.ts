import { html } from 'lit';
import { TopicHub } from '../../topic-hub.ts';
import BlockchainaddingblocksPage from './blockchainaddingblocks.html';
import BlockchainaddinggenesisblockPage from './blockchainaddinggenesisblock.html';
import BlockchainblockclassPage from './blockchainblockclass.html';
import BlockchainclientclassPage from './blockchainclientclass.html';
import BlockchaincreatingminersPage from './blockchaincreatingminers.html';
import BlockchaindevelopingPage from './blockchaindeveloping.html';
import BlockchaingenesisblockPage from './blockchaingenesisblock.html';
import BlockchainhomePage from './blockchainhome.html';
import BlockchainintroductionPage from './blockchainintroduction.html';
import BlockchainmultipletransactionPage from './blockchainmultipletransaction.html';
import BlockchainscopePage from './blockchainscope.html';
import BlockchaintransactionclassPage from './blockchaintransactionclass.html';

export default class PythonblockchainPage extends TopicHub {
  heading = 'Python Blockchain';
  banner = html`<img alt="" src="${this.imagePath}blockchain.png" />`;

  initializePosts() {
    this.posts = [
      { title: 'Home', component: BlockchainhomePage },
      { title: 'Introduction', component: BlockchainintroductionPage },
      { title: 'Developing Client', component: BlockchaindevelopingPage },
      { title: 'Client Class', component: BlockchainclientclassPage },
      { title: 'Transaction Class', component: BlockchaintransactionclassPage },
      { title: 'Multiple Transaction', component: BlockchainmultipletransactionPage },
      { title: 'Block Class', component: BlockchainblockclassPage },
      { title: 'Creating Genesis Block', component: BlockchaingenesisblockPage },
      { title: 'Adding Genesis Block', component: BlockchainaddinggenesisblockPage },
      { title: 'Creating Miners', component: BlockchaincreatingminersPage },
      { title: 'Adding Blocks', component: BlockchainaddingblocksPage },
      { title: 'Scope', component: BlockchainscopePage },
    ];
  }
}
