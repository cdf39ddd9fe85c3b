/** The pipes of the templates, in one place for pages that load them on demand. */
export { CallbackPipe } from '@kernel/pipes/callback.pipe';
export { SafeHtmlGamePipe } from '@kernel/pipes/safe-html-game.pipe';
export { SafePipe } from '@kernel/pipes/safe.pipe';
export { SrcsetPipe } from '@kernel/pipes/srcset.pipe';
export { TimeAgoPipe } from '@kernel/pipes/time-ago.pipe';
export { TranslateGenrePipe } from '@kernel/pipes/translate-genre.pipe';
