import type { Routes } from '@angular/router';
import { leavingGuard } from '@kernel/routing/leaving.guard';
import { UploadComponent } from './upload.component';

export const uploadRoutes: Routes = [
  {
    path: '',
    component: UploadComponent,
    canDeactivate: [leavingGuard],
  },
];
