import {
  Component,
  DOCUMENT,
  ElementRef,
  computed,
  inject,
  input,
  output,
  viewChild,
} from '@angular/core';
import { LucideMaximize, LucidePlay } from '@ui-kit/icons';
import { SafeHtmlGamePipe } from '@kernel/pipes/safe-html-game.pipe';
import type { CssDeclarations } from '@kernel/records/appearance';
import { TooltipDirective } from '@ui-kit/tooltip/tooltip.directive';
import { readResolution } from './resolution';

/** The place of an HTML game in a page: a Play button first, then the game itself. */
@Component({
  selector: 'app-html-game-player',
  imports: [LucideMaximize, LucidePlay, SafeHtmlGamePipe, TooltipDirective],
  templateUrl: './html-game-player.component.html',
  styleUrl: './html-game-player.component.css',
  host: {
    class: 'html-game-container',
    '[style.--width.px]': 'size()?.gameWidth',
    '[style.--ratio]': 'ratio()',
  },
})
export class HtmlGamePlayerComponent {
  /** Where the game starts. While it is missing the frame stays empty. */
  readonly address = input.required<string | undefined>();
  readonly isPlaying = input.required<boolean>();
  /** Width, "x" and height in pixels. Without it the game takes the whole width. */
  readonly resolution = input<string | null>();
  readonly playButtonStyles = input<CssDeclarations>();
  readonly played = output<void>();

  protected readonly size = computed(() => readResolution(this.resolution()));
  protected readonly ratio = computed(() => {
    const size = this.size();
    return size && size.gameWidth / size.gameHeight;
  });
  /** Phones of some makers give the whole screen to videos only. */
  protected readonly hasFullScreen = inject(DOCUMENT).fullscreenEnabled;
  private readonly frame = viewChild<ElementRef<HTMLIFrameElement>>('frame');

  /** To the game, unless its player has begun to write something while it was loading. */
  protected lendKeys(frame: HTMLIFrameElement): void {
    // The empty frame loads first: with its focus, the game would not hear them.
    if (!frame.src || document.activeElement?.matches('input, textarea, [contenteditable]')) return;
    frame.focus();
  }

  fullscreenIframe(): void {
    const game = this.frame()?.nativeElement;
    void game?.requestFullscreen();
    // The keys were the game's until the click on the button.
    game?.focus();
  }
}
