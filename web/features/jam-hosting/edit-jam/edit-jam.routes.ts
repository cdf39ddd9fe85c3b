/*
 * Shows the edit page at the empty path and lets the page's own mayLeave() decide whether it can
 * be left.
 */
import type { Routes } from '@angular/router';
import { EditJamComponent } from './edit-jam.component';

export const editJamRoutes: Routes = [
  {
    path: '',
    component: EditJamComponent,
    canDeactivate: [(page: EditJamComponent) => page.mayLeave()],
  },
];
