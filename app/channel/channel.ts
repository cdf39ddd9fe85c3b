import type { LauncherMessages, PageMessages } from '../../web/kernel/desktop/messages.ts';
import type { ShellPage } from '../shell/native-shell.ts';

/** The page that sent a message. Nobody else hears the answers. */
export interface Caller {
  readonly window: ShellPage['window'];
  /** Aborted once the page has been closed or reloaded. */
  readonly gone: AbortSignal;
  reply<Name extends keyof LauncherMessages>(
    name: Name,
    ...payload: undefined extends LauncherMessages[Name]
      ? [LauncherMessages[Name]?]
      : [LauncherMessages[Name]]
  ): void;
}

export type Handlers = {
  readonly [Name in keyof PageMessages]: (
    caller: Caller,
    ...payload: PageMessages[Name]
  ) => void | Promise<void>;
};

/** Hands each message of a page to its handler. A handler that fails answers nothing. */
export class Channel {
  readonly #handlers = new Map<string, (...args: never[]) => unknown>();

  /** Each part of the launcher adds the messages that it serves. */
  serve(handlers: Partial<Handlers>): void {
    for (const [name, handler] of Object.entries(handlers)) this.#handlers.set(name, handler);
  }

  async receive(page: ShellPage, name: string, payload: readonly unknown[]): Promise<void> {
    const caller: Caller = {
      window: page.window,
      gone: page.gone,
      reply: (answer, ...content) => page.send(answer, content[0]),
    };
    try {
      await this.#handlers.get(name)?.(...([caller, ...payload] as never[]));
    } catch (error) {
      console.error(`The message "${name}" failed:`, error);
    }
  }
}
