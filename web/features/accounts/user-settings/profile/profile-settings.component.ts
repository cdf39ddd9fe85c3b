import { Component, LOCALE_ID, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  FormControl,
  NonNullableFormBuilder,
  ReactiveFormsModule,
  Validators,
} from '@angular/forms';
import { LucidePencil } from '@ui-kit/icons';
import { LucideSave } from '@ui-kit/icons/tool-icons';
import { debounceTime } from 'rxjs';
import { AppConstants } from '@kernel/environment/app-constants';
import { COUNTRIES, flagOf } from '@kernel/environment/countries';
import { BannedProfileUpdateError, InvalidUserDataError } from '@kernel/errors/domain-errors';
import {
  addressValidator,
  linkValidator,
  notBlankValidator,
} from '@kernel/forms/control-validators';
import { OthersChanges } from '@kernel/forms/others-changes';
import { RecordForm } from '@kernel/forms/record-form';
import { toKebabCase } from '@kernel/forms/to-kebab-case';
import { lookAfter } from '@kernel/forms/typed-work';
import type { SavedProfile } from '@kernel/ports/account.service';
import type { ProfileField } from '@kernel/profiles/profile-fields';
import type { PersonalProfile } from '@kernel/records/account';
import { SUCCESS, ToastService } from '@kernel/toasts/toast.service';
import { UpdateHeaderService } from '@shell/personal-profile/update-header.service';
import { ChipInputComponent } from '@ui-kit/chip-input/chip-input.component';
import { DropdownComponent } from '@ui-kit/dropdown/dropdown.component';
import { FieldComponent } from '@ui-kit/field/field.component';
import { linkError } from '@ui-kit/field/link-error';
import { PictureChoice } from '@ui-kit/forms/picture-choice';
import { PictureErrorComponent } from '@ui-kit/forms/picture-error.component';
import { ImageCropperComponent } from '@ui-kit/image-cropper/image-cropper.component';
import { LoaderComponent } from '@ui-kit/loader/loader.component';
import { UserSettingsStore } from '../user-settings.store';

/** The value of the country list's first choice. */
const NO_COUNTRY = 'null';
const MEGABYTE = 1024 * 1024;

/** The form in which users edit what their public profile shows. */
@Component({
  selector: 'app-profile-settings',
  imports: [
    ChipInputComponent,
    DropdownComponent,
    FieldComponent,
    ImageCropperComponent,
    LoaderComponent,
    LucidePencil,
    LucideSave,
    PictureErrorComponent,
    ReactiveFormsModule,
  ],
  templateUrl: './profile-settings.component.html',
  styleUrl: './profile-settings.component.css',
})
export class ProfileSettingsComponent {
  protected readonly store = inject(UserSettingsStore);
  private readonly forms = inject(NonNullableFormBuilder);
  private readonly header = inject(UpdateHeaderService);
  private readonly toasts = inject(ToastService);
  private readonly locale = inject(LOCALE_ID);
  protected readonly pictures = `${AppConstants.BUCKET}/users/`;
  protected readonly flagOf = flagOf;
  protected readonly linkError = linkError;
  protected readonly NO_COUNTRY = NO_COUNTRY;

  protected readonly avatar = new PictureChoice(2 * MEGABYTE);
  protected readonly banner = new PictureChoice(5 * MEGABYTE);
  readonly editUserForm = new RecordForm(
    this.forms.group({
      nick: ['', [Validators.required, notBlankValidator]],
      biography: ['', [Validators.required, Validators.maxLength(300)]],
      country: [NO_COUNTRY],
      // The profile leaves out what leads nowhere, such as a mere "@name".
      twitter: ['', linkValidator],
      youtube: ['', linkValidator],
      web: ['', linkValidator],
      urlIdentifier: new FormControl<string | null>('', addressValidator),
      interests: [[] as string[]],
    } satisfies Record<Exclude<ProfileField, 'avatar' | 'banner'>, unknown>).controls,
  );
  private readonly others = inject(OthersChanges);
  private readonly typed = lookAfter({
    changes: () => this.changes(),
    patchValue: (typed) => this.editUserForm.patchValue(typed),
    record: this.editUserForm,
  });

  protected readonly countriesDropdownData = [
    { label: $localize`:@@accounts.profile.selectCountry:Select country`, value: NO_COUNTRY },
    ...COUNTRIES.map(({ code, name }) => ({ label: name, value: code })),
  ].sort((a, b) => a.label.localeCompare(b.label, this.locale));

  protected readonly texts = {
    emptyNick: $localize`:@@accounts.profile.emptyNick:You can't have an empty nick!`,
    emptyBiography: $localize`:@@accounts.profile.emptyBiography:You can't have an empty biography!`,
    longBiography: $localize`:@@accounts.profile.longBiography:Max biography length is 300 characters!`,
    urlInUse: $localize`:@@accounts.profile.urlInUse:This URL is not available`,
    wrongUrl: $localize`:@@accounts.profile.wrongUrl:Use only letters without accents, digits and hyphens`,
  };

