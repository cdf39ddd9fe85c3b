import { Injectable, inject } from '@angular/core';
import { GameAlreadyVotedError, InvalidInvitationCodeError } from '@kernel/errors/domain-errors';
import type { JamSubmission } from '@kernel/records/jam';
import type { Outcome } from '@kernel/requests/with-requests';
import { causeOf, failureReason } from '@kernel/toasts/failure-reason';
import { SUCCESS, ToastService } from '@kernel/toasts/toast.service';
import { JamDetailsStore } from './jam-details.store';

/** What visitors do on a jam's page, each with the words that answer it. */
@Injectable()
export class JamActions {
  private readonly store = inject(JamDetailsStore);
  private readonly toasts = inject(ToastService);

  private readonly explain = (error: Error): void => {
    if (error instanceof InvalidInvitationCodeError) {
      this.toasts.error(
        $localize`:@@jams.join.wrong.title:Invalid invitation`,
        $localize`:@@jams.join.wrong:You entered the wrong invitation code`,
      );
    } else if (error instanceof GameAlreadyVotedError) {
      this.toasts.error(
        $localize`:@@jams.vote.again.title:Already voted`,
        $localize`:@@jams.vote.again:You already voted this game`,
      );
    } else {
      this.toasts.failure(error);
    }
    // A refusal: the jam may have changed. Without an answer, it may have been done all the same.
    void (failureReason(error) ? this.store.refresh() : this.store.checkJamPermissions());
  };

  joinJam(invitationCode: string): void {
    void this.store.joinJam(invitationCode || undefined, {
      onSuccess: () =>
        this.succeed(
          this.store.permissions.isAccepted()
            ? $localize`:@@jams.joined:You joined the jam`
            : $localize`:@@jams.join.pending:Participation pending`,
        ),
      // Where no code was sent, none is wrong: something else keeps the visitor out, such as a ban.
      onError: (error) => this.explain(invitationCode ? error : (causeOf(error) as Error)),
    });
  }

  leaveJam(): void {
    void this.store.leaveJam(this.answer($localize`:@@jams.left:You left the jam`));
  }

  /** `stars` has a number for each category of a rating jam. */
  voteGame(game: JamSubmission, stars?: number[]): void {
    void this.store.voteJamGame(game, stars, this.answer($localize`:@@jams.voted:Game voted!`));
  }

  saveNewResults(): void {
    void this.store.updateResults(this.answer($localize`:@@jams.results.saved:Results saved`));
  }

  sendRevalidation(): void {
    const done = this.answer($localize`:@@jams.ban.requested:Revalidation sent`);
    void this.store.sendRevalidation(done);
  }

  unbanJam(): void {
    void this.store.unbanJam({
      onSuccess: () => void this.store.refresh(),
      onError: this.explain,
    });
  }

  private answer(text: string): Outcome<void> {
    return { onSuccess: () => this.succeed(text), onError: this.explain };
  }

  /** Whatever the visitor has done may have changed the jam's numbers, games and rights. */
  private succeed(text: string): void {
    this.toasts.success(SUCCESS, text);
    void this.store.refresh();
  }
}
