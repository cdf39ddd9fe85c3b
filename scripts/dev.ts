// The site beside a server that runs already. It shows each change of a page at once, in English.
import { spawn } from 'node:child_process';

const site = spawn('ng', ['serve'], { stdio: 'inherit', shell: process.platform === 'win32' });
site.on('exit', (code) => process.exit(code ?? 1));
process.on('SIGTERM', () => site.kill());
