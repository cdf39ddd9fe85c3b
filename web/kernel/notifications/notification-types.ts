/** Apart from the texts, which only come with the page of somebody who is signed in. */
export const NOTIFICATION_TYPES = [
  'jamBanned',
  'jamFinished',
  'jamWinner',
  'jamUserAccepted',
  'jamGameUploaded',
  'gameBanned',
  'profileCommentReply',
  'profileComment',
  'gameCommentReply',
  'gameComment',
  'gameApproved',
  'gameRejected',
  'userBanned',
  'userStrike',
  'gameUploaded',
] as const;

export type NotificationType = (typeof NOTIFICATION_TYPES)[number];
