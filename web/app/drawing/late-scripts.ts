import { TOKEN_KEY } from '@kernel/auth/jwt.service';
import { firstMoments } from './first-moments';

/** Under which a browser remembers the scripts that it has. */
const VERSION_KEY = 'scripts';

/** The drawn page, with scripts that wait for its largest picture. */
export function withLateScripts(html: string): string {
  const keys = [TOKEN_KEY, VERSION_KEY].map((key) => JSON.stringify(key)).join();
  return html
    .replaceAll(/(<script src="[^"]+" type=)"module"/g, '$1"held"')
    .replaceAll('<link rel="modulepreload"', '<link rel="held"')
    .replace(/(?=<\/body>\s*<\/html>\s*$)/, () => `<script>(${firstMoments})(${keys})</script>`);
}
