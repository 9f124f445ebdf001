import { createHash } from 'node:crypto';
import type { ServerResponse } from 'node:http';
import type { Connect, Plugin } from 'vite';
import { viteSingleFile } from 'vite-plugin-singlefile';
import { defineConfig, type TestProjectInlineConfiguration } from 'vitest/config';
import { oldestChromium } from './scripts/oldest.mjs';

/** Lets the page run its one built-in script, known by its hash, and no other code. */
function contentSecurityPolicy(): Plugin {
  return {
    name: 'content-security-policy',
    apply: 'build',
    enforce: 'post',
    generateBundle: {
      order: 'post',
      handler(_options, bundle) {
        const page = bundle['index.html'];
        if (page?.type !== 'asset') throw new Error('The build has no index.html');
        const html = String(page.source);
        const scripts = [...html.matchAll(/<script\b[^>]*>([\s\S]*?)<\/script>/g)].map(([, code]) => code);
        if (scripts.length !== 1) throw new Error(`The page must hold one script, not ${scripts.length}`);
        const policy = [
          "default-src 'none'",
          `script-src 'sha256-${createHash('sha256').update(scripts[0]).digest('base64')}'`,
          "style-src 'unsafe-inline'",
          'img-src * data: blob: file:',
          'connect-src *',
          "base-uri 'none'",
          "form-action 'none'",
        ].join('; ');
        page.source = html.replace(
          '<meta charset="utf-8" />',
          (charset) => `${charset}\n    <meta http-equiv="Content-Security-Policy" content="${policy}" />`,
        );
      },
    },
  };
}

/** Answers `time.json` beside the page with this machine's clock, as a network time service would. */
function networkTime(): Plugin {
  const answer = (_request: Connect.IncomingMessage, response: ServerResponse) => {
    const sysTime2 = new Date().toLocaleString('sv-SE');
    response.setHeader('Content-Type', 'application/json');
    response.setHeader('Cache-Control', 'no-store');
    response.end(JSON.stringify({ sysTime2 }));
  };
  return {
    name: 'network-time',
    configureServer: ({ middlewares }) => void middlewares.use('/time.json', answer),
    configurePreviewServer: ({ middlewares }) => void middlewares.use('/time.json', answer),
  };
}

/** Enough for a busy machine: no test needs more than a few seconds on a quiet one. */
const ruleTimeout = 60_000;
const patience = { poll: { timeout: 15_000 } };

const onThePage = {
  globalSetup: 'test/page/serve.ts',
  testTimeout: 120_000,
  hookTimeout: 60_000,
  expect: patience,
};

const tests: TestProjectInlineConfiguration[] = [
  {
    extends: true,
    test: { name: 'rules', include: ['test/*.test.ts'], testTimeout: ruleTimeout, expect: patience },
  },
  {
    extends: true,
    test: {
      name: 'page',
      include: ['test/page/*.test.ts'],
      ...onThePage,
      // Browsers work on several cores each: more of them at once only slow each other down.
      maxWorkers: '50%',
      sequence: { groupOrder: 1 },
      // Each test sets its own scene; what the game consists of is read once.
      isolate: false,
    },
  },
];

const bench: TestProjectInlineConfiguration[] = [
  {
    extends: true,
    test: {
      name: 'bench',
      include: ['test/bench/*.bench.ts'],
      disableConsoleIntercept: true,
      ...onThePage,
    },
  },
];

export default defineConfig(({ mode }) => ({
  base: './',
  plugins: [viteSingleFile({ removeViteModuleLoader: true }), contentSecurityPolicy(), networkTime()],
  build: { target: `chrome${oldestChromium}`, modulePreload: false },
  test:
    mode === 'bench' ? { projects: bench, fileParallelism: false, reporters: ['dot'] } : { projects: tests },
}));
