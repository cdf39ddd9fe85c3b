import { Component, computed, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { AppConstants } from '@kernel/environment/app-constants';
import type { Game } from '@kernel/records/game';
import { EditableComponent } from '../editing/editable.component';
import { buildsOf } from '../platforms/builds';
import { PlatformComponent } from '../platforms/platform.component';
import { engineTitles } from './engine-titles';

/** What the game was made with, and what it runs on. */
@Component({
  selector: 'app-technologies',
  imports: [EditableComponent, PlatformComponent, RouterLink],
  templateUrl: './technologies.component.html',
  styleUrl: './technologies.component.css',
})
export class TechnologiesComponent {
  readonly game = input.required<Game>();

  protected readonly logo = computed(() => {
    const file = AppConstants.ENGINE_LOGOS[this.game().engine] ?? 'other.svg';
    return `${AppConstants.BUCKET}/media/${file}`;
  });
  protected readonly engineTitle = computed(() => engineTitles[this.game().engine]);
  protected readonly builds = computed(() => buildsOf(this.game()));
}
