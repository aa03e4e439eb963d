/**
 * Installs what `npm start`, `npm test` and `npm run bench` need on a machine that has only Node.js: a newer Node.js if
 * this one is too old, the packages, the browser build.
 */
import { spawn, spawnSync } from 'node:child_process';
import { once } from 'node:events';
import { existsSync, readFileSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { fileURLToPath } from 'node:url';

export const root = fileURLToPath(new URL('..', import.meta.url));

export const offline = { ...process.env, EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1' };

/**
 * The arguments with which `spawn` and `spawnSync` start a program. On Windows npm and npx are batch files, which only a
 * shell can start, and a shell needs quotes around parts with spaces.
 */
export const forSpawn = (command, args, options) =>
  process.platform === 'win32' && /^np[mx]$/.test(command)
    ? [[command, ...args].map((part) => `"${part}"`).join(' '), { ...options, shell: true }]
    : [command, args, options];

/** Runs a command in the project's folder. If it fails, the script exits with the same exit code. */
export function run(command, args, options = {}) {
  const { status, error } = spawnSync(
    ...forSpawn(command, args, { cwd: root, env: offline, stdio: 'inherit', ...options }),
  );
  if (error) console.error(String(error));
  if (status !== 0) process.exit(status ?? 1);
}

const parent = process.ppid;

/** Returns whether the process that started this one has ended. */
function isOrphan() {
  if (process.ppid !== parent) return true;
  // On Windows, a process keeps the id of its parent.
  try {
    return !process.kill(parent, 0);
  } catch ({ code }) {
    return code === 'ESRCH';
  }
}

/**
 * Runs a program of Node.js until it ends, and ends with it. If this script is to end, it ends the program first. npm
 * passes SIGTERM only to the shell in which it runs this script, so the script also ends when that shell has ended.
 */
export async function handOver(node, args, env = offline) {
  const child = spawn(node, args, { cwd: root, env, stdio: 'inherit' });
  const end = () => child.kill();
  process.on('SIGTERM', end);
  // Control+C reaches the program without this script, which waits for it to end.
  process.on('SIGINT', () => {});
  if (process.env.npm_lifecycle_event) {
    const watch = setInterval(() => {
      if (!isOrphan()) return;
      clearInterval(watch);
      end();
    }, 500);
  }
  const [code] = await once(child, 'exit');
  process.exit(code ?? 1);
}

/**
 * The database module needs version 10 of Node-API, and crashes without it. If this Node.js is older, a newer one is
 * installed beside the project's packages and runs the same script.
 */
async function runNewerNode() {
  if (Number(process.versions.napi) >= 10) return;
  console.log(
    `Quillet needs Node.js 22.14 or newer, and this is ${process.version}: Node.js 24 in .cache/node takes over.`,
  );
  const folder = join(root, '.cache/node');
  const programs = join(folder, 'node_modules/node/bin');
  const node = join(programs, process.platform === 'win32' ? 'node.exe' : 'node');
  if (!existsSync(node))
    run('npm', ['install', '--prefix', folder, '--no-save', '--ignore-scripts=false', '--loglevel=error', 'node@24']);
  process.env.PATH = programs + delimiter + process.env.PATH;
  await handOver(node, process.argv.slice(1), process.env);
}

await runNewerNode();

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

export function installPackages() {
  if (packagesAreThere()) return;
  console.log('Installing packages …');
  run('npm', ['ci', '--no-progress', '--loglevel=error']);
}

/** Builds the browser app into `dist`. Checking whether it is up to date would take as long. */
export function buildBrowserApp() {
  console.log('Building the browser app …');
  run(process.execPath, ['--import', 'tsx', 'scripts/buildBrowserApp.ts']);
}
