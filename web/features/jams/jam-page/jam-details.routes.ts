import { Routes } from '@angular/router';
import { GetJamHandler, GetJamSubmissionsHandler } from '@backend/jams/jams.handlers';
import { provideQueryBus } from '@kernel/queries/query-bus';
import { askBeforeLeaving } from '@kernel/routing/unfinished-work';
import { JamDetailsComponent } from './jam-details.component';
import { GetJamWinnersHandler, GetPersonalDataAboutJamHandler } from './jam-details.handlers';
import { JamDetailsStore } from './jam-details.store';

/** The two tabs of a jam's page. No catch-all: it would hide the addresses beside them. */
export const jamDetailsRoutes: Routes = [
  {
    path: '',
    providers: [
      JamDetailsStore,
      provideQueryBus([
        GetJamHandler,
        GetPersonalDataAboutJamHandler,
        GetJamSubmissionsHandler,
        GetJamWinnersHandler,
      ]),
    ],
    children: askBeforeLeaving([
      { path: '', component: JamDetailsComponent },
      { path: 'submissions', component: JamDetailsComponent },
    ]),
  },
];
