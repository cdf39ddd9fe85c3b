/*
 * Fits the general AppearanceEditor to the profile page by naming its sections, giving their texts
 * and saying how styles are read and saved. The store is provided here, so each editor has one of
 * its own, shared with the panel and the preview inside it. The panel exists only while the store
 * is open, and its outputs call the inherited setActiveTab, updateCss and close.
 */
import { Component, inject, input } from '@angular/core';
import { UpdateProfileCssUseCase } from '@backend/account/account.use-cases';
import { QueryBus } from '@kernel/queries/query-bus';
import { GetUserProfileQuery } from '@kernel/queries/users.queries';
import type { AppearanceStyles } from '@kernel/records/appearance';
import type { ProfileUser } from '@kernel/records/profile';
import { PROFILE_SECTIONS, type ProfileSection } from '@kernel/styles/page-sections';
import { AppearanceEditor, type LookOf } from '../editor/appearance-editor';
import { AppearanceEditorStore } from '../editor/appearance-editor.store';
import { DARK, GREEN_GLOW, GREY, NIGHT_SKY } from '../editor/placeholders';
import { AppearancePanelComponent, type SectionTexts } from '../panel/appearance-panel.component';
import { ProfilePreviewComponent } from './profile-preview.component';

/**
 * The Record type makes the compiler ask for texts for each ProfileSection. A heading is given
 * only where it differs from the label, as for userInfo.
 */
const LOCALES: Readonly<Record<ProfileSection, SectionTexts>> = {
  background: {
    label: $localize`:@@appearance.profile.background:Background`,
    placeholder: NIGHT_SKY,
  },
  titles: { label: $localize`:@@appearance.profile.titles:Titles`, placeholder: NIGHT_SKY },
  profileBackground: {
    label: $localize`:@@appearance.profile.container:Profile Container Background`,
    placeholder: DARK,
    rows: 7,
  },
  biography: {
    label: $localize`:@@appearance.profile.biography:Biography`,
    placeholder: GREEN_GLOW,
    rows: 6,
  },
  userInfo: {
    label: $localize`:@@appearance.profile.userInfo:Profile Info Background`,
    heading: $localize`:@@appearance.profile.userInfo.heading:User Info Background`,
    placeholder: GREY,
    rows: 6,
  },
  column: {
    label: $localize`:@@appearance.profile.column:Right Column`,
    placeholder: GREY,
    rows: 6,
  },
  comments: { label: $localize`:@@appearance.profile.comments:Comments`, placeholder: NIGHT_SKY },
};

/** Lets users restyle their own profile. */
@Component({
  selector: 'qg-profile-appearance-editor',
  imports: [AppearancePanelComponent, ProfilePreviewComponent],
  providers: [AppearanceEditorStore],
  template: `
    @if (store.isOpen()) {
      <app-appearance-panel
        [cssEditionLocales]="cssEditionLocales"
        (tabSelect)="setActiveTab($event)"
        (save)="updateCss()"
        (leave)="close()"
      >
        <app-profile-preview [userProfile]="userProfile()" />
      </app-appearance-panel>
    }
  `,
})
export class ProfileAppearanceEditorComponent extends AppearanceEditor<ProfileSection> {
  readonly userProfile = input.required<ProfileUser>();

  protected override readonly sections = PROFILE_SECTIONS;
  protected readonly cssEditionLocales = LOCALES;
  private readonly queryBus = inject(QueryBus);
  private readonly saving = inject(UpdateProfileCssUseCase);

  /**
   * Takes only the style from its argument; the preview and read use the userProfile input, so
   * both should be the same profile.
   */
  open({ style }: ProfileUser): void {
    this.show(style);
  }

  /**
   * Asks for the profile anew, as the styles in the input may have been changed in another window
   * since.
   */
  protected override async read(): Promise<AppearanceStyles> {
    // The query takes the id as a string, hence the template literal.
    const userId = `${this.userProfile().id}`;
    const { user } = await this.queryBus.execute(new GetUserProfileQuery({ userId }));
    return user.style;
  }

  /**
   * A rejection is passed on to the caller, which has to tell the user.
   */
  protected override save(styles: LookOf<ProfileSection>): Promise<void> {
    return this.saving.execute(styles);
  }
}
