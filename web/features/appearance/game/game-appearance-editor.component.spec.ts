/*
 * Opens the game editor with a stubbed service and query bus, counts the tabs, then saves through
 * the panel's button and inspects what reaches GamesService. The use case itself is real, so the
 * test covers the way from click to service call.
 */
import { provideHttpClient } from '@angular/common/http';
import { inputBinding, signal, twoWayBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { GamesService } from '@kernel/ports/games.service';
import { QueryBus } from '@kernel/queries/query-bus';
import type { Game } from '@kernel/records/game';
import { GAME_SECTIONS, type GameSection } from '@kernel/styles/page-sections';
import type { LookOf } from '../editor/appearance-editor';
import { GameAppearanceEditorComponent } from './game-appearance-editor.component';

describe('GameAppearanceEditorComponent', () => {
  // Without a build the two browser-only sections drop out, so 10 tabs become 8.
  it.each([
    [null, 8],
    ['build.zip', 10],
  ])('offers the sections of a game with the build %s, and saves all', async (htmlFile, tabs) => {
    const updateCss = vi.fn().mockResolvedValue(undefined);
    // A play button style is stored in both runs, so the first one shows that a section without a
    // tab is still saved.
    const styles = { playButton: '{"color":"red"}' };
    const game = { id: 5, title: 'Comet', images: [], styles, htmlFile } as unknown as Game;
    TestBed.configureTestingModule({
      providers: [
        provideRouter([]),
        provideHttpClient(),
        { provide: GamesService, useValue: { updateCss } },
        { provide: QueryBus, useValue: { execute: async () => ({ game }) } },
      ],
    });
    const look = {} as LookOf<GameSection>;
    const fixture = TestBed.createComponent(GameAppearanceEditorComponent, {
      bindings: [
        inputBinding('game', () => game),
        inputBinding('trustedCSS', () => look),
        twoWayBinding('trustedCSSEdit', signal(look)),
      ],
    });
    await fixture.whenStable();
    fixture.componentInstance.open(game);
    // The panel exists only once the opened store has been rendered.
    await fixture.whenStable();
    const page = fixture.nativeElement as HTMLElement;
    expect(page.querySelectorAll('.tabs button')).toHaveLength(tabs);

    page.querySelector<HTMLElement>('.button--primary')!.click();
    // The click merely starts the saving, which goes on asynchronously.
    await vi.waitFor(() => expect(updateCss).toHaveBeenCalled());
    const [{ gameId, playButton, ...others }] = updateCss.mock.lastCall!;
    expect(gameId).toBe(5);
    expect(playButton.toPrimitives()).toBe('{"color":"red"}');
    // One less than all sections, because playButton was taken out above.
    expect(Object.keys(others)).toHaveLength(GAME_SECTIONS.length - 1);
  });
});
