import { html } from 'lit';
import { TopicHub } from '../topic-hub.ts';
import PostgaliassyntaxPage from './postgaliassyntax.html';
import PostgaltertablecommandPage from './postgaltertablecommand.html';
import PostgandorclausePage from './postgandorclause.html';
import PostgautoincreamentPage from './postgautoincreament.html';
import PostgcPage from './postgc.html';
import PostgconstraintsPage from './postgconstraints.html';
import PostgcreatedatabasePage from './postgcreatedatabase.html';
import PostgdatatypesPage from './postgdatatypes.html';
import PostgdateandtimePage from './postgdateandtime.html';
import PostgdeletequeryPage from './postgdeletequery.html';
import PostgdistinictkeywordPage from './postgdistinictkeyword.html';
import PostgdropdatabasePage from './postgdropdatabase.html';
import PostgdroptablePage from './postgdroptable.html';
import PostgenvironmentPage from './postgenvironment.html';
import PostgexpressionsPage from './postgexpressions.html';
import PostgfunctionsPage from './postgfunctions.html';
import PostggroupbyPage from './postggroupby.html';
import PostghavingclausePage from './postghavingclause.html';
import PostghomePage from './postghome.html';
import PostgindexesPage from './postgindexes.html';
import PostginsertqueryPage from './postginsertquery.html';
import PostgjavaPage from './postgjava.html';
import PostgjoinsPage from './postgjoins.html';
import PostglikeclausePage from './postglikeclause.html';
import PostglimitclausePage from './postglimitclause.html';
import PostglocksPage from './postglocks.html';
import PostgnullvaluesPage from './postgnullvalues.html';
import PostgoperatorsPage from './postgoperators.html';
import PostgorderbyclausePage from './postgorderbyclause.html';
import PostgoverviewPage from './postgoverview.html';
import PostgperlPage from './postgperl.html';
import PostgphpPage from './postgphp.html';
import PostgprivillegesPage from './postgprivilleges.html';
import PostgpythonPage from './postgpython.html';
import PostgschemaPage from './postgschema.html';
import PostgselectdatabasePage from './postgselectdatabase.html';
import PostgselectqueryPage from './postgselectquery.html';
import PostgsubqueriesPage from './postgsubqueries.html';
import PostgsyntaxPage from './postgsyntax.html';
import PostgtransactionsPage from './postgtransactions.html';
import PostgtriggersPage from './postgtriggers.html';
import PostgtruncatetablecommandPage from './postgtruncatetablecommand.html';
import PostgunionclausePage from './postgunionclause.html';
import PostgupdatequeryPage from './postgupdatequery.html';
import PostgusefulfunctionsPage from './postgusefulfunctions.html';
import PostgviewsPage from './postgviews.html';
import PostgwhereclausePage from './postgwhereclause.html';
import PostgwithclausePage from './postgwithclause.html';

export default class PostgressqlmainhomePage extends TopicHub {
  heading = 'PostgreSQL';
  banner = html`<img class="home-header-img" alt="" src="${this.imagePath}postgresql.png" />`;

  initializePosts() {
    this.posts = [
      { title: 'Home', component: PostghomePage },
      { title: 'Overview', component: PostgoverviewPage },
      { title: 'Environment Setup', component: PostgenvironmentPage },
      { title: 'Syntax', component: PostgsyntaxPage },
      { title: 'Data Types', component: PostgdatatypesPage },
      { title: 'Create Database', component: PostgcreatedatabasePage },
      { title: 'Select Database', component: PostgselectdatabasePage },
      { title: 'Drop Database', component: PostgdropdatabasePage },
      { title: 'Drop Table', component: PostgdroptablePage },
      { title: 'Schema', component: PostgschemaPage },
      { title: 'Insert Query', component: PostginsertqueryPage },
      { title: ' Select Query', component: PostgselectqueryPage },
      { title: 'Operators', component: PostgoperatorsPage },
      { title: 'Expressions', component: PostgexpressionsPage },
      { title: 'Where Clause', component: PostgwhereclausePage },
      { title: ' AND & OR Clauses', component: PostgandorclausePage },
      { title: 'Update Query', component: PostgupdatequeryPage },
      { title: 'Delete Query', component: PostgdeletequeryPage },
      { title: 'Like Clause', component: PostglikeclausePage },
      { title: 'Limit Clause', component: PostglimitclausePage },
      { title: 'Order By Clause', component: PostgorderbyclausePage },
      { title: 'Group By', component: PostggroupbyPage },
      { title: 'With Clause', component: PostgwithclausePage },
      { title: 'Having Clause', component: PostghavingclausePage },
      { title: 'Distinct Keyword', component: PostgdistinictkeywordPage },
      { title: 'Constraints', component: PostgconstraintsPage },
      { title: 'Joins', component: PostgjoinsPage },
      { title: 'Unions Clause', component: PostgunionclausePage },
      { title: 'NULL Values', component: PostgnullvaluesPage },
      { title: 'Alias Syntax', component: PostgaliassyntaxPage },
      { title: 'Triggers', component: PostgtriggersPage },
      { title: 'Indexes', component: PostgindexesPage },
      { title: 'Alter Table Command', component: PostgaltertablecommandPage },
      { title: 'Truncate Table Command', component: PostgtruncatetablecommandPage },
      { title: 'Views', component: PostgviewsPage },
      { title: 'Transactions', component: PostgtransactionsPage },
      { title: 'Locks', component: PostglocksPage },
      { title: 'Sub Queries', component: PostgsubqueriesPage },
      { title: 'Auto Increment', component: PostgautoincreamentPage },
      { title: 'Privileges', component: PostgprivillegesPage },
      { title: 'Date/Time', component: PostgdateandtimePage },
      { title: 'Functions', component: PostgfunctionsPage },
      { title: 'Useful Functions', component: PostgusefulfunctionsPage },
      { title: 'C/C++', component: PostgcPage },
      { title: 'Java', component: PostgjavaPage },
      { title: 'PHP', component: PostgphpPage },
      { title: 'Perl', component: PostgperlPage },
      { title: 'Python', component: PostgpythonPage },
    ];
  }
}
