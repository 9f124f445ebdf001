// Installs what a fresh machine lacks. Runs before any package is there, so it needs Node.js alone.
import { execFileSync } from 'node:child_process';
import { accessSync, constants, existsSync, readFileSync } from 'node:fs';
import { delimiter, join } from 'node:path';

/** The first is the quickest: it draws no window of its own, which would cost more than the game's page. */
const browserNames = [
  'chromium-headless-shell',
  'chromium',
  'chromium-browser',
  'google-chrome',
  'google-chrome-stable',
];

/** The packages of package-lock.json, in just these versions. */
export function installPackages() {
  checkNode();
  if (packagesAreCurrent()) return;
  console.log('Installing the packages…');
  try {
    execFileSync('npm', ['ci', '--no-audit', '--no-fund'], {
      stdio: 'inherit',
      shell: process.platform === 'win32',
    });
  } catch {
    stop('The packages could not be installed: npm says why above, and needs the network for them.');
  }
}

/** Stops if Node.js is too old: otherwise some package would fail with a syntax error. */
function checkNode() {
  const { engines } = JSON.parse(readFileSync('package.json', 'utf8'));
  const [major, minor] = process.versions.node.split('.').map(Number);
  const fits = engines.node.split(' || ').some((range) => {
    const [from, least = 0] = range.match(/\d+/g).map(Number);
    return range.startsWith('^') ? major === from && minor >= least : major >= from;
  });
  if (!fits) stop(`The game needs Node.js ${engines.node}, and this is ${process.versions.node}.`);
}

function stop(reason) {
  console.error(reason);
  process.exit(1);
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

/** For commands that need a browser: ends them if there is none. */
export function needBrowser() {
  const lack = installBrowser();
  if (lack) stop(lack);
}

/**
 * Installs a browser for the page tests, and a font that shows their Chinese texts. Answers what the user has to
 * install himself, or an empty text.
 */
export function installBrowser() {
  const missing = findMissing();
  if (missing.length && process.getuid?.() === 0 && findOnPath('apt-get')) install(missing);
  const help = {
    'chromium-headless-shell': 'install Chromium, or name one in the setting CHROMIUM',
    'fonts-noto-cjk': 'install a Chinese font, such as Noto Sans CJK',
  };
  const steps = findMissing().map((name) => help[name]);
  return steps.length ? `The page can't be tested here: ${steps.join('; and ')}.` : '';
}

const findMissing = () => [
  ...(findBrowser() ? [] : ['chromium-headless-shell']),
  ...(hasChineseFont() ? [] : ['fonts-noto-cjk']),
];

function install(programs) {
  console.log(`Installing ${programs.join(' and ')}…`);
  const aptGet = (...args) =>
    execFileSync('apt-get', ['-qq', ...args], {
      stdio: 'ignore',
      env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
    });
  try {
    aptGet('update');
    aptGet('install', '--yes', '--no-install-recommends', 'fontconfig', ...programs);
  } catch {
    // `installBrowser` tells what is still missing.
  }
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

/** Other systems always have one. */
function hasChineseFont() {
  if (process.platform !== 'linux') return true;
  return Boolean(findOnPath('fc-list')) && execFileSync('fc-list', [':lang=zh-cn', 'family']).length > 0;
}
