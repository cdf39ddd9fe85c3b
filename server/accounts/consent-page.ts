/*
 * Builds the page on which visitors say who they are at an outside provider, as one string of
 * HTML. Without known accounts it shows just the form for a name and an email; with them, it shows
 * a button for each and folds that form away below. A choice is posted as `account`, a typed
 * identity as `nick` and `email`, both along with the language. Styles and font are read once,
 * when the module loads, so a missing file stops the import and a changed one needs a restart.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Language } from '../frame/language.ts';
import type { Account } from './account.ts';

interface Consent {
  readonly provider: string;
  /**
   * Picks the texts, and goes into the `lang` attribute, the hidden field and the way back to the
   * login page.
   */
  readonly language: Language;
  /** The accounts that this browser has used before. */
  readonly known: readonly Account[];
  /** What was typed before and refused. */
  readonly refused?: { readonly nick: string; readonly email: string };
}

const TEXTS = {
  en: {
    title: 'Continue with {provider}',
    explanation:
      'This server has no agreement with {provider}, so it plays its part: tell it who you are there.',
    known: 'Choose an account:',
    another: 'Another account',
    nick: 'Name',
    email: 'Email',
    refused:
      'This email is already registered, or not valid. If the account is yours, log in with its password, or choose one under "Forgot your password?".',
    submit: 'Continue',
    back: 'Cancel',
  },
  es: {
    title: 'Continuar con {provider}',
    explanation:
      'Este servidor no tiene un acuerdo con {provider}, así que hace su papel: dile quién eres allí.',
    known: 'Elige una cuenta:',
    another: 'Otra cuenta',
    nick: 'Nombre',
    email: 'Email',
    refused:
      'Este email ya está registrado o no es válido. Si la cuenta es tuya, entra con su contraseña, o elige una en "¿Has olvidado tu contraseña?".',
    submit: 'Continuar',
    back: 'Cancelar',
  },
} as const;

/**
 * Sent again before its answer has come, the form would find the address taken, by itself. Some
 * browsers bring the page back as it was left, and who has stopped it wants to send it anew.
 */
const ONCE =
  'onsubmit="if (this.sent) return false; this.sent = true; setTimeout(onpagehide = () => (this.sent = false), 5000)"';

const FONT = '@fontsource-variable/rubik/files/rubik-latin-wght-normal.woff2';
/**
 * As base64 the font fits into the style sheet itself, so the page needs no further request for
 * it.
 */
const font = readFileSync(new URL(import.meta.resolve(FONT)), 'base64');

// The site's own look, without its scripts.
const styles = ['tokens', 'base', 'buttons', 'forms', 'surfaces', 'states']
  .map((name) => readFileSync(join(import.meta.dirname, `../../web/styles/${name}.css`), 'utf8'))
  .concat(
    `@font-face {
      font-family: 'Rubik Variable';
      font-weight: 300 900;
      src: url(data:font/woff2;base64,${font});
    }
    header { display: flex; align-items: center; gap: var(--space-4); margin-bottom: var(--space-5); }
    h1 { margin: 0; font-size: var(--text-xl); }
    .account { width: 100%; margin-bottom: var(--space-3); overflow-wrap: anywhere; }
    summary { list-style: none; }
    [open] + a { display: none; }`,
  )
  .join('\n');

/**
 * Quotes are replaced too, because the results also stand inside attributes: `"` becomes `&#34;`
 * and `<` becomes `&#60;`.
 */
const escape = (text: string) =>
  text.replace(/[&<>"']/g, (character) => `&#${character.charCodeAt(0)};`);

export function consentPage(consent: Consent): string {
  const { provider, language, known, refused } = consent;
  const texts = TEXTS[language];
  // The provider is filled in before escaping, so its name is escaped along with the text.
  const fill = (text: string) => escape(text.replaceAll('{provider}', provider));
  // Without an `action`, the browser posts to the address that the page itself has, query
  // included.
  const form = (content: string, attributes = '') => `
      <form method="post" ${attributes}>
        <input type="hidden" name="language" value="${language}">
        ${content}
      </form>`;
  // A browser sends the value of the pressed button only, so one form serves all accounts.
  const choices = known.map(
    ({ id, nick, email }) =>
      `<button class="button account" name="account" value="${id}">
          ${escape(nick)} (${escape(email)})
        </button>`,
  );
  const back = `<a class="button button--quiet" href="/${language}/login">${texts.back}</a>`;
  // After a refusal the fields hold what was typed, so that it can be corrected instead of written
  // again.
  const newcomer = form(
    `<p>${fill(texts.explanation)}</p>
        <div class="field">
          <label for="nick">${texts.nick}</label>
          <input class="input" id="nick" name="nick" maxlength="30" required autofocus
            value="${escape(refused?.nick ?? '')}">
        </div>
        <div class="field">
          <label for="email">${texts.email}</label>
          <input class="input" id="email" name="email" type="email" maxlength="254" required
            value="${escape(refused?.email ?? '')}">
        </div>
        <button class="button button--primary">${texts.submit}</button>
        ${back}`,
    ONCE,
  );
  // Two separate forms, or else the required empty fields would block the choice of a known
  // account. After a refusal the second starts unfolded, as the message is about it. It has a
  // cancel link of its own, so the styles hide the outer one while it is open.
  const chooser = `${form(`<p>${texts.known}</p>${choices.join('')}`)}
      <details ${refused ? 'open' : ''}>
        <summary class="button account">${texts.another}</summary>
        ${newcomer}
      </details>
      ${back}`;
  return `<!doctype html>
<html lang="${language}">
<head>
  <meta charset="utf-8">
  <meta name="viewport" content="width=device-width">
  <meta name="robots" content="noindex">
  <title>${fill(texts.title)}</title>
  <style>${styles}</style>
</head>
<body style="--menu-height: 0rem">
  <main class="night-page">
    <div class="card">
      <header>
        <img src="/images/logoblue.svg" alt="" width="85" height="85">
        <h1>${fill(texts.title)}</h1>
      </header>
      ${refused ? `<p class="notice notice--danger" role="alert">${texts.refused}</p>` : ''}
      ${choices.length ? chooser : newcomer}
    </div>
  </main>
</body>
</html>`;
}
