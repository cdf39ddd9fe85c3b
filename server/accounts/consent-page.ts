import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Language } from '../frame/language.ts';

interface Consent {
  readonly provider: string;
  readonly language: Language;
  /** Name of the account that this browser has used before. */
  readonly knownAs?: string | undefined;
  /** What was typed before and refused. */
  readonly refused?: { readonly nick: string; readonly email: string };
}

const TEXTS = {
  en: {
    title: 'Continue with {provider}',
    explanation:
      'This server has no agreement with {provider}, so it plays its part: tell it who you are there.',
    known: 'Quorvel Games will know you as {name}.',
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
    known: 'Quorvel Games te conocerá como {name}.',
    nick: 'Nombre',
    email: 'Email',
    refused:
      'Este email ya está registrado o no es válido. Si la cuenta es tuya, entra con su contraseña, o elige una en "¿Has olvidado tu contraseña?".',
    submit: 'Continuar',
    back: 'Cancelar',
  },
} as const;

const FONT = '@fontsource-variable/rubik/files/rubik-latin-wght-normal.woff2';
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
    h1 { margin: 0; font-size: var(--text-xl); }`,
  )
  .join('\n');

const escape = (text: string) =>
  text.replace(/[&<>"']/g, (character) => `&#${character.charCodeAt(0)};`);

export function consentPage(consent: Consent): string {
  const { provider, language, knownAs, refused } = consent;
  const texts = TEXTS[language];
  const fill = (text: string) =>
    escape(text.replaceAll('{provider}', provider).replaceAll('{name}', knownAs ?? ''));
  const fields = `
      <p>${fill(texts.explanation)}</p>
      <div class="field">
        <label for="nick">${texts.nick}</label>
        <input class="input" id="nick" name="nick" maxlength="30" required autofocus
          value="${escape(refused?.nick ?? '')}">
      </div>
      <div class="field">
        <label for="email">${texts.email}</label>
        <input class="input" id="email" name="email" type="email" maxlength="254" required
          value="${escape(refused?.email ?? '')}">
      </div>`;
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
    <form class="card" method="post">
      <header>
        <img src="/images/logoblue.svg" alt="" width="85" height="85">
        <h1>${fill(texts.title)}</h1>
      </header>
      ${refused ? `<p class="notice notice--danger" role="alert">${texts.refused}</p>` : ''}
      ${knownAs ? `<p>${fill(texts.known)}</p>` : fields}
      <input type="hidden" name="language" value="${language}">
      <button class="button button--primary">${texts.submit}</button>
      <a class="button button--quiet" href="/${language}/login">${texts.back}</a>
    </form>
  </main>
</body>
</html>`;
}
