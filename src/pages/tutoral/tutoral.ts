import { html } from 'lit';
import { searchIcon } from '../../framework/icons.ts';
import type { Page } from '../page.ts';
import { type TopicEntry, TopicHub } from '../topic-hub.ts';
import ApplicationPage from './application.html';
import BreakPage from './break.html';
import ButtonPage from './button.html';
import CanvasPage from './canvas.html';
import CheckboxPage from './checkbox.html';
import ConstructorPage from './constructor.html';
import ContinuePage from './continue.html';
import CreatingnewdatabasePage from './creatingnewdatabase.html';
import CreattablesPage from './creattables.html';
import DatatypePage from './datatype.html';
import DatePage from './date.html';
import DictionaryPage from './dictionary.html';
import EntryPage from './entry.html';
import ErrpagePage from './errpage.html';
import ExamplesPage from './examples.html';
import ExceptionPage from './exception.html';
import ExecutepythonPage from './executepython.html';
import FeaturePage from './feature.html';
import FilesioPage from './filesio.html';
import ForloopPage from './forloop.html';
import FramePage from './frame.html';
import FunctionsPage from './functions.html';
import HistoryPage from './history.html';
import IfelsePage from './ifelse.html';
import InheritancePage from './inheritance.html';
import InsertoperationPage from './insertoperation.html';
import InstallsPage from './installs.html';
import JoinoperationPage from './joinoperation.html';
import KeywordsPage from './keywords.html';
import LabelPage from './label.html';
import LabelframePage from './labelframe.html';
import LambdafunctionsPage from './lambdafunctions.html';
import ListPage from './list.html';
import ListboxPage from './listbox.html';
import LiteralsPage from './literals.html';
import LoopsPage from './loops.html';
import MenuPage from './menu.html';
import MenuboxPage from './menubox.html';
import MessagePage from './message.html';
import MessageboxPage from './messagebox.html';
import ModulesPage from './modules.html';
import ObjectclasPage from './objectclas.html';
import OopsconceptsPage from './oopsconcepts.html';
import OperatorsPage from './operators.html';
import PagetwoPage from './pagetwo.html';
import PanedwindowPage from './panedwindow.html';
import PassPage from './pass.html';
import PathPage from './path.html';
import PerformingtransactionPage from './performingtransaction.html';
import RadiobuttonPage from './radiobutton.html';
import ReadoperationPage from './readoperation.html';
import ScalePage from './scale.html';
import ScrolbarPage from './scrolbar.html';
import SetsPage from './sets.html';
import SpinboxPage from './spinbox.html';
import StringPage from './string.html';
import TextPage from './text.html';
import TkinterPage from './tkinter.html';
import ToplevelPage from './toplevel.html';
import TuplesPage from './tuples.html';
import UpdateoperationPage from './updateoperation.html';
import VariablesPage from './variables.html';
import WhileloopPage from './whileloop.html';

/** The language tutorial: its topics in four lists, and a search by title. */
export default class TutoralPage extends TopicHub {
  static override properties = {
    ...TopicHub.properties,
    isSearched: { state: true },
    searchQuery: { state: true },
    poststwo: { attribute: false },
    poststhree: { attribute: false },
    postsfour: { attribute: false },
  };
  heading = '';
  banner = html`<div class="home-header"><img class="home-header-img" alt="" src="${this.imagePath}pythonbg.png" /></div>`;

  /** Whether the header bar shows the search bar; else it shows the search button. */
  declare isSearched: boolean;
  declare searchQuery: string;
  declare poststwo: TopicEntry[];
  declare poststhree: TopicEntry[];
  declare postsfour: TopicEntry[];

  constructor(...services: ConstructorParameters<typeof Page>) {
    super(...services);
    this.isSearched = false;
    this.searchQuery = '';
    this.initializePoststwo();
    this.initializePoststhree();
    this.initializePostsfour();
  }

  initializePosts() {
    this.posts = [
      { title: 'Features', component: FeaturePage },
      { title: 'History', component: HistoryPage },
      { title: 'Application', component: ApplicationPage },
      { title: 'Installs', component: InstallsPage },
      { title: 'Path', component: PathPage },
      { title: 'Examples', component: ExamplesPage },
      { title: 'Execute Python', component: ExecutepythonPage },
      { title: 'Variables', component: VariablesPage },
      { title: 'Data Type', component: DatatypePage },
      { title: 'Keywords', component: KeywordsPage },
      { title: 'Literals', component: LiteralsPage },
      { title: 'Operators', component: OperatorsPage },
      { title: 'If Else', component: IfelsePage },
      { title: 'Loops', component: LoopsPage },
      { title: 'For Loop', component: ForloopPage },
      { title: 'While Loop', component: WhileloopPage },
      { title: 'Break', component: BreakPage },
      { title: 'Continue', component: ContinuePage },
      { title: 'Pass', component: PassPage },
      { title: 'Strings', component: StringPage },
      { title: 'Lists', component: ListPage },
      { title: 'Tuples', component: TuplesPage },
      { title: 'Sets', component: SetsPage },
      { title: 'Dictionary', component: DictionaryPage },
      { title: 'Functions', component: FunctionsPage },
      { title: 'Lambda Functions', component: LambdafunctionsPage },
      { title: 'Files I/O', component: FilesioPage },
      { title: 'Modules', component: ModulesPage },
      { title: 'Exception', component: ExceptionPage },
      { title: 'Date', component: DatePage },
    ];
  }

