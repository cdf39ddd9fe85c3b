import type { Account } from '../accounts/account.ts';
import { Tries } from '../frame/tries.ts';
import type { Letter } from './mails.ts';

const MOST_A_DAY = 10;
/** How long the same letter is not sent once more. */
const KEPT = 10 * 60_000;

/** What hosts write to the people of their jams. Each letter goes to everybody at once. */
export class Letters {
  readonly #sent = new Tries(MOST_A_DAY, 24 * 60, {
    en: `You can send ${MOST_A_DAY} emails a day. Write the next one tomorrow.`,
    es: `Puedes enviar ${MOST_A_DAY} correos al día. Escribe el siguiente mañana.`,
  });
  /** The numbers of those who have just got a letter, by what it says. */
  readonly #reached = new Map<string, Set<number>>();

  count({ id }: Account): Promise<void> {
    return this.#sent.count(`${id}`);
  }

  /**
   * Those of the recipients who don't have the letter yet. Hosts who hear no answer send it again,
   * and after a reload of their page nothing else tells that it is the same.
   */
  *deliver(letter: Letter, recipients: readonly Account[]): Generator<Account> {
    const text = JSON.stringify(letter);
    const reached = this.#reached.get(text) ?? new Set();
    this.#reached.set(text, reached);
    setTimeout(() => this.#reached.delete(text), KEPT).unref();
    for (const recipient of recipients) {
      if (reached.has(recipient.id)) continue;
      yield recipient;
      // Not if its mail could not be written.
      reached.add(recipient.id);
    }
  }
}
