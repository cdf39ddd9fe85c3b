/*
 * Loads the event named in the route, lets its fields, hosts and pictures be edited, and saves
 * what has changed. `load` fills the form with the stored event and then puts unsaved work back;
 * `changes` gathers that work from the form, the store's new hosts and the picture choices.
 * `updateEvent` sends the form's values and pictures, settles exactly what was sent and loads the
 * event again. As a save may change the event's address, it also updates the browser's address and
 * the record of moved events.
 */
import { Location } from '@angular/common';
import { Component, LOCALE_ID, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { ActivatedRoute, Router } from '@angular/router';
import { LucideSave } from '@ui-kit/icons/tool-icons';
import { debounceTime } from 'rxjs';
import { CheckIfEventUrlExistsHandler, GetEventHandler } from '@backend/events/events.handlers';
import { SearchUsersHandler } from '@backend/users/search-users.handler';
import { AppConstants } from '@kernel/environment/app-constants';
import { COUNTRIES } from '@kernel/environment/countries';
import { OthersChanges } from '@kernel/forms/others-changes';
import { toKebabCase } from '@kernel/forms/to-kebab-case';
import { lookAfter } from '@kernel/forms/typed-work';
import { hideFromSearchEngines } from '@kernel/meta/hide-from-search-engines';
import { MetaService } from '@kernel/meta/meta.service';
import { provideQueryBus } from '@kernel/queries/query-bus';
import { leaveIfMissing } from '@kernel/routing/missing-page';
import { SUCCESS, ToastService } from '@kernel/toasts/toast.service';
import { ColorPickerInputComponent } from '@ui-kit/color-picker/color-picker-input.component';
import { CopyButtonComponent } from '@ui-kit/copy-button/copy-button.component';
import { DatePickerComponent } from '@ui-kit/date-picker/date-picker.component';
import { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { IsVisibleDirective } from '@ui-kit/directives/is-visible.directive';
import { DropdownComponent } from '@ui-kit/dropdown/dropdown.component';
import { errorTexts } from '@ui-kit/field/error-texts';
import { FieldComponent } from '@ui-kit/field/field.component';
import { InfoComponent } from '@ui-kit/field/info.component';
import { linkError } from '@ui-kit/field/link-error';
import { PictureChoice } from '@ui-kit/forms/picture-choice';
import { ClearOfToastsDirective } from '@ui-kit/layout/clear-of-toasts.directive';
import { LoadFailedComponent } from '@ui-kit/load-failed/load-failed.component';
import { RichTextComponent } from '@ui-kit/rich-text/rich-text.component';
import { TEXT_TOOLS } from '@ui-kit/rich-text/rich-text-tools';
import { HostsFieldComponent } from '@ui-kit/user-picker/hosts-field.component';
import { DeleteConfirmEventDialog } from './dialogs/delete-confirm-event-dialog.component';
import { FinishConfirmEventDialog } from './dialogs/finish-confirm-event-dialog.component';
import { StartConfirmEventDialog } from './dialogs/start-confirm-event-dialog.component';
import { EventHeadComponent } from '../shared/event-head.component';
import { MOVED_EVENTS } from '../shared/moved-events';
import { EditEventStore } from './edit-event.store';
import { EventForm, NO_COUNTRY, fieldsOf } from './event-form';
import { EventPictureComponent } from './event-picture.component';

/** Pictures must be smaller than 4 MB. */
const MAX_BYTES = 4 * 1024 * 1024 - 1;

/**
 * A missing key means that there is no new picture to send for it.
 */
type ChosenPictures = Partial<Record<'icon' | 'banner' | 'homeBanner', File>>;

/** Where those who look after an event change everything about it. */
@Component({
  selector: 'qg-edit-event',
  imports: [
    ClearOfToastsDirective,
    ColorPickerInputComponent,
    CopyButtonComponent,
    DatePickerComponent,
    DeleteConfirmEventDialog,
    DialogComponent,
    DropdownComponent,
    EventHeadComponent,
    EventPictureComponent,
    FieldComponent,
    FinishConfirmEventDialog,
    HostsFieldComponent,
    InfoComponent,
    IsVisibleDirective,
    LoadFailedComponent,
    LucideSave,
    ReactiveFormsModule,
    RichTextComponent,
    StartConfirmEventDialog,
  ],
  providers: [
    EditEventStore,
    provideQueryBus([CheckIfEventUrlExistsHandler, GetEventHandler, SearchUsersHandler]),
  ],
  templateUrl: './edit-event.component.html',
  styleUrl: './edit-event.component.css',
})
export class EditEventComponent {
  protected readonly store = inject(EditEventStore);
  private readonly location = inject(Location);
  /**
   * Leads from former addresses of events to their present ones.
   */
  private readonly moved = inject(MOVED_EVENTS);
  private readonly router = inject(Router);
  private readonly toasts = inject(ToastService);
  private readonly locale = inject(LOCALE_ID);
  /**
   * Read once, so it remains the address the editor was opened with, even after a save has changed
   * it.
   */
  private readonly url = inject(ActivatedRoute).snapshot.paramMap.get('url') ?? '';

  protected readonly form = new EventForm();
  private readonly others = inject(OthersChanges);
  /**
   * New hosts are held by the store and not by the form, so they are split off when unsaved work
   * is put back. Work kept without them sets an empty list.
   */
  private readonly typed = lookAfter({
    changes: () => this.changes(),
    patchValue: ({ newHosts = [], ...fields }: ReturnType<EditEventComponent['changes']>) => {
      this.form.patchValue(fields);
      this.store.setNewHosts(newHosts);
    },
    record: this.form,
  });
  /**
   * The names of these keys become the names of the fields in the request.
   */
  protected readonly pictures = {
    icon: new PictureChoice(MAX_BYTES),
    banner: new PictureChoice(MAX_BYTES),
    homeBanner: new PictureChoice(MAX_BYTES),
  };
  protected readonly isSaveVisible = signal(true);
  protected readonly isBusy = computed(
    () => this.store.isLoading('event') || this.store.isLoading('save'),
  );
  /**
   * Has no addresses until an event is there. Event 7 with the icon `a.png` gives `events/7/a.png`
   * in the bucket, whereas home banners share one folder and are told apart by file name alone.
   */
  protected readonly stored = computed(() => {
    const event = this.store.event();
    const bucket = AppConstants.BUCKET;
    return (
      event && {
        icon: `${bucket}/events/${event.id}/${event.icon}`,
        banner: `${bucket}/events/${event.id}/${event.banner}`,
        homeBanner: `${bucket}/home-banners/${event.homeBanner.file}`,
      }
    );
  });

  /**
   * Just the host, and the port if there is one, without scheme or path.
   */
  protected readonly site = new URL(AppConstants.SERVER).host;
  protected readonly selectDate = $localize`:@@events.edit.selectDate:Select date`;
  protected readonly endsTooEarly = $localize`:@@events.edit.endsTooEarly:The event must end after it starts`;
  protected readonly toolbar = [...TEXT_TOOLS, 'media'] as const;
  /**
   * Sorted by the rules of the app's language, not by character codes.
   */
  protected readonly countriesDropdownData = [
    { label: $localize`:@@events.edit.noCountry:Select country`, value: NO_COUNTRY },
    ...COUNTRIES.map(({ code, name }) => ({ label: name, value: code })),
  ].sort((a, b) => a.label.localeCompare(b.label, this.locale));
  protected readonly linkError = linkError;
  protected readonly errorOf = errorTexts({
    required: $localize`:@@events.edit.required:This can't be empty`,
    kebabCase: $localize`:@@events.edit.kebabCase:Only small letters, digits and single hyphens between them`,
  });

  constructor() {
    this.load();
    // Waits for a pause of 300 ms in typing, then checks the address in its kebab-case form.
    // `takeUntilDestroyed` without an argument needs an injection context, so this has to stay in
    // the constructor.
    this.form.controls.url.valueChanges
      .pipe(debounceTime(300), takeUntilDestroyed())
      .subscribe((url) => void this.store.checkIfUrlExists(toKebabCase(url)));

    hideFromSearchEngines();
    inject(MetaService).updateAll(
      $localize`:@@events.edit.pageTitle:Edit event`,
      $localize`:@@events.edit.pageDescription:Edit your event`,
      `${AppConstants.BUCKET}/media/logo.png`,
    );
  }

  /**
   * Takes the address from the route at first, and the id after a save.
   */
  protected load(address: string | number = this.url): void {
    void this.store.getEvent(address, {
      onSuccess: (event) => {
        // The stored values must go in before `restore`, or they would overwrite the unsaved work
        // it puts back.
        this.form.patchForm(event);
        // A sent picture has lost its file but kept its preview until now, when the stored one can
        // take over. One chosen since then still has its file and keeps its preview.
        for (const { file, preview } of Object.values(this.pictures)) {
          if (!file()) preview.set(undefined);
        }
        this.typed.restore();
      },
      onError: (error) => leaveIfMissing(this.router, error),
    });
  }

  /**
   * Counts keys, so `changes` must leave out what is unchanged and not list it as undefined.
   */
  protected get hasChanges(): boolean {
    return Object.keys(this.changes()).length > 0;
  }

  protected updateEvent(): void {
    // Both are filled at the moment the request is put together, so that success settles only what
    // was sent. Whatever is typed while it is under way still counts as unsaved.
    let fields: ReturnType<EventForm['changes']> = {};
    let pictures: ChosenPictures = {};
    void this.store.editEvent(
      (stored) => {
        // When the form may not replace the stored values, no values are returned, and `fields`
        // and `pictures` stay empty.
        if (!this.others.mayReplace(this.form, fieldsOf(stored))) return undefined;
        fields = this.form.changes();
        pictures = this.chosenPictures();
        return { ...this.form.getModifiedValues(), ...pictures };
      },
      {
        onSuccess: (event) => {
          this.form.settle(fields);
          this.settlePictures(pictures);
          this.toasts.success(
            SUCCESS,
            $localize`:@@events.edit.saved:The event was updated correctly`,
          );
          // Another host may have moved it, too.
          const { url = event.url } = fields;
          // Opened as `spring`, moved to `spring-jam` by another host and now saved as `summer`,
          // the event is to be found from both older addresses. If the address stays the same,
          // this maps it to itself, and the deletion below takes that entry out again.
          for (const before of [this.url, event.url]) this.moved.set(before, url);
          // It is there again: no way leads in a circle.
          this.moved.delete(url);
          // Changes the address without a navigation, so the editor isn't built anew and the
          // history gains no entry.
          this.location.replaceState(`/events/${url}/edit`);
          // The id still holds when the address has just changed.
          this.load(event.id);
        },
      },
    );
  }

  /** The way back doesn't lead to an event that is no more. */
  protected leave(): void {
    // Comes before the navigation, because `changes` reports nothing without an event and so
    // leaves no unsaved work behind for one that is gone.
    this.store.dropEvent();
    void this.router.navigate(['/events'], { replaceUrl: true });
  }

  /** What is still to be saved; nothing as long as there is no event. */
  private changes() {
    // Before the event is there, the form has no stored values to be compared with.
    if (!this.store.event()) return {};
    // Without new hosts the key is left out altogether, as even an empty list would count as a
    // change.
    const newHosts = this.store.eventHosts();
    return {
      ...this.form.changes(),
      ...this.chosenPictures(),
      ...(newHosts.length > 0 && { newHosts }),
    };
  }

  /** Without those that are too large. */
  private chosenPictures(): ChosenPictures {
    // With a valid icon, a banner that is too large and no home banner, the result holds the icon
    // alone.
    return Object.fromEntries(
      Object.entries(this.pictures).flatMap(([name, { file, isInvalid }]) =>
        file() && !isInvalid() ? [[name, file()]] : [],
      ),
    );
  }

  /** Those that were sent stay in view; one that was chosen since is still to be saved. */
  private settlePictures(sent: ChosenPictures): void {
    // Compares the `File` objects themselves, so choosing the same picture again during the save
    // counts as a new choice.
    for (const { file } of Object.values(this.pictures)) {
      if (Object.values(sent).includes(file()!)) file.set(undefined);
    }
  }
}
