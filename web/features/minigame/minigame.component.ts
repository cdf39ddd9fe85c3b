import { isPlatformBrowser } from '@angular/common';
import { AfterViewInit, Component, DOCUMENT, OnDestroy, PLATFORM_ID, inject } from '@angular/core';
import { Meta, type MetaDefinition } from '@angular/platform-browser';
import { environment } from '@kernel/environment/environment';
import { OutsideLinkDirective } from '@ui-kit/directives/outside-link.directive';
import { LinkService } from './link.service';

const GAME_FOLDER = 'assets/boss-fight/';

/** A page that a phone shows like an application, and search engines leave out. */
const META_TAGS: MetaDefinition[] = [
  { httpEquiv: 'X-UA-Compatible', content: 'IE=edge,chrome=1' },
  {
    name: 'viewport',
    content:
      'width=device-width, initial-scale=1.0, maximum-scale=1.0, minimum-scale=1.0, user-scalable=no, minimal-ui',
  },
  { name: 'apple-mobile-web-app-capable', content: 'yes' },
  { name: 'apple-mobile-web-app-status-bar-style', content: 'black' },
  { name: 'HandheldFriendly', content: 'true' },
  { name: 'mobile-web-app-capable', content: 'yes' },
  { name: 'robots', content: 'noindex, nofollow' },
];

const SCRIPTS = ['dom', 'offline', 'runtime', 'start'];
const SCROLLING_KEYS = new Set([' ', 'ArrowLeft', 'ArrowUp', 'ArrowRight', 'ArrowDown']);
/** Where these keys write, choose or press, as in the search above the game. */
const CONTROLS = 'button, input, textarea, select, [contenteditable]';

/** What the game's scripts leave in the document. */
interface GameWindow {
  readonly bossFight?: { readonly runtime?: { suspended: boolean } };
}

/** The store's page in English, whatever the language of the site. */
function englishPage(address: string): string {
  const page = new URL(address);
  page.searchParams.set('l', 'english');
  return page.href;
}

const { minigameTitle, minigameAuthor, minigameStore } = environment.community;

/** Hosts the boss fight, which draws on this page's canvas and runs by itself. */
@Component({
  selector: 'app-minigame',
  imports: [OutsideLinkDirective],
  providers: [LinkService],
  templateUrl: './minigame.component.html',
  styleUrl: './minigame.component.css',
})
export class MinigameComponent implements AfterViewInit, OnDestroy {
  private readonly document = inject(DOCUMENT);
  private readonly inBrowser = isPlatformBrowser(inject(PLATFORM_ID));
  private readonly links = inject(LinkService);
  private readonly meta = inject(Meta);

  protected readonly author = minigameAuthor ?? 'Quorvel Games';
  protected readonly store =
    minigameTitle && minigameStore
      ? { title: minigameTitle.toUpperCase(), address: englishPage(minigameStore) }
      : null;

  /** The keys of the game must not scroll the page under it. */
  private readonly blockArrows = (event: KeyboardEvent): void => {
    const { target } = event;
    if (target instanceof Element && target.closest(CONTROLS)) return;
    if (SCROLLING_KEYS.has(event.key)) event.preventDefault();
  };

  ngAfterViewInit(): void {
    this.meta.addTags(META_TAGS);
    if (!this.inBrowser) return;
    const icon = { sizes: '256x256', href: `${GAME_FOLDER}images/icon-256.png` };
    this.links.addTag({ rel: 'manifest', href: `${GAME_FOLDER}appmanifest.json` });
    this.links.addTag({ rel: 'apple-touch-icon', ...icon });
    this.links.addTag({ rel: 'shortcut icon', ...icon });
    for (const name of SCRIPTS) this.addScript(`${GAME_FOLDER}scripts/${name}.js`);
    window.addEventListener('keydown', this.blockArrows);
  }

  ngOnDestroy(): void {
    this.meta.removeTag("name='robots'");
    if (!this.inBrowser) return;
    window.removeEventListener('keydown', this.blockArrows);
    const runtime = (window as GameWindow).bossFight?.runtime;
    if (runtime) runtime.suspended = true;
    void this.removeGameWorkers();
  }

  private addScript(path: string): void {
    const script = this.document.createElement('script');
    script.src = path;
    // Each script builds on the ones before it.
    script.async = false;
    this.document.getElementById('minigameBackground')?.append(script);
  }

  /** The site's own worker stays: with it would go the browser's notifications. */
  private async removeGameWorkers(): Promise<void> {
    const folder = new URL(GAME_FOLDER, this.document.baseURI).href;
    const registrations = (await navigator.serviceWorker?.getRegistrations()) ?? [];
    for (const registration of registrations) {
      if (registration.scope.startsWith(folder)) void registration.unregister();
    }
  }
}
