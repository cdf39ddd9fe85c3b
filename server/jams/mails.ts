import type { Account } from '../accounts/account.ts';
import type { Mail } from '../data/outbox.ts';

/** What the hosts of a jam write to its people. */
export interface Letter {
  readonly jamName: string;
  /** Address of the jam's page. */
  readonly page: string;
  readonly sender: string;
  readonly title: string;
  readonly body: string;
}

const CLOSING: Record<Account['language'], (letter: Letter) => string> = {
  en: ({ sender, jamName, page }) =>
    `You get this mail from ${sender} because of the game jam ${jamName}: ${page}`,
  es: ({ sender, jamName, page }) =>
    `${sender} te envía este correo por la game jam ${jamName}: ${page}`,
};

/** What the hosts of a jam write to one of its people; nobody sees who else gets it. */
export const hostsMail = ({ email, language }: Account, letter: Letter): Mail => ({
  to: email,
  subject: letter.title,
  text: `${letter.body}\n\n-- \n${CLOSING[language](letter)}`,
});
