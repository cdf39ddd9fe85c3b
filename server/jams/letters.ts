import type { Account } from '../accounts/account.ts';
import { badRequest, TryLater } from '../frame/errors.ts';
import { Tries } from '../frame/tries.ts';

const MOST_A_DAY = 10;

/** What hosts write to the people of their jams. Each letter goes to everybody at once. */
export class Letters {
  readonly #sent = new Tries(MOST_A_DAY, 24 * 60);

  async count({ id }: Account): Promise<void> {
    try {
      await this.#sent.count(`${id}`);
    } catch (error) {
      if (!(error instanceof TryLater)) throw error;
      throw badRequest({
        en: `You can send ${MOST_A_DAY} emails a day. Write the next one tomorrow.`,
        es: `Puedes enviar ${MOST_A_DAY} correos al día. Escribe el siguiente mañana.`,
      });
    }
  }
}
