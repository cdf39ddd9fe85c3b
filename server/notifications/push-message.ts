import { plainText } from '../data/html.ts';
import type { Language } from '../frame/language.ts';
import type { Notification, NotificationType } from './notification.ts';

type Text = readonly [title: string, body: string];

const REPLY: Record<Language, Text> = {
  en: ['{name} has replied your comment', '{comment}'],
  es: ['{name} ha respondido a tu comentario', '{comment}'],
};

/** For each kind: its text, and the page it leads to, below the language. */
const MESSAGES: Record<NotificationType, Record<Language, Text> & { page: string }> = {
  jamBanned: {
    page: 'jams/{jamId}',
    en: ['Your jam has been banned', 'reason: {reason}'],
    es: ['Tu jam ha sido baneada', 'motivo: {reason}'],
  },
  jamFinished: {
    page: 'jams/{jamId}',
    en: ['{jamName} has finished', 'Click here to view the results'],
    es: ['{jamName} ha finalizado', 'Click aquí para ver los resultados'],
  },
  jamWinner: {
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
    page: 'jams/{jamId}/submissions',
    en: ['{name} has uploaded a new game to your jam', 'click to view submissions'],
    es: ['{name} ha subido un juego nuevo a tu jam', 'click para ver las submissions'],
  },
  gameBanned: {
    page: 'games/{gameId}',
    en: ['Your game has been banned', 'reason: {reason}'],
    es: ['Tu juego ha sido baneado', 'motivo: {reason}'],
  },
  profileCommentReply: { page: 'profile/{profileId}', ...REPLY },
  profileComment: {
    page: 'profile/{userId}',
    en: ['{name} has written a comment on your profile', '{comment}'],
    es: ['{name} ha escrito un comentario en tu perfil', '{comment}'],
  },
  gameCommentReply: { page: 'games/{gameId}', ...REPLY },
  gameComment: {
    page: 'games/{gameId}',
    en: ['{name} has written a comment', '{comment}'],
    es: ['{name} ha escrito un comentario', '{comment}'],
  },
  gameApproved: {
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
    page: 'upload',
    en: ['Sorry, your game has been rejected', 'reason: {reason}'],
    es: ['Lo sentimos, tu juego ha sido rechazado', 'motivo: {reason}'],
  },
  userBanned: {
    page: 'profile/{userId}',
    en: ['Your account has been banned', 'reason: {reason}'],
    es: ['Tu cuenta ha sido baneada', 'motivo: {reason}'],
  },
  userStrike: {
    page: 'profile/{userId}',
    en: ['Your account has received a strike', 'reason: {reason}'],
    es: ['Tu cuenta ha recibido un strike', 'motivo: {reason}'],
  },
  gameUploaded: {
    page: 'moderation/pending-games',
    en: ['{name} has uploaded a new game', 'click to view'],
    es: ['{name} ha subido un juego nuevo', 'click para ver'],
  },
};

const shorten = (text: string) => (text.length > 80 ? `${text.slice(0, 79)}…` : text);

/** What the site's service worker shows, and opens on a click. */
export function pushMessage(
  notification: Notification,
  userId: number,
  language: Language,
  server: string,
): string {
  const values: Record<string, unknown> = {
    ...notification,
    userId,
    name: notification.fromUserData?.name ?? notification.fromUserName,
    comment: shorten(plainText(notification.comment?.body ?? '')),
  };
  const fill = (text: string) => text.replace(/\{(\w+)\}/g, (_, name) => String(values[name]));
  const message = MESSAGES[notification.type];
  const [title, body] = message[language].map(fill);
  const site = `${server}/${language}`;
  return JSON.stringify({
    notification: {
      title,
      body,
      icon: `${site}/assets/icon.png`,
      data: {
        onActionClick: {
          default: { operation: 'openWindow', url: `${site}/${fill(message.page)}` },
        },
      },
    },
  });
}
