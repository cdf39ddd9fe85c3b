import { DOCUMENT } from '@angular/common';
import {
  inject,
  Injector,
  provideEnvironmentInitializer,
  ɵDEHYDRATED_BLOCK_REGISTRY as DEHYDRATED_BLOCKS,
} from '@angular/core';
import {
  REMOVE_STYLES_ON_COMPONENT_DESTROY,
  provideClientHydration,
  withI18nSupport,
} from '@angular/platform-browser';

/**
 * What is clicked in a part of the page that is just coming to life is clicked again once it does:
 * the framework would forget it.
 */
function answerClicksMeanwhile(): void {
  const injector = inject(Injector);
  const answerLater = (event: MouseEvent) => {
    const target = event.target as Element;
    const block = target.closest('[ngb]')?.getAttribute('ngb');
    const life = block && injector.get(DEHYDRATED_BLOCKS).hydrating.get(block);
    if (!life || !event.isTrusted) return;
    event.stopImmediatePropagation();
    // The browser follows a link by itself: the part's script may never arrive.
    const link = target.closest('a');
    if (link && link.href !== location.href) return;
    event.preventDefault();
    const answer = () => target.dispatchEvent(new MouseEvent(event.type, event));
    // The framework remembers a key that has woken the part. It was pressed before the click.
    void life.promise.then(() => setTimeout(answer));
  };
  inject(DOCUMENT).defaultView!.addEventListener('click', answerLater, { capture: true });
}

/** The browser takes over the page as the server has drawn it, with the answers it was made of. */
export const hydrationProviders = [
  provideClientHydration(withI18nSupport()),
  // The framework doesn't count the parts that still wait for life among those who need a style.
  { provide: REMOVE_STYLES_ON_COMPONENT_DESTROY, useValue: false },
  provideEnvironmentInitializer(answerClicksMeanwhile),
];
