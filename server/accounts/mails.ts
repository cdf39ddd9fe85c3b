import type { Mail } from '../data/outbox.ts';
import type { Account } from './account.ts';

type Write = (account: Account, link: string) => Omit<Mail, 'to'>;

/** Accounts that have other ways in than a password lose them when the link opens elsewhere. */
const hasOtherWaysIn = ({ passwordHash, has2fa, hadVerifiedEmail }: Account) =>
  !passwordHash || Boolean(has2fa && !hadVerifiedEmail);

const VERIFICATION: Record<Account['language'], Write> = {
  en: (account, link) => ({
    subject: 'Verify your email',
    text: `Hi ${account.nick},

Open this link to verify your email address at Quorvel Games:

${link}
${hasOtherWaysIn(account) ? '\nUse the browser in which you are signed in: opened anywhere else, it ends all sign-ins so far.\n' : ''}
If you don't have an account with us, ignore this mail.`,
  }),
  es: (account, link) => ({
    subject: 'Verifica tu email',
    text: `Hola, ${account.nick}:

Abre este enlace para verificar tu dirección de email en Quorvel Games:

${link}
${hasOtherWaysIn(account) ? '\nUsa el navegador en el que has iniciado sesión: abierto en cualquier otro, termina todas las sesiones anteriores.\n' : ''}
Si no tienes una cuenta con nosotros, ignora este correo.`,
  }),
};

const RECOVERY: Record<Account['language'], Write> = {
  en: ({ nick }, link) => ({
    subject: 'Choose a new password',
    text: `Hi ${nick},

Open this link within an hour to choose a new password for Quorvel Games:

${link}

If you didn't ask for it, ignore this mail: your password stays as it is.`,
  }),
  es: ({ nick }, link) => ({
    subject: 'Elige una nueva contraseña',
    text: `Hola, ${nick}:

Abre este enlace antes de una hora para elegir una nueva contraseña en Quorvel Games:

${link}

Si no lo has pedido, ignora este correo: tu contraseña no cambiará.`,
  }),
};

const mail = (texts: Record<Account['language'], Write>, account: Account, link: string): Mail => ({
  to: account.email,
  ...texts[account.language](account, link),
});

export const verificationMail = (account: Account, link: string): Mail =>
  mail(VERIFICATION, account, link);

export const recoveryMail = (account: Account, link: string): Mail => mail(RECOVERY, account, link);

/** What has ended besides sessions and keys. */
interface Ended {
  readonly codes: boolean;
  /** Nothing opens the account until it has a password. */
  readonly everyWayIn: boolean;
}

const ENDED: Record<Account['language'], (nick: string, ended: Ended) => Omit<Mail, 'to'>> = {
  en: (nick, { codes, everyWayIn }) => ({
    subject: 'Your earlier sign-ins have ended',
    text: `Hi ${nick},

you have opened a link that we mailed to you, in a browser where you were not signed in. In case somebody else had used your address before you, all earlier sign-ins and API keys have ended.
${codes ? '\nTwo-factor authentication is off now. Turn it on again in your settings.\n' : ''}${everyWayIn ? '\nGoogle, GitHub and Discord no longer open your account. Choose a password for it on the login page, under "Forgot your password?".\n' : ''}`,
  }),
  es: (nick, { codes, everyWayIn }) => ({
    subject: 'Tus sesiones anteriores han terminado',
    text: `Hola, ${nick}:

Has abierto un enlace que te enviamos, en un navegador en el que no habías iniciado sesión. Por si alguien había usado tu dirección antes que tú, han terminado todas las sesiones y API keys anteriores.
${codes ? '\nLa autenticación de doble factor está desactivada. Vuelve a activarla en tus ajustes.\n' : ''}${everyWayIn ? '\nGoogle, GitHub y Discord ya no abren tu cuenta. Elige una contraseña para ella en la página de inicio de sesión, en "¿Has olvidado tu contraseña?".\n' : ''}`,
  }),
};

/** Tells users what the first proof of their address has taken from them. */
export const endedMail = ({ email, language, nick }: Account, ended: Ended): Mail => ({
  to: email,
  ...ENDED[language](nick, ended),
});

const BAN: Record<
  Account['language'],
  (nick: string, title: string, reason: string) => Omit<Mail, 'to'>
> = {
  en: (nick, title, reason) => ({
    subject: `${title} has been banned`,
    text: `Hi ${nick},

Our moderators have banned ${title}. It is hidden until you have mended what is wrong and asked for a new review on its page.

Reason: ${reason}`,
  }),
  es: (nick, title, reason) => ({
    subject: `Baneo de ${title}`,
    text: `Hola, ${nick}:

Nuestros moderadores han baneado ${title}. No se mostrará a nadie hasta que corrijas el problema y pidas una nueva revisión en su página.

Motivo: ${reason}`,
  }),
};

const REJECTION: typeof BAN = {
  en: (nick, title, reason) => ({
    subject: `${title} has not been approved`,
    text: `Hi ${nick},

Our moderators have looked at ${title} and not approved it. You are welcome to mend what is wrong and upload it again.

Reason: ${reason}`,
  }),
  es: (nick, title, reason) => ({
    subject: `${title} no ha sido aprobado`,
    text: `Hola, ${nick}:

Nuestros moderadores han revisado ${title} y no lo han aprobado. Puedes corregir el problema y volver a subirlo.

Motivo: ${reason}`,
  }),
};

/** Tells the developer of a game why it is not approved. */
export const rejectionMail = (
  { email, language, nick }: Account,
  title: string,
  reason: string,
): Mail => ({
  to: email,
  ...REJECTION[language](nick, title, reason),
});

/** Tells the maker of a game or a jam why it is banned. */
export const banMail = (
  { email, language, nick }: Account,
  title: string,
  reason: string,
): Mail => ({
  to: email,
  ...BAN[language](nick, title, reason),
});
