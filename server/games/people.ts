import type { Account } from '../accounts/account.ts';

/** Somebody who made a game, as its page shows them. */
export const toDeveloper = ({ id, nick, avatar, banner, biography, urlIdentifier }: Account) => ({
  id,
  name: nick,
  avatar,
  banner,
  biography,
  urlIdentifier,
});
