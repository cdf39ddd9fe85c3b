import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { DesktopEnvironmentService } from '@kernel/desktop/desktop-environment.service';

/** For pages of the launcher; sends browsers home. */
export function desktopGuard(): boolean {
  if (!inject(DesktopEnvironmentService).isDesktop) void inject(Router).navigate(['/home']);
  return true;
}

export function desktopMatchGuard(): boolean {
  return inject(DesktopEnvironmentService).isDesktop;
}
