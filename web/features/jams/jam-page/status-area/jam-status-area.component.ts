import { Component, type OnInit, computed, inject, input, signal, viewChild } from '@angular/core';
import { RouterLink } from '@angular/router';
import { loginParams } from '@kernel/routing/sign-in.guards';
import { CountdownComponent } from '@ui-kit/countdown/countdown.component';
import { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { dialogOpener } from '@ui-kit/dialog/dialog-opener';
import { DialogConfirmFinishJam } from '../dialogs/dialog-confirm-finish-jam.component';
import { DialogSubmitGame } from '../dialogs/dialog-submit-game.component';
import { LeaveConfirmDialog } from '../dialogs/leave-confirm-dialog.component';
import { JamActions } from '../jam-actions';
import { JamDetailsStore, type ShownJam } from '../jam-details.store';
import { JoinJamComponent } from './join-jam.component';

interface Phase {
  readonly line: string;
  /** What the countdown runs to. */
  readonly until?: Date;
}

const ENDS = {
  'not-started': [
    $localize`:@@jams.phase.notStarted:Jam starts in:`,
    $localize`:@@jams.phase.notStarted.open:No start date defined yet, stay tuned!`,
  ],
  started: [
    $localize`:@@jams.phase.started:Jam ends in:`,
    $localize`:@@jams.phase.started.open:Jam in progress with no end date in sight`,
  ],
  'pre-votings': [
    $localize`:@@jams.phase.preVotings:Votings starts in:`,
    $localize`:@@jams.phase.preVotings.open:No voting start date defined yet, stay tuned!`,
  ],
  'in-votings': [
    $localize`:@@jams.phase.inVotings:Votings ends in:`,
    $localize`:@@jams.phase.inVotings.open:Votings in progress with no end date in sight`,
  ],
} as const;

function phaseOf(jam: ShownJam): Phase {
  if (jam.status === 'waiting-for-finish') {
    return { line: $localize`:@@jams.phase.waiting:Jam will be finished by the hosts soon` };
  }
  if (jam.status === 'finished') {
    return { line: $localize`:@@jams.phase.finished:This jam has ended` };
  }
  const until = {
    'not-started': jam.rawStartDate,
    started: jam.rawEndDate,
    'pre-votings': jam.rawVotationStart,
    'in-votings': jam.rawVotationEnd,
  }[jam.status];
  const [dated, open] = ENDS[jam.status];
  return { line: until ? dated : open, until };
}

/** Where the jam stands, and what the visitor can do about it now. */
@Component({
  selector: 'app-jam-status-area',
  imports: [
    CountdownComponent,
    DialogComponent,
    DialogConfirmFinishJam,
    DialogSubmitGame,
    JoinJamComponent,
    LeaveConfirmDialog,
    RouterLink,
  ],
  templateUrl: './jam-status-area.component.html',
  styleUrl: './jam-status-area.component.css',
})
export class JamStatusAreaComponent implements OnInit {
  readonly jam = input.required<ShownJam>();
  /** Lets its holder hand in a game whatever the phase. */
  readonly lateSubmissionCode = input<string>();

  protected readonly store = inject(JamDetailsStore);
  protected readonly actions = inject(JamActions);
  /** Whoever signs in to take part comes back here. */
  protected readonly loginParams = loginParams();
  protected readonly phase = computed(() => phaseOf(this.jam()));
  /** Whoever comes by the link for late games can hand in one, signed in or not yet. */
  protected readonly takesLateGame = computed(() => {
    const { status, votingType, automaticFinish } = this.jam();
    const isClosed = status === 'finished' && !(votingType === 'none' && automaticFinish);
    return !!this.lateSubmissionCode() && !isClosed;
  });
  protected readonly isParticipant = computed(() => {
    const { hasJoined, isAccepted, isCreator } = this.store.permissions();
    return hasJoined && isAccepted && !isCreator;
  });
  /** The way to the votes; the creator finds them on the tab even when this is not offered. */
  protected readonly offersVoting = computed(() => {
    const { isLoggedIn, isAccepted, isHost } = this.store.permissions();
    const scopes = { all: true, participants: isAccepted, hosts: isHost };
    return isLoggedIn && scopes[this.jam().votingScope];
  });

  private readonly submission = viewChild<DialogComponent>('submission');
  private readonly showSubmission = dialogOpener(this.submission);
  private readonly finish = viewChild<DialogComponent>('finish');
  protected readonly openFinish = dialogOpener(this.finish);
  private readonly confirmLeave = viewChild<DialogComponent>('confirmLeave');
  protected readonly openLeave = dialogOpener(this.confirmLeave);
  /** The dialog asks for the visitor's games as soon as it is there. */
  protected readonly isSubmissionWanted = signal(false);

  ngOnInit(): void {
    if (this.takesLateGame() && this.store.permissions.isLoggedIn()) this.openSubmission();
  }

  protected openSubmission(): void {
    this.isSubmissionWanted.set(true);
    this.showSubmission();
  }

  protected leaveJam(): void {
    // Who joins again may hand in the game that leaves the jam now.
    this.isSubmissionWanted.set(false);
    this.actions.leaveJam();
  }

  /** The dialog goes with what it was filled with. */
  protected endSubmission(): void {
    this.isSubmissionWanted.set(false);
    void this.store.refresh();
  }
}
