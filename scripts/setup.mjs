// Installs what a fresh machine lacks. Runs before any package is there, so it needs Node.js alone.
import { execFileSync } from 'node:child_process';
import { accessSync, constants, existsSync, readFileSync } from 'node:fs';
import { delimiter, join } from 'node:path';

const browserNames = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];

/** The packages of package-lock.json, in just these versions. */
export function installPackages() {
  if (packagesAreCurrent()) return;
  console.log('Installing the packages…');
  execFileSync('npm', ['ci', '--no-audit', '--no-fund'], {
    stdio: 'inherit',
    shell: process.platform === 'win32',
  });
}

function packagesAreCurrent() {
  if (!existsSync('node_modules/.package-lock.json')) return false;
  const wanted = readPackages('package-lock.json');
  const installed = readPackages('node_modules/.package-lock.json');
  return Object.entries(wanted).every(
    ([path, { version, optional }]) => path === '' || optional || installed[path]?.version === version,
  );
}

/** @returns {Record<string, { version: string, optional?: boolean }>} */
function readPackages(lockFile) {
  return JSON.parse(readFileSync(lockFile, 'utf8')).packages;
}

/** A browser for the page tests, and a font that shows their Chinese texts. */
export function installBrowser() {
  const missing = [
    ...(findBrowser() ? [] : ['chromium']),
    ...(hasChineseFont() ? [] : ['fontconfig', 'fonts-noto-cjk']),
  ];
  if (!missing.length) return;
  if (process.getuid?.() !== 0 || !findOnPath('apt-get')) {
    if (findBrowser()) return;
    throw new Error('The page tests need Chromium: install it, or name one in the setting CHROMIUM.');
  }
  console.log(`Installing ${missing.join(' and ')}…`);
  const aptGet = (...args) =>
    execFileSync('apt-get', ['-qq', ...args], {
      stdio: ['ignore', 'ignore', 'inherit'],
      env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
    });
  aptGet('update');
  aptGet('install', '--yes', '--no-install-recommends', ...missing);
}

export function findBrowser() {
  return process.env.CHROMIUM || browserNames.map(findOnPath).find(Boolean);
}

function findOnPath(program) {
  return (process.env.PATH ?? '')
    .split(delimiter)
    .map((folder) => join(folder, program))
    .find(isExecutable);
}

function isExecutable(file) {
  try {
    accessSync(file, constants.X_OK);
    return true;
  } catch {
    return false;
  }
}

function hasChineseFont() {
  if (!findOnPath('fc-list')) return false;
  return execFileSync('fc-list', [':lang=zh-cn', 'family']).length > 0;
}
