/*
 * Ties the shared appearance editor to an event by supplying its sections, tab texts and the calls
 * that read and store styles. Calling open() fills the store, which makes the template draw the
 * panel with the preview inside; the panel's outputs lead back to the base class for switching
 * tabs, saving and closing. The store is provided here, so base class and preview work on the same
 * instance.
 */
import { Component, inject, input } from '@angular/core';
import { UpdateEventCssUseCase } from '@backend/events/events.use-cases';
import { GetEventQuery } from '@kernel/queries/events.queries';
import { QueryBus } from '@kernel/queries/query-bus';
import type { AppearanceStyles } from '@kernel/records/appearance';
import type { Event, EventGame, ShownEvent } from '@kernel/records/event';
import { EVENT_SECTIONS, type EventSection } from '@kernel/styles/page-sections';
import { AppearanceEditor, type LookOf } from '../editor/appearance-editor';
import { AppearanceEditorStore } from '../editor/appearance-editor.store';
import { GREEN_GLOW, NIGHT_SKY } from '../editor/placeholders';
import { AppearancePanelComponent, type SectionTexts } from '../panel/appearance-panel.component';
import { EventPreviewComponent } from './event-preview.component';

/**
 * The Record type demands an entry per section, so a name added to EventSection does not compile
 * until it has texts here.
 */
const LOCALES: Readonly<Record<EventSection, SectionTexts>> = {
  background: {
    label: $localize`:@@appearance.event.background:Background`,
    placeholder: NIGHT_SKY,
  },
  games: { label: $localize`:@@appearance.event.games:Games`, placeholder: NIGHT_SKY },
  gamesBackground: {
    label: $localize`:@@appearance.event.gamesBackground:Games background`,
    heading: $localize`:@@appearance.event.gamesBackground.heading:Games Background`,
    placeholder: NIGHT_SKY,
  },
  buttons: { label: $localize`:@@appearance.event.buttons:Buttons`, placeholder: NIGHT_SKY },
  search: {
    label: $localize`:@@appearance.event.search:Search`,
    placeholder: GREEN_GLOW,
    rows: 6,
  },
  developers: {
    label: $localize`:@@appearance.event.developers:Developers`,
    placeholder: NIGHT_SKY,
  },
  developersBackground: {
    label: $localize`:@@appearance.event.developersBackground:Developers background`,
    placeholder: NIGHT_SKY,
  },
  description: {
    label: $localize`:@@appearance.event.description:Description`,
    placeholder: NIGHT_SKY,
  },
};

/** Lets hosts restyle the page of their event. */
@Component({
  selector: 'qg-event-appearance-editor',
  imports: [AppearancePanelComponent, EventPreviewComponent],
  providers: [AppearanceEditorStore],
  template: `
    @if (store.isOpen()) {
      <app-appearance-panel
        [cssEditionLocales]="cssEditionLocales"
        (tabSelect)="setActiveTab($event)"
        (save)="updateCss()"
        (leave)="close()"
      >
        <app-event-preview [event]="event()" [games]="games()" />
      </app-appearance-panel>
    }
  `,
})
export class EventAppearanceEditorComponent extends AppearanceEditor<EventSection> {
  readonly event = input.required<ShownEvent>();
  /** Those that the page shows at the moment. */
  readonly games = input.required<readonly EventGame[]>();

  /**
   * toSorted returns a copy, so the shared list keeps its order. The base constructor runs before
   * this field is set, and may use it only because its effect runs later.
   */
  protected override readonly sections = EVENT_SECTIONS.toSorted();
  protected readonly cssEditionLocales = LOCALES;
  private readonly queryBus = inject(QueryBus);
  private readonly saving = inject(UpdateEventCssUseCase);

  /**
   * The first styles come from the argument, but reading and saving go by the id of the event
   * input, so both must be the same event.
   */
  open({ styles }: Event): void {
    this.show(styles);
  }

  /**
   * Fetches the event anew for a save instead of reusing the input, which may be older than what
   * is stored.
   */
  protected override async read(): Promise<AppearanceStyles> {
    const { event } = await this.queryBus.execute(new GetEventQuery({ id: this.event().id }));
    return event.styles;
  }

  /**
   * The sections lie flat beside eventId and are spread last, so a section of that name would
   * replace the id.
   */
  protected override save(styles: LookOf<EventSection>): Promise<void> {
    return this.saving.execute({ eventId: this.event().id, ...styles });
  }
}