  initializePoststwo() {
    this.poststwo = [
      { title: 'OOPs Concepts', component: OopsconceptsPage },
      { title: 'Object Class', component: ObjectclasPage },
      { title: 'Constructors', component: ConstructorPage },
      { title: 'Inheritance', component: InheritancePage },
    ];
  }

  initializePoststhree() {
    this.poststhree = [
      { title: 'Environment Setup', component: ErrpagePage },
      { title: 'Database Connection', component: PagetwoPage },
      { title: 'Creating New Database', component: CreatingnewdatabasePage },
      { title: 'Creating Tables', component: CreattablesPage },
      { title: 'Insert Operation', component: InsertoperationPage },
      { title: 'Read Operation', component: ReadoperationPage },
      { title: 'Update Operation', component: UpdateoperationPage },
      { title: 'Join Operation', component: JoinoperationPage },
      { title: 'Performing Transaction', component: PerformingtransactionPage },
    ];
  }

  initializePostsfour() {
    this.postsfour = [
      { title: 'Tkinter', component: TkinterPage },
      { title: 'Button', component: ButtonPage },
      { title: 'Canvas', component: CanvasPage },
      { title: 'Check Button', component: CheckboxPage },
      { title: 'Entry', component: EntryPage },
      { title: 'Frame', component: FramePage },
      { title: 'Label', component: LabelPage },
      { title: 'List Box', component: ListboxPage },
      { title: 'Menu Button', component: MenuboxPage },
      { title: 'Menu', component: MenuPage },
      { title: 'Message', component: MessagePage },
      { title: 'Radio Button', component: RadiobuttonPage },
      { title: 'Scale', component: ScalePage },
      { title: 'Scroll Bar', component: ScrolbarPage },
      { title: 'Text', component: TextPage },
      { title: 'Top Level', component: ToplevelPage },
      { title: 'Spin Box', component: SpinboxPage },
      { title: 'Paned Window', component: PanedwindowPage },
      { title: 'Label Frame', component: LabelframePage },
      { title: 'Message Box', component: MessageboxPage },
    ];
  }

  protected override get label() {
    return 'Tutorials';
  }

  /** Keeps the topics whose title holds the text of the search bar. */
  getImages(event: Event) {
    this.initializePosts();
    this.initializePoststwo();
    this.initializePoststhree();
    this.initializePostsfour();

    this.searchQuery = (event.target as Partial<HTMLInputElement>).value ?? '';
    const text = this.searchQuery.toLowerCase();
    if (!text.trim()) return;
    const found = ({ title }: TopicEntry) => title.toLowerCase().includes(text);
    this.posts = this.posts.filter(found);
    this.poststwo = this.poststwo.filter(found);
    this.poststhree = this.poststhree.filter(found);
    this.postsfour = this.postsfour.filter(found);
  }

  /** The search bar and the search button take each other's place, and each other's focus. */
  protected async toggleSearch() {
    this.isSearched = !this.isSearched;
    await this.updateComplete;
    this.querySelector<HTMLElement>('input, .search')!.focus();
  }

  protected override headerContent() {
    if (!this.isSearched) {
      const text = this.searchQuery.trim();
      const [mark, label] = text ? ['in-use', `Search: ${text}`] : ['', 'Search'];
      return html`<button class="search ${mark}" aria-label=${label} @click=${this.toggleSearch}>${searchIcon}</button>`;
    }
    return html`<input type="search" aria-label="Search topics" placeholder="Search" .value=${this.searchQuery} @input=${this.getImages} />
      <button @click=${this.toggleSearch}>Cancel</button>`;
  }

  protected override content() {
    return [
      this.banner,
      this.topics(this.posts),
      html`<div class="heading"><h2>Python OOPs</h2></div>`,
      this.topics(this.poststwo),
      html`<div class="heading"><h2>Python MySQL</h2></div>`,
      this.topics(this.poststhree),
      html`<div class="heading"><h2>Python Tkinter</h2></div>`,
      this.topics(this.postsfour),
    ];
  }
}
