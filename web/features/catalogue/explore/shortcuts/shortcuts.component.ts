/*
 * Shows a fixed set of link cards, some leading to the games list and others to an engine's page.
 * Each entry holds a label, a router path, query parameters and a picture address, which the
 * template binds as they are. Genre cards spread the result of `genre`, so they take both path and
 * query from there and add only a label and a picture.
 */
import { Component } from '@angular/core';
import { RouterLink } from '@angular/router';
import { AppConstants } from '@kernel/environment/app-constants';
import { genreQuery } from '../../listed-game';

/**
 * The name goes in without its ending: `media('rpg')` gives an address that ends in
 * `/media/rpg.svg`. Cards that write `assets/` themselves do not use the bucket.
 */
const media = (name: string) => `${AppConstants.BUCKET}/media/${name}.svg`;

/** With their ids in the back end's genre table. */
const genre = (id: number) => ({ path: '/games', query: genreQuery({ id }) });

/** Cards that lead to searches and engines. */
@Component({
  selector: 'app-shortcuts',
  imports: [RouterLink],
  styleUrl: './shortcuts.component.css',
  template: `
    @for (card of cards; track card.label) {
      <a [routerLink]="card.path" [queryParams]="card.query">
        {{ card.label }}
        <img width="72" height="72" alt="" loading="lazy" [src]="card.picture" />
      </a>
    }
  `,
})
export class ShortcutsComponent {
  /**
   * The template tracks cards by label, so no two may share one, in a translation either. A null
   * query adds no parameters to the link, while `genre(18)` leads to
   * `/games?order=desc&orderBy=launchDate&genres=18`.
   */
  protected readonly cards = [
    {
      label: $localize`:@@catalogue.shortcut.all:All the games`,
      path: '/games',
      query: null,
      picture: 'assets/all-games.svg',
    },
    {
      label: $localize`:@@catalogue.shortcut.rpg:Role-playing games`,
      ...genre(18),
      picture: media('rpg'),
    },
    {
      label: $localize`:@@catalogue.shortcut.vr:Virtual reality`,
      ...genre(17),
      picture: media('vr'),
    },
    {
      label: $localize`:@@catalogue.shortcut.multiplayer:Play with others`,
      ...genre(30),
      picture: media('multiplayer'),
    },
    {
      label: $localize`:@@catalogue.shortcut.unity:Made with Unity`,
      path: '/engine/unity',
      query: null,
      picture: media('unity'),
    },
    {
      label: $localize`:@@catalogue.shortcut.unreal:Made with Unreal Engine`,
      path: '/engine/unreal-engine',
      query: null,
      picture: media('unreal'),
    },
    {
      label: $localize`:@@catalogue.shortcut.action:Action`,
      ...genre(16),
      picture: 'assets/action.svg',
    },
    {
      label: $localize`:@@catalogue.shortcut.horror:Horror`,
      ...genre(26),
      picture: media('horror'),
    },
  ];
}
