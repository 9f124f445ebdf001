// npm start: serves the game. With `npm start -- --host`, phones in the same network reach it too.
import { installPackages } from './setup.mjs';

installPackages();
const { buildAndServe } = await import('./page.mjs');
const server = await buildAndServe('dist', { host: process.argv.includes('--host') });
server.printUrls();
const usual = 4173;
if (!server.resolvedUrls.local[0].includes(`:${usual}/`)) {
  console.log(
    `What was saved at port ${usual} doesn't show here: a browser keeps saves for each port apart.`,
  );
}
