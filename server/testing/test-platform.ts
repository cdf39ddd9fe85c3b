import { mkdtemp, readdir, readFile, rm } from 'node:fs/promises';
import { createServer } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { generate } from 'otplib';
import { startPlatform, type Platform } from '../platform.ts';
import type { DemoAccount } from '../sample-data/people.ts';
import type { Role } from '../accounts/account.ts';
import type { Settings } from '../settings.ts';
import { changeRows, passCodeTime } from './change-rows.ts';

interface Call {
  readonly token?: string | undefined;
  /** Sent as JSON, or as it is when it is a form. */
  readonly body?: object;
  readonly headers?: Readonly<Record<string, string>>;
}

export interface Answer {
  readonly status: number;
  // Answers are checked by the tests themselves.
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  readonly body: any;
  readonly headers: Headers;
}

export interface TestUser {
  readonly id: number;
  readonly email: string;
  readonly password: string;
  readonly nick: string;
  readonly token: string;
}

/** What pages read from a token. */
export const tokenData = (token: string): { id: number; hasPassword: boolean; has2fa: boolean } =>
  JSON.parse(Buffer.from(token.split('.')[1]!, 'base64url').toString()).data;

/**
 * Each process of a test run has ports of its own, below those that the system gives to outgoing
 * connections: nobody takes one while a test's server starts again.
 */
const PORTS = 20;
const FIRST_PORT = 20_000 + (process.pid % 600) * PORTS;
let portsGiven = 0;

export async function freePort(): Promise<number> {
  const port = FIRST_PORT + (portsGiven++ % PORTS);
  const probe = createServer();
  const isFree = await new Promise<boolean>((done) => {
    probe.once('error', () => done(false));
    probe.listen(port, '127.0.0.1', () => probe.close(() => done(true)));
  });
  return isFree ? port : freePort();
}

/** A platform of a test's own, on free ports and in a data folder that goes with it. */
export class TestPlatform implements AsyncDisposable {
  readonly settings: Settings;
  /** All that the server has logged. */
  readonly log: string[] = [];
  #platform: Platform | undefined;
  #users = 0;

  private constructor(settings: Settings) {
    this.settings = settings;
  }

  static async start({ hasSamples = false } = {}): Promise<TestPlatform> {
    const data = await mkdtemp(join(tmpdir(), 'quorvel-server-'));
    const platform = new TestPlatform({
      server: `http://127.0.0.1:${await freePort()}`,
      bucket: `http://127.0.0.1:${await freePort()}`,
      host: '127.0.0.1',
      data,
      site: join(data, 'site'),
    });
    await platform.open(hasSamples);
    return platform;
  }

  /** Starts the server on its data folder, again after `shut`. */
  async open(hasSamples = false): Promise<void> {
    this.#platform = await startPlatform(this.settings, {
      log: (line) => this.log.push(line),
      hasSamples,
    });
  }

  get demoAccounts(): readonly DemoAccount[] {
    return this.#platform?.demoAccounts ?? [];
  }

  async shut(): Promise<void> {
    await this.#platform?.close();
    this.#platform = undefined;
  }

  async [Symbol.asyncDispose](): Promise<void> {
    await this.shut();
    await rm(this.settings.data, { recursive: true, force: true });
  }

  async call(route: string, { token, body, headers }: Call = {}): Promise<Answer> {
    const [method = '', path = ''] = route.split(/ (.*)/);
    const isForm = body instanceof FormData || body instanceof URLSearchParams;
    const response = await fetch(`${this.settings.server}${path}`, {
      method,
      redirect: 'manual',
      headers: {
        ...(token && { authorization: `Bearer ${token}` }),
        ...(body && !isForm && { 'content-type': 'application/json' }),
        ...headers,
      },
      body: isForm ? body : body ? JSON.stringify(body) : null,
    });
    const text = await response.text();
    const isJson = response.headers.get('content-type')?.includes('json');
    return {
      status: response.status,
      headers: response.headers,
      body: isJson ? JSON.parse(text) : text,
    };
  }

  /** A new account, signed in. */
  async register(role: Role = 'USER'): Promise<TestUser> {
    const nick = `${role.toLowerCase()}${++this.#users}`;
    const account = { email: `${nick}@example.com`, nick, password: `${nick} has a secret` };
    const { status, body } = await this.call('POST /api/auth/register', { body: account });
    if (status !== 200) throw new Error(`register: ${status} ${body.message}`);
    if (role !== 'USER') {
      this.change('UPDATE users SET role = ? WHERE email = ?', role, account.email);
    }
    const token = await this.signIn(account);
    return { ...account, id: tokenData(token).id, token };
  }

  async signIn({ email, password }: Pick<TestUser, 'email' | 'password'>): Promise<string> {
    const answer = await this.call('POST /api/auth/login', { body: { email, password } });
    return answer.body.access_token;
  }

  /** Switches on two-factor authentication; `code` says what the user's app shows. */
  async enable2fa({ token }: Pick<TestUser, 'token'>) {
    const { body } = await this.call('POST /api/auth/enable-2fa', { token, body: {} });
    const [, secret] = body.qrCode.match(/^<img src="data:image\/png[^"]+" alt="(\w+)"/);
    const code = () => {
      passCodeTime(this.settings);
      return generate({ secret });
    };
    const confirmation = { twoFactorCode: await code() };
    const answer = await this.call('POST /api/auth/activate-2fa', { token, body: confirmation });
    return { code, token: answer.body.access_token as string };
  }

  /**
   * Changes rows behind the server's back, for what no request can bring about; answers with the
   * number of a new one.
   */
  change(sql: string, ...values: (string | number | null)[]): number {
    return changeRows(this.settings, sql, ...values);
  }

  /** The last mail sent to that address. */
  async mailTo({ email }: Pick<TestUser, 'email'>): Promise<string> {
    const folder = join(this.settings.data, 'outbox');
    const names = (await readdir(folder)).sort();
    const mails = await Promise.all(names.map((name) => readFile(join(folder, name), 'utf8')));
    return mails.findLast((mail) => mail.includes(`To: ${email}\n`)) ?? '';
  }
}
