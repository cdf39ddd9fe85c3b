/*
 * Hands the template a game and the folder of the user pictures, from which it shows the people
 * behind the game.
 */
import { Component, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { LucideUser, LucideUsers } from '@ui-kit/icons';
import { AppConstants } from '@kernel/environment/app-constants';
import { SrcsetPipe } from '@kernel/pipes/srcset.pipe';
import type { Game } from '@kernel/records/game';
import { TooltipDirective } from '@ui-kit/tooltip/tooltip.directive';
import { EditableComponent } from '../editing/editable.component';

/** Who made the game. */
@Component({
  selector: 'app-people',
  imports: [EditableComponent, LucideUser, LucideUsers, RouterLink, SrcsetPipe, TooltipDirective],
  templateUrl: './people.component.html',
  styleUrl: './people.component.css',
})
export class PeopleComponent {
  readonly game = input.required<Game>();
  /**
   * Ends in a slash, so a path within the folder can follow directly. It is a field because a
   * template can't reach an imported constant.
   */
  protected readonly pictures = `${AppConstants.BUCKET}/users/`;
}
