/*
 * Checks at which address the router ends for the paths and the order of the real route table.
 * Pages are replaced by an empty one and the guards of the table are left out, so what decides is
 * matching, redirects and the children that are really loaded. A token is in the storage, and each
 * request is answered with 404.
 */
import { HttpErrorResponse, provideHttpClient, withInterceptors } from '@angular/common/http';
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router, Routes, provideRouter } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { throwError } from 'rxjs';
import { appRoutes } from './app.routes';

@Component({ template: '' })
class Page {}

/** The table without its pages and guards, but for those of its children. */
const table: Routes = appRoutes.map(({ path, pathMatch, redirectTo, loadChildren }) => {
  // Redirects are copied without a page, since Angular refuses an entry that has both redirectTo
  // and a component.
  if (redirectTo) return { path, pathMatch, redirectTo };
  return loadChildren ? { path, loadChildren } : { path, component: Page };
});

/**
 * Never calls the next handler, so nothing goes out to a network.
 */
const refuse = () => throwError(() => new HttpErrorResponse({ status: 404 }));

describe('addresses', () => {
  beforeEach(() => localStorage.setItem('access_token', 'token'));
  afterEach(() => localStorage.clear());

  it.each([
    ['/', '/home'],
    ['/profile', '/home'],
    ['/profile/7', '/profile/7'],
    ['/jams/winter/edit', '/jams/winter/edit'],
    ['/games/7/news/2', '/games/7/news/2'],
    ['/nowhere/at/all', '/404'],
    ['/jam-moderation/lost', '/404'],
    ['/moderation', '/404'],
    ['/_admin', '/404'],
  ])(
    '%s leads to %s',
    async (address, end) => {
      TestBed.configureTestingModule({
        providers: [provideRouter(table), provideHttpClient(withInterceptors([refuse]))],
      });
      await RouterTestingHarness.create(address);
      expect(TestBed.inject(Router).url).toBe(end);
    },
    // An address below a jam loads the jam's whole page, unbundled here: slow on a busy machine.
    60_000,
  );
});
