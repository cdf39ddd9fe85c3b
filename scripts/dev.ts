// The site beside a server that runs already. It shows each change of a page at once, in English.
import { spawn } from 'node:child_process';

spawn('ng', ['serve'], { stdio: 'inherit', shell: process.platform === 'win32' });
