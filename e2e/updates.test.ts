/*
 * Builds the browser app twice into one temporary folder and looks at that folder while the second
 * build runs. The helpers read `dist` anew at each call, so they need a finished first build. The
 * last test leaves a mark in the folder named by `QUILLET_APP` and fetches it through a fresh
 * server, which shows which build that server hands out.
 */
import { existsSync, mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

import { buildApp } from '../scripts/buildBrowserApp';
import { startFresh } from '../server/testCaller';

const folder = mkdtempSync(join(tmpdir(), 'quillet-builds-'));
afterAll(() => rmSync(folder, { recursive: true, force: true }));

const dist = join(folder, 'dist');
const read = (file: string) => readFileSync(join(dist, file), 'utf8');

/** Returns whether a page loaded now would find the script that it refers to. */
function isWhole(): boolean {
  // Without a matching script tag, `exec` gives null and the empty array leaves `script`
  // undefined, so the page counts as broken.
  const [, script] = /<script type="module" src="([^"]+)"/.exec(read('index.html')) ?? [];
  return !!script && existsSync(join(dist, script));
}

function scripts(): Map<string, string> {
  const files = readdirSync(join(dist, 'app')).filter((file) => file.endsWith('.js'));
  return new Map(files.map((file) => [file, read(`app/${file}`)]));
}

// Browsers cache scripts for a year. If the content of a script changed but not its name, browsers would go on using
// the old version of the app.
it('replaces the old app only when the build is complete, and gives changed scripts new names', async () => {
  await buildApp(dist);
  const before = scripts();

  const looks: boolean[] = [];
  // The timer fires only when the build leaves the event loop free, hence the check below that
  // there were more than 10 looks.
  const looking = setInterval(() => looks.push(isWhole()), 10);
  await buildApp(dist, [
    {
      name: 'a small change on the first page',
      setup({ onLoad }) {
        onLoad({ filter: /src\/home\/HomeTab\.tsx$/ }, ({ path }) => ({
          contents: `${readFileSync(path, 'utf8')}\nglobalThis.isUpdated = true;`,
          loader: 'tsx',
        }));
      },
    },
  ]);
  clearInterval(looking);
  expect(looks.length).toBeGreaterThan(10);
  expect(looks).not.toContain(false);

  const after = scripts();
  expect([...after].some(([file, content]) => !before.has(file) && content.includes('isUpdated'))).toBe(true);
  // A script that the second build dropped is compared with itself and passes. Only a kept name
  // with other content fails, and the pair shows its name.
  for (const [file, content] of before) expect([file, after.get(file) ?? content]).toEqual([file, content]);
});

it('opens the build of this test run, while `npm start` or another run may replace theirs', async () => {
  writeFileSync(join(process.env.QUILLET_APP!, 'mark.txt'), 'this run');
  const { address, close } = await startFresh();
  const mark = await fetch(`${address}/mark.txt`).then((response) => response.text());
  await close();
  expect(mark).toBe('this run');
});
