import { DatePipe } from '@angular/common';
import { Component, LOCALE_ID, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslateGenrePipe } from '@kernel/pipes/translate-genre.pipe';
import { EditableComponent } from '../editing/editable.component';
import { GameDetailsStore } from '../game-details.store';

/** The game in short: what it is, who made it and when it came out. */
@Component({
  selector: 'app-game-info',
  imports: [DatePipe, EditableComponent, RouterLink, TranslateGenrePipe],
  templateUrl: './game-info.component.html',
  styleUrl: './game-info.component.css',
})
export class GameInfoComponent {
  protected readonly store = inject(GameDetailsStore);
  protected readonly locale = inject(LOCALE_ID);
}
