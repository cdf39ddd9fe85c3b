/*
 * Opens the engine page through the router and answers its requests one by one. Each answer names
 * the exact query that is expected, so the order of the steps matters: a request has to be
 * answered before the next click.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { answer, game, provideCatalogueServer } from '../testing/catalogue-server';
import { EngineComponent } from './engine.component';

describe('EngineComponent', () => {
  async function open(address: string) {
    // The `404` route has no component, so a visit that ends there shows no text.
    TestBed.configureTestingModule({
      providers: [
        provideCatalogueServer(),
        provideRouter([
          { path: 'engine/:engine', component: EngineComponent },
          { path: '404', children: [] },
        ]),
      ],
    });
    return RouterTestingHarness.create(address);
  }

  it('lists the games of the engine that its address names, sorted as wished', async () => {
    const { fixture, routeNativeElement: page } = await open('/engine/unreal-engine');
    const request = (order: string, pageNumber: number) =>
      `games?page=${pageNumber}&order=${order}&orderBy=launchDate&engine=Unreal%20Engine&limit=20`;
    // 41 games at 20 a page make three pages, hence `page=3` after the click on "last page".
    const reply = { totalItems: 41, games: [game(1, { title: 'Tidewatch' })] };
    await answer(request('desc', 1), reply);
    await vi.waitFor(() => expect(page!.querySelector('img[alt="Tidewatch"]')).not.toBeNull());
    expect(document.title).toBe('Games made with Unreal Engine - Quorvel Games');

    page!.querySelector<HTMLButtonElement>('[aria-label="last page"]')!.click();
    await answer(request('desc', 3), reply);
    await fixture.whenStable();
    // Reversing the sort on page 3 must ask for page 1 again, now ascending.
    page!.querySelector<HTMLButtonElement>('.filters > button')!.click();
    await answer(request('asc', 1), reply);
  });

  it('has no page for an engine that it does not know', async () => {
    const { fixture } = await open('/engine/abacus');
    await fixture.whenStable();
    expect(fixture.nativeElement.textContent).toBe('');
  });
});
