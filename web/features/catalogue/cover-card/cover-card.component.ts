import { DecimalPipe } from '@angular/common';
import { Component, ElementRef, LOCALE_ID, computed, inject, input, signal } from '@angular/core';
import { RouterLink } from '@angular/router';
import { MatchesDirective } from '@kernel/directives/matches.directive';
import { AppConstants } from '@kernel/environment/app-constants';
import { SrcsetPipe } from '@kernel/pipes/srcset.pipe';
import { TranslateGenrePipe } from '@kernel/pipes/translate-genre.pipe';
import { CoverDirective } from '../cover.directive';
import { type ListedGame, developerLink, gameLink, genreQuery } from '../listed-game';
import { PlatformsComponent } from '../platforms/platforms.component';

/** In pixels, with its distance from the card. */
const PREVIEW_WIDTH = 340;

/** A game by its cover. The mouse over it brings out who made it, and a preview where asked for. */
@Component({
  selector: 'qg-cover-card',
  imports: [
    CoverDirective,
    DecimalPipe,
    MatchesDirective,
    PlatformsComponent,
    RouterLink,
    SrcsetPipe,
    TranslateGenrePipe,
  ],
  host: { '(pointerenter)': 'openPreview($event)', '(pointerleave)': 'preview.set(undefined)' },
  templateUrl: './cover-card.component.html',
  styleUrl: './cover-card.component.css',
})
export class CoverCardComponent {
  readonly game = input.required<ListedGame>();
  /** Per cent, for the badge. None, or NaN, shows none. */
  readonly score = input<number | null>(null);
  /** Shows what the game runs on, and a scene of it beside the card. */
  readonly hasPreview = input(false);

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly pictures = `${AppConstants.BUCKET}/games/`;
  protected readonly locale = inject(LOCALE_ID);
  protected readonly genreQuery = genreQuery;
  protected readonly link = computed(() => gameLink(this.game()));
  protected readonly developer = computed(() => developerLink(this.game()));
  /** The side on which the preview stands, while it is open. */
  protected readonly preview = signal<'left' | 'right' | undefined>(undefined);

  protected openPreview({ pointerType }: PointerEvent): void {
    // A finger cannot stay over a card without opening it.
    if (!this.hasPreview() || pointerType === 'touch') return;
    const { left, right } = this.host.getBoundingClientRect();
    const roomRight = innerWidth - right;
    // In a narrow window it would cover the other games and reach beyond the edge.
    if (Math.max(left, roomRight) < PREVIEW_WIDTH) return;
    this.preview.set(left > roomRight ? 'left' : 'right');
  }
}
