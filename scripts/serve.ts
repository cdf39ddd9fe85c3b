// The platform server with its site, without any window.
import { printWelcome, servePlatform } from './lib/serve-platform.ts';

printWelcome(await servePlatform('web'));
// From now on it is started again, should it end by itself.
process.send?.('started');
