/*
 * Checks that the gallery takes a video's iframe out of the page once the next slide is chosen, as
 * a removed iframe can't go on playing.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { GameDetailsStore } from '../game-details.store';
import { GameGalleryComponent } from './game-gallery.component';

it('silences a video that somebody leaves for the next picture', async () => {
  // One video and one image make two slides, so a single click leads from the video to the
  // picture.
  const game = signal({ title: 'Kite', videos: ['youtube.com/embed/kite'], images: ['kite.webp'] });
  const store = { game, isPendingGame: () => false };
  TestBed.configureTestingModule({ providers: [{ provide: GameDetailsStore, useValue: store }] });
  const fixture = TestBed.createComponent(GameGalleryComponent);
  const element: HTMLElement = fixture.nativeElement;
  await fixture.whenStable();
  expect(element.querySelector('iframe')).not.toBeNull();
  element.querySelector<HTMLElement>('.next')!.click();
  await fixture.whenStable();
  expect(element.querySelector('iframe')).toBeNull();
});
