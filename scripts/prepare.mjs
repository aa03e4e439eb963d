/**
 * Installs what `npm start`, `npm test` and `npm run bench` need on a machine that has only Node.js: the packages, a
 * working database module, the browser build.
 */
import { spawnSync } from 'node:child_process';
import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';

export const root = fileURLToPath(new URL('..', import.meta.url));

export const offline = { ...process.env, EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1' };

/** Runs a command in the project's folder. If it fails, the script exits with the same exit code. */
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

/** Whether `node_modules` matches the lock file. */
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

/** Builds the browser app into `dist`. Checking whether it is up to date would take as long. */
export function buildBrowserApp() {
  console.log('Building the browser app …');
  run(process.execPath, ['--import', 'tsx', 'scripts/buildBrowserApp.ts']);
}
