import { mkdtempSync, readdirSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

import { buildApp } from '../scripts/buildBrowserApp';

const folder = mkdtempSync(join(tmpdir(), 'quillet-builds-'));
afterAll(() => rmSync(folder, { recursive: true, force: true }));

// Browsers keep scripts for a year. One that stays under its name with other content would bring the old app along.
it('gives each script that an update changes a new name', async () => {
  const [before, after] = [join(folder, 'before'), join(folder, 'after')];
  await buildApp(before);
  await buildApp(after, [
    {
      name: 'a small change on the first page',
      setup({ onLoad }) {
        onLoad({ filter: /src\/app\/HomeTab\.tsx$/ }, ({ path }) => ({
          contents: `${readFileSync(path, 'utf8')}\nglobalThis.isUpdated = true;`,
          loader: 'tsx',
        }));
      },
    },
  ]);
  const scripts = (build: string) => readdirSync(join(build, 'app')).filter((file) => file.endsWith('.js'));
  const content = (build: string, file: string) => readFileSync(join(build, 'app', file), 'utf8');
  const kept = scripts(after).filter((file) => scripts(before).includes(file));
  expect(kept.length).toBeGreaterThan(10);
  expect(kept.filter((file) => content(before, file) !== content(after, file))).toEqual([]);
  expect(kept.length).toBeLessThan(scripts(after).length);
});
