/**
 * Games of one developer that may wait for approval at the same time: nobody has looked yet at what
 * they fill the server with.
 */
export const MAX_WAITING_GAMES = 10;
