import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { TestProject } from 'vitest/node';
import { buildAndServe } from '../../scripts/page.mjs';

declare module 'vitest' {
  interface ProvidedContext {
    /** The built page's address on the server. */
    address: string;
    /** The same page's address as a file. */
    fileAddress: string;
  }
}

/** Builds the page once for all page tests, in a folder of its own, so that runs don't disturb each other. */
export default async function serve(project: TestProject) {
  const folder = await mkdtemp(join(tmpdir(), 'page-'));
  const server = await buildAndServe(folder, { port: 0 });
  project.provide('address', server.resolvedUrls!.local[0]);
  project.provide('fileAddress', `file://${folder}/index.html`);
  return async () => {
    await server.close();
    await rm(folder, { recursive: true });
  };
}
