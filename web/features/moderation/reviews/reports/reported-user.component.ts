import { Component, computed, input, output } from '@angular/core';
import { LucideChevronDown } from '@ui-kit/icons';
import { AppConstants } from '@kernel/environment/app-constants';
import { SrcsetPipe } from '@kernel/pipes/srcset.pipe';
import type { CommentReport, UserReport } from '@kernel/records/moderation';
import { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { MenuComponent } from '@ui-kit/menu/menu.component';
import { DialogPermanentBanMod } from '../../dialogs/dialog-permanent-ban-mod.component';
import { DialogTemporalBanMod } from '../../dialogs/dialog-temporal-ban-mod.component';
import { QuotedCommentComponent } from './quoted-comment.component';
import { ReportCardComponent } from './report-card.component';

/** A user who was reported, or whose comment was, and what can be done about it. */
@Component({
  selector: 'app-reported-user',
  imports: [
    DialogComponent,
    DialogPermanentBanMod,
    DialogTemporalBanMod,
    LucideChevronDown,
    MenuComponent,
    QuotedCommentComponent,
    ReportCardComponent,
    SrcsetPipe,
  ],
  styleUrl: './reported-user.component.css',
  templateUrl: './reported-user.component.html',
})
export class ReportedUserComponent {
  // One of the two is given.
  readonly userReport = input<UserReport>();
  readonly commentReport = input<CommentReport>();
  /** Something is being done about it. */
  readonly isBusy = input(false);

  readonly discarded = output<void>();
  readonly struck = output<void>();
  /** The report is settled; its number tells which. */
  readonly banned = output<number>();

  protected readonly bucket = AppConstants.BUCKET;
  protected readonly report = computed(() => (this.userReport() ?? this.commentReport())!);
}
