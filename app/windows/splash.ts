import type { Language } from '../shell/launcher-pages.ts';

const LOADING: Record<Language, string> = { en: 'Loading...', es: 'Cargando...' };

/** What a window shows until its page is there. */
export function splash(title: string, bucket: string, language: Language): string {
  return `<!doctype html>
<html lang="${language}">
  <meta charset="utf-8" />
  <title>${title}</title>
  <style>
    body {
      display: flex;
      flex-direction: column;
      align-items: center;
      box-sizing: border-box;
      height: 100vh;
      margin: 0;
      padding-top: min(175px, 35vh);
      overflow: hidden;
      border-bottom: 2px solid #2a2a2a;
      background: #1a1a1a;
    }
    div {
      width: 180px;
      height: 150px;
      background: url('${bucket}/media/logoblue.svg') center / contain no-repeat;
    }
    p {
      width: 260px;
      margin: 16px 0;
      border-radius: 12px;
      background: #2a2a2a;
      color: #fff;
      font: 50px sans-serif;
      text-align: center;
    }
  </style>
  <div></div>
  <p>${LOADING[language]}</p>
</html>`;
}
