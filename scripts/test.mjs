// npm test: everything that must hold, each step with its time, and the sum of the tests at the end.
import { spawnSync } from 'node:child_process';
import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { installBrowser, installPackages } from './setup.mjs';

/**
 * The test runs write their JSON reports into this folder. It and `sum` must be set before the
 * first call below, since the functions are hoisted but these constants are not.
 */
const results = mkdtempSync(join(tmpdir(), 'test-results-'));
const sum = { passed: 0, failed: 0, skipped: 0 };

installPackages();
check('format and lint', '@biomejs/biome/bin/biome', 'check', '--error-on-warnings');
check('types', 'typescript/bin/tsc');
runTests('rule tests', 'rules');
const lack = installBrowser();
// A lacking browser or font leaves the page tests out but still adds one failure, so the command
// ends with exit code 1.
if (lack) {
  console.log(`✗ ${lack}\n`);
  sum.failed++;
} else runTests('build and page tests', 'page');
rmSync(results, { recursive: true });

console.log(`${sum.passed} passed, ${sum.failed} failed${sum.skipped ? `, ${sum.skipped} left out` : ''}`);
process.exitCode = sum.failed ? 1 : 0;

function check(name, program, ...args) {
  // A check counts as one failure however many faults it prints, and adds nothing to the passed
  // ones.
  if (!step(name, program, ...args)) sum.failed++;
}

function runTests(name, project) {
  const file = join(results, project);
  const reporters = ['--reporter=default', '--reporter=json', `--outputFile.json=${file}`];
  const isGood = step(name, 'vitest/vitest.mjs', 'run', '--project', project, ...reporters);
  const { passed, failed, skipped } = readCounts(file);
  sum.passed += passed;
  sum.skipped += skipped;
  // A test file that doesn't even load fails without a failed test.
  sum.failed += isGood ? failed : Math.max(failed, 1);
}

function readCounts(file) {
  try {
    const { numPassedTests, numFailedTests, numPendingTests } = JSON.parse(readFileSync(file, 'utf8'));
    return { passed: numPassedTests, failed: numFailedTests, skipped: numPendingTests };
  } catch {
    // A run that wrote no readable report counts as zeros; if it also ended badly, `runTests`
    // makes that one failure.
    return { passed: 0, failed: 0, skipped: 0 };
  }
}

function step(name, program, ...args) {
  const start = performance.now();
  const { status } = spawnSync(process.execPath, [join('node_modules', program), ...args], {
    stdio: ['ignore', 'inherit', 'inherit'],
  });
  const seconds = ((performance.now() - start) / 1000).toFixed(1);
  console.log(`${status === 0 ? '✓' : '✗'} ${name}: ${seconds} s\n`);
  // The status is null when the process could not start or was killed by a signal, which counts as
  // failed too.
  return status === 0;
}
