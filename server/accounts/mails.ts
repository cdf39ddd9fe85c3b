/*
 * Writes the mails about accounts and about moderators' decisions, but sends none: the functions
 * return a `Mail` for the caller to pass on. Each kind has a table with one template per language,
 * picked by the account's language, and the types demand an entry for every language. Templates
 * give subject and text only; the recipient is added from the account. Mails about the account
 * itself go through the `mail` helper, while those about a game or a jam have tables of their own
 * shape, as they need more than one address.
 */
import type { Mail } from '../data/outbox.ts';
import type { Account } from './account.ts';

/** `address` is what the mail names: a link, or another address for mails. */
type Write = (account: Account, address: string) => Omit<Mail, 'to'>;

/**
 * A line break in these template strings is a line break in the mail, so the text must stay at the
 * left margin.
 */
const VERIFICATION: Record<Account['language'], Write> = {
  en: ({ nick }, link) => ({
    subject: 'Verify your email',
    text: `Hi ${nick},

Open this link to verify your email address at Quorvel Games:

${link}

If you don't have an account with us, ignore this mail.`,
  }),
  es: ({ nick }, link) => ({
    subject: 'Verifica tu email',
    text: `Hola, ${nick}:

Abre este enlace para verificar tu dirección de email en Quorvel Games:

${link}

Si no tienes una cuenta con nosotros, ignora este correo.`,
  }),
};

/**
 * The hour is only told here, not enforced. Whoever changes how long a recovery link lasts has to
 * change both languages too.
 */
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

/** What makes a link of a text: browsers take three other signs for a full stop, too. */
const IN_LINKS = /[.:\u3002\uff0e\uff61](?=\S)/g;

/** Anybody may type a stranger's address, and a name that mail programs would show as a link. */
const mail = (texts: Record<Account['language'], Write>, account: Account, address = ''): Mail => ({
  to: account.email,
  ...texts[account.language]({ ...account, nick: account.nick.replace(IN_LINKS, '$& ') }, address),
});

/**
 * The link goes into the text as it is, while dots and colons in the nick get a space after them
 * if more text follows: "shop.example" becomes "shop. example", but "Dr. Who" stays.
 */
export const verificationMail = (account: Account, link: string): Mail =>
  mail(VERIFICATION, account, link);

/**
 * The link must be complete, with its scheme and host, because it is opened from a mail program
 * and not from the site.
 */
export const recoveryMail = (account: Account, link: string): Mail => mail(RECOVERY, account, link);

/**
 * These templates leave out the address, for which `mail` then passes an empty string. The text
 * lists the ways in that no longer work, so it has to change together with what a recovery ends.
 */
const ENDED: Record<Account['language'], Write> = {
  en: ({ nick }) => ({
    subject: 'Only your new password opens your account',
    text: `Hi ${nick},

You have chosen a new password for Quorvel Games. In case somebody else had used your address before you, nothing else opens your account now: Google, GitHub, Discord and API keys no longer do.`,
  }),
  es: ({ nick }) => ({
    subject: 'Solo tu nueva contraseña abre tu cuenta',
    text: `Hola, ${nick}:

Has elegido una nueva contraseña para Quorvel Games. Por si alguien había usado tu dirección antes que tú, ahora nada más abre tu cuenta: Google, GitHub, Discord y las API keys ya no lo hacen.`,
  }),
};

/** Tells users what their first recovered password has taken from them. */
export const endedMail = (account: Account): Mail => mail(ENDED, account);

/**
 * Separate from the mail above, since this one speaks of the second factor only.
 */
const CODES_ENDED: Record<Account['language'], Write> = {
  en: ({ nick }) => ({
    subject: 'Two-factor authentication is off',
    text: `Hi ${nick},

You have chosen a new password for Quorvel Games. In case it was somebody else who had turned on two-factor authentication, it is off now. If you want to use it, turn it on again in your settings.`,
  }),
  es: ({ nick }) => ({
    subject: 'La autenticación de doble factor está desactivada',
    text: `Hola, ${nick}:

Has elegido una nueva contraseña para Quorvel Games. Por si la autenticación de doble factor la había activado otra persona, ahora está desactivada. Si quieres usarla, vuelve a activarla en tus ajustes.`,
  }),
};

