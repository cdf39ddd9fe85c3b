/*
 * Registers accounts and answers logins. Registration reads the fields, has the outbox admit the
 * mail, hashes the password and then stores the account and sends the verification link in one
 * transaction. Login checks the password first, then a code if the account has two factors, and
 * only then issues a token.
 */
import { hashPassword, isPassword } from '../../accounts/passwords.ts';
import { isSignInCode } from '../../accounts/two-factor.ts';
import { badRequest } from '../../frame/errors.ts';
import { Fields } from '../../frame/fields.ts';
import { languageOf } from '../../frame/language.ts';
import { Queues } from '../../frame/queues.ts';
import type { Resource } from '../../frame/resource.ts';
import { senderOf } from '../../frame/sender.ts';
import { limitFailures } from '../../frame/tries.ts';
import {
  addAccount,
  findAccountByEmail,
  readEmail,
  readNick,
  refuseTaken,
} from '../../accounts/account.ts';
import { sendLink } from './mail-links.ts';

const signIn: Resource = {
  routes(app, services) {
    const { database, outbox, tokens } = services;
    /** Of one sender, one after the other: a hundred new accounts at once keep nobody waiting. */
    const senders = new Queues<string>(1);

    app.post('/api/auth/register', async (request) => {
      const fields = new Fields(request.body);
      const email = readEmail(fields, 'email');
      const nick = readNick(fields);
      const password = fields.text('password', { min: 8, max: 200 });
      // Comes before the hashing, so an address that is taken costs no hash.
      await outbox.admit(email, request, () => refuseTaken(database, email));
      // Hashed ahead of the transaction, whose callback is synchronous and cannot await.
      const passwordHash = await senders.take(senderOf(request), () => hashPassword(password));
      database.transaction(() => {
        const language = languageOf(request);
        const account = addAccount(database, { email, nick, passwordHash, language });
        sendLink('verification', account, services);
      });
      return {};
    });

    // Fewer than the tries against one password: nobody alone locks somebody else out.
    app.post('/api/auth/login', limitFailures(30, 15), async (request) => {
      const fields = new Fields(request.body);
      const account = findAccountByEmail(database, fields.text('email').trim());
      // An unknown address is checked against null instead of being refused at once, so that the
      // time of the answer does not tell which accounts exist.
      const isRight = await isPassword(fields.text('password'), account?.passwordHash ?? null);
      if (!account || !isRight) throw badRequest('Invalid credentials');
      if (account.has2fa) {
        const code = fields.optionalText('twoFactorCode');
        // The password was right, so a missing code is no error: the status says that one is still
        // due.
        if (!code) return { status: 'pending-2fa' };
        if (!(await isSignInCode(code, account, services))) {
          throw badRequest('Invalid credentials');
        }
      }
      return { status: 'authorized', access_token: await tokens.issue(account) };
    });
  },
};

export default signIn;
