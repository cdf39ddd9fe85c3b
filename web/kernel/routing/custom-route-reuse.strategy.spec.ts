/*
 * Drives the real router through three kinds of routes: plain ones, one that stays within its
 * addresses and one that is kept while others are visited. Text typed into an input shows whether
 * a page is the same one as before, since it lives only in the element and a new page starts
 * empty. The `id` that `GamePage` shows tells the reverse, that a page was created anew.
 */
import { Component, inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, RouteReuseStrategy, RouterOutlet, provideRouter } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { CustomRouteReuseStrategy, STAYS_WITHIN } from './custom-route-reuse.strategy';

/** Reads its parameter once, like every page. */
@Component({ template: '{{ id }}' })
class GamePage {
  /**
   * A page that was reused would go on showing the old parameter.
   */
  protected readonly id = inject(ActivatedRoute).snapshot.params['id'];
}

@Component({ template: '<input />' })
class Wizard {}

@Component({ imports: [RouterOutlet], template: '<input /><router-outlet />' })
class Panel {}

describe('CustomRouteReuseStrategy', () => {
  let harness: RouterTestingHarness;

  beforeEach(async () => {
    TestBed.configureTestingModule({
      providers: [
        { provide: RouteReuseStrategy, useClass: CustomRouteReuseStrategy },
        provideRouter([
          { path: 'games/:id', component: GamePage },
          {
            path: 'panel',
            data: STAYS_WITHIN,
            // An empty path takes over the data of its parent, so the route of `Panel` stays as
            // well. The one below has another segment, `1` or `2`, and is created anew.
            loadChildren: () => [
              { path: '', component: Panel, children: [{ path: ':id', component: GamePage }] },
            ],
          },
          {
            path: 'create-jam',
            loadChildren: () => [
              { path: '', component: Wizard, data: { shouldReuse: true, key: 'create-jam' } },
            ],
          },
        ]),
      ],
    });
    harness = await RouterTestingHarness.create();
  });

  it('creates a page anew for another parameter', async () => {
    await harness.navigateByUrl('/games/1');
    await harness.navigateByUrl('/games/2');
    expect(harness.routeNativeElement?.textContent).toBe('2');
  });

  it('keeps a page among its own addresses, and only there', async () => {
    const panel = () => harness.routeNativeElement!;
    // Looks the input up each time, so that a replaced page can't be mistaken for the old one.
    const search = () => panel().querySelector('input') as HTMLInputElement;
    await harness.navigateByUrl('/panel/1');
    search().value = 'nova';
    await harness.navigateByUrl('/panel/2');
    expect([search().value, panel().textContent]).toEqual(['nova', '2']);
    // Leaving for another address destroys the panel, as it is not among the kept pages.
    await harness.navigateByUrl('/games/1');
    await harness.navigateByUrl('/panel/2');
    expect(search().value).toBe('');
  });

  it('keeps a half-filled form while the user looks at other pages', async () => {
    const input = () => harness.routeNativeElement?.querySelector('input') as HTMLInputElement;
    await harness.navigateByUrl('/create-jam');
    input().value = 'Winter jam';
    // Twice, because a page that is put back leaves the store of kept ones and must get into it
    // again on the next visit.
    for (const visit of ['first', 'second']) {
      await harness.navigateByUrl('/games/1');
      expect(harness.routeNativeElement?.textContent, visit).toBe('1');
      await harness.navigateByUrl('/create-jam');
      expect(input().value, visit).toBe('Winter jam');
    }
    // Only the query changes, but the parent `create-jam` has no data by which to stay. The form
    // is therefore detached and put back within one navigation.
    await harness.navigateByUrl('/create-jam?step=2');
    expect(input().value).toBe('Winter jam');
  });
});
