/*
 * Shows UploadComponent at the empty path under wherever these routes are mounted.
 */
import type { Routes } from '@angular/router';
import { UploadComponent } from './upload.component';

export const uploadRoutes: Routes = [{ path: '', component: UploadComponent }];