  constructor() {
    this.editUserForm.controls.urlIdentifier.valueChanges
      .pipe(debounceTime(300), takeUntilDestroyed())
      .subscribe((word) => this.checkUrlIdentifier(word));

    void this.store.getUserPersonalProfile({
      onSuccess: ({ user }) => {
        this.assignUser(user);
        this.typed.restore();
      },
    });
  }

  assignUser(user: PersonalProfile['user']): void {
    this.avatar.assign(user.avatar);
    this.banner.assign(user.banner);
    this.editUserForm.follow(this.fieldsOf(user));
  }

  protected get hasChanges(): boolean {
    return Object.keys(this.changes()).length > 0;
  }

  private changes(): object {
    const pictures = { avatar: this.avatar.file(), banner: this.banner.file() };
    return {
      ...this.editUserForm.changes(),
      ...(pictures.avatar && { avatar: pictures.avatar }),
      ...(pictures.banner && { banner: pictures.banner }),
    };
  }

  private fieldsOf(user: PersonalProfile['user'] | SavedProfile) {
    const country = COUNTRIES.find(({ code }) => code === user.country);
    return {
      nick: user.nick,
      biography: user.biography.trim(),
      country: country?.code ?? NO_COUNTRY,
      twitter: user.twitter ?? '',
      youtube: user.youtube ?? '',
      web: user.web ?? '',
      urlIdentifier: user.urlIdentifier ?? null,
      interests: user.interests ? (JSON.parse(user.interests) as string[]) : [],
    };
  }

  protected openImageCropper(
    cropper: ImageCropperComponent,
    event: Event,
    picture: PictureChoice,
  ): void {
    const [file] = (event.target as HTMLInputElement).files ?? [];
    if (!file) return;
    const format = picture.pick(file);
    if (format) cropper.openImageCropper({ format, imageChangedEvent: event });
  }

  protected biographyError(): string | undefined {
    const { errors } = this.editUserForm.controls.biography;
    if (errors?.['maxlength']) return this.texts.longBiography;
    return errors ? this.texts.emptyBiography : undefined;
  }

  protected urlError(): string | undefined {
    if (this.editUserForm.controls.urlIdentifier.hasError('kebabCase')) return this.texts.wrongUrl;
    return this.store.urlInUse() ? this.texts.urlInUse : undefined;
  }

  updateUser(): void {
    const pictures = { avatar: this.avatar.file(), banner: this.banner.file() };
    let sent = this.editUserForm.getRawValue();
    void this.store.updateUser(
      (stored) => {
        if (!this.others.mayReplace(this.editUserForm, this.fieldsOf(stored))) return undefined;
        sent = this.editUserForm.getRawValue();
        const { country, interests, urlIdentifier, ...texts } = sent;
        return {
          ...texts,
          avatar: pictures.avatar ?? stored.avatar,
          banner: pictures.banner ?? stored.banner,
          country: country === NO_COUNTRY ? undefined : country,
          interests: JSON.stringify(interests),
          urlIdentifier: urlIdentifier === null ? undefined : toKebabCase(urlIdentifier),
        };
      },
      {
        onSuccess: (saved) => {
          this.editUserForm.settle(sent);
          this.editUserForm.follow(this.fieldsOf(saved));
          this.avatar.settle(saved.avatar, pictures.avatar);
          this.banner.settle(saved.banner, pictures.banner);
          this.updateHeader();
          this.toasts.success(SUCCESS, $localize`:@@accounts.profile.saved:Profile updated!`);
        },
        onError: (error) => this.explain(error),
      },
    );
  }

  private checkUrlIdentifier(word: string | null): void {
    if (word === null) return;
    const { urlIdentifier } = this.editUserForm.controls;
    void this.store.checkIfUrlIdentifierExists(toKebabCase(word), {
      onSuccess: (isTaken) => {
        // The answer to an older text says nothing about this one.
        if (urlIdentifier.value === word) {
          const errors = urlIdentifier.validator?.(urlIdentifier) ?? null;
          urlIdentifier.setErrors(isTaken ? { ...errors, urlInvalid: true } : errors);
        }
      },
      onError: () => undefined,
    });
  }

  private updateHeader(): void {
    this.header.emitData({
      avatar: this.avatar.current() ?? '',
      banner: this.banner.current() ?? '',
      urlIdentifier: this.editUserForm.getRawValue().urlIdentifier || undefined,
    });
  }

  private explain(error: Error): void {
    if (error instanceof InvalidUserDataError) {
      this.toasts.error($localize`:@@accounts.profile.invalid:Invalid User Data`, error.message);
    } else if (error instanceof BannedProfileUpdateError) {
      this.toasts.warning(
        $localize`:@@accounts.profile.banned.title:Banned User`,
        $localize`:@@accounts.profile.banned.text:Banned users are not able to update their profiles`,
      );
    } else {
      this.toasts.failure(error);
    }
  }
}
