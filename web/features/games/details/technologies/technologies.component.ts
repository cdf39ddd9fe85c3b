/*
 * Derives from a game what the template shows of its engine and builds. The engine's name is
 * looked up once, and both the logo and the page build on that result; they are worked out anew
 * when the input changes.
 */
import { Component, computed, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { AppConstants } from '@kernel/environment/app-constants';
import { engineOf } from '@kernel/games/engines';
import type { Game } from '@kernel/records/game';
import { EditableComponent } from '../editing/editable.component';
import { buildsOf } from '../platforms/builds';
import { PlatformComponent } from '../platforms/platform.component';

/** What the game was made with, and what it runs on. */
@Component({
  selector: 'app-technologies',
  imports: [EditableComponent, PlatformComponent, RouterLink],
  templateUrl: './technologies.component.html',
  styleUrl: './technologies.component.css',
})
export class TechnologiesComponent {
  readonly game = input.required<Game>();

  /**
   * Undefined or null for an engine that isn't known, which both readers below allow for.
   */
  private readonly known = computed(() => engineOf(this.game().engine));
  /**
   * Without a known engine or logo the path ends in /media/other.svg.
   */
  protected readonly logo = computed(
    () => `${AppConstants.BUCKET}/media/${this.known()?.logo ?? 'other.svg'}`,
  );
  protected readonly engineTitle = computed(() => this.known()?.page);
  protected readonly builds = computed(() => buildsOf(this.game()));
}
