/**
 * `npm test`: checks types, lint, formatting and circular imports, runs the unit, service and browser tests, and builds
 * the bundles for Android and iOS, all in parallel. It installs missing tools. `npm test -- --quick` leaves out the
 * bundles and all tests that start the whole app.
 */
import { spawn, spawnSync } from 'node:child_process';
import { existsSync, mkdirSync, readFileSync, rmSync } from 'node:fs';
import { setPriority } from 'node:os';
import { basename, join } from 'node:path';

import { forSpawn, installPackages, offline, root } from './prepare.mjs';

const quick = process.argv.includes('--quick');
const results = join(root, '.cache/tests');
let passed = 0;
let failed = 0;

async function startsBrowser() {
  const { tsImport } = await import('tsx/esm/api');
  const { launchBrowser } = await tsImport('../e2e/launchBrowser.ts', import.meta.url);
  const browser = await launchBrowser().catch(() => undefined);
  await browser?.close();
  return browser !== undefined;
}

async function installTools() {
  const found = (command, ...args) => spawnSync(command, args).status === 0;
  const hasFont = (name) => spawnSync('fc-list', [name], { encoding: 'utf8' }).stdout;
  const missing = [];
  // macOS and Windows have Chinese and Latin fonts.
  if (process.platform === 'linux') {
    if (!hasFont(':lang=zh')) missing.push('fonts-noto-cjk');
    // Most devices have their own Latin fonts. If none is installed on this machine, Latin text would be rendered with
    // the Chinese font.
    if (!hasFont('Liberation Sans')) missing.push('fonts-liberation');
  }
  const hasChromium = process.env.CHROMIUM || (await startsBrowser());
  // The Firefox test is skipped if Firefox isn't installed.
  const hasFirefox = process.env.FIREFOX || found('which', 'firefox-esr') || found('which', 'firefox');
  const canInstall = process.getuid?.() === 0 && existsSync('/etc/debian_version');
  const install = (...packages) =>
    canInstall && found('apt-get', 'install', '-y', '--no-install-recommends', ...packages);
  const isWhole = missing.length === 0 && hasChromium && hasFirefox;
  if (canInstall && !isWhole) spawnSync('apt-get', ['update'], { stdio: 'ignore' });
  if (!hasChromium && !install('chromium-headless-shell')) missing.push('chromium');
  if (!hasFirefox && !install('firefox-esr')) console.log('Without Firefox on the PATH its test is left out.');
  if (missing.length === 0 || install('fontconfig', ...missing)) return;
  console.error(
    `The tests need Google Chrome, Edge or Chromium, and a Chinese font. Please install: ${missing.join(', ')}\n` +
      'A Chromium elsewhere than on the PATH can be named in the variable CHROMIUM.',
  );
  process.exit(1);
}

/** Runs a command, prints its output if it failed, and resolves with whether it succeeded. */
async function step(title, command, args, { isUrgent = false } = {}) {
  const start = Date.now();
  const child = spawn(
    ...forSpawn(command, args, { cwd: root, stdio: ['ignore', 'pipe', 'pipe'], env: { ...offline, CI: '1' } }),
  );
  // A browser that has to wait for the processor drops frames and mistakes taps for long presses.
  if (!isUrgent && child.pid) setPriority(child.pid, 10);
  const said = [];
  for (const stream of [child.stdout, child.stderr]) stream.setEncoding('utf8').on('data', (part) => said.push(part));
  const good = await new Promise((resolve) => {
    child.on('error', (failure) => {
      said.push(`${failure}\n`);
      resolve(false);
    });
    child.on('close', (code) => resolve(code === 0));
  });
  const time = Math.round((Date.now() - start) / 1000);
  console.log(`— ${title}: ${good ? 'good' : 'FAILED'} after ${time} s`);
  if (!good) console.log(said.join(''));
  return good;
}

function count(good) {
  if (good) passed++;
  else failed++;
}

async function jest(projects, options, priority) {
  const report = join(results, `${projects.join('-')}.json`);
  rmSync(report, { force: true });
  const args = ['jest', '--silent', '--selectProjects', ...projects, '--json', `--outputFile=${report}`, ...options];
  const good = await step(`tests: ${projects.join(', ')}`, 'npx', args, priority);
  const { testResults } = existsSync(report) ? JSON.parse(readFileSync(report, 'utf8')) : { testResults: [] };
  return { good, files: testResults };
}

function countTests({ good, files }) {
  const tests = files.flatMap(({ assertionResults }) => assertionResults);
  const broken = files.filter(({ status }) => status === 'failed').length;
  passed += tests.filter(({ status }) => status === 'passed').length;
  failed += Math.max(tests.filter(({ status }) => status === 'failed').length, broken, good ? 0 : 1);
}

const cached = (name) => join(root, '.cache', name);

async function checkSource() {
  count(await step('types', 'npx', ['tsc', '--noEmit', '--incremental', '--tsBuildInfoFile', cached('types')]));
  const lintCache = ['--cache', '--cache-strategy', 'content', '--cache-location', cached('lint')];
  count(await step('lint', 'npx', ['eslint', '.', '--max-warnings=0', ...lintCache]));
  const prettier = ['prettier', '--check', '--log-level=warn', '--cache', '--cache-location', cached('format')];
  count(await step('format', 'npx', [...prettier, '.']));
  count(await step('import rings', process.execPath, ['--import', 'tsx', 'scripts/findImportRings.ts']));
}

async function testWithoutBrowser() {
  const phones = quick ? [] : ['android', 'ios'];
  countTests(await jest([...phones, 'app', 'service'], ['--maxWorkers=50%']));
}

async function bundleForPhones() {
  for (const platform of ['android', 'ios']) {
    const args = ['expo', 'export', '--platform', platform, '--output-dir', cached(platform)];
    count(await step(`bundle for ${platform}`, 'npx', args));
  }
}

/**
 * Runs the browser tests and returns the files that failed. They may only have run out of time beside the other tests,
 * so they are repeated.
 */
async function testInBrowsers() {
  // Each test starts a browser and a service.
  const { good, files } = await jest(['browser'], ['--maxWorkers=50%'], { isUrgent: true });
  const broken = files.filter(({ status }) => status === 'failed');
  countTests({ good: good || broken.length > 0, files: files.filter((file) => !broken.includes(file)) });
  return broken.map(({ name }) => name);
}

installPackages();
if (!quick) await installTools();
rmSync(results, { recursive: true, force: true });
mkdirSync(results, { recursive: true });

if (quick) {
  await Promise.all([checkSource(), testWithoutBrowser()]);
} else {
  const others = testWithoutBrowser().then(bundleForPhones);
  const [broken] = await Promise.all([testInBrowsers(), checkSource(), others]);
  if (broken.length > 0) {
    console.log(`\nOnce more, one at a time: ${broken.map((name) => basename(name)).join(', ')}`);
    countTests(await jest(['browser'], ['--runInBand', '--runTestsByPath', ...broken], { isUrgent: true }));
  }
}

console.log(`\n${passed} passed, ${failed} failed`);
process.exit(failed === 0 ? 0 : 1);
