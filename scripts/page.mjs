import { execFileSync } from 'node:child_process';
import { preview } from 'vite';

/** Builds the page into a folder and serves it from there. */
export async function buildAndServe(folder = 'dist', server = {}) {
  // A process of its own: the tests run with another NODE_ENV, which would change what is built.
  // Its lock is in the way when several test runs build at once, each into its own folder.
  const options = ['--outDir', folder, '--emptyOutDir', '--logLevel', 'warn', '--bypass-lock'];
  execFileSync(process.execPath, ['node_modules/vite/bin/vite.js', 'build', ...options], {
    stdio: 'inherit',
    env: { ...process.env, NODE_ENV: 'production' },
  });
  return preview({ build: { outDir: folder }, preview: server });
}
