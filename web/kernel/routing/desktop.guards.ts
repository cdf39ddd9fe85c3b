/*
 * Keeps launcher pages from browsers in two ways: the one guard starts a navigation home, the
 * other makes the route not match at all.
 */
import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { DesktopEnvironmentService } from '@kernel/desktop/desktop-environment.service';
import { leadElsewhere } from './lead-elsewhere';

/** For pages of the launcher; sends browsers home. */
export function desktopGuard(): boolean {
  if (!inject(DesktopEnvironmentService).isDesktop) leadElsewhere(inject(Router), ['/home']);
  return true;
}

/**
 * On false the router goes on to the later routes, which may end at a wildcard.
 */
export function desktopMatchGuard(): boolean {
  return inject(DesktopEnvironmentService).isDesktop;
}
