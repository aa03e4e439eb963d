/**
 * Builds the browser app before browser tests. Each run of Jest has its own folder, because another run or `npm start`
 * may be using theirs with an older version.
 */
import { spawnSync } from 'node:child_process';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

const folder = mkdtempSync(join(tmpdir(), 'quillet-app-'));
process.once('exit', () => rmSync(folder, { recursive: true, force: true }));
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.once(signal, () => process.exit(1));

// The workers of Jest inherit this variable, and `server/site.ts` reads it.
process.env.QUILLET_APP = join(folder, 'dist');

export default function buildForTests() {
  const args = ['--import', 'tsx', 'scripts/buildBrowserApp.ts', process.env.QUILLET_APP!];
  const { status } = spawnSync(process.execPath, args, { cwd: join(__dirname, '..'), stdio: 'inherit' });
  if (status !== 0) throw new Error('The browser app could not be built.');
}
