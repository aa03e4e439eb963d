import { spawnSync } from 'node:child_process';
import { copyFileSync, mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

const folder = mkdtempSync(join(tmpdir(), 'quillet install-'));
afterAll(() => rmSync(folder, { recursive: true, force: true }));

// The install script of better-sqlite3 fails on machines without Python or a compiler.
it('installs packages whose install scripts would fail', () => {
  mkdirSync(join(folder, 'native'));
  const native = { name: 'native', version: '1.0.0', scripts: { install: 'exit 1' } };
  writeFileSync(join(folder, 'native/package.json'), JSON.stringify(native));
  writeFileSync(join(folder, 'package.json'), '{ "dependencies": { "native": "file:native" } }');
  copyFileSync(join(__dirname, '../.npmrc'), join(folder, '.npmrc'));
  const { status, output } = spawnSync('npm install --offline', { cwd: folder, shell: true, encoding: 'utf8' });
  expect([status, output]).toEqual([0, expect.anything()]);
});
