/** Runs `npm start` in a folder with a tiny service. */
import { spawn } from 'node:child_process';
import { copyFileSync, mkdirSync, mkdtempSync, rmSync, symlinkSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { createInterface } from 'node:readline';

const root = join(__dirname, '..');
const folder = mkdtempSync(join(tmpdir(), 'quillet start-'));
afterAll(() => rmSync(folder, { recursive: true, force: true }));

const service = `
  process.on('SIGTERM', () => {
    console.log('closed');
    process.exit();
  });
  console.log(process.ppid + ' started this');
  setTimeout(() => process.exit(), 60_000);
`;

beforeAll(() => {
  for (const name of ['scripts', 'server', 'node_modules']) mkdirSync(join(folder, name));
  for (const file of ['package.json', 'scripts/start.mjs', 'scripts/prepare.mjs'])
    copyFileSync(join(root, file), join(folder, file));
  for (const file of ['package-lock.json', 'node_modules/.package-lock.json'])
    writeFileSync(join(folder, file), '{ "packages": {} }');
  symlinkSync(join(root, 'node_modules/tsx'), join(folder, 'node_modules/tsx'), 'junction');
  writeFileSync(join(folder, 'scripts/buildBrowserApp.ts'), '');
  writeFileSync(join(folder, 'server/main.ts'), service);
});

// Windows has no signals with which a process could be asked to close.
(process.platform === 'win32' ? it.skip : it).each(['npm', 'the script'])(
  'closes the service when %s is ended by its process id',
  async (name) => {
    const npm = spawn('npm', ['start'], { cwd: folder, stdio: ['ignore', 'pipe', 'inherit'] });
    const lines: string[] = [];
    // The output ends when the last process that can write to it has ended.
    for await (const line of createInterface(npm.stdout)) {
      lines.push(line);
      const [, script] = /^(\d+) started this/.exec(line) ?? [];
      if (script) process.kill(name === 'npm' ? npm.pid! : Number(script));
    }
    expect(lines.at(-1)).toBe('closed');
  },
);
