import { html } from 'lit';
import { type TopicEntry, TopicHub } from '../../topic-hub.ts';
import FileuploadingPage from '../django/fileuploading.html';
import SessionsPage from '../django/sessions.html';
import CookiesPage from './cookies.html';
import DeploymentPage from './deployment.html';
import ExtensionsPage from './extensions.html';
import FastcgiPage from './fastcgi.html';
import FlaskenvironmentPage from './flaskenvironment.html';
import FlaskoverviewPage from './flaskoverview.html';
import HttpmethodsPage from './httpmethods.html';
import MailPage from './mail.html';
import MessageflashingPage from './messageflashing.html';
import RedirectPage from './redirect.html';
import RequestobjectsPage from './requestobjects.html';
import RoutingPage from './routing.html';
import SendingformdataPage from './sendingformdata.html';
import SijajPage from './sijaj.html';
import SqlalchemyPage from './sqlalchemy.html';
import SqlitePage from './sqlite.html';
import StaticfilesPage from './staticfiles.html';
import TemplatesPage from './templates.html';
import UrlbuildingPage from './urlbuilding.html';
import VariablerulesPage from './variablerules.html';
import WtfPage from './wtf.html';

export const topics = (): TopicEntry[] => [
  { title: 'Overview', component: FlaskoverviewPage, class: 'gray' },
  { title: 'Environment', component: FlaskenvironmentPage },
  { title: 'Applications', component: '', class: 'gray' },
  { title: ' Routing', component: RoutingPage },
  { title: 'Variable Rules', component: VariablerulesPage, class: 'gray' },
  { title: ' Url Building', component: UrlbuildingPage },
  { title: 'Http Methods', component: HttpmethodsPage, class: 'gray' },
  { title: ' Templates', component: TemplatesPage },
  { title: 'Static Files', component: StaticfilesPage, class: 'gray' },
  { title: 'Request Objects', component: RequestobjectsPage },
  { title: 'Sending Form Data', component: SendingformdataPage, class: 'gray' },
  { title: 'Cookies', component: CookiesPage },
  { title: 'Sessions', component: SessionsPage, class: 'gray' },
  { title: 'Redirect', component: RedirectPage },
  { title: 'Message Flashing', component: MessageflashingPage, class: 'gray' },
  { title: 'File Uploading', component: FileuploadingPage },
  { title: 'Extensions', component: ExtensionsPage, class: 'gray' },
  { title: 'Mail', component: MailPage },
  { title: 'WTF', component: WtfPage, class: 'gray' },
  { title: 'SQLite', component: SqlitePage },
  { title: 'SQLALchemy', component: SqlalchemyPage, class: 'gray' },
  { title: 'Sijax', component: SijajPage },
  { title: 'Deployment', component: DeploymentPage, class: 'gray' },
  { title: 'FastCGI', component: FastcgiPage },
];

export default class FlaskPage extends TopicHub {
  heading = 'Flask';
  banner = html`<img class="home-header-img" alt="" src="${this.imagePath}flask.png" />`;

  initializePosts() {
    this.posts = topics();
  }
}
