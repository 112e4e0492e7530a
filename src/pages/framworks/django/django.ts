import { html } from 'lit';
import { type TopicEntry, TopicHub } from '../../topic-hub.ts';
import AdmininterfacePage from './admininterface.html';
import AjaxPage from './ajax.html';
import ApachesetupPage from './apachesetup.html';
import AppslifecyclePage from './appslifecycle.html';
import BasicPage from './basic.html';
import CachingPage from './caching.html';
import CommentsPage from './comments.html';
import CookieshandlingPage from './cookieshandling.html';
import CreatingprojectPage from './creatingproject.html';
import CreatingviewPage from './creatingview.html';
import EnvironmentPage from './environment.html';
import FileuploadingPage from './fileuploading.html';
import FormproccessingPage from './formproccessing.html';
import GenericviewsPage from './genericviews.html';
import ModelsPage from './models.html';
import OverviewPage from './overview.html';
import PageredirectionPage from './pageredirection.html';
import RssPage from './rss.html';
import SessionsPage from './sessions.html';
import TemplatesystemPage from './templatesystem.html';
import UrlmappingPage from './urlmapping.html';

export const topics = (): TopicEntry[] => [
  { title: 'Basics', component: BasicPage, class: 'gray' },
  { title: 'Overview', component: OverviewPage, class: 'gray' },
  { title: 'Environment', component: EnvironmentPage },
  { title: 'Creating a Project', component: CreatingprojectPage, class: 'gray' },
  { title: 'Apps Lifecycle', component: AppslifecyclePage },
  { title: 'Admin Interface', component: AdmininterfacePage, class: 'gray' },
  { title: 'Creating View', component: CreatingviewPage },
  { title: 'Url Mapping', component: UrlmappingPage, class: 'gray' },
  { title: 'Template System', component: TemplatesystemPage },
  { title: ' Models', component: ModelsPage, class: 'gray' },
  { title: 'Page Redirection', component: PageredirectionPage },
  { title: 'Generic Views', component: GenericviewsPage },
  { title: 'Form Processing', component: FormproccessingPage, class: 'gray' },
  { title: 'File Uploading', component: FileuploadingPage },
  { title: 'Apache Setup', component: ApachesetupPage, class: 'gray' },
  { title: 'Cookies Handling', component: CookieshandlingPage },
  { title: ' Sessions', component: SessionsPage, class: 'gray' },
  { title: 'Caching', component: CachingPage, class: 'gray' },
  { title: 'Comments', component: CommentsPage },
  { title: 'Rss', component: RssPage, class: 'gray' },
  { title: 'Ajax', component: AjaxPage },
];

export default class DjangoPage extends TopicHub {
  heading = 'Django';
  banner = html`<img class="home-header-img" alt="" src="${this.imagePath}django.png" />`;

  initializePosts() {
    this.posts = topics();
  }
}
