/**
 * `npm test`: types, lint, unit, service and browser tests, and the bundles for Android and iOS.
 * Installs what is missing. `npm test -- --quick` leaves the bundles and the browser out.
 */
import { spawnSync } from 'node:child_process';
import { existsSync, mkdirSync, readFileSync, rmSync } from 'node:fs';
import { basename, join } from 'node:path';

import { buildBrowserApp, installPackages, offline, root } from './prepare.mjs';

const quick = process.argv.includes('--quick');
const results = join(root, '.cache/tests');
let passed = 0;
let failed = 0;

function installTools() {
  const found = (command, ...args) => spawnSync(command, args).status === 0;
  const missing = [];
  if (!process.env.CHROMIUM && !found('which', 'chromium')) missing.push('chromium');
  if (!found('openssl', 'version')) missing.push('openssl');
  const fonts = spawnSync('fc-list', [':lang=zh'], { encoding: 'utf8' }).stdout;
  if (!fonts) missing.push('fonts-noto-cjk');
  if (missing.length === 0) return;
  const canInstall = process.getuid?.() === 0 && existsSync('/etc/debian_version');
  if (canInstall) {
    spawnSync('apt-get', ['update'], { stdio: 'ignore' });
    const installed = found('apt-get', 'install', '-y', '--no-install-recommends', 'fontconfig', ...missing);
    if (installed) return;
  }
  console.error(
    `The tests need Chromium, a Chinese font and the openssl command. Please install: ${missing.join(', ')}\n` +
      'A Chromium elsewhere than on the PATH can be named in the variable CHROMIUM.',
  );
  process.exit(1);
}

function step(title, command, args, env = {}) {
  const start = Date.now();
  console.log(`\n— ${title}`);
  const { status } = spawnSync(command, args, {
    cwd: root,
    stdio: 'inherit',
    env: { ...offline, CI: '1', ...env },
    shell: process.platform === 'win32',
  });
  console.log(`  ${title}: ${status === 0 ? 'good' : 'FAILED'} after ${Math.round((Date.now() - start) / 1000)} s`);
  return status === 0;
}

function count(good) {
  if (good) passed++;
  else failed++;
}

function jest(projects, ...options) {
  const report = join(results, `${projects.join('-')}.json`);
  rmSync(report, { force: true });
  const good = step(`tests: ${projects.join(', ')}`, 'npx', [
    'jest', '--silent', '--selectProjects', ...projects, '--json', `--outputFile=${report}`, ...options,
  ]);
  const { testResults } = existsSync(report) ? JSON.parse(readFileSync(report, 'utf8')) : { testResults: [] };
  return { good, files: testResults };
}

function countTests({ good, files }) {
  const tests = files.flatMap(({ assertionResults }) => assertionResults);
  const broken = files.filter(({ status }) => status === 'failed').length;
  passed += tests.filter(({ status }) => status === 'passed').length;
  failed += Math.max(tests.filter(({ status }) => status === 'failed').length, broken, good ? 0 : 1);
}

/**
 * Browsers side by side can be so slow that a tap counts as a long press. Files that fail are run once
 * more, one at a time: what fails then is a fault.
 */
function testInBrowsers() {
  // Each test has a browser and a service beside it.
  const { good, files } = jest(['browser'], '--maxWorkers=40%');
  const broken = files.filter(({ status }) => status === 'failed');
  if (broken.length === 0) return countTests({ good, files });
  const names = broken.map(({ name }) => name);
  console.log(`\nOnce more, one at a time: ${names.map((name) => basename(name)).join(', ')}`);
  countTests({ good: true, files: files.filter((file) => !broken.includes(file)) });
  countTests(jest(['browser'], '--runInBand', '--runTestsByPath', ...names));
}

installPackages();
if (!quick) installTools();
rmSync(results, { recursive: true, force: true });
mkdirSync(results, { recursive: true });

count(step('types', 'npx', ['tsc', '--noEmit']));
count(step('lint', 'npx', ['eslint', '.', '--max-warnings=0']));
countTests(jest(['app', 'service']));
if (!quick) {
  buildBrowserApp();
  testInBrowsers();
  for (const platform of ['android', 'ios']) {
    const folder = join(root, '.cache', platform);
    count(step(`bundle for ${platform}`, 'npx', ['expo', 'export', '--platform', platform, '--output-dir', folder]));
  }
}

console.log(`\n${passed} passed, ${failed} failed`);
process.exit(failed === 0 ? 0 : 1);