/** Tells users that a recovered password has ended their codes. */
export const codesEndedMail = (account: Account): Mail => mail(CODES_ENDED, account);

/**
 * Here the second value is the new email address, not a link. The account handed in must still
 * hold the old one, as the mail goes to `account.email`: with a row read after the change, the
 * news would reach the new address instead.
 */
const MOVED: Record<Account['language'], Write> = {
  en: ({ nick }, email) => ({
    subject: 'Your email address has changed',
    text: `Hi ${nick},

Your account at Quorvel Games has a new email address: ${email}

If it wasn't you who changed it, log in with that address and your password, and change both in your settings.`,
  }),
  es: ({ nick }, email) => ({
    subject: 'Tu dirección de email ha cambiado',
    text: `Hola, ${nick}:

Tu cuenta de Quorvel Games tiene una nueva dirección de email: ${email}

Si no la has cambiado tú, entra con esa dirección y tu contraseña, y cambia ambas en tus ajustes.`,
  }),
};

/** Tells the address that the account had until now. */
export const movedMail = (account: Account, newEmail: string): Mail =>
  mail(MOVED, account, newEmail);

/**
 * Four plain strings in a row: the compiler cannot notice when two of them are swapped, so the
 * order has to match the call in `banMail`.
 */
const BAN: Record<
  Account['language'],
  (nick: string, title: string, reason: string, page: string) => Omit<Mail, 'to'>
> = {
  // The page must be a full link to the banned game or jam, where its maker asks for the new
  // review.
  en: (nick, title, reason, page) => ({
    subject: `${title} has been banned`,
    text: `Hi ${nick},

Our moderators have banned ${title}. It is hidden until they lift the ban. Once you have mended what is wrong, log in and ask them for a new review on its page:

${page}

Reason: ${reason}`,
  }),
  es: (nick, title, reason, page) => ({
    subject: `Baneo de ${title}`,
    text: `Hola, ${nick}:

Nuestros moderadores han baneado ${title}. No se mostrará a nadie hasta que levanten el baneo. Cuando hayas corregido el problema, inicia sesión y pídeles una nueva revisión en su página:

${page}

Motivo: ${reason}`,
  }),
};

/**
 * Shaped like the table for bans, but the last string holds the texts of the game instead of a
 * link.
 */
const REJECTION: Record<
  Account['language'],
  (nick: string, title: string, reason: string, texts: string) => Omit<Mail, 'to'>
> = {
  // The texts come last, so that they may run over many lines without hiding the reason.
  en: (nick, title, reason, texts) => ({
    subject: `${title} has not been approved`,
    text: `Hi ${nick},

Our moderators have looked at ${title} and not approved it. You are welcome to mend what is wrong and upload it again. If it was in a jam or an event, it has left it: in the new upload, choose the jam again, if it still takes games, or enter the key of the event.

Reason: ${reason}

Here are your texts, so that you needn't write them again:

${texts}`,
  }),
  // Says the same as the English one, including what happens to a place in a jam or an event; a
  // change to either needs the other.
  es: (nick, title, reason, texts) => ({
    subject: `${title} no ha sido aprobado`,
    text: `Hola, ${nick}:

Nuestros moderadores han revisado ${title} y no lo han aprobado. Puedes corregir el problema y volver a subirlo. Si participaba en una jam o en un evento, ha salido de ahí: al subirlo, vuelve a elegir la jam, si todavía admite juegos, o a introducir la clave del evento.

Motivo: ${reason}

Aquí tienes tus textos, para que no tengas que escribirlos de nuevo:

${texts}`,
  }),
};

/** Tells the developer of a game why it is not approved, and gives back its texts. */
export const rejectionMail = (
  { email, language, nick }: Account,
  title: string,
  reason: string,
  texts: string,
): Mail => ({
  to: email,
  ...REJECTION[language](nick, title, reason, texts),
});

/** Tells the maker of a game or a jam why it is banned. */
export const banMail = (
  { email, language, nick }: Account,
  title: string,
  reason: string,
  page: string,
): Mail => ({
  to: email,
  ...BAN[language](nick, title, reason, page),
});
