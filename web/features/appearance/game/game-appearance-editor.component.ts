/*
 * Ties the shared appearance editor to a game and decides which sections its developer is offered.
 * Calling open() picks the tabs and fills the store, upon which the template shows the panel
 * around the preview. Saving runs through the base class, which calls back into read() and save()
 * here. Tabs may be fewer than sections, yet reading and saving cover them all.
 */
import { Component, inject, input } from '@angular/core';
import { UpdateGameCssUseCase } from '@backend/games/games.use-cases';
import { GetGameQuery } from '@kernel/queries/games.queries';
import { QueryBus } from '@kernel/queries/query-bus';
import type { AppearanceStyles } from '@kernel/records/appearance';
import type { Game } from '@kernel/records/game';
import { GAME_SECTIONS, type GameSection } from '@kernel/styles/page-sections';
import { AppearanceEditor, type LookOf } from '../editor/appearance-editor';
import { AppearanceEditorStore } from '../editor/appearance-editor.store';
import { DARK, GREEN_GLOW, GREY, NIGHT_SKY } from '../editor/placeholders';
import { AppearancePanelComponent, type SectionTexts } from '../panel/appearance-panel.component';
import { GamePreviewComponent } from './game-preview.component';

/**
 * Typed as a Record over GameSection, so leaving out a section is a compile error. Texts for the
 * browser-only sections are needed here even though some games never offer them.
 */
const LOCALES: Readonly<Record<GameSection, SectionTexts>> = {
  background: {
    label: $localize`:@@appearance.game.background:Background`,
    placeholder: NIGHT_SKY,
  },
  titleBar: { label: $localize`:@@appearance.game.titleBar:Title Bar`, placeholder: GREEN_GLOW },
  containerBackground: {
    label: $localize`:@@appearance.game.container:Game Container Background`,
    heading: $localize`:@@appearance.game.container.heading:Container Background`,
    placeholder: DARK,
  },
  description: { label: $localize`:@@appearance.game.description:Description`, placeholder: GREY },
  requirements: {
    label: $localize`:@@appearance.game.requirements:Requirements`,
    placeholder: GREY,
  },
  downloadButton: {
    label: $localize`:@@appearance.game.downloadButton:Download Button`,
    placeholder: NIGHT_SKY,
  },
  comments: { label: $localize`:@@appearance.game.comments:Comments`, placeholder: NIGHT_SKY },
  playButton: { label: $localize`:@@appearance.game.playButton:Play Button`, placeholder: GREY },
  htmlGameBackground: {
    label: $localize`:@@appearance.game.htmlGame:HTML Game Background`,
    placeholder: GREY,
  },
  newsBackground: { label: $localize`:@@appearance.game.news:News Background`, placeholder: GREY },
};

/** Only games that run in the browser show these. */
const HTML_SECTIONS: readonly GameSection[] = ['playButton', 'htmlGameBackground'];

/** Lets developers restyle the page of their game. */
@Component({
  selector: 'qg-game-appearance-editor',
  imports: [AppearancePanelComponent, GamePreviewComponent],
  providers: [AppearanceEditorStore],
  template: `
    @if (store.isOpen()) {
      <app-appearance-panel
        [cssEditionLocales]="cssEditionLocales"
        (tabSelect)="setActiveTab($event)"
        (save)="updateCss()"
        (leave)="close()"
      >
        <app-game-preview [game]="game()" />
      </app-appearance-panel>
    }
  `,
})
export class GameAppearanceEditorComponent extends AppearanceEditor<GameSection> {
  readonly game = input.required<Game>();

  /**
   * Stays the full list even when open() offers less: the base class uses it to fill in missing
   * texts and to blank the page before restyling.
   */
  protected override readonly sections = GAME_SECTIONS;
  protected readonly cssEditionLocales = LOCALES;
  private readonly queryBus = inject(QueryBus);
  private readonly saving = inject(UpdateGameCssUseCase);

  open({ styles, htmlFile }: Game): void {
    // With htmlFile 'build.zip' each section passes; with null, or an empty string, playButton and
    // htmlGameBackground are dropped. This is worked out only on opening, so a build added later
    // changes the tabs at the next open().
    const offered = GAME_SECTIONS.filter((section) => htmlFile || !HTML_SECTIONS.includes(section));
    this.show(styles, offered);
  }

  /**
   * Returns the styles unfiltered, including those of sections that have no tab at the moment.
   */
  protected override async read(): Promise<AppearanceStyles> {
    const { game } = await this.queryBus.execute(new GetGameQuery({ gameId: this.game().id }));
    return game.styles;
  }

  /**
   * The look has a key for each section, so styles of a game whose build is gone are sent along
   * and not lost. They are spread after gameId, so no section may bear that name.
   */
  protected override save(styles: LookOf<GameSection>): Promise<void> {
    return this.saving.execute({ gameId: this.game().id, ...styles });
  }
}
