// npm run bench: the speed figures, each with its budget.
import { spawnSync } from 'node:child_process';
import { installPackages, needBrowser } from './setup.mjs';

installPackages();
needBrowser();
const { status } = spawnSync(process.execPath, ['node_modules/vitest/vitest.mjs', 'run', '--mode', 'bench'], {
  stdio: 'inherit',
});
process.exitCode = status ?? 1;
