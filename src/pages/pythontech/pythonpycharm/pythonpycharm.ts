import { html } from 'lit';
import { TopicHub } from '../../topic-hub.ts';
import PcConsolePage from './pc-console.html';
import PcDatabasetoolsPage from './pc-databasetools.html';
import PcDebuggingPage from './pc-debugging.html';
import PcDjangoPage from './pc-django.html';
import PcExportingdataPage from './pc-exportingdata.html';
import PcFlaskPage from './pc-flask.html';
import PcHomePage from './pc-home.html';
import PcHtmlPage from './pc-html.html';
import PcImprovingPage from './pc-improving.html';
import PcInstalationPage from './pc-instalation.html';
import PcIntegrationofversioncontrolPage from './pc-integrationofversioncontrol.html';
import PcInterpretersPage from './pc-interpreters.html';
import PcIntroductionPage from './pc-introduction.html';
import PcJavascriptsupportPage from './pc-javascriptsupport.html';
import PcKeymapPage from './pc-keymap.html';
import PcMacrosPage from './pc-macros.html';
import PcMicrosPage from './pc-micros.html';
import PcOmniPage from './pc-omni.html';
import PcPyramidPage from './pc-pyramid.html';
import PcShortcutsPage from './pc-shortcuts.html';
import PcTipsPage from './pc-tips.html';
import PcUnderstandingbasicPage from './pc-understandingbasic.html';
import PcWebframeworksPage from './pc-webframeworks.html';

export default class PythonpycharmPage extends TopicHub {
  heading = 'Python Pycharm';
  banner = html`<img alt="" src="${this.imagePath}pycharm.png" />`;

  initializePosts() {
    this.posts = [
      { title: 'Home', component: PcHomePage },
      { title: 'Introduction', component: PcIntroductionPage },
      { title: 'Installation', component: PcInstalationPage },
      { title: 'Understanding the Basics', component: PcUnderstandingbasicPage },
      { title: 'Keymaps', component: PcKeymapPage },
      { title: 'Shortcuts', component: PcShortcutsPage },
      { title: 'Omni', component: PcOmniPage },
      { title: 'Macros', component: PcMacrosPage },
      { title: 'Editing Macros', component: PcMicrosPage },
      { title: 'Improving Code', component: PcImprovingPage },
      { title: 'Console', component: PcConsolePage },
      { title: 'Interpreters', component: PcInterpretersPage },
      { title: 'Debugging', component: PcDebuggingPage },
      { title: 'Version Control', component: PcIntegrationofversioncontrolPage },
      { title: 'HTML', component: PcHtmlPage },
      { title: 'JavaScript Support', component: PcJavascriptsupportPage },
      { title: 'Database Tools', component: PcDatabasetoolsPage },
      { title: 'Exporting Data', component: PcExportingdataPage },
      { title: 'Web Frameworks', component: PcWebframeworksPage },
      { title: 'Django', component: PcDjangoPage },
      { title: 'Pyramid', component: PcPyramidPage },
      { title: 'Flask', component: PcFlaskPage },
      { title: 'Tips', component: PcTipsPage },
    ];
  }
}
