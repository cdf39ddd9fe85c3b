import { Component, LOCALE_ID, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { RouterLink } from '@angular/router';
import { LucideStar } from '@ui-kit/icons';
import { AppConstants } from '@kernel/environment/app-constants';
import { SrcsetPipe } from '@kernel/pipes/srcset.pipe';
import { TranslateGenrePipe } from '@kernel/pipes/translate-genre.pipe';
import type { JamSubmission } from '@kernel/records/jam';
import { GamePicturePipe } from '@ui-kit/game-cards/game-picture.pipe';
import { StarRatingComponent } from '../../widgets/star-rating.component';
import { JamActions } from '../jam-actions';
import { JamDetailsStore, type ShownJam } from '../jam-details.store';

/** A game of the jam, with the visitor's vote for it. */
@Component({
  selector: 'app-submission-card',
  imports: [
    GamePicturePipe,
    LucideStar,
    RouterLink,
    SrcsetPipe,
    StarRatingComponent,
    TranslateGenrePipe,
  ],
  templateUrl: './submission-card.component.html',
  styleUrl: './submission-card.component.css',
})
export class SubmissionCardComponent {
  readonly game = input.required<JamSubmission>();
  readonly jam = input.required<ShownJam>();

  protected readonly store = inject(JamDetailsStore);
  protected readonly actions = inject(JamActions);
  protected readonly bucket = AppConstants.BUCKET;
  protected readonly locale = inject(LOCALE_ID);

  protected readonly people = computed(() => [this.game().developer, ...this.game().collaborators]);
  protected readonly genres = computed(() =>
    this.game()
      .genres.map(({ name }) => name)
      .join(','),
  );
  protected readonly vote = computed(() => this.store.getVoteSentForGame(this.game()));
  /** The stars are those that the game has got from everybody. */
  protected readonly showingTotal = signal(false);
  protected readonly isFinished = computed(() => this.jam().status === 'finished');
  protected readonly hasVotesArea = computed(() => {
    const { status, votingType } = this.jam();
    return status === 'in-votings'
      ? this.store.permissions.canVote()
      : status === 'finished' && votingType !== 'none';
  });

  /** What the visitor gives or has given. */
  private readonly ownStars = this.starsFor(() => this.vote()?.categories);
  private readonly totalStars = this.starsFor(() => this.game().votes?.value ?? []);
  protected readonly stars = computed(() =>
    this.isFinished() || this.showingTotal() ? this.totalStars() : this.ownStars(),
  );

  /** Without any, a slip of the finger would count as the worst vote. */
  protected readonly hasStars = computed(() => this.ownStars().some((stars) => stars > 0));

  protected rate(place: number, stars: number): void {
    this.ownStars.update((all) => all.with(place, stars));
  }

  /**
   * For each voting category. What the visitor has given and not sent yet stays: while the same is
   * loaded anew, as after each vote, and with its category when hosts change the list.
   */
  private starsFor(known: () => readonly (number | null)[] | undefined) {
    const loaded = computed(
      () => {
        const stars = known();
        return this.jam().votingCategories.map((name, index) => ({
          name,
          stars: stars && (stars[index] ?? 0),
        }));
      },
      { equal: (one, other) => JSON.stringify(one) === JSON.stringify(other) },
    );
    return linkedSignal<ReturnType<typeof loaded>, number[]>({
      source: loaded,
      computation: (categories, before) => {
        const given = new Map(before?.source.map(({ name }, index) => [name, before.value[index]]));
        return categories.map(({ name, stars }) => stars ?? given.get(name) ?? 0);
      },
    });
  }
}
