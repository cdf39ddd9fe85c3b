/*
 * Ties the shared appearance editor to a jam. Calling open() hands the jam's styles to the store,
 * and the template then shows the panel with a preview that reads the same store. Saving goes
 * through the base class, which uses read() and save() from here. A jam may have no styles at all,
 * so both ways in replace a missing value with an empty object.
 */
import { Component, inject, input } from '@angular/core';
import { UpdateJamCssUseCase } from '@backend/jams/jams.use-cases';
import { GetJamQuery } from '@kernel/queries/jams.queries';
import { QueryBus } from '@kernel/queries/query-bus';
import type { AppearanceStyles } from '@kernel/records/appearance';
import type { Jam } from '@kernel/records/jam';
import { JAM_SECTIONS, type JamSection } from '@kernel/styles/page-sections';
import { AppearanceEditor, type LookOf } from '../editor/appearance-editor';
import { AppearanceEditorStore } from '../editor/appearance-editor.store';
import { GREEN_GLOW, NIGHT_SKY } from '../editor/placeholders';
import { AppearancePanelComponent, type SectionTexts } from '../panel/appearance-panel.component';
import { JamPreviewComponent } from './jam-preview.component';

/**
 * A Record over JamSection, so the compiler insists on texts for each section.
 */
const LOCALES: Readonly<Record<JamSection, SectionTexts>> = {
  background: {
    label: $localize`:@@appearance.jam.background:Background`,
    placeholder: NIGHT_SKY,
  },
  buttons: { label: $localize`:@@appearance.jam.buttons:Buttons`, placeholder: NIGHT_SKY },
  contentBackground: {
    label: $localize`:@@appearance.jam.content:Jam Content Background`,
    heading: $localize`:@@appearance.jam.content.heading:Content Background`,
    placeholder: NIGHT_SKY,
  },
  selectionContainer: {
    label: $localize`:@@appearance.jam.selection:Selection Container`,
    placeholder: NIGHT_SKY,
  },
  titles: { label: $localize`:@@appearance.jam.titles:Titles`, placeholder: GREEN_GLOW },
};

/** Lets hosts restyle the page of their jam. */
@Component({
  selector: 'qg-jam-appearance-editor',
  imports: [AppearancePanelComponent, JamPreviewComponent],
  providers: [AppearanceEditorStore],
  template: `
    @if (store.isOpen()) {
      <app-appearance-panel
        [cssEditionLocales]="cssEditionLocales"
        (tabSelect)="setActiveTab($event)"
        (save)="updateCss()"
        (leave)="close()"
      >
        <app-jam-preview [jam]="jam()" />
      </app-appearance-panel>
    }
  `,
})
export class JamAppearanceEditorComponent extends AppearanceEditor<JamSection> {
  readonly jam = input.required<Jam>();

  /**
   * Sorted as a copy, which leaves the shared list untouched. No narrower list is passed to
   * show(), so this is also the list of sections offered.
   */
  protected override readonly sections = JAM_SECTIONS.toSorted();
  protected readonly cssEditionLocales = LOCALES;
  private readonly queryBus = inject(QueryBus);
  private readonly saving = inject(UpdateJamCssUseCase);

  /**
   * An empty object is enough for a jam without styles: the base class turns each missing section
   * into '{}'.
   */
  open({ styles }: Jam): void {
    this.show(styles ?? {});
  }

  protected override async read(): Promise<AppearanceStyles> {
    // The query takes a text value, so an id of 12 is sent as '12'. The const assertion keeps
    // 'url' a literal type instead of widening it to string.
    const id = { identifiedBy: 'url', value: `${this.jam().id}` } as const;
    const { jam } = await this.queryBus.execute(new GetJamQuery({ id }));
    return jam.styles ?? {};
  }

  /**
   * Sections are spread beside jamId, and after it, so none may be called jamId.
   */
  protected override save(styles: LookOf<JamSection>): Promise<void> {
    return this.saving.execute({ jamId: this.jam().id, ...styles });
  }
}
