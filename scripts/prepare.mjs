/**
 * What `npm start`, `npm test` and `npm run bench` need before they can begin, on a machine that has
 * only Node.js: the packages, a working database module, the browser build.
 */
import { spawnSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readFileSync, readdirSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';

export const root = fileURLToPath(new URL('..', import.meta.url));
const cache = join(root, '.cache');

export const offline = { ...process.env, EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1' };

/** Runs a command in the project's folder; ends the whole with its exit code when it fails. */
export function run(command, args, options = {}) {
  const { status, error } = spawnSync(command, args, {
    cwd: root,
    env: offline,
    stdio: 'inherit',
    shell: process.platform === 'win32',
    ...options,
  });
  if (error) console.error(String(error));
  if (status !== 0) process.exit(status ?? 1);
}

/** Runs `make` unless it ran before with the same state of things. */
function once(name, state, make) {
  const stamp = join(cache, name);
  if (existsSync(stamp) && readFileSync(stamp, 'utf8') === state) return;
  make();
  mkdirSync(cache, { recursive: true });
  writeFileSync(stamp, state);
}

const digest = (text) => createHash('sha256').update(text).digest('hex');

function* filesBelow(path) {
  if (!existsSync(path)) return;
  if (statSync(path).isFile()) yield path;
  else for (const name of readdirSync(path).sort()) yield* filesBelow(join(path, name));
}

/** Whether `node_modules` holds what the lock file names. */
function packagesAreThere() {
  const installed = join(root, 'node_modules/.package-lock.json');
  if (!existsSync(installed)) return false;
  const versions = (file) => JSON.parse(readFileSync(file, 'utf8')).packages;
  const have = versions(installed);
  return Object.entries(versions(join(root, 'package-lock.json'))).every(
    ([path, { version, optional }]) => path === '' || optional || have[path]?.version === version,
  );
}

const databaseWorks = () =>
  spawnSync(process.execPath, ['-e', "new (require('better-sqlite3'))(':memory:')"], { cwd: root }).status === 0;

export function installPackages() {
  if (!packagesAreThere()) {
    console.log('Installing packages …');
    run('npm', ['ci', '--no-progress', '--loglevel=error']);
  }
  if (databaseWorks()) return;
  run('npm', ['rebuild', 'better-sqlite3']);
  if (databaseWorks()) return;
  console.error('The database module better-sqlite3 does not load: see what npm said above.');
  process.exit(1);
}

/** The browser app in `dist/`, made anew when anything that goes into it has changed. */
export function buildBrowserApp() {
  const sources = ['src', 'assets', 'public', 'index.ts', 'app.json', 'babel.config.js', 'metro.config.js', 'package-lock.json'];
  const state = createHash('sha256');
  for (const source of sources) {
    for (const file of filesBelow(join(root, source))) {
      if (/\.test\.tsx?$/.test(file)) continue;
      const { size, mtimeMs } = statSync(file);
      state.update(`${file} ${size} ${mtimeMs}\n`);
    }
  }
  if (!existsSync(join(root, 'dist/index.html'))) rmSync(join(cache, 'browser-app'), { force: true });
  once('browser-app', state.digest('hex'), () => {
    console.log('Building the browser app …');
    rmSync(join(root, 'dist'), { recursive: true, force: true });
    run('npx', ['expo', 'export', '--platform', 'web', '--output-dir', 'dist'], { env: { ...offline, CI: '1' } });
  });
}
