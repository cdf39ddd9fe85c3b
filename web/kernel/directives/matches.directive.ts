import { isPlatformServer } from '@angular/common';
import {
  ChangeDetectorRef,
  Directive,
  type EmbeddedViewRef,
  PLATFORM_ID,
  TemplateRef,
  ViewContainerRef,
  effect,
  inject,
  input,
} from '@angular/core';

const BREAKPOINTS = {
  xSmall: '(max-width: 599px)',
  mSmall: '(max-width: 760px)',
  mSmallMin: '(min-width: 761px)',
  small: '(max-width: 959px)',
  medium: '(min-width: 960px)',
  large: '(min-width: 1280px) and (max-width: 1919px)',
  xLarge: '(min-width: 1920px)',
} as const;

/** A zoomed window may be 760.5 pixels wide, where one of two neighbours has to fit as well. */
const queryFor = (breakpoint: keyof typeof BREAKPOINTS) =>
  BREAKPOINTS[breakpoint].replace(/(max-width: \d+)px/, '$1.98px');

export interface ScreenMatch {
  /** Decides where no screen can be measured, on a server. */
  screen: 'desktop' | 'mobile';
  breakpoint: keyof typeof BREAKPOINTS;
}

/** Draws its template only while the screen fits: `*matches="{ screen: 'mobile', breakpoint: 'small' }"`. */
@Directive({
  // eslint-disable-next-line @angular-eslint/directive-selector
  selector: '[matches]',
})
export class MatchesDirective {
  readonly matches = input.required<ScreenMatch>();

  private readonly template = inject(TemplateRef);
  private readonly container = inject(ViewContainerRef);
  private readonly changes = inject(ChangeDetectorRef);
  private readonly isServer = isPlatformServer(inject(PLATFORM_ID));

  constructor() {
    effect((onCleanup) => {
      const { breakpoint } = this.matches();
      if (this.isServer) return this.drawUnmeasured(breakpoint);

      const query = matchMedia(queryFor(breakpoint));
      const follow = () => this.draw(query.matches);
      follow();
      query.addEventListener('change', follow);
      onCleanup(() => query.removeEventListener('change', follow));
    });
  }

  private draw(fits: boolean): EmbeddedViewRef<unknown> | undefined {
    this.container.clear();
    const view = fits ? this.container.createEmbeddedView(this.template) : undefined;
    this.changes.markForCheck();
    return view;
  }

  /** The page's styles hide what turns out not to fit, until the browser takes over. */
  private drawUnmeasured(breakpoint: string): void {
    const view = this.draw(true);
    view?.detectChanges();
    for (const node of view?.rootNodes ?? []) node.setAttribute?.('data-screen', breakpoint);
  }
}
