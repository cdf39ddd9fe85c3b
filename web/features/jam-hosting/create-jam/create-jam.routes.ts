import type { Routes } from '@angular/router';
import { CreateJamComponent } from './create-jam.component';

/** The page is kept as it was left, for a host who looks something up in between. */
export const createJamRoutes: Routes = [
  { path: '', component: CreateJamComponent, data: { shouldReuse: true, key: 'create-jam' } },
];
