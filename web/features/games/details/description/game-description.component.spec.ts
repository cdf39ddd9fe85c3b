/*
 * Checks that a video placeholder in the description's HTML becomes a real frame, on the first
 * render and after a later change.
 */
import { TestBed } from '@angular/core/testing';
import { GameEditor } from '../editing/game-editor';
import { GameDescriptionComponent } from './game-description.component';

it('shows the videos of a description also when it is changed in sight', async () => {
  const editor = { editionMode: () => ({}), canEdit: () => false };
  TestBed.configureTestingModule({ providers: [{ provide: GameEditor, useValue: editor }] });
  const { componentRef, nativeElement } = TestBed.createComponent(GameDescriptionComponent);
  componentRef.setInput('title', 'Kite');
  // Both addresses go through the same component: the second round fails if placeholders are
  // replaced only once, at creation.
  for (const video of ['https://www.youtube.com/embed/a', 'https://www.youtube.com/embed/b']) {
    componentRef.setInput('html', `<div class="replace-iframe">["${video}", "560", "315"]</div>`);
    await vi.waitFor(() => expect(nativeElement.querySelector('iframe')?.src).toBe(video));
  }
});
