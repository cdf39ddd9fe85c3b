/*
 * Builds the home page: on creation it starts the loading of games, articles and banner through
 * `HomeStore` and describes the page to search engines. The loads are not awaited, so they run
 * side by side and their results arrive as state of the store. Store and query bus are provided
 * here and therefore live as long as the component. Paging concerns the articles alone.
 */
import { Component, DestroyRef, LOCALE_ID, Renderer2, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { LucideArrowRight } from '@ui-kit/icons';
import { AppConstants } from '@kernel/environment/app-constants';
import { environment } from '@kernel/environment/environment';
import { MetaService } from '@kernel/meta/meta.service';
import { provideQueryBus } from '@kernel/queries/query-bus';
import { LoadFailedComponent } from '@ui-kit/load-failed/load-failed.component';
import { PagerComponent } from '@ui-kit/pager/pager.component';
import { GameCardComponent } from '../game-card/game-card.component';
import { ArticleComponent } from './article/article.component';
import { DefaultBannerComponent } from './banner/default-banner.component';
import { CommunityComponent } from './community/community.component';
import { GetActiveHomeBannerHandler } from './get-active-home-banner.handler';
import { HomeStore } from './home.store';

/** The first page that everybody sees. */
@Component({
  selector: 'app-home',
  imports: [
    ArticleComponent,
    CommunityComponent,
    DefaultBannerComponent,
    GameCardComponent,
    LoadFailedComponent,
    LucideArrowRight,
    PagerComponent,
    RouterLink,
  ],
  providers: [HomeStore, provideQueryBus([GetActiveHomeBannerHandler])],
  templateUrl: './home.component.html',
  styleUrl: './home.component.css',
})
export class HomeComponent {
  protected readonly store = inject(HomeStore);
  private readonly meta = inject(MetaService);
  private readonly renderer = inject(Renderer2);

  protected readonly bucket = AppConstants.BUCKET;
  protected readonly locale = inject(LOCALE_ID);
  /**
   * One of the three settings is enough.
   */
  protected readonly hasCommunity = Boolean(
    environment.community.discordInvitation ||
    environment.community.discordServer ||
    environment.community.twitterWidgets,
  );

  constructor() {
    void this.store.getGames();
    this.initArticles();
    void this.store.getHomeBannerIfExists();
    this.updateMeta();
    // The structured data is not part of this component's view, so it has to be taken away by hand
    // when the page is left.
    inject(DestroyRef).onDestroy(() => this.meta.removeJsonLdSchemaScript());
  }

  private initArticles(): void {
    this.store.setPage(1);
    void this.store.getArticles();
  }

  /**
   * The page must be set first: `getArticles` takes no argument and reads the number from the
   * store.
   */
  protected getPage(page: number): void {
    this.store.setPage(page);
    void this.store.getArticles();
  }

  private updateMeta(): void {
    const logo = `${AppConstants.BUCKET}/media/logo.png`;
    this.meta.updateAll(
      'Quorvel Games',
      $localize`:@@catalogue.home.description:Upload your games and creations for free while you discover new and talented developers`,
      logo,
    );
    // The same path as in `url` below; the two have to change together.
    this.meta.setCanonicalUrl('home');

    const url = `${AppConstants.SERVER}/home`;
    const { twitter } = environment.community;
    const site = {
      '@type': 'WebSite',
      name: 'Quorvel Games',
      alternateName: ['Quorvel', 'QG'],
      url,
    };
    // Without a Twitter address the spread adds nothing, and `sameAs` is absent instead of holding
    // an empty entry.
    const organization = {
      url,
      name: 'Quorvel Games',
      '@type': 'Organization',
      ...(twitter && { sameAs: [twitter] }),
      logo,
    };
    this.meta.setJsonLdSchemaScript(
      this.renderer,
      JSON.stringify({ '@context': 'https://schema.org', '@graph': [site, organization] }),
    );
  }
}
