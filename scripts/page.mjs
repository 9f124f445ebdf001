import { execFileSync } from 'node:child_process';
import { preview } from 'vite';

/** Builds the page into a folder and serves it from there. */
export async function buildAndServe(folder = 'dist', options = {}) {
  // A process of its own: the tests run with another NODE_ENV, which would change what is built.
  execFileSync(
    process.execPath,
    ['node_modules/vite/bin/vite.js', 'build', '--outDir', folder, '--emptyOutDir', '--logLevel', 'warn'],
    { stdio: 'inherit', env: { ...process.env, NODE_ENV: 'production' } },
  );
  return preview({ build: { outDir: folder }, preview: options });
}
