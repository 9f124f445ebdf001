// npm run stress: the long forms of the save tests. Fifty killed browsers, a thousand damaged records.
import { spawnSync } from 'node:child_process';
import { installPackages, needBrowser } from './setup.mjs';

installPackages();
needBrowser();
const { status } = spawnSync(
  process.execPath,
  ['node_modules/vitest/vitest.mjs', 'run', 'test/page/killed.test.ts', 'test/page/saves.test.ts'],
  {
    stdio: 'inherit',
    env: { ...process.env, STRESS: '1' },
  },
);
process.exitCode = status ?? 1;
