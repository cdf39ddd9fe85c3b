import type { FastifyInstance, FastifyRequest } from 'fastify';
import { findAccount, isBanned, type Account } from '../accounts/account.ts';
import { badRequest, forbidden, signedOut } from './errors.ts';
import type { Services } from './services.ts';

declare module 'fastify' {
  interface FastifyRequest {
    /** Who asks; null for visitors who are not signed in. */
    caller: Account | null;
    /** Who asks, on routes for signed-in users; a visitor is refused here. */
    readonly account: Account;
  }
}

/** The account that a token stands for, unless it has signed out everywhere since. */
export async function accountOf(
  token: string,
  { tokens, database }: Services,
): Promise<Account | null> {
  const claims = await tokens.read(token);
  const account = claims && findAccount(database, claims.data.id);
  return account && account.session === claims.session ? account : null;
}

export function bearerOf({ headers }: FastifyRequest): string | undefined {
  const [scheme, token] = headers.authorization?.split(' ') ?? [];
  return scheme === 'Bearer' ? token : undefined;
}

/** What banned users may still change: nobody else sees more of it than the number of plays. */
const PRIVATE =
  /^\/api\/(auth|bug-reports|notifications|push-subscriptions|user-games)\b|\/increment-\w+$/;

/** There, pages take 403 for something else, such as a wrong invitation code. */
const OTHER_403 = /\/(join|remove-host|remove-collaborator|delete-image|delete-code-tutorials)$/;

const BANNED = {
  en: "Banned users can't change anything that others see",
  es: 'Los usuarios baneados no pueden cambiar nada que vean los demás',
};

export const isRead = ({ method }: Pick<FastifyRequest, 'method'>): boolean =>
  ['GET', 'HEAD', 'OPTIONS'].includes(method);

function refuseBanned(request: FastifyRequest): void {
  if (isRead(request) || !request.caller || !isBanned(request.caller)) return;
  const { url = '' } = request.routeOptions;
  if (!PRIVATE.test(url)) throw OTHER_403.test(url) ? badRequest(BANNED) : forbidden(BANNED);
}

export function recogniseCallers(app: FastifyInstance, services: Services): void {
  app.decorateRequest('caller', null);
  app.decorateRequest('account', {
    getter(this: FastifyRequest) {
      if (!this.caller) throw signedOut();
      return this.caller;
    },
  });
  app.addHook('onRequest', async (request) => {
    const token = bearerOf(request);
    if (token) request.caller = await accountOf(token, services);
    refuseBanned(request);
  });
  // The body may have taken hours: by now its sender may have lost the account, or the role.
  app.addHook('preHandler', async (request) => {
    const { caller } = request;
    if (!caller || isRead(request)) return;
    const present = findAccount(services.database, caller.id);
    if (present?.session !== caller.session) throw signedOut();
    if (present.role !== caller.role) throw forbidden();
    request.caller = present;
    refuseBanned(request);
  });
}

/** Guards, for a route's `onRequest`: they act before a body is read. */
export const signedIn = async (request: FastifyRequest): Promise<void> => {
  if (!request.caller) throw signedOut();
};

/** Refuses those who haven't shown yet that the account's address is theirs. */
export function mustBeVerified({ isEmailVerified }: Account): void {
  if (isEmailVerified) return;
  throw forbidden({
    en: 'You need to verify your email first',
    es: 'Primero tienes que verificar tu email',
  });
}

export const isStaff = ({ role }: Pick<Account, 'role'>): boolean =>
  role === 'ADMIN' || role === 'MODERATOR';

/** SQL condition for their rows in `users`. */
export const STAFF = "role IN ('ADMIN', 'MODERATOR')";

export const staff = async (request: FastifyRequest): Promise<void> => {
  if (!isStaff(request.account)) throw forbidden();
};

export const admin = async (request: FastifyRequest): Promise<void> => {
  if (request.account.role !== 'ADMIN') throw forbidden();
};
