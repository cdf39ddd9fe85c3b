/*
 * Holds the texts, picture and target page of notifications as templates, and fills them in for
 * one reader. `messageOf` looks up the template by the notification's type, picks the language and
 * replaces each name in braces by the value of that name. The values come from the notification
 * itself and from what the caller adds, so the templates depend on property names that the
 * compiler doesn't check.
 */
import type { NotificationType } from './notification-types.ts';

type Text = readonly [title: string, body: string];

/**
 * Extending the record makes a text that is missing in either language a compile error.
 */
interface Message extends Readonly<Record<'en' | 'es', Text>> {
  /** What the card shows: a picture of the site's own, the jam's icon or the author. */
  readonly image: 'sad' | 'ban' | 'party' | 'new' | 'jam' | 'author';
  /** Where it leads, below the language. */
  readonly page: string;
}

/**
 * Shared by replies on profiles and on games, which differ only in the page they lead to.
 */
const REPLY = {
  en: ['{name} has replied your comment', '{comment}'],
  es: ['{name} ha respondido a tu comentario', '{comment}'],
} as const;

/**
 * Every kind of notification. The card in the site's header and the browser's message outside of it
 * are made from here; the compiler names the other places that a new kind needs.
 */
export const NOTIFICATIONS = {
  jamBanned: {
    image: 'sad',
    page: 'jams/{jamId}',
    en: ['Your jam has been banned', 'reason: {reason}'],
    es: ['Tu jam ha sido baneada', 'motivo: {reason}'],
  },
  jamFinished: {
    image: 'jam',
    page: 'jams/{jamId}',
    en: ['{jamName} has finished', 'Click here to view the results'],
    es: ['{jamName} ha finalizado', 'Click aquí para ver los resultados'],
  },
  jamWinner: {
    image: 'jam',
    page: 'jams/{jamId}',
    en: [
      'Congratulations, you are a winner of a jam!',
      'You are a winner of {jamName}, click here to visit the jam page',
    ],
    es: [
      '¡Enhorabuena, has sido ganador de una Jam!',
      'Eres un ganador de {jamName}, click aquí para visitar la página de la jam',
    ],
  },
  jamUserAccepted: {
    image: 'jam',
    page: 'jams/{jamId}',
    en: [
      "You've been accepted on {jamName}",
      'Now you are able to participate, click here to visit the jam page',
    ],
    es: [
      'Has sido aceptado en {jamName}',
      'Ahora ya puedes participar, click aquí para visitar la página de la jam',
    ],
  },
  jamGameUploaded: {
    image: 'new',
    page: 'jams/{jamId}/submissions',
    en: ['{name} has uploaded a new game to your jam', 'click to view submissions'],
    es: ['{name} ha subido un juego nuevo a tu jam', 'click para ver las submissions'],
  },
  gameBanned: {
    image: 'sad',
    page: 'games/{gameId}',
    en: ['Your game has been banned', 'reason: {reason}'],
    es: ['Tu juego ha sido baneado', 'motivo: {reason}'],
  },
  profileCommentReply: { image: 'author', page: 'profile/{profileId}', ...REPLY },
  profileComment: {
    image: 'author',
    page: 'profile/{userId}',
    en: ['{name} has written a comment on your profile', '{comment}'],
    es: ['{name} ha escrito un comentario en tu perfil', '{comment}'],
  },
  gameCommentReply: { image: 'author', page: 'games/{gameId}', ...REPLY },
  gameComment: {
    image: 'author',
    page: 'games/{gameId}',
    en: ['{name} has written a comment', '{comment}'],
    es: ['{name} ha escrito un comentario', '{comment}'],
  },
  gameApproved: {
    image: 'party',
    page: 'uploaded-games',
    en: [
      'Congrats, your game has been approved!',
      'What are you waiting for? Visit your game page and start customizing!',
    ],
    es: [
      '¡Enhorabuena, tu juego ha sido aprobado!',
      '¿A qué esperas? ¡Visita tu página del juego y empieza a personalizar!',
    ],
  },
  gameRejected: {
    image: 'sad',
    page: 'upload',
    en: ['Sorry, your game has been rejected', 'reason: {reason}'],
    es: ['Lo sentimos, tu juego ha sido rechazado', 'motivo: {reason}'],
  },
  userBanned: {
    image: 'ban',
    page: 'profile/{userId}',
    en: ['Your account has been banned', 'reason: {reason}'],
    es: ['Tu cuenta ha sido baneada', 'motivo: {reason}'],
  },
  userStrike: {
    image: 'ban',
    page: 'profile/{userId}',
    en: ['Your account has received a strike', 'reason: {reason}'],
    es: ['Tu cuenta ha recibido un strike', 'motivo: {reason}'],
  },
  gameUploaded: {
    image: 'new',
    page: 'moderation/pending-games',
    en: ['{name} has uploaded a new game', 'click to view'],
    es: ['{name} ha subido un juego nuevo', 'click para ver'],
  },
} as const satisfies Record<NotificationType, Message>;

/**
 * Names only what `messageOf` reads itself. Values such as `jamId`, `jamName` and `reason` come
 * along as further properties of the same object and are picked up by the spread.
 */
interface Facts {
  readonly type: NotificationType;
  readonly fromUserName?: string;
  readonly fromUserData?: { readonly name: string };
}

/** Title, text and page of a notification; `comment` is what it shows of one. */
export function messageOf(
  about: Facts,
  {
    userId,
    language,
    comment,
  }: { userId: number | undefined; language: 'en' | 'es'; comment: string },
): { readonly title: string; readonly text: string; readonly page: string } {
  const name = about.fromUserData?.name ?? about.fromUserName;
  // Order matters: `userId`, `name` and `comment` come after the spread and win over properties of
  // the same name. `{userId}` in a page is therefore the id that the caller passes, even when it
  // is undefined.
  const values: Record<string, unknown> = { ...about, userId, name, comment };
  // With `userId` 7, "profile/{userId}" becomes "profile/7". Each text is gone through once, so
  // braces within a comment or a name stay as written. A missing value comes out as the word
  // "undefined", so whoever adds a placeholder must see that the notification carries it.
  const fill = (text: string) => text.replace(/\{(\w+)\}/g, (_, value) => String(values[value]));
  // The wider type turns the exact literals into plain pairs of texts, whichever kind and language
  // are chosen.
  const message: Message = NOTIFICATIONS[about.type];
  const [title, text] = message[language];
  return { title: fill(title), text: fill(text), page: fill(message.page) };
}
