import { html } from 'lit';
import { TopicHub } from '../topic-hub.ts';
import AdministrationPage from './administration.html';
import AltercommandPage from './altercommand.html';
import ClonetablesPage from './clonetables.html';
import ConnectionPage from './connection.html';
import CreatedatabasePage from './createdatabase.html';
import CreatetablesPage from './createtables.html';
import DatabaseexportPage from './databaseexport.html';
import DatabaseimportPage from './databaseimport.html';
import DatabaseinfoPage from './databaseinfo.html';
import DatatypesPage from './datatypes.html';
import DeletequeryPage from './deletequery.html';
import DropdatabasePage from './dropdatabase.html';
import DroptablesPage from './droptables.html';
import HandlingduplicatesPage from './handlingduplicates.html';
import IndexesPage from './indexes.html';
import InsertqueryPage from './insertquery.html';
import InstalationPage from './instalation.html';
import IntroductionPage from './introduction.html';
import LikeclausePage from './likeclause.html';
import NullvaluesPage from './nullvalues.html';
import PhpsyntaxPage from './phpsyntax.html';
import RegexpsPage from './regexps.html';
import SelectdatabasePage from './selectdatabase.html';
import SelectqueryPage from './selectquery.html';
import SortingresultPage from './sortingresult.html';
import SqlinjectionPage from './sqlinjection.html';
import TemporarytablesPage from './temporarytables.html';
import TransactionPage from './transaction.html';
import UpdatequeryPage from './updatequery.html';
import UsingjoinPage from './usingjoin.html';
import UsingsequencesPage from './usingsequences.html';
import WhereclausePage from './whereclause.html';

export default class MysqlmainhomePage extends TopicHub {
  heading = 'MySQL';
  banner = html`<img class="home-header-img" alt="" src="${this.imagePath}mysql.jpg" />`;

  initializePosts() {
    this.posts = [
      { title: 'Introduction', component: IntroductionPage },
      { title: 'Installation', component: InstalationPage },
      { title: ' Administration', component: AdministrationPage },
      { title: 'Php Syntax', component: PhpsyntaxPage },
      { title: 'Connection', component: ConnectionPage },
      { title: 'Create Database', component: CreatedatabasePage },
      { title: 'Drop Database', component: DropdatabasePage },
      { title: 'Select Database', component: SelectdatabasePage },
      { title: 'Data Types', component: DatatypesPage },
      { title: 'Create Tables', component: CreatetablesPage },
      { title: 'Drop Tables', component: DroptablesPage },
      { title: 'Insert Query', component: InsertqueryPage },
      { title: 'Select Query', component: SelectqueryPage },
      { title: 'Where Clause', component: WhereclausePage },
      { title: ' Update Query', component: UpdatequeryPage },
      { title: 'Delete Query', component: DeletequeryPage },
      { title: 'Like Clause', component: LikeclausePage },
      { title: 'Sorting Result', component: SortingresultPage },
      { title: 'Using Join', component: UsingjoinPage },
      { title: 'Null Values', component: NullvaluesPage },
      { title: 'Regexps', component: RegexpsPage },
      { title: 'Transaction', component: TransactionPage },
      { title: 'Alter Command', component: AltercommandPage },
      { title: 'Indexes', component: IndexesPage },
      { title: 'Temporary Tables', component: TemporarytablesPage },
      { title: 'Clone Tables', component: ClonetablesPage },
      { title: ' Database Info', component: DatabaseinfoPage },
      { title: 'Using Sequences', component: UsingsequencesPage },
      { title: ' Handling Duplicates', component: HandlingduplicatesPage },
      { title: 'Sql Injection', component: SqlinjectionPage },
      { title: 'Database Export', component: DatabaseexportPage },
      { title: 'Database Import', component: DatabaseimportPage },
    ];
  }
}
