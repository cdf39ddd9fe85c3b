import { Location } from '@angular/common';
import { Injectable } from '@angular/core';

/**
 * Some pages write the browser's history themselves, as the search of games does with its filters.
 * Such an entry has to keep what the router knows its page by: the way back would else neither end
 * where the window stood, nor be as before for somebody who is asked and then stays.
 */
@Injectable()
export class HistoryLocation extends Location {
  override go(path: string, query?: string, state: unknown = this.getState()): void {
    super.go(path, query, state);
  }

  override replaceState(path: string, query?: string, state: unknown = this.getState()): void {
    super.replaceState(path, query, state);
  }
  /**
   * To the page before this one. The usual way back leads through everything first that a game has
   * shown in its frame, and through new entries of it for ever.
   */
  override back(): void {
    // Older browsers don't have it, and it doesn't lead to other sites.
    const { navigation } = window;
    if (navigation?.canGoBack) navigation.back();
    else super.back();
  }
}
