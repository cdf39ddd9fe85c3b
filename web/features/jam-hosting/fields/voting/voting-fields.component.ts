/*
 * Supplies the voting part of the jam form with its choices, the address of the trophy picture and
 * the bounds of its dates. The form is injected, while the stored jam comes as an input that is
 * undefined for a new jam. That one difference decides whether there can be a trophy to show and
 * whether one date limits another.
 */
import { Component, computed, inject, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { AppConstants } from '@kernel/environment/app-constants';
import { ChipInputComponent } from '@ui-kit/chip-input/chip-input.component';
import { ExplainedFieldComponent } from '@ui-kit/field/explained-field.component';
import { InfoComponent } from '@ui-kit/field/info.component';
import { PicturePickerComponent } from '@ui-kit/forms/picture-picker.component';
import { ChoicePillsComponent } from '../choice-pills.component';
import { errorOf } from '../field-errors';
import type { StoredJam } from '../fixed-dates';
import { JamDateComponent } from '../jam-date.component';
import { JamForm } from '../jam-form';

/** Whether a jam has winners, and who chooses them. */
@Component({
  selector: 'app-jam-voting-fields',
  imports: [
    ChipInputComponent,
    ChoicePillsComponent,
    ExplainedFieldComponent,
    InfoComponent,
    JamDateComponent,
    PicturePickerComponent,
    ReactiveFormsModule,
  ],
  templateUrl: './voting-fields.component.html',
  styleUrls: ['../fields.css', './voting-fields.component.css'],
})
export class VotingFieldsComponent {
  /** As it is stored; a new one is not. */
  readonly jam = input<StoredJam>();

  protected readonly form = inject(JamForm);
  protected readonly errorOf = errorOf;

  /**
   * The values are what the form holds, and the labels are translated text for show. A change of a
   * label is harmless; a change of a value is not.
   */
  protected readonly types = [
    { value: 'none', label: $localize`:@@jam-hosting.voting.none:No votings` },
    { value: 'single', label: $localize`:@@jam-hosting.voting.single:Single votes` },
    { value: 'rating', label: $localize`:@@jam-hosting.voting.rating:Ratings` },
  ];
  protected readonly scopes = [
    { value: 'all', label: $localize`:@@jam-hosting.scope.all:Everyone` },
    {
      value: 'participants',
      label: $localize`:@@jam-hosting.scope.participants:Participants only`,
    },
    { value: 'hosts', label: $localize`:@@jam-hosting.hostsOnly:Hosts only` },
  ];

  /**
   * Undefined for a new jam and for one without a trophy. A winnerTrophyImage of cup.png gives the
   * bucket's address followed by /jams/cup.png.
   */
  protected readonly trophy = computed(() => {
    const name = this.jam()?.winnerTrophyImage;
    return name ? `${AppConstants.BUCKET}/jams/${name}` : undefined;
  });

  /** The dates of a jam that exists follow each other; a new one's are free. */
  protected after(date: Date | null): Date | null | undefined {
    // For a stored jam a null date is passed on as null, so undefined is left to mean a new jam.
    return this.jam() ? date : undefined;
  }
}
