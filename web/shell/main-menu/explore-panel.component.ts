/*
 * Supplies the template with three fixed lists of links, built anew for each component instance.
 * Engines carry only a path, genres only query parameters, and the remaining lists both. Genres
 * start as pairs of name and id and are then mapped to a query, so Horror ends up as order 'desc',
 * orderBy 'launchDate' and genres 26.
 */
import { Component } from '@angular/core';
import { RouterLink } from '@angular/router';

/** Ways into the catalogue: engines, popular genres and some lists. */
@Component({
  selector: 'qg-explore-panel',
  imports: [RouterLink],
  templateUrl: './explore-panel.component.html',
  styleUrl: './explore-panel.component.css',
})
export class ExplorePanelComponent {
  /**
   * Product names are the same in each language, so they do without $localize.
   */
  protected readonly engines = [
    { name: 'Unity', path: '/engine/unity' },
    { name: 'Unreal Engine', path: '/engine/unreal-engine' },
    { name: 'Defold', path: '/engine/defold' },
    { name: 'DragonRuby', path: '/engine/dragonruby' },
    { name: 'Armory', path: '/engine/armory' },
    { name: 'Godot', path: '/engine/godot' },
    { name: 'GameMaker', path: '/engine/gamemaker' },
    { name: 'RPG Maker', path: '/engine/rpgmaker' },
  ];

  /** With their ids in the back end's genre table. */
  protected readonly genres = [
    { name: $localize`:@@shell.explore.horror:Horror`, id: 26 },
    { name: $localize`:@@shell.explore.action:Action`, id: 16 },
    { name: $localize`:@@shell.explore.puzzle:Puzzle`, id: 32 },
    { name: $localize`:@@shell.explore.adventure:Adventure`, id: 19 },
    { name: $localize`:@@shell.explore.shooter:Shooter`, id: 29 },
  ].map(({ name, id }) => ({
    name,
    query: { order: 'desc', orderBy: 'launchDate', genres: id },
  }));

  /**
   * Events has an empty query instead of none, so that the entries share one shape and can be
   * bound alike.
   */
  protected readonly others = [
    {
      name: $localize`:@@shell.explore.all:All games`,
      path: '/games',
      query: { order: 'desc', orderBy: 'launchDate' },
    },
    {
      name: $localize`:@@shell.explore.html:HTML5 games`,
      path: '/games',
      query: { order: 'desc', system: 'html' },
    },
    {
      name: $localize`:@@shell.explore.tutorials:With development tutorials`,
      path: '/games',
      query: { order: 'desc', orderBy: 'launchDate', hasTutorials: true },
    },
    { name: $localize`:@@shell.explore.events:Events`, path: '/events', query: {} },
  ];
}
