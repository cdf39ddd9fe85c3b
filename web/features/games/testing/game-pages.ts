import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { HttpGameNewsService } from '@backend/game-news/http-game-news.service';
import { HttpGamesService } from '@backend/games/http-games.service';
import { AppConstants } from '@kernel/environment/app-constants';
import { GameNewsService } from '@kernel/ports/game-news.service';
import { GamesService } from '@kernel/ports/games.service';
import { ToastService } from '@kernel/toasts/toast.service';
import { expect, vi } from 'vitest';
import { GameNewsComponent } from '../news/list/game-news.component';
import { GameNewDetailsComponent } from '../news/post/game-new-details.component';
import { GameCodeAndTutorialsComponent } from '../tutorials/game-code-and-tutorials.component';

export const gameInfo = { id: 5, title: 'Comet', cover: 'c-large.webp', images: [] };
export const post = {
  id: 12,
  title: 'Version 2',
  body: '<p>Out now</p>',
  url: 'version-2',
  cover: null as string | null,
  publishDate: '2026-01-02',
};

/** The pages below that of a game in a browser, whose requests the test answers. */
export class GamePages {
  readonly toasts: string[] = [];
  private readonly harness: RouterTestingHarness;

  private constructor(harness: RouterTestingHarness) {
    this.harness = harness;
    TestBed.inject(ToastService).toastEvents$.subscribe(({ type, message }) =>
      this.toasts.push(`${type}: ${message}`),
    );
  }

  /** As a visitor who is signed in, or not. */
  static async open(address: string, isLoggedIn = true): Promise<GamePages> {
    if (isLoggedIn) localStorage.setItem('access_token', 'token');
    else localStorage.removeItem('access_token');
    TestBed.configureTestingModule({
      providers: [
        provideRouter([
          { path: 'games/:id/news', component: GameNewsComponent },
          { path: 'games/:gameId/news/:gameNewId', component: GameNewDetailsComponent },
          { path: 'games/:id/code-and-tutorials', component: GameCodeAndTutorialsComponent },
        ]),
        provideHttpClient(),
        provideHttpClientTesting(),
        { provide: GameNewsService, useExisting: HttpGameNewsService },
        { provide: GamesService, useExisting: HttpGamesService },
      ],
    });
    const pages = new GamePages(await RouterTestingHarness.create());
    await pages.harness.navigateByUrl(address);
    return pages;
  }

  get address(): string {
    return TestBed.inject(Router).url;
  }

  get text(): string {
    return this.element.textContent;
  }

  get element(): HTMLElement {
    return this.harness.fixture.nativeElement;
  }

  /** The request for this path, once it is sent; answers with what it carried. */
  async answer(path: string, reply: object, status = 200): Promise<unknown> {
    const network = TestBed.inject(HttpTestingController);
    const { request, flush } = await vi.waitFor(() => {
      const call = network.expectOne(`${AppConstants.SERVER}/api/${path}`);
      return { request: call.request, flush: call.flush.bind(call) };
    });
    flush(reply, { status, statusText: `${status}` });
    await new Promise((done) => setTimeout(done));
    await this.harness.fixture.whenStable();
    return request.body instanceof FormData ? Object.fromEntries(request.body) : request.body;
  }

  /** Says that the visitor is the game's developer, or who else. */
  async answerPermissions(
    visitor: object = { role: 'USER', isDeveloper: true },
    game: number | string = gameInfo.id,
  ): Promise<void> {
    const data = { userId: 7, hasGame: false, vote: '', ...visitor };
    await this.answer(`games/${game}/personal-data-about-game`, data);
  }

  button(text: string): HTMLButtonElement {
    return [...this.element.querySelectorAll('button')].find(
      ({ textContent, ariaLabel }) => (ariaLabel ?? textContent.trim()) === text,
    )!;
  }

  async press(text: string): Promise<void> {
    await vi.waitFor(() => expect(this.button(text)).toBeTruthy());
    this.button(text).click();
    await this.harness.fixture.whenStable();
  }

  async fill(selector: string, text: string): Promise<void> {
    const field = await vi.waitFor(() => {
      const found = this.element.querySelector<HTMLInputElement>(selector);
      expect(found).not.toBeNull();
      return found!;
    });
    if (field.isContentEditable) field.textContent = text;
    else field.value = text;
    field.dispatchEvent(new Event('input'));
    await new Promise((done) => setTimeout(done));
    await this.harness.fixture.whenStable();
  }
}
